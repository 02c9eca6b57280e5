// The loaded part of a guild's chat: in order, without duplicates and without gaps, however late and in whatever order the server's
// answers come.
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
    bool dated = false;                      // the time is shown above it: it is the first, or the line before is some minutes older
    bool known = true;                       // false: a kind that this version can't show; only its id counts
};

class GuildChatLog {
public:
    // The range of ids that are loaded. An empty log asks the server with the largest number and 0.
    uint64_t MinChatId = UINT64_MAX, MaxChatId = 0;

    struct Answer {
        std::vector<ChatLine> added, updated;
        uint64_t minAtRequest = UINT64_MAX;  // MinChatId at the time of the request
    };
    struct Change {
        int front = 0;                       // number of lines added before the others
        bool cleared = false;                // too many new lines at once: the log starts over with them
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
