#include "game/config/activity/EActivityType.h"

#include "game/core/TextUtils.h"

static constexpr std::string_view names[] = {
    "NONE", "OPS_EVENT_TYPE_GAME_FEATURE", "OPS_EVENT_TYPE_COLLECTION", "OPS_EVENT_TYPE_NO_DIE_CHALLENGE",
    "OPS_EVENT_TYPE_INSTAL", "OPS_EVENT_TYPE_RETENTION", "OPS_EVENT_TYPE_SALE", "OPS_EVENT_TYPE_POLL",
    "OPS_EVENT_TYPE_RECALL", "OPS_EVENT_TYPE_ENDLESS", "OPS_EVENT_TYPE_PIGGY_BANK", "OPS_EVENT_TYPE_NEW_PIGGY_BANK",
    "OPS_EVENT_TYPE_WIN_STREAK", "OPS_EVENT_TYPE_COLLECTION_RANK", "OPS_EVENT_TYPE_HALLOWEEN_CANDY",
    "OPS_EVENT_TYPE_THANKS_GIVING", "OPS_EVENT_TYPE_SPRING", "OPS_EVENT_TYPE_VALENTINE", "OPS_EVENT_TYPE_XMAS",
    "OPS_EVENT_TYPE_SPRINGPICNIC", "OPS_EVENT_TYPE_XMAS_SNOW", "OPS_EVENT_TYPE_XMAS_BELL", "OPS_EVENT_TYPE_EASTER",
    "OPS_EVENT_TYPE_BATTLE_PASS", "OPS_EVENT_TYPE_LIMIT_SHOP", "OPS_EVENT_TYPE_THANKS_GIVING_FUND",
    "OPS_EVENT_TYPE_THANKS_GIVING_PACK", "OPS_EVENT_TYPE_BLACK_FRIDAY",
};

const char* ToString(EActivityType type) {
    size_t index = static_cast<size_t>(type);
    return index < std::size(names) ? names[index].data() : "";
}

std::optional<EActivityType> ToActivityType(std::string_view text) {
    auto named = std::ranges::find(names, text);
    if (named != std::end(names)) return static_cast<EActivityType>(named - names);
    std::optional<int> number = ParseNumber<int>(text);
    return number ? std::optional(static_cast<EActivityType>(*number)) : std::nullopt;
}
