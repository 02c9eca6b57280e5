// A game with a server of its own on this machine. Tests that also open windows begin with LoadTexts() (WindowFixture.h).
#pragma once

#include "engine/data/Files.h"
#include "engine/net/Http.h"
#include "game/core/ConfigurationController.h"
#include "game/net/APIManager.h"
#include "game/net/AccountManager.h"
#include "proto/Messages.h"
#include "server/GameServer.h"
#include "tests/Fixture.h"
#include "tests/HttpPeer.h"
#include "tests/SourceFolder.h"

#include <filesystem>

class ServerFixture : public Fixture {
protected:
    ServerFixture() { Connect(); }

    // Ends the game, and starts it again after that many days.
    void Restart(int days = 0) {
        int64_t now = Clock::Instance().UtcNow();
        Fixture::Restart();
        Clock::Instance().SetUtc(now + days * 24LL * 60 * 60 * 1000);
        Connect();
    }

    // Lets the server offer all bundles for download, as a real one does.
    void ServeContent() const {
        std::filesystem::create_directory_symlink(std::filesystem::absolute(Files::ContentFolder() + "/server"),
                                                  folder + "/served");
    }

    // Runs frames in which no game time passes, until `reached` returns true.
    static void Await(const std::function<bool()>& reached) { HttpPeer<>::Await(reached); }
    // Waits until no request is under way: then a test can check that nothing was asked, or that a reply changes nothing.
    void AwaitNoRequests() {
        Frames(3, 0);
        Await([] { return Http::Instance().Idle(); });
        Frames(3, 0);
    }
    // Runs one frame of time that is speeded up. While a reply is awaited, the game's time passes at most ten times as fast as real time:
    // otherwise the request would time out before the server of a busy machine has received it.
    void FastFrame(float seconds = 1 / 60.0f) {
        using Real = std::chrono::steady_clock;
        float passed = std::chrono::duration<float>(Real::now() - std::exchange(lastFastFrame, Real::now())).count();
        Frames(1, Http::Instance().Idle() ? seconds : std::min(seconds, 10 * passed));
    }

    // Not with two different saves: then the answer waits for the player's choice.
    bool LogIn() {
        std::optional<bool> answer;
        AccountManager::Instance().Login(AccountManager::Instance(), [&](bool success) { answer = success; });
        EXPECT_FALSE(answer) << "answered inside the call";
        Await([&] { return answer.has_value(); });
        return answer.value_or(false);
    }

    // Sets the server's clock and this device's, and lets the game ask for the server's time again.
    void SetTime(int64_t utc) {
        server.SetTime(static_cast<uint64_t>(utc));
        Clock::Instance().SetUtc(utc);
        bool answered = false;
        APIManager::Instance().HeartBeat([&] { answered = true; });
        Await([&] { return answered; });
        Frames(2, 0);                                // it is that time now, and not a moment later
    }

    // Sends a request. Its outcome is added to the returned list, which must never get a second one: "{}" is a reply as JSON,
    // "HttpError: 500" a failure, followed by the reply if there is one.
    template <class Request, class Reply>
    std::shared_ptr<std::vector<std::string>> Send(const Request& request = {}) {
        auto outcomes = std::make_shared<std::vector<std::string>>();
        APIManager::Instance().Send(
            APIManager::Instance(), request, [outcomes](const Reply& reply) { outcomes->push_back(WriteMessageJson(reply)); },
            [outcomes](ErrorCode code, const std::string& text, const Reply* reply) {
                outcomes->push_back(ToString(code) + ": " + text + (reply ? " " + WriteMessageJson(*reply) : ""));
            });
        EXPECT_TRUE(outcomes->empty()) << "answered inside the call";
        return outcomes;
    }
    template <class Request, class Reply>
    std::string Ask(const Request& request = {}) {
        auto outcomes = Send<Request, Reply>(request);
        Await([&] { return !outcomes->empty(); });
        Frames(3, 0);
        EXPECT_EQ(outcomes->size(), 1u);
        return outcomes->empty() ? "" : outcomes->front();
    }

    GameServer server{{.secret = "test", .content = folder + "/served", .seasons = folder + "/seasons", .people = SourceFolder() + "/server/people"}};

private:
    std::chrono::steady_clock::time_point lastFastFrame = std::chrono::steady_clock::now();

    void Connect() {
        ConfigurationController::Instance().UseServer(server.Address(), "test");
        server.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));   // or its first answer would move the player to another day
        // The transport counts frames while it waits for a login, and here they go by much faster than the network answers.
        Clock::Instance().SetTargetFrameRate(1'000'000);
    }
};
