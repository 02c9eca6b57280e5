#include "engine/data/MainLoop.h"
#include "game/core/OwnedBy.h"
#include "game/net/AccountManager.h"

bool AccountManager::HasBindFacebook() const { return false; }

void AccountManager::BindFacebook(Object& owner, std::function<void(bool)> callback, std::function<void()>) {
    MainLoop::Instance().Post([callback = OwnedBy(owner, std::move(callback))] { callback(false); });
}
