// A player among the guilds that the server makes up. Join enters one of them.
#pragma once

#include "engine/data/Files.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildLeagueModel.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/ui/windows/UIRoot.h"
#include "game/ui/windows/WaitingManager.h"
#include "tests/game/social/GuildFixture.h"

class GuildTown : public GuildFixture {
protected:
    GuildTown() {
        Files::MakeFolders(folder + "/seasons/league");
        Files::Replace(folder + "/seasons/league/week.json", R"({"run":518400,"reward":86400})");
        WorldGuideManager::Instance().StopAllGuide();
    }
    static StorageGuild& Saved() { return PlayerSave().Guild; }
    static bool Open(const char* path) { return UIManager::Instance().GetUIWindow(path) != nullptr; }
    Node* Find(const std::string& path) { return UIRoot::Instance().mRoot().Find(path); }
    static bool IsWaiting() { return WaitingManager::Instance().IsOpening(); }
    // Lets time pass, until the chat has asked the server again.
    void PassTime(int64_t milliseconds) {
        Pass(milliseconds);
        Play(11);
        AwaitNoRequests();
    }
    void JoinOnly() {   // the guild shows its league first
        GuildHelper::Instance().EnterGuild();
        Await([] { return Open("Guild/GuildJoinCreate"); });
        Play(1);
        Tap("GuildJoinCreate/ToggleGroup/JoinToggle");
        Play(1);
        Tap(*Find("GuildJoinCreate/__Body/Panel/JoinGroup/GuildList/Content")->FindBelow("AddButton"));
        Await([] { return Open("Guild/GuildMainUI"); });
    }
    void Join() {
        JoinOnly();
        UIManager::Instance().CloseWindow("Guild/GuildMainUI");
        GuildHelper::Instance().EnterGuild(GuildMainUIController::Chat);   // the guild greets new members there
        Await([] { return Saved().LastHelpTime != 0 && GuildLeagueModel::Instance().BaseInfo() && !IsWaiting(); });
        Play(1);
    }
    void AwaitRanking() {
        Await([this] { return Find("GuildMainUI/__Body/LeagueGroup/Board/Scroll View/Content")->ChildCount() > 9 && !IsWaiting(); });
    }
    // Waits until a member calls for help. Returns the button for helping; null if nobody has called.
    Node* AwaitCall() {
        Node* help = nullptr;
        auto calls = [&] {
            for (Node* row : Find("GuildMainUI/__Body/ChatGroup/MessageGroup/MessageScrollView/Content")->Children()) {
                Node* button = row->FindBelow("HelpButton");
                if (!button || !button->ActiveInTree()) continue;
                help = button;
                return true;
            }
            return false;
        };
        for (int i = 0; i < 24 && !calls(); ++i) PassTime(hour);
        return help;
    }
    // All text that the chat shows.
    std::string ChatText() {
        std::string all;
        for (Node* cell : Find("GuildMainUI/__Body/ChatGroup/MessageGroup/MessageScrollView/Content")->Children()) {
            if (!cell->Active()) continue;
            for (Label* label : cell->GetAllBelow<Label>(false)) all += label->Text() + "\n";
        }
        return all;
    }
};
