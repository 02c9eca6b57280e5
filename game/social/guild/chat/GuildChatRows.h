// Fills the cells of a guild's chat with messages and calls for help. A cell keeps the kinds of row that it has shown, for later use.
#pragma once

#include "engine/core/Ref.h"
#include "game/social/guild/chat/GuildChatLog.h"

#include <functional>

class Clip;
class Node;

struct HelpCall {
    uint64_t id = 0, user = 0;
    std::string name;
    int helpers = 0, target = 0;
    bool operator==(const HelpCall&) const = default;
};

struct GuildChatRows {
    uint64_t myUid = 0;                                      // the player's own rows stand on the other side
    std::function<void(const ChatLine& line, Ref<Clip> heart)> OnLike;
    std::function<void(const HelpCall& call, Ref<Node> row)> OnHelp;

    // Both return the row's height.
    float ShowLine(const ChatLine& line, Node& cell) const;
    float ShowHelp(const HelpCall& call, Node& cell) const;

private:
    Node* ShowOutfit(const ChatLine& line, Node& cell) const;
};
