#include "game/net/AccountManager.h"

void AccountManager::Clear() {
    token.clear();
    loginStatus = LoginStatus::LOGOUT;
}

void AccountManager::OnTokenExpire() { Clear(); }

void AccountManager::OnRefreshTokenExpire() { Clear(); }
