#include "platform/SocialAccess.h"

#include "engine/data/MainLoop.h"

namespace {

struct DesktopSocialAccess : SocialAccess {
    bool TokenActive() override { return false; }
    bool DataAccessExpired() override { return true; }
    void Reauthorize(std::function<void()> done) override { MainLoop::Instance().Post(std::move(done)); }
};

}  // namespace

std::unique_ptr<SocialAccess> SocialAccess::Desktop() { return std::make_unique<DesktopSocialAccess>(); }
