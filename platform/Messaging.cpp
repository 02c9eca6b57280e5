#include "platform/Messaging.h"

#include "engine/data/Ascii.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"

namespace {

struct FileMessaging : Messaging {
    void Start(std::function<void(const std::string&)> known) override {
        std::string token(Trimmed(Files::Read(Files::DataFolder() + "/messaging.token").value_or("")));
        if (!token.empty()) MainLoop::Instance().Post([token, known = std::move(known)] { known(token); });
    }
};

}  // namespace

std::unique_ptr<Messaging> Messaging::Desktop() { return std::make_unique<FileMessaging>(); }
