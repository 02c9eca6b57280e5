// A player who can sign in as "Chef", with four friends that the server simulates, and with letters.
#pragma once

#include "game/economy/DiamondModel.h"
#include "game/social/DeepLinkModel.h"
#include "game/social/friends/FBModel.h"
#include "game/social/mail/MailModel.h"
#include "game/ui/EventDispatcher.h"
#include "proto/mail.pb.h"
#include "server/Player.h"
#include "tests/SourceFolder.h"
#include "tests/game/meta/MetaFixture.h"

class SocialFixture : public MetaFixture {
protected:
    using Mail = Tessaly::Network::API::Protocol::Mail;

    SocialFixture() { UseTownServer(); }

    // Switches to the server with the friends, with a new session.
    void UseTownServer() {
        AccountManager::Instance().Clear();
        ConfigurationController::Instance().UseServer(town.Address(), "test");
        town.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
        EXPECT_TRUE(LogIn());
    }
    void Pass(int64_t milliseconds) {
        town.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow() + milliseconds));
        MetaFixture::Pass(milliseconds);
    }
    void RestartGame() {
        Restart();
        LoadTexts();
        GameConfigManager::InitConfigs();
        ConfigurationController::Instance().UseServer(town.Address(), "test");
        EXPECT_TRUE(LogIn());
    }
    void SignIn() {
        bool done = false;
        AccountManager::Instance().BindFacebook(AccountManager::Instance(), [&](bool success) { done = success; });
        Frames();
        Tap("AwaySheet/Panel/List/Content/Choice1");
        Await([&] { return done; });
    }

    void SendLetter(const std::string& id, const std::string& title, const std::string& text, uint32_t diamonds = 0) {
        town.Change([&](Stores& stores) {
            Mail mail;
            mail.set_mail_id(id);
            mail.set_mail_type(Mail::NORMAL);
            mail.mutable_mail_info()->set_title(title);
            mail.mutable_mail_info()->set_message(text);
            if (diamonds) {
                mail.add_rewards()->set_reward_type("diamond");
                mail.mutable_rewards(0)->set_reward_value(diamonds);
            }
            stores.Of<Player>().Find(1)->mails.push_back(mail);
        });
    }
    // Runs `act`, and waits until the game raises this event.
    template <class Event>
    void AwaitEvent(const std::function<void()>& act) {
        bool raised = false;
        Subscription listening = EventDispatcher::Listen([&raised](const Event&) { raised = true; });
        act();
        Await([&] { return raised; });
    }
    void FetchLetters() {
        Play(2.1f);
        AwaitEvent<RefreshSystemMailEvent>([] { MailModel::Instance().RequestMailList(); });
    }
    void FetchFriends() {
        Play(10.1f);
        AwaitEvent<RefreshFacebookFriendsEvent>([] { FBModel::Instance().RequestFacebookFriendsList(); });
    }
    static int Diamonds() { return DiamondModel::Instance().DiamondNumber(); }

    const std::string people = SourceFolder() + "/server/people";
    GameServer town{{.secret = "test", .data = folder + "/town", .people = people, .accounts = [this] {
        Files::Replace(folder + "/social.json", Files::Read(people + "/../social.json").value());
        return folder + "/social.json";
    }()}};
};
