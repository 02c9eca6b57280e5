/*
 * Passes Apple sign-in, sign-out and user queries on to AppleAccess, and adds the rule that
 * sign-in is offered only while the save holds no Apple account id.
 */
#include "game/net/AppleLoginManager.h"

#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "platform/AppleAccess.h"

bool AppleLoginManager::IsCurrentPlatformSupported() const { return AppleAccess::Instance().Supported(); }

bool AppleLoginManager::CanShowAppleLogin() const {
    // Without platform support the save is not read.
    return IsCurrentPlatformSupported() && StorageManager::Instance().GetStorage<StorageCommon>().AppleAccountId->empty();
}

std::optional<UserInfo> AppleLoginManager::GetUserInfo() const { return AppleAccess::Instance().GetUserInfo(); }
void AppleLoginManager::Login(IUserLogin::Answer answer) { AppleAccess::Instance().Login({}, std::move(answer)); }
void AppleLoginManager::LogOut(IUserLogin::Answer answer) { AppleAccess::Instance().Logout(std::move(answer)); }
