/*
 * Passes requests for sound effects, other apps, dialogs, notifications and Facebook access on to
 * the services that carry them out. No state is kept here, so each answer reflects what the
 * service reports at the moment of the call.
 */
#include "game/core/VelkarNativeBridge.h"

#include "engine/sound/Sound.h"
#include "game/core/ConfigurationController.h"
#include "platform/LocalNotifications.h"
#include "platform/OtherApps.h"
#include "platform/PrivacyDialog.h"
#include "platform/SocialAccess.h"

void VelkarNativeBridge::InitSound(const std::string& folder) { Sound::Instance().SetEffectFolder(folder); }

bool VelkarNativeBridge::LoadSound(const std::string& name) { return Sound::Instance().LoadEffect(name); }

// The number returned is the one StopSound takes.
int VelkarNativeBridge::PlaySound(const std::string& name, bool loop) { return Sound::Instance().PlayEffect(name, loop); }

void VelkarNativeBridge::StopSound(int id) { Sound::Instance().StopEffect(id); }

// Reaches the effects alone; no call is made here for other sound.
void VelkarNativeBridge::PauseAllSound() { Sound::Instance().PauseEffects(); }

void VelkarNativeBridge::ResumeAllSound() { Sound::Instance().ResumeEffects(); }

void VelkarNativeBridge::ReleaseSoundPool() { Sound::Instance().ReleaseEffects(); }

bool VelkarNativeBridge::IsAppInstalled(const std::string& package) { return OtherApps::Instance().IsInstalled(package); }

bool VelkarNativeBridge::IsFacebookInstalled() { return OtherApps::Instance().IsFacebookInstalled(); }

void VelkarNativeBridge::OpenFacebookAndroid(const std::string& url, const std::string& pageId) {
    OtherApps::Instance().OpenFacebookPage(url, pageId);
}

void VelkarNativeBridge::OpenTwitterAndroid(const std::string& name, const std::string& pageId) {
    OtherApps::Instance().OpenTwitterPage(name, pageId);
}

void VelkarNativeBridge::OpenInstagramAndroid(const std::string& name, const std::string& pageId) {
    OtherApps::Instance().OpenInstagramPage(name, pageId);
}

bool VelkarNativeBridge::FBMessengerShare(const MessengerCard& card) { return OtherApps::Instance().ShareByMessenger(card); }

// Installs nothing itself: it opens a page whose address is read from the configuration at the
// time of the call.
void VelkarNativeBridge::RequestInAppUpdate() { Device::Instance().OpenPage(ConfigurationController::Instance().UPDATE_URL); }

void VelkarNativeBridge::ShowPrivacy(const PrivacyNotice& notice, std::function<void(bool)> answer) {
    // The callback is handed over to the dialog, which gives the answer later.
    PrivacyDialog::Instance().Show(notice, std::move(answer));
}

bool VelkarNativeBridge::IsUserNotificationEnabled() { return LocalNotifications::Instance().Enabled(); }

bool VelkarNativeBridge::isFaceBookAccessTokenActive() { return SocialAccess::Instance().TokenActive(); }

// Separate from the token check, since a Facebook token can still be active after the data access
// has expired.
bool VelkarNativeBridge::isFacebookDataAccessExpired() { return SocialAccess::Instance().DataAccessExpired(); }

void VelkarNativeBridge::ReauthorizeFacebookDataAccess(std::function<void(bool)> callback) {
    // Reauthorize passes no result, so the state is read anew afterwards: true means that the
    // access is not expired then, not that the player agreed. `callback` must not be empty,
    // because calling an empty std::function throws.
    SocialAccess::Instance().Reauthorize([callback = std::move(callback)] { callback(!isFacebookDataAccessExpired()); });
}
