#include "game/social/guild/chat/GuildChatLog.h"

#include <algorithm>

bool GuildChatLog::Near(const ChatLine& a, const ChatLine& b) {
    constexpr int64_t soon = 180;
    return b.time - a.time <= soon && a.time - b.time <= soon;
}

ChatLine* GuildChatLog::Find(uint64_t id) {
    auto found = std::ranges::lower_bound(lines, id, {}, &ChatLine::id);
    return found != lines.end() && found->id == id ? &*found : nullptr;
}

bool GuildChatLog::SetLikes(uint64_t id, std::vector<uint64_t> likes) {
    ChatLine* line = Find(id);
    if (line) line->likes = std::move(likes);
    return line != nullptr;
}

GuildChatLog::Change GuildChatLog::Add(Answer answer) {
    constexpr size_t page = 20;              // the most that the server sends; before so many there may be a gap
    Change change;
    for (ChatLine& fresh : answer.updated) {
        ChatLine* line = Find(fresh.id);
        if (!line || !fresh.known) continue;
        fresh.dated = line->dated;
        *line = std::move(fresh);
        change.any = true;
    }

    std::vector<ChatLine> newer, older;
    for (ChatLine& line : answer.added) {
        if (line.id > MaxChatId) newer.push_back(std::move(line));
        else if (line.id < MinChatId) older.push_back(std::move(line));
    }
    auto arrange = [](std::vector<ChatLine>& batch) {
        std::ranges::stable_sort(batch, {}, &ChatLine::id);
        auto again = std::ranges::unique(batch, {}, &ChatLine::id);
        batch.erase(again.begin(), again.end());
    };
    arrange(newer);
    arrange(older);

    if (!newer.empty()) {
        bool first = MaxChatId == 0;
        if (newer.size() >= page && !first) {
            lines.clear();
            change.cleared = true;
        }
        if (first || change.cleared) MinChatId = newer.front().id;
        MaxChatId = newer.back().id;
        for (ChatLine& line : newer) {
            if (!line.known) continue;
            line.dated = lines.empty() || !Near(lines.back(), line);
            lines.push_back(std::move(line));
        }
        change.any = true;
    }
    // Older lines fit only if the log still begins where it did when they were requested.
    if (!older.empty() && !change.cleared && answer.minAtRequest == MinChatId) {
        MinChatId = older.front().id;
        std::erase_if(older, [](const ChatLine& line) { return !line.known; });
        if (older.empty()) return change;
        for (size_t i = 0; i < older.size(); ++i) older[i].dated = i == 0 || !Near(older[i - 1], older[i]);
        if (!lines.empty()) lines.front().dated = !Near(older.back(), lines.front());
        change.front = static_cast<int>(older.size());
        lines.insert(lines.begin(), std::make_move_iterator(older.begin()), std::make_move_iterator(older.end()));
        change.any = true;
    }
    return change;
}
