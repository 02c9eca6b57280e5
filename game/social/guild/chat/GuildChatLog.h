// What was said in a guild, as far as it is here: in its order, nothing twice, and without a gap, however late and in whatever
// order the server's answers come.
#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

enum class ChatLineKind { Text, Emoji, Flaunt, Notice };

struct ChatLine {
    uint64_t id = 0, user = 0;
    std::string name, content;
    ChatLineKind kind = ChatLineKind::Text;
    int notice = 0;                          // what has happened: GuildSystemMesaageType
    int64_t time = 0;                        // seconds since 1970, UTC
    std::vector<uint64_t> likes;             // who likes it
    bool dated = false;                      // the time stands above it: some minutes have passed
    bool known = true;                       // else it is of a kind that this program cannot show, and only its number counts
};

class GuildChatLog {
public:
    // What is here; nobody's lines lie outside. An empty one asks with the largest number and 0.
    uint64_t MinChatId = UINT64_MAX, MaxChatId = 0;

    struct Answer {
        std::vector<ChatLine> added, updated;
        uint64_t askedMin = UINT64_MAX;      // MinChatId as it was when this was asked for
    };
    struct Change {
        int front = 0;                       // so many lines have come before the others
        bool cleared = false;                // too much was said meanwhile: it begins anew
        bool any = false;
    };
    Change Add(Answer answer);
    bool SetLikes(uint64_t id, std::vector<uint64_t> likes);   // false when the line is gone

    const std::deque<ChatLine>& Lines() const { return lines; }
    void Clear() { *this = {}; }

private:
    ChatLine* Find(uint64_t id);
    static bool Near(const ChatLine& a, const ChatLine& b);
    std::deque<ChatLine> lines;
};
