#include "platform/LocalNotifications.h"

namespace {

struct DesktopNotifications : LocalNotifications {
    bool Enabled() override { return false; }
    void Schedule(const LocalNotification&) override {}
    void Cancel(int) override {}
};

}  // namespace

std::unique_ptr<LocalNotifications> LocalNotifications::Desktop() { return std::make_unique<DesktopNotifications>(); }
