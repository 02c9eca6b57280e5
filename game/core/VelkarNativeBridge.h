// The phone's own side of the game: what it is, its sound pool, its clipboard and its other programs.
#pragma once

#include "engine/core/Device.h"

#include <functional>
#include <string>

struct MessengerCard;
struct PrivacyNotice;

class VelkarNativeBridge {
public:
    static std::string AndroidVersionName() { return Device::Instance().version; }
    static int AndroidVersionCode() { return Device::Instance().versionCode; }
    static std::string AndroidDeviceType() { return Device::Instance().model; }
    static std::string GetVersionName() { return AndroidVersionName(); }
    static int GetVersionCode() { return AndroidVersionCode(); }
    static std::string getDeviceType() { return AndroidDeviceType(); }
    static Orientation GetScreenOrientation() { return Device::Instance().orientation; }
    static std::string getDeviceId() { return Device::Instance().Id(); }
    static std::string getAndroidID() { return Device::Instance().Id(); }

    static void Copy(const std::string& text) { Device::Instance().SetClipboard(text); }
    static std::string Paste() { return Device::Instance().Clipboard(); }

    // -- Short sounds, by their names in the folder that was set
    static void InitSound(const std::string& folder);
    static bool LoadSound(const std::string& name);                     // ahead of its first use
    static int PlaySound(const std::string& name, bool loop = false);   // its id; -1 while sounds are off
    static void StopSound(int id);
    static void PauseAllSound();
    static void ResumeAllSound();
    static void ReleaseSoundPool();
    static void TestSound() { PlaySound("sfx_button_s"); }

    // -- Other programs
    static bool IsAppInstalled(const std::string& package);
    static bool IsFacebookInstalled();
    static void OpenFacebookAndroid(const std::string& url, const std::string& pageId);
    static void OpenTwitterAndroid(const std::string& name, const std::string& pageId);
    static void OpenInstagramAndroid(const std::string& name, const std::string& pageId);
    static bool FBMessengerShare(const MessengerCard& card);
    static void RequestInAppUpdate();                                   // shows where the newest version is

    // -- What the player allows
    static void ShowPrivacy(const PrivacyNotice& notice, std::function<void(bool agreed)> answer);   // answered later
    static bool IsUserNotificationEnabled();
    static bool IsNotificationPermissionOpen() { return true; }         // there is nothing to ask for

    // -- The social network's permission to read data, which runs out
    static bool isFaceBookAccessTokenActive();
    static bool isFacebookDataAccessExpired();
    static void ReauthorizeFacebookDataAccess(std::function<void(bool granted)> callback);   // answered later

    // -- What only some phones have. Here there is nothing to tell and nothing to do.
    static int GetAndroidSDKVersion() { return 0; }
    static std::string getIMEI() { return {}; }
    static std::string getMacAddress() { return {}; }
    static std::string getPurchases() { return {}; }
    static std::string GetDataFromKeyChain(const std::string& /*key*/) { return {}; }
    static void SaveDataToKeyChain(const std::string& /*key*/, const std::string& /*data*/) {}
    static void OpenSettingIOS() {}
    static void OpenAppStoreRate(const std::string& /*url*/) {}
    static void ShowRateUsViewController() {}
    static void RequestTrackingAuthorization() {}
};
