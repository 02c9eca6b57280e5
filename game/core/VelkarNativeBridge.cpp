#include "game/core/VelkarNativeBridge.h"

#include "engine/sound/Sound.h"
#include "platform/OtherApps.h"
#include "platform/SocialAccess.h"

void VelkarNativeBridge::InitSound(const std::string& folder) { Sound::Instance().SetEffectFolder(folder); }

int VelkarNativeBridge::PlaySound(const std::string& name, bool loop) { return Sound::Instance().PlayEffect(name, loop); }

void VelkarNativeBridge::StopSound(int id) { Sound::Instance().StopEffect(id); }

void VelkarNativeBridge::PauseAllSound() { Sound::Instance().PauseEffects(); }

void VelkarNativeBridge::ResumeAllSound() { Sound::Instance().ResumeEffects(); }

bool VelkarNativeBridge::IsAppInstalled(const std::string& package) { return OtherApps::Instance().IsInstalled(package); }

bool VelkarNativeBridge::IsFacebookInstalled() { return OtherApps::Instance().IsFacebookInstalled(); }

void VelkarNativeBridge::OpenFacebookAndroid(const std::string& url, const std::string& pageId) {
    OtherApps::Instance().OpenFacebookPage(url, pageId);
}

bool VelkarNativeBridge::FBMessagerShare(const MessengerCard& card) { return OtherApps::Instance().ShareByMessenger(card); }

bool VelkarNativeBridge::isFaceBookAccessTokenActive() { return SocialAccess::Instance().TokenActive(); }

bool VelkarNativeBridge::isFacebookDataAccessExpired() { return SocialAccess::Instance().DataAccessExpired(); }

void VelkarNativeBridge::ReauthorizeFacebookDataAccess(std::function<void(bool)> callback) {
    SocialAccess::Instance().Reauthorize([callback = std::move(callback)] { callback(!isFacebookDataAccessExpired()); });
}
