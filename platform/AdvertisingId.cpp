#include "platform/AdvertisingId.h"

#include "engine/data/MainLoop.h"

namespace {

struct DesktopAdvertisingId : AdvertisingId {
    void Request(std::function<void(const std::string&)> answer) override {
        MainLoop::Instance().Post([answer = std::move(answer)] { answer({}); });
    }
};

}  // namespace

std::unique_ptr<AdvertisingId> AdvertisingId::Desktop() { return std::make_unique<DesktopAdvertisingId>(); }
