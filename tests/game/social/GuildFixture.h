// A player in a guild of twelve, or about to join one.
#pragma once

#include "game/character/doll/DollConfigManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/social/guild/GuildModel.h"
#include "proto/guild_api.pb.h"
#include "tests/game/meta/MetaFixture.h"

class GuildFixture : public MetaFixture {
protected:
    GuildFixture() {
        GuildModel::Instance().InitConfigs();
        DollConfigManager::Instance().InitConfig();
        ClientMgr::Instance().DebugFinishLevel(1022);
        AllowLog(testing::HasSubstr("Not a character"));   // the player hasn't created a character
    }
    static uint64_t Me() { return CurrentPlayerId(); }

    // Founds a guild on the server, with the player in it.
    void CreateGuild() {
        Protocol::CCreateGuild create;
        create.set_name("Pancakes");
        bool done = false;
        APIManager::Instance().Send(APIManager::Instance(), create, [&](const Protocol::SCreateGuild& reply) {
            guildId = reply.guild_info().base_info().gid();
            done = true;
        });
        Await([&] { return done; });
    }
    std::shared_ptr<Protocol::GuildInfo> Guild(Protocol::GuildMemberType post) {
        constexpr int members = 12;
        auto guild = std::make_shared<Protocol::GuildInfo>();
        Protocol::GuildBaseInfo& about = *guild->mutable_base_info();
        about.set_gid(guildId);
        about.set_name("The {0} <a href=x>Pancakes</a>");
        about.set_desc("We cook every evening, and nobody has to.");
        about.set_location("ALL");
        about.set_level(3);
        about.set_smile(100);
        about.set_member_count(static_cast<uint32_t>(members));
        about.mutable_badge()->set_bg_color(25);
        about.mutable_badge()->set_bg_icon(3);
        about.mutable_badge()->set_fr_color(32);
        about.mutable_badge()->set_fr_icon(6);
        static constexpr const char* names[] = {"You", "Mia", "Chef Bernard", "%s", "Wilhelmina"};
        for (int i = 0; i < members; ++i) {
            Protocol::GuildMemberInfo& member = *guild->add_members();
            member.set_name(i < 5 ? names[i] : fmt::format("Guest {}", i));
            member.set_dress(i % 2 ? R"({"gender":2,"parts":{"4":2163,"11":2443,"16":2643},"colors":{"2":245}})" : R"({"gender":1})");
            Protocol::GuildMemberBaseInfo& base = *member.mutable_base_info();
            base.set_uid(i == 0 ? Me() : static_cast<uint64_t>(10500 + i));
            base.set_type(i == 0 ? post : i == 1 ? Protocol::MANAGER : Protocol::NORMAL);
            base.set_help(static_cast<uint32_t>(40 - i));
            base.set_contribution(static_cast<uint32_t>(100 + 7 * i % 50));
            base.set_offline(i % 3 ? 0 : static_cast<uint64_t>(Clock::Instance().UtcNow() / 1000 - 7200 * (i + 1)));
        }
        return guild;
    }

    uint64_t guildId = 5;
};
