/*
 * Reads the push token from a file and reports it through the main loop, not from within Start.
 */
#include "platform/Messaging.h"

#include "engine/core/Ascii.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"

namespace {

struct FileMessaging : Messaging {
    void Start(std::function<void(const std::string&)> known) override {
        std::string token(Trimmed(Files::Read(Files::DataFolder() + "/messaging.token").value_or("")));
        auto plain = [](char letter) { return letter > ' ' && letter < 127; };   // it is sent to the server at login
        // A missing, empty or malformed token is dropped silently and `known` isn't called. One
        // space inside the token is enough for that.
        if (!token.empty() && std::ranges::all_of(token, plain)) MainLoop::Instance().Post([token, known = std::move(known)] { known(token); });
    }
};

}  // namespace

std::unique_ptr<Messaging> Messaging::Desktop() { return std::make_unique<FileMessaging>(); }
