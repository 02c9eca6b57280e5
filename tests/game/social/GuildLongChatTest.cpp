// However long a guild's chat is, it costs no more than any list: only the visible rows.
#include "engine/ui/ScrollView.h"
#include "proto/chat_api.pb.h"
#include "tests/game/social/GuildTown.h"

TEST_F(GuildTown, TenThousandLinesCostNoMoreThanAHundred) {
    auto said = [](int lines) {
        Protocol::SGetGuildChats chat;
        chat.set_timestamp(1);
        for (int i = 1; i <= lines; ++i) {
            Protocol::RecvContent& line = *chat.add_added_contents();
            line.set_chat_id(static_cast<uint64_t>(i));
            line.set_user_id(static_cast<uint64_t>(10501 + i % 7));
            line.set_user_name("Mia");
            line.set_content(std::string(static_cast<size_t>(1 + i * 37 % 190), 'm') + fmt::format(" {}", i));
            line.set_timestamp(i * 60);
        }
        return chat;
    };
    Join();
    UIManager::Instance().CloseWindow("Guild/GuildMainUI");
    std::vector<size_t> most;
    for (int lines : {100, 10'000}) {
        server.SetAnswer(said(lines));
        GuildHelper::Instance().EnterGuild(0);
        Await([] { return Open("Guild/GuildMainUI"); });
        Play(1);
        auto& list = *At("GuildMainUI/__Body/ChatGroup/MessageGroup/MessageScrollView").Get<ScrollView>();
        Await([&] { return ChatText().find(fmt::format("m {}\n", lines)) != std::string::npos; });
        most.push_back(0);
        for (int step = 0; step <= 200; ++step) {
            list.SetVertical(1 - static_cast<float>(step) / 200);
            Frames(1);
            most.back() = std::max(most.back(), list.Content()->GetAllBelow<Label>(true).size());
        }
        Picture(fmt::format("chat-{}.png", lines));
        UIManager::Instance().CloseWindow("Guild/GuildMainUI");
        Frames(2);
    }
    EXPECT_LE(most[1], most[0] + most[0] / 4);
}
