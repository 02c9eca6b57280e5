#include "game/social/guild/GuildModel.h"
#include "proto/Routes.h"
#include "proto/chat_api.pb.h"
#include "proto/error_code.pb.h"
#include "proto/guild_api.pb.h"
#include "proto/zq9_api.pb.h"
#include "server/League.h"
#include "tests/server/ServerPeer.h"

#include <gmock/gmock.h>

using namespace Tessaly::Network::API::Protocol;
using testing::HasSubstr;

namespace {

// Players on one server, who meet its made-up people.
class TownTest : public ServerPeer {
protected:
    TownTest() {
        Files::MakeFolders(folder + "/seasons/league");
        Files::Replace(folder + "/seasons/league/week.json", R"({"run":518400,"reward":86400})");
        Pass(0);
    }

    void Pass(uint64_t time) { server->SetTime(now += time); }

    // Sends the following requests as this player. The first call creates them, with a save.
    void As(const std::string& name, const std::string& locale = "en", int smiles = 50) {
        if (std::string& known = tokens[name]; known.empty()) {
            ASSERT_EQ(LogIn(name), 0);
            known = token;
            ids[name] = session.player_id();
            constexpr const char* save = R"({{"StorageCommon":{{"locale":"{}"}},"StorageCook":{{
                "roleData":{{"roleName":"{}","gender":2,"parts":{{"4":2163}},"colors":{{}},"ownedSuit":[7]}},
                "reputationDate":{{"1":{{"exp":3}}}},
                "upgradeData":{{"mapUpgradeData":{{"99":{{}},"1":{{"levelResults":{{"1022":{{"success":true}},"1009":{{}}}}}}}},"vavorevSmile":{{"1":{}}}}}}}}})";
            server->SetProfile(session.player_id(), {.version = 1, .json = fmt::format(save, locale, name, smiles)});
        }
        token = tokens[name];
    }

    // Returns the result code. The route follows from the request's type.
    int Do(const google::protobuf::Message& request) {
        const APIEntry* route = FindRoute(std::string(request.GetDescriptor()->name()));
        return Ask(fmt::format("{} {}", route->method, route->uri), request);
    }
    template <class Reply, class Request>
    Reply Get(const Request& request = {}) {
        EXPECT_EQ(Do(request), 0) << request.GetDescriptor()->name();
        return ServerPeer::Reply<Reply>();
    }

    GuildInfo Guild() { return Get<SQueryGuildInfo>(CQueryGuildInfo()).guild_info(); }
    int Join(uint64_t gid) {
        CApplyToJoinGuild join;
        join.set_gid(gid);
        return Do(join);
    }
    int CreateGuild(const std::string& name) {
        CCreateGuild create;
        create.set_name(name);
        return Do(create);
    }
    int Appoint(uint64_t gid, uint64_t uid, bool set) {
        CAppointGuildManager appoint;
        appoint.set_gid(gid);
        appoint.set_uid(uid);
        appoint.set_set(set);
        return Do(appoint);
    }
    int Kick(uint64_t gid, uint64_t uid) {
        CKickGuildMember kick;
        kick.set_gid(gid);
        kick.set_uid(uid);
        return Do(kick);
    }
    int Write(uint64_t gid, const std::string& text, int kind = TEXT) {
        CSendGuildChat send;
        send.set_guild_id(gid);
        send.set_max_chat_id(UINT64_MAX - 1);
        send.set_content_type(kind);
        send.mutable_content()->set_content(text);
        return Do(send);
    }
    // The chat's lines after the one with the id `after`.
    SGetGuildChats Chat(uint64_t gid, uint64_t after = 0) {
        CGetGuildChats get;
        get.set_guild_id(gid);
        get.set_max_chat_id(after);
        get.set_load_type(FORWORD);
        return Get<SGetGuildChats>(get);
    }
    std::vector<RecvContent> Lines(uint64_t gid, uint64_t after = 0) {
        auto chat = Chat(gid, after);
        return {chat.added_contents().begin(), chat.added_contents().end()};
    }
    // Looks at the chat every 20 seconds for this long and returns all new lines.
    std::vector<RecvContent> Watch(uint64_t gid, uint64_t time) {
        std::vector<RecvContent> heard;
        uint64_t last = 0;
        for (const RecvContent& line : Lines(gid)) last = line.chat_id();
        for (uint64_t end = now + time; now < end;) {
            Pass(20 * second);
            for (const RecvContent& line : Lines(gid, last)) {
                last = line.chat_id();
                heard.push_back(line);
            }
        }
        return heard;
    }
    static int CountMadeUp(const std::vector<RecvContent>& lines) {
        return static_cast<int>(std::ranges::count_if(lines, [](const RecvContent& line) { return line.user_id() >= 10000; }));
    }

    // The line of this kind that somebody has said: it has the same words between its placeholders. Null if there is none.
    static const People::Line* FindLine(const std::vector<People::Line>& lines, std::string_view say, const std::string& said) {
        auto found = std::ranges::find_if(lines, [&](const People::Line& line) {
            size_t at = 0;
            for (size_t begin = 0; begin < line.en.size() && at != said.npos;) {
                size_t end = std::min(line.en.find('{', begin), line.en.size());
                at = said.find(line.en.substr(begin, end - begin), at);
                begin = std::min(line.en.find('}', end), line.en.size() - 1) + 1;
            }
            return line.say == say && at != said.npos;
        });
        return found == lines.end() ? nullptr : &*found;
    }

    uint64_t now = 1799661600000;   // a Monday, at ten in the morning
    std::map<std::string, std::string> tokens;
    std::map<std::string, uint64_t> ids;
};

TEST_F(TownTest, NewMembersAreWelcomedAndAnswered) {
    As("Anna");
    auto guilds = Get<SQueryGuildInfo>(CQueryGuildInfo());
    EXPECT_FALSE(guilds.has_guild_info());
    ASSERT_EQ(guilds.guild_list_size(), 10) << "only guilds that speak her language";
    const GuildBaseInfo guild = guilds.guild_list(0);
    ASSERT_EQ(Join(guild.gid()), 0);
    GuildInfo joined = Reply<SApplyToJoinGuild>().guild_info();
    ASSERT_EQ(joined.members_size(), static_cast<int>(guild.member_count()) + 1);
    const GuildMemberInfo& anna = joined.members(joined.members_size() - 1);
    EXPECT_EQ(anna.name(), "Anna");
    EXPECT_EQ(anna.dress(), R"({"gender":2,"parts":{"4":2163},"colors":{}})") << "her other clothes aren't shown";
    EXPECT_THAT(joined.members(0).dress(), HasSubstr("\"parts\":{"));

    std::vector<RecvContent> welcome = Watch(guild.gid(), 90 * second);
    EXPECT_GE(CountMadeUp(welcome), 1);
    EXPECT_LE(CountMadeUp(welcome), 3);

    ASSERT_EQ(Write(guild.gid(), "5", PICTURE), 0);
    std::vector<RecvContent> laughs = Watch(guild.gid(), 40 * second);
    ASSERT_EQ(laughs.size(), 1u);
    EXPECT_EQ(laughs[0].content_type(), PICTURE);

    ASSERT_EQ(Write(guild.gid(), "  How do I get\nmore coins? "), 0);
    std::vector<RecvContent> answers = Watch(guild.gid(), 60 * second);
    ASSERT_GE(answers.size(), 1u);
    const People::Tables people(SourceFolder() + "/server/people");
    const auto& known = people.Of<People::Talk>().answers;
    auto about = std::ranges::find(known, "coin", &People::Answer::about);
    EXPECT_TRUE(std::ranges::count(about->lines, answers[0].content(), &People::Line::en)) << answers[0].content();
    EXPECT_EQ(std::ranges::count(Lines(guild.gid()), "How do I get more coins?", &RecvContent::content), 1);

    ASSERT_EQ(Write(guild.gid(), "Mina, how are you?"), 0);
    answers = Watch(guild.gid(), 40 * second);
    ASSERT_GE(answers.size(), 1u);
    EXPECT_EQ(answers[0].user_name(), "Snail c/o Mina");
    Pass(5 * hour);
    Watch(guild.gid(), 3 * minute);
    ASSERT_EQ(Write(guild.gid(), "Tilda, how do I get banknotes?"), 0);
    answers = Watch(guild.gid(), 40 * second);
    ASSERT_GE(answers.size(), 1u);
    EXPECT_NE(answers[0].user_name(), "Tilda") << "a child would talk like an adult";
}

TEST_F(TownTest, AnAbsenceLeavesFewLinesAndARequestForHelp) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    Watch(6, 2 * minute);
    std::map<std::string, int> said;
    int lines = 0;
    for (uint64_t visit = 0; visit < 60; ++visit) {   // almost a month, at all hours
        SCOPED_TRACE(visit);
        uint64_t before = now;
        Pass((5 + visit * 7 % 11) * hour);
        auto tips = Get<SGetGuildTipsInfo>(CGetGuildTipsInfo());
        auto chat = Chat(6);
        int meanwhile = static_cast<int>(
            std::ranges::count_if(chat.added_contents(), [&](const RecvContent& line) { return line.chat_id() > before; }));
        EXPECT_LE(meanwhile, 5);
        EXPECT_GE(tips.lastest_chat_id(), chat.added_contents().rbegin()->chat_id());
        auto open = std::ranges::count_if(chat.help_list(), [](const GuildHelpInfo& each) { return each.helpers_size() < each.target(); });
        ASSERT_GE(open, 1);
        EXPECT_LE(open, 2);
        if (visit % 2) {
            CGuildHelp help;
            help.set_hid(chat.help_list().rbegin()->hid());
            EXPECT_EQ(Do(help), 0);
            EXPECT_EQ(Do(help), GUILD_HELP_REPEAT_ERROR);
        }
        for (const RecvContent& line : Watch(6, 8 * minute)) {
            if (line.user_id() < 10000 || line.content_type() == PICTURE) continue;
            ++lines;
            ++said[line.content()];
        }
    }
    int again = 0;
    for (auto& [text, count] : said) again += count - 1;
    EXPECT_GT(lines, 150);
    EXPECT_LT(again * 100, lines * 8) << "few lines are repeated in a month: about 3 %";
}

// Even if there were enough lines that the player hadn't read before.
TEST_F(TownTest, AfterMonthsTheLastLineIsFresh) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    for (int visit = 0; visit < 4; ++visit) {
        Pass(12 * hour);
        Guild();
    }
    Pass(100 * day);
    EXPECT_GT(Lines(6).back().chat_id(), now - 2 * day);
}

TEST_F(TownTest, MembersAlsoGetOnInTheirRestaurants) {
    As("Anna");
    EXPECT_EQ(Do(CListMail()), 0);                   // her days count from here
    CQueryUserInfo wilma;
    wilma.set_uid(People::Uid(1, 0));
    for (auto [days, least, most] : {std::tuple{0u, 2014u, 2014u}, {56u, 2020u, 2059u}, {2000u, 3060u, 3060u}}) {
        Pass(days * day);
        auto restaurants = Get<SQueryUserInfo>(wilma).restaurants();
        EXPECT_GE(restaurants.rbegin()->passed_level(), least);
        EXPECT_LE(restaurants.rbegin()->passed_level(), most);
    }
}

TEST_F(TownTest, MembersNeverRunOutOfWords) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    int stickers = 0;
    for (int visit = 1; visit <= 60; ++visit) {
        Pass(day - 100 * second);                    // always at the same hour
        ASSERT_EQ(Write(6, "Hello!"), 0);
        stickers += visit > 30 && std::ranges::count(Watch(6, 40 * second), PICTURE, &RecvContent::content_type);
        ASSERT_EQ(Write(6, "Who are you?"), 0);
        EXPECT_GE(CountMadeUp(Watch(6, 60 * second)), 1) << "visit " << visit;
    }
    EXPECT_LT(stickers, 27) << "nearly every greeting is answered with a sticker";
}

TEST_F(TownTest, WhoeverIsAwakeAloneAnswersOnce) {
    As("Anna");
    ASSERT_EQ(Join(1), 0);
    Pass(17 * hour);                                 // three in the morning: all others are asleep
    for (const char* text : {"Hello!", "Who are you?"}) {
        ASSERT_EQ(Write(1, text), 0);
        EXPECT_EQ(CountMadeUp(Watch(1, 40 * second)), 1) << text;
    }
    for (int outfit = 1; outfit <= 5; ++outfit) {    // in the daytime, often two people admire it
        ASSERT_EQ(Write(1, R"({"gender":2,"parts":{},"colors":{}})", CARD), 0);
        EXPECT_EQ(CountMadeUp(Watch(1, 100 * second)), 1) << "outfit " << outfit;
    }
}

TEST_F(TownTest, TwoPlayersShareAGuildEvenAfterARestart) {
    As("Anna");
    ASSERT_EQ(CreateGuild("Night owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    As("Ben", "de");
    ASSERT_EQ(Join(gid), 0);
    ASSERT_EQ(Write(gid, "Hallo Anna!"), 0);
    ASSERT_EQ(Write(gid, R"({"gender":1})", CARD), 0);
    ASSERT_EQ(Do(CGuildSendHelp()), 0);
    uint64_t call = Reply<SGuildSendHelp>().list(0).hid();

    Start();
    Pass(minute);
    As("Anna");
    EXPECT_EQ(Guild().members(1).name(), "Ben");
    auto chat = Chat(gid);
    auto greeting = std::ranges::find(chat.added_contents(), "Hallo Anna!", &RecvContent::content);
    ASSERT_NE(greeting, chat.added_contents().end());
    EXPECT_EQ(greeting->user_name(), "Ben");
    auto look = std::ranges::find(chat.added_contents(), static_cast<int>(CARD), &RecvContent::content_type);
    CILikeChat like;
    like.set_chat_id(look->chat_id());
    EXPECT_EQ(Get<SILikeChat>(like).ilike_user_ids_size(), 1);
    EXPECT_EQ(Get<SILikeChat>(like).ilike_user_ids_size(), 1) << "only one like from each person";
    CGuildHelp help;
    help.set_hid(call);
    EXPECT_EQ(Get<SGuildHelp>(help).list(0).helpers(0), ids["Anna"]);

    As("Ben");
    auto helpers = Get<SGetGuildHelperList>(CGetGuildHelperList());
    ASSERT_EQ(helpers.list_size(), 1);
    EXPECT_EQ(helpers.list(0).hid(), fmt::format("{}_{}", call, ids["Anna"]));
    EXPECT_EQ(helpers.list(0).name(), "Anna");
    CUseGuildHelper use;
    use.add_hids(helpers.list(0).hid());
    EXPECT_EQ(Do(use), 0);
    EXPECT_EQ(Do(use), 0) << "a repeated request, as the reply may have been lost";
    EXPECT_EQ(Get<SGetGuildHelperList>(CGetGuildHelperList()).list_size(), 0);
    EXPECT_EQ(Get<SGetGuildTipsInfo>(CGetGuildTipsInfo()).help(), 1u);
    As("Anna");
    CQueryUserInfo query;
    query.set_uid(ids["Ben"]);
    auto ben = Get<SQueryUserInfo>(query);
    EXPECT_EQ(ben.like(), 1u) << "for the outfit that Ben showed";
    ASSERT_EQ(ben.restaurants_size(), 1) << "the holiday restaurant isn't listed";
    EXPECT_EQ(ben.restaurants(0).passed_level(), 1022u);
    EXPECT_EQ(ben.restaurants(0).reputation(), 3u);
    const std::string endless(10'000, 'x');
    As(endless);
    query.set_uid(ids[endless]);
    EXPECT_EQ(Get<SQueryUserInfo>(query).name(), "Chef") << "a name that long is replaced";
}

TEST_F(TownTest, RightsDependOnTheRank) {
    As("Anna");
    ASSERT_EQ(CreateGuild("Owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    for (const char* name : {"Ben", "Cleo"}) {
        As(name);
        ASSERT_EQ(Join(gid), 0);
    }
    CModifyGuildInfo modify;
    modify.set_name("Larks");
    modify.set_join_type(PRIVATE);
    CInviteJoinGuild invite;
    invite.add_uids(People::Uid(0, 3));

    As("Ben");
    EXPECT_EQ(Do(modify), GUILD_NO_PRIVILEGE_ERROR);
    EXPECT_EQ(Do(invite), GUILD_NO_PRIVILEGE_ERROR);
    EXPECT_EQ(Kick(gid, ids["Cleo"]), GUILD_NO_PRIVILEGE_ERROR);
    EXPECT_EQ(Appoint(gid, ids["Ben"], true), GUILD_NO_PRIVILEGE_ERROR) << "nobody can promote themselves";
    EXPECT_EQ(CreateGuild("Another"), GUILD_ALREADY_IN_GUILD_ERROR);
    EXPECT_EQ(Write(1, "Hello?"), GUILD_NOT_SAME_GUILD_ERROR) << "the chat of another guild";

    As("Anna");
    EXPECT_EQ(Kick(1, People::Uid(1, 1)), GUILD_NOT_SAME_GUILD_ERROR);
    EXPECT_EQ(Appoint(gid, ids["Ben"], true), 0);
    EXPECT_EQ(Kick(gid, ids["Anna"]), GUILD_NO_PRIVILEGE_ERROR);
    As("Ben");
    EXPECT_EQ(Get<SModifyGuildInfo>(modify).guild_info().name(), "Larks");
    EXPECT_EQ(Do(invite), 0);
    EXPECT_EQ(Kick(gid, ids["Anna"]), GUILD_NO_PRIVILEGE_ERROR);
    EXPECT_EQ(Kick(gid, ids["Cleo"]), 0);
    As("Cleo");
    CGetGuildChats chat;
    chat.set_guild_id(gid);
    EXPECT_EQ(Do(chat), GUILD_NO_GUILD_ERROR) << "former members can't read the chat";

    As("Anna");
    CLeaveGuild leave;
    ASSERT_EQ(Do(leave), 0);
    As("Ben");
    EXPECT_EQ(Get<SQueryGuildInfo>(CQueryGuildInfo()).new_leader(), ids["Ben"]);
    EXPECT_EQ(Get<SQueryGuildInfo>(CQueryGuildInfo()).new_leader(), 0u) << "only told once";
    Pass(10 * minute);
    GuildInfo guild = Guild();
    EXPECT_TRUE(std::ranges::any_of(guild.members(), [](const GuildMemberInfo& each) {
        return each.base_info().uid() == People::Uid(0, 3);
    })) << "the person who was invited has joined";
}

TEST_F(TownTest, AnActivePlayerLeadsAFoundedGuild) {
    As("Anna");
    ASSERT_EQ(CreateGuild("Owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    Pass(day);
    ASSERT_GT(Guild().members_size(), 1) << "people of the town have joined";
    auto leader = [this] { return Get<SQueryGuildInfo>(CQueryGuildInfo()).new_leader(); };
    As("Ben");
    ASSERT_EQ(Join(gid), 0);
    EXPECT_EQ(leader(), 0u);
    As("Anna");
    ASSERT_EQ(Do(CLeaveGuild()), 0);
    As("Ben");
    EXPECT_EQ(leader(), ids["Ben"]) << "although made-up people joined before Ben";
    As("Cleo");
    ASSERT_EQ(Join(gid), 0);
    Pass(20 * day);
    EXPECT_EQ(leader(), 0u);
    Pass(20 * day);
    EXPECT_EQ(leader(), ids["Cleo"]);
}

// This machine's clock was a month ahead for an evening, so the guild has plans and times in the future.
TEST_F(TownTest, AGuildStaysActiveAfterAClockThatWasAhead) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    int helpers = 0;
    for (uint64_t ahead : {30 * day, uint64_t{0}}) {
        SCOPED_TRACE(ahead);
        Pass(ahead);
        ASSERT_EQ(Do(CGuildSendHelp()), 0);
        ASSERT_EQ(Write(6, "How do I get more coins?"), 0);
        EXPECT_GE(CountMadeUp(Watch(6, 2 * minute)), 1);
        Watch(6, 20 * minute);
        EXPECT_LE(static_cast<uint64_t>(Lines(6).back().timestamp()), now / second);
        int before = std::exchange(helpers, Get<SGetGuildHelperList>(CGetGuildHelperList()).list_size());
        EXPECT_GT(helpers, before);
        now -= ahead;
    }
}

TEST_F(TownTest, SimultaneousRequestsForHelpHaveDifferentIds) {
    As("Anna");
    ASSERT_EQ(CreateGuild("Night owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    As("Ben");
    ASSERT_EQ(Join(gid), 0);
    ASSERT_EQ(Do(CGuildSendHelp()), 0);
    As("Anna");
    auto calls = Get<SGuildSendHelp>(CGuildSendHelp());
    ASSERT_EQ(calls.list_size(), 2);
    EXPECT_NE(calls.list(0).hid(), calls.list(1).hid()) << "although both asked in the same millisecond";
}

TEST_F(TownTest, ARequestForHelpLastsUntilTheNextIsAllowed) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    auto call = [this](int64_t gained) {
        CGuildSendHelp request;
        request.set_gained(static_cast<uint32_t>(gained));
        auto calls = Get<SGuildSendHelp>(request);
        auto own = std::ranges::find(calls.list(), ids["Anna"], &GuildHelpInfo::uid);
        return own == calls.list().end() ? 0 : own->hid();
    };
    constexpr int64_t wait = GuildDefine::C_GuildAssistantCD;
    uint64_t first = call(0);
    Pass(wait / 2 * second);
    EXPECT_EQ(call(0), first);
    EXPECT_EQ(call(wait / 4), first) << "some adverts have shortened the wait";
    uint64_t next = call(wait / 2);
    EXPECT_NE(next, first) << "gems have ended the wait";
    Pass(wait * second);
    EXPECT_NE(call(0), next);
}

TEST_F(TownTest, InvalidRequestsAreRefused) {
    As("Anna", "en", 20);
    EXPECT_EQ(Join(5), GUILD_JOIN_PRIVATE_GUILD_ERROR);
    EXPECT_EQ(Join(99), GUILD_TARGET_GUILD_NOT_EXIST_ERROR);
    EXPECT_EQ(Do(CGuildSendHelp()), GUILD_NO_GUILD_ERROR);
    for (const std::string& name : {std::string(), std::string(" \n "), std::string(31, 'x')})
        EXPECT_EQ(CreateGuild(name), PARAMETER_ERROR) << name;
    CCreateGuild create;
    create.set_name("Stars");
    create.set_smile(235);
    EXPECT_EQ(Do(create), PARAMETER_ERROR);
    create.set_smile(60);
    ASSERT_EQ(Do(create), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    EXPECT_EQ(Write(gid, ""), PARAMETER_ERROR);
    EXPECT_EQ(Write(gid, std::string(201, 'x')), PARAMETER_ERROR);
    EXPECT_EQ(Write(gid, "12a", PICTURE), PARAMETER_ERROR);
    EXPECT_EQ(Write(gid, "no look", CARD), PARAMETER_ERROR);
    EXPECT_EQ(Write(gid, "x", 77), PARAMETER_ERROR);
    As("Ben");
    EXPECT_EQ(Join(gid), GUILD_SMILE_NOT_ENOUGH_ERROR);
}

TEST_F(TownTest, PlayersOfAGuildHearItsStoryTogether) {
    const People::Tables people(SourceFolder() + "/server/people");
    const auto& story = people.Of<People::Talk>().story;
    std::map<std::string, int> told;
    for (int visit = 0; visit < 12; ++visit) {
        As(visit % 2 ? "Ben" : "Anna");
        if (visit < 2) {
            ASSERT_EQ(Join(6), 0);
        }
        for (const RecvContent& line : Watch(6, 3 * minute)) ++told[line.content()];
        Pass(day);
    }
    for (size_t chapter = 0; chapter < 3; ++chapter) EXPECT_EQ(told[story[chapter].front().en], 1) << "chapter " << chapter;
}

// Only two others are there to tell it, and one of them is a child.
TEST_F(TownTest, AFounderHearsTheWholeStory) {
    const People::Tables people(SourceFolder() + "/server/people");
    const auto& story = people.Of<People::Talk>().story;
    As("Anna");
    Pass(8 * hour + 20 * minute);                    // after six in the evening
    ASSERT_EQ(CreateGuild("Owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    Watch(gid, 5 * minute);
    ASSERT_EQ(Guild().members_size(), 3);
    std::set<std::string> heard;
    for (size_t visit = 0; visit <= story.size(); ++visit) {
        Pass(3 * day - 5 * minute);
        for (const RecvContent& line : Watch(gid, 5 * minute)) heard.insert(line.content());
    }
    for (size_t chapter = 0; chapter < story.size(); ++chapter)
        EXPECT_TRUE(heard.contains(story[chapter].back().en)) << "chapter " << chapter;
}

TEST_F(TownTest, FoundersGetMembersAndHelp) {
    As("Anna");
    ASSERT_EQ(CreateGuild("Owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    EXPECT_FALSE(Watch(gid, 7 * minute).empty());
    EXPECT_EQ(Guild().members_size(), 3);
    GuildInfo young = Guild();
    for (const GuildMemberInfo& each : young.members()) {
        EXPECT_LT(each.base_info().help(), 3u) << each.name() << " joined only just now";
        EXPECT_TRUE(!each.base_info().offline() || each.base_info().offline() * 1000 > now - 8 * minute) << each.name();
    }

    ASSERT_EQ(Join(6), GUILD_ALREADY_IN_GUILD_ERROR);
    ASSERT_EQ(Do(CLeaveGuild()), 0);
    ASSERT_EQ(Join(6), 0);
    ASSERT_EQ(Do(CGuildSendHelp()), 0);
    EXPECT_EQ(Reply<SGuildSendHelp>().list(0).target(), 5);
    Watch(6, 6 * minute);
    EXPECT_GE(Get<SGetGuildHelperList>(CGetGuildHelperList()).list_size(), 3) << "after some minutes";
    Pass(4 * hour);
    EXPECT_EQ(Get<SGetGuildHelperList>(CGetGuildHelperList()).list_size(), 5);
    ASSERT_EQ(Do(CGuildSendHelp()), 0);
    Pass(9 * hour);
    EXPECT_EQ(Get<SGetGuildHelperList>(CGetGuildHelperList()).list_size(), 10) << "helpers also came while she was away";
    EXPECT_EQ(Do(CDebugAddHelper()), GUILD_NO_PRIVILEGE_ERROR);
}

TEST_F(TownTest, AFounderHasCompanyEachEvening) {
    As("Anna");
    Pass(11 * hour);                                 // nine in the evening
    ASSERT_EQ(CreateGuild("Owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    for (int evening = 1; evening <= 3; ++evening) {
        Pass(day);
        ASSERT_EQ(Write(gid, "Hello!"), 0);
        EXPECT_GE(CountMadeUp(Watch(gid, 40 * second)), 1) << "evening " << evening;
    }
}

TEST_F(TownTest, NobodyRepeatsWhatTheyWereNotAsked) {
    const People::Tables people(SourceFolder() + "/server/people");
    const auto& lines = people.Of<People::Talk>().lines;
    As("Anna");
    Pass(11 * hour);
    ASSERT_EQ(CreateGuild("Owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    std::map<const People::Line*, int> heard;
    for (int evening = 0; evening < 28; ++evening) {
        for (const RecvContent& line : Watch(gid, 2 * minute)) ++heard[FindLine(lines, "chases", line.content())];
        Pass(day - 2 * minute);
    }
    heard.erase(nullptr);
    EXPECT_GT(heard.size(), 3u);
    for (auto& [line, count] : heard) EXPECT_EQ(count, 1) << line->en;
}

TEST_F(TownTest, EachNewGuildOfAPlayerGetsMembers) {
    As("Anna");
    for (int guild = 0; guild < 8; ++guild) {                // two people join each guild, and there are twelve
        SCOPED_TRACE(guild);
        ASSERT_EQ(CreateGuild("Owls"), 0);
        Pass(10 * minute);
        EXPECT_EQ(Guild().members_size(), 3);
        ASSERT_EQ(Do(CLeaveGuild()), 0);
    }
}

TEST_F(TownTest, WhoeverHelpsOftenCanInviteOthers) {
    uint64_t guest = People::Uid(0, 0);
    // Ben only plays at eleven in the evening, when their leader is asleep.
    for (auto [player, later, refusals] : {std::tuple("Anna", 0 * hour, 1), {"Ben", 13 * hour, 2}}) {
        Pass(later);
        As(player);
        ASSERT_EQ(Join(6), 0);
        server->Change([who = ids[player]](Stores& stores) { stores.Of<::Guild>().Find(6)->Find(who)->helps = 20; });
        CInviteJoinGuild invite;
        invite.add_uids(guest++);
        for (int visit = 0; visit <= refusals; ++visit) {
            Chat(6);
            EXPECT_EQ(Do(invite), visit < refusals ? +GUILD_NO_PRIVILEGE_ERROR : +SUCCESS) << player << ", visit " << visit;
            Pass(14 * day);
        }
    }
}

TEST_F(TownTest, FriendsCanBeInvitedEvenMadeUpOnes) {
    Files::Replace(folder + "/social.json", R"([{"id":"1001","name":"Anna","token":"a","friends":["1002","1006","1007"]},{"id":"1002","name":"Mia"},
        {"id":"1006","name":"Ben","token":"b"},{"id":"1007","name":"Cleo","token":"c"}])");
    Start();
    Pass(0);
    for (const char* name : {"Ben", "Cleo", "Anna"}) {
        As(name);
        EXPECT_EQ(Do(CGetInviteInfo()), 0);
    }
    server->Change([this](Stores& stores) {
        stores.Of<Player>().Find(ids["Anna"])->facebookId = "1001";
        stores.Of<Player>().Find(ids["Ben"])->facebookId = "1006";   // Cleo plays here, too, but hasn't signed in
    });
    CCreateGuild create;
    create.set_name("Owls");
    create.set_join_type(PRIVATE);
    ASSERT_EQ(Do(create), 0);
    CGetRecommandPlayerList list;
    list.set_is_fb(true);
    list.set_count(10);
    auto friends = Get<SGetRecommandPlayerList>(list);
    ASSERT_EQ(friends.players_size(), 2);
    EXPECT_EQ(friends.players(0).name(), "Mia Honey");
    EXPECT_EQ(friends.players(1).fb_name(), "Ben");
    CInviteJoinGuild invite;
    invite.add_uids(friends.players(0).uid());
    ASSERT_EQ(Do(invite), 0);
    Pass(10 * minute);
    ASSERT_EQ(Guild().members_size(), 2) << "nobody joins a private guild without an invitation";
    EXPECT_EQ(Guild().members(1).name(), "Mia Honey");
    EXPECT_EQ(Get<SGetRecommandPlayerList>(list).players_size(), 1);
}

TEST_F(TownTest, PlayersWithoutAGuildAreInvited) {
    As("Anna");
    EXPECT_FALSE(Get<SGetInviteInfo>(CGetInviteInfo()).has_info()) << "there is no invitation in the first minutes";
    Pass(3 * minute);
    CHandleGuildInvite answer;
    answer.set_gid(Get<SGetInviteInfo>(CGetInviteInfo()).info().gid());
    ASSERT_NE(answer.gid(), 0u);
    EXPECT_EQ(Do(answer), 0);
    EXPECT_FALSE(Get<SGetInviteInfo>(CGetInviteInfo()).has_info()) << "no second invitation on the same day";
    answer.set_agree(true);
    EXPECT_EQ(Do(answer), GUILD_TARGET_GUILD_NOT_EXIST_ERROR) << "and nobody can join a private guild by claiming to be invited";

    As("Ben");
    ASSERT_EQ(CreateGuild("Owls"), 0);
    CGetRecommandPlayerList list;
    list.set_count(50);
    auto players = Get<SGetRecommandPlayerList>(list);
    ASSERT_TRUE(std::ranges::count(players.players(), "Anna", &RecommandPlayerInfo::name));
    CInviteJoinGuild invite;
    invite.add_uids(ids["Anna"]);
    ASSERT_EQ(Do(invite), 0);
    As("Anna");
    auto info = Get<SGetInviteInfo>(CGetInviteInfo()).info();
    EXPECT_EQ(info.name(), "Owls");
    answer.set_gid(info.gid());
    EXPECT_EQ(Get<SHandleGuildInvite>(answer).guild_info().members_size(), 2);
}

TEST_F(TownTest, AWeekOfTheLeague) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    LeagueInfo week = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    EXPECT_EQ(week.task_type(), PASS_COUNT);
    EXPECT_TRUE(week.joined());
    EXPECT_THAT(week.level_changes(), testing::ElementsAre(3, 7, 0)) << "no guild can fall below wood";
    auto rank = [&] {
        auto board = Get<SGetGuildLeaderBoard>(CGetGuildLeaderBoard());
        return std::ranges::find(board.list(), 6u, &GuildLeaderBoardEntry::gid) - board.list().begin();
    };
    Pass(day);
    EXPECT_GT(rank(), 0) << "before she has won anything";
    CCommitGuildTask won;
    won.set_value(1);
    for (int i = 0; i < 8; ++i, Pass(minute)) EXPECT_EQ(Do(won), 0);
    EXPECT_EQ(Do(won), 0);
    EXPECT_EQ(Do(won), GUILD_COMMIT_TASK_TOO_OFTEN_ERROR);
    won.set_value(2);
    EXPECT_EQ(Do(won), GUILD_INVALID_TASK_VALUE_ERROR);
    won.set_task_type(DRINK_COUNT);
    EXPECT_EQ(Do(won), GUILD_INVALID_TASK_TYPE_ERROR);
    EXPECT_EQ(rank(), 0) << "with her points";
    ASSERT_EQ(Write(6, "Who is first?"), 0);
    EXPECT_THAT(Watch(6, 40 * second).at(0).content(), testing::Not(HasSubstr("{")));
    won.set_task_type(PASS_COUNT);
    won.set_value(1);
    won.set_number(77);
    Pass(minute);
    auto points = [&] { return Guild().base_info().contribution(); };
    uint32_t before = points();
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Do(won), 0);
    EXPECT_EQ(points(), before + 1) << "the same report only counts once";
    won.set_number(0);
    for (int i = 0; i < 90; ++i) {
        Pass(minute);
        EXPECT_EQ(Do(won), 0);
    }
    Pass(0 - hour);
    EXPECT_EQ(Do(won), 0) << "although the clock was set back";
    Pass(hour);

    Pass(5 * day);   // the league is over
    EXPECT_EQ(rank(), 0);
    LeagueInfo pause = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    EXPECT_EQ(pause.league_id(), 0);
    EXPECT_GT(pause.begin_time(), now / 1000);
    EXPECT_EQ(Guild().base_info().level(), 1u);
    EXPECT_EQ(Guild().base_info().level_change(), 1);
    auto rewards = Get<SGetGuildTipsInfo>(CGetGuildTipsInfo()).rewards();
    ASSERT_EQ(rewards.size(), 1);
    EXPECT_EQ(rewards[0].league_id(), week.league_id());
    EXPECT_EQ(rewards[0].level(), 0u);
    EXPECT_EQ(rewards[0].level_change(), 1);
    CGetGuildLeagueLevelAward award;
    award.set_gid(static_cast<uint64_t>(week.league_id()));
    EXPECT_EQ(Do(award), 0);

    Pass(2 * day);
    EXPECT_EQ(Do(award), 0) << "the reply may have been lost";
    week = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    EXPECT_NE(week.league_id(), 0);
    EXPECT_EQ(week.task_type(), SERVE_DISHES_COUNT);
    EXPECT_TRUE(week.trigger()) << "tells an open window to load again";
    EXPECT_FALSE(Get<SGetLeagueInfo>(CGetLeagueInfo()).info().trigger()) << "only once";
    EXPECT_THAT(week.level_changes(), testing::ElementsAre(3, 4, 3));
    Pass(day);
    EXPECT_EQ(Guild().members(Guild().members_size() - 1).base_info().contribution(), 0u) << "she has won nothing this week";
}

// Such a league began on any day, and its members won levels evenly.
TEST_F(TownTest, TheLeagueOfAnEarlierServerGoesOn) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    Pass(2 * day);
    LeagueInfo before = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    server->Change([](Stores& stores) { stores.Of<League>().First([](const League&) { return true; })->luck = false; });
    Files::Delete(folder + "/seasons/league/week.json");
    Files::Replace(folder + "/seasons/league/weekly.json", Files::Read(SourceFolder() + "/server/seasons/league/weekly.json").value());

    LeagueInfo league = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    EXPECT_EQ(league.league_id(), before.league_id());
    EXPECT_EQ(league.end_time(), before.end_time());
    EXPECT_NEAR(Guild().base_info().contribution(), 2 * 18, 4) << "its members had won 18 levels a day";
    Pass(4 * day);
    league = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    EXPECT_EQ(league.league_id(), 0) << "most of the next one is over";
    EXPECT_EQ(league.begin_time(), (now / day + 2) * day / 1000) << "it's Sunday, and the next one begins on Tuesday";
    EXPECT_EQ(Get<SGetGuildTipsInfo>(CGetGuildTipsInfo()).rewards_size(), 1);
    Pass(2 * day);
    EXPECT_GT(Get<SGetLeagueInfo>(CGetLeagueInfo()).info().league_id(), before.league_id());
}

// As right after a start, until this machine has asked for the time.
TEST_F(TownTest, AClockThatWasAheadForAMomentDecidesNoLeagueAgain) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    server->Change([&](Stores& stores) { stores.Of<::Guild>().Find(6)->Find(ids["Anna"])->points = 10'000; });
    Pass(7 * day - hour);
    EXPECT_EQ(Guild().base_info().level(), 1u);
    Pass(2 * hour);
    LeagueInfo next = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    Pass(0 - 2 * hour);
    for (int visit = 0; visit < 3; ++visit, Pass(hour)) {
        EXPECT_EQ(Get<SGetLeagueInfo>(CGetLeagueInfo()).info().league_id(), next.league_id());
        EXPECT_EQ(Guild().base_info().level(), 1u);
    }
}

TEST_F(TownTest, ANewServerSaysWhenItsFirstLeagueBegins) {
    Files::Replace(folder + "/seasons/league/week.json", R"({"wait":"1d","run":"6d","reward":"1d"})");
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    LeagueInfo league = Get<SGetLeagueInfo>(CGetLeagueInfo()).info();
    EXPECT_EQ(league.league_id(), 0);
    EXPECT_EQ(league.begin_time(), (now / day + 1) * day / 1000);
    Pass(day);
    EXPECT_GT(Get<SGetLeagueInfo>(CGetLeagueInfo()).info().league_id(), 0);
}

TEST_F(TownTest, TheGuildsTakeTurnsInWinning) {
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    std::set<uint64_t> winners;
    for (int week = 0; week < 8; ++week) {
        Guild();                                     // the next league begins
        Pass(6 * day);
        winners.insert(Get<SGetGuildLeaderBoard>(CGetGuildLeaderBoard()).list(0).gid());
        Pass(day);
    }
    EXPECT_GT(winners.size(), 2u);
}

TEST_F(TownTest, WhatMembersSayOfTheLeagueIsTrue) {
    const People::Tables people(SourceFolder() + "/server/people");
    const auto& talk = people.Of<People::Talk>();
    const auto& asked = *std::ranges::find(talk.answers, "asksStanding", &People::Answer::about);
    auto answer = [&] {
        EXPECT_EQ(Write(6, "Who is first?"), 0);
        std::vector<RecvContent> said = Watch(6, 40 * second);
        return said.empty() ? "" : said[0].content();
    };
    As("Anna");
    ASSERT_EQ(Join(6), 0);
    Watch(6, 3 * minute);
    std::string said = answer();
    EXPECT_TRUE(FindLine(asked.lines, "", said)) << "nobody has won anything yet: " << said;
    using Case = std::tuple<int, uint32_t, uint32_t, const char*>;
    for (auto [tier, own, others, say] : {Case(WOOD, 0, 9000, "chases"), Case(BRONZE, 0, 9000, "sinks"), Case(IMPERIAL, 0, 9000, "sinks"),
                                          Case(IMPERIAL, 9000, 0, "leads")}) {
        server->Change([&](Stores& stores) {
            for (uint64_t id = 1; id <= 12; ++id) stores.Of<::Guild>().Find(id)->left = id == 6 ? own : others;
            stores.Of<::Guild>().Find(6)->tier = tier;
        });
        said = answer();
        EXPECT_TRUE(FindLine(talk.lines, say, said)) << "tier " << tier << ": " << said;
    }
    auto end = static_cast<uint64_t>(Get<SGetLeagueInfo>(CGetLeagueInfo()).info().end_time()) * second;
    Pass(end - minute - now);
    for (const RecvContent& line : Watch(6, 3 * minute))
        for (const char* say : {"league", "leads", "chases", "sinks"})
            EXPECT_FALSE(FindLine(talk.lines, say, line.content())) << "the league is over: " << line.content();
    Pass(hour);
    said = answer();
    EXPECT_TRUE(FindLine(asked.lines, "", said)) << "on the day off: " << said;
}

TEST_F(TownTest, TwoGuildsOfPlayersInTheLeague) {
    std::map<std::string, uint64_t> guilds;
    for (const char* name : {"Anna", "Ben"}) {
        As(name);
        ASSERT_EQ(CreateGuild(std::string(name) + "'s"), 0);
        guilds[name] = Reply<SCreateGuild>().guild_info().base_info().gid();
    }
    CCommitGuildTask won;
    won.set_value(1);
    for (int i = 0; i < 200; ++i) {                  // enough for both to rise
        Pass(minute);
        for (const char* name : {"Anna", "Ben"}) {
            As(name);
            EXPECT_EQ(Do(won), 0);
        }
    }
    for (const char* first : {"Anna", "Anna", "Anna", "Ben"}) {   // who comes first after each week's end
        Pass(7 * day);
        As(first);
        Guild();
    }
    Pass(day);
    std::map<uint64_t, uint32_t> boards[2];
    for (size_t i = 0; i < 2; ++i) {
        As(i ? "Ben" : "Anna");
        SGetGuildLeaderBoard board = Get<SGetGuildLeaderBoard>(CGetGuildLeaderBoard());
        for (const auto& each : board.list())
            if (each.gid() == guilds["Anna"] || each.gid() == guilds["Ben"]) boards[i][each.gid()] = each.contribution();
    }
    EXPECT_EQ(Guild().base_info().level(), 1u) << "the guild doesn't fall while its player is away";
    EXPECT_EQ(boards[0].size(), 2u);
    EXPECT_EQ(boards[0], boards[1]) << "both players see the same points";
}

TEST_F(TownTest, AGuildKeepsThePointsOfKickedMembers) {
    As("Anna");
    ASSERT_EQ(CreateGuild("Owls"), 0);
    Pass(7 * day - minute);   // in the pause after the league
    GuildInfo guild = Guild();
    ASSERT_GT(guild.members_size(), 1);
    ASSERT_GT(guild.base_info().contribution(), 5u);
    for (const GuildMemberInfo& member : guild.members()) {
        uint64_t uid = member.base_info().uid();
        if (uid == ids["Anna"]) continue;
        EXPECT_EQ(Kick(guild.base_info().gid(), uid), 0);
    }
    EXPECT_EQ(Guild().base_info().contribution(), guild.base_info().contribution());
}

TEST_F(TownTest, SomebodyInDangerIsAnsweredEvenAtNight) {
    As("Anna");
    ASSERT_EQ(CreateGuild("Owls"), 0);
    uint64_t gid = Reply<SCreateGuild>().guild_info().base_info().gid();
    Watch(gid, 8 * minute);
    Pass(17 * hour);   // three in the morning, when all are asleep
    Chat(gid);
    server->Change([&](Stores& stores) {
        ::Guild& guild = *stores.Of<::Guild>().Find(gid);
        guild.plans.push_back({.at = now + 10 * second, .kind = GuildPlan::Asks, .uid = guild.members[1].uid, .text = {{"en", "HELP!"}}});
    });
    ASSERT_EQ(Write(gid, "I don't want to"), 0);
    ASSERT_EQ(Write(gid, "live any more"), 0);
    std::vector<RecvContent> said = Watch(gid, 25 * minute);
    ASSERT_EQ(CountMadeUp(said), 1) << "and no small talk after that";
    EXPECT_THAT(said[0].content(), HasSubstr("findahelpline.com"));
}

TEST_F(TownTest, WhoeverKeepsCryingForHelpIsAnsweredMeanwhile) {
    As("Anna");
    ASSERT_EQ(Join(1), 0);
    Watch(1, 2 * minute);
    std::string said;
    for (int i = 0; i < 4; ++i) {
        ASSERT_EQ(Write(1, "my dad hits me"), 0);
        for (const RecvContent& line : Watch(1, 20 * second)) said += line.content();
    }
    EXPECT_THAT(said, HasSubstr("findahelpline.com"));
}

TEST_F(TownTest, WhoeverIsSadHearsNoJokes) {
    As("Anna");
    ASSERT_EQ(Join(1), 0);
    Watch(1, 2 * minute);
    const People::Tables people(SourceFolder() + "/server/people");
    const People::Talk& talk = people.Of<People::Talk>();
    for (auto [text, about] :
         {std::pair{"Dad’s cat died 😢", "sad"}, {"no", "listens"}, {"I don't wanna live anymore", "care"}, {"lol ok", "listens"}}) {
        ASSERT_EQ(Write(1, text), 0);
        std::vector<RecvContent> said = Watch(1, 60 * second);
        ASSERT_EQ(CountMadeUp(said), 1) << text;
        auto topic = std::ranges::find(talk.answers, about, &People::Answer::about);
        EXPECT_TRUE(std::ranges::count(topic->lines, said[0].content(), &People::Line::en)) << text << ": " << said[0].content();
    }
    uint64_t last = Lines(1).back().chat_id();
    Pass(50 * minute);
    EXPECT_TRUE(Lines(1, last).empty()) << "small talk while the player was away";
}

}   // namespace
