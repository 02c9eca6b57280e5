// The phone's own side of the game: what it is, its sound pool, its clipboard and its other programs.
#pragma once

#include "engine/core/Device.h"

#include <functional>
#include <string>

struct MessengerCard;

class VelkarNativeBridge {
public:
    static std::string AndroidVersionName() { return Device::Instance().version; }
    static int AndroidVersionCode() { return Device::Instance().versionCode; }
    static std::string AndroidDeviceType() { return Device::Instance().model; }
    static Orientation GetScreenOrientation() { return Device::Instance().orientation; }
    static std::string getDeivceId() { return Device::Instance().Id(); }

    static void Copy(const std::string& text) { Device::Instance().SetClipboard(text); }
    static std::string Paste() { return Device::Instance().Clipboard(); }

    // -- Short sounds, by their names in the folder that was set
    static void InitSound(const std::string& folder);
    static int PlaySound(const std::string& name, bool loop = false);   // its id; -1 while sounds are off
    static void StopSound(int id);
    static void PauseAllSound();
    static void ResumeAllSound();

    // -- Other programs
    static bool IsAppInstalled(const std::string& package);
    static bool IsFacebookInstalled();
    static void OpenFacebookAndroid(const std::string& url, const std::string& pageId);
    static bool FBMessagerShare(const MessengerCard& card);

    // -- The social network's permission to read data, which runs out
    static bool isFaceBookAccessTokenActive();
    static bool isFacebookDataAccessExpired();
    static void ReauthorizeFacebookDataAccess(std::function<void(bool granted)> callback);   // answered later
};
