#include "engine/core/Random.h"
#include "game/social/guild/chat/GuildChatLog.h"
#include "tests/Fixture.h"

// A guild chats while requests and answers overtake one another, and some are lost or come twice. What is shown must always be a part
// of the chat without a gap.
TEST(GuildChatLogTest, AnswersInAnyOrderLeaveNoGapsOrDuplicates) {
    for (int run = 0; run < 300; ++run) {
        std::mt19937 chance(static_cast<unsigned>(run));
        auto below = [&](int end) { return static_cast<int>(chance() % static_cast<unsigned>(end)); };
        std::vector<ChatLine> said;
        std::vector<GuildChatLog::Answer> under;
        GuildChatLog log;
        uint64_t id = 0;
        int64_t time = 1000;
        for (int step = 0; step < 120; ++step) {
            for (int lines = below(run % 2 ? 4 : 30); lines > 0; --lines) {
                id += 1 + static_cast<uint64_t>(below(3));   // ids are times, so there are gaps
                said.push_back({.id = id, .time = time += below(400)});
            }
            GuildChatLog::Answer answer{.minAtRequest = log.MinChatId};
            if (below(2)) {
                for (auto line = said.rbegin(); line != said.rend() && answer.added.size() < 20 && line->id > log.MaxChatId;
                     ++line)
                    answer.added.push_back(*line);
            } else {
                for (auto line = said.rbegin(); line != said.rend() && answer.added.size() < 20; ++line)
                    if (line->id < log.MinChatId) answer.added.push_back(*line);
            }
            under.push_back(answer);
            while (!under.empty() && below(3)) {
                size_t which = static_cast<size_t>(below(static_cast<int>(under.size())));
                log.Add(under[which]);
                if (below(5)) under.erase(under.begin() + static_cast<std::ptrdiff_t>(which));   // else the same answer comes again
            }
        }
        ASSERT_FALSE(log.Lines().empty());
        auto at = std::ranges::find(said, log.Lines().front().id, &ChatLine::id);
        const ChatLine* before = nullptr;
        for (const ChatLine& line : log.Lines()) {
            ASSERT_NE(at, said.end());
            ASSERT_EQ(line.id, at++->id) << "in run " << run;
            ASSERT_EQ(line.dated, !before || line.time - before->time > 180);
            before = &line;
        }
    }
}

TEST(GuildChatLogTest, UnknownKindsOfLinesAreIgnored) {
    GuildChatLog log;
    log.Add({.added = {{.id = 1, .content = "Hello"}, {.id = 2, .known = false}}, .updated = {}});
    ASSERT_EQ(log.Lines().size(), 1u);
    log.Add({.added = {}, .updated = {{.id = 1, .kind = ChatLineKind::Notice, .notice = 4711, .known = false}}});
    EXPECT_EQ(log.Lines()[0].content, "Hello");
    EXPECT_EQ(log.MaxChatId, 2u);
}
