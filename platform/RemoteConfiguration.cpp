#include "platform/RemoteConfiguration.h"

namespace {

struct DesktopRemoteConfiguration : RemoteConfiguration {
    bool Ready() override { return false; }
    std::string Text(const std::string&) override { return {}; }
};

}  // namespace

std::unique_ptr<RemoteConfiguration> RemoteConfiguration::Desktop() { return std::make_unique<DesktopRemoteConfiguration>(); }
