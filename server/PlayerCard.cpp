#include "server/PlayerCard.h"

#include "engine/core/Ascii.h"
#include "engine/data/Utf8.h"

#include <charconv>

using namespace Tessaly::Network::API::Protocol;

const Player* FindPlayer(const Visit& visit, uint64_t uid) {
    for (const Player& each : visit.stores.Of<Player>())
        if (each.id == uid) return &each;
    return nullptr;
}

static JsonDocument SaveOf(const Player& player) {
    auto save = JsonDocument::Parse(player.profile ? player.profile->json : "{}");
    return save ? *save : *JsonDocument::Parse("{}");
}

std::string LocaleOf(const Player& player) { return SaveOf(player)["StorageCommon"]["locale"].Text() == "de" ? "de" : "en"; }

static int NumberOf(std::string_view text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

// Other players see this name, and each chat line stores it. The game limits its length, but a save could contain anything.
static std::string RoleNameOf(Json role) {
    constexpr size_t longest = 32;
    std::string name(Trimmed(OneLine(std::string(role["roleName"].Text()))));
    return name.empty() || Utf16Length(name) > longest ? defaultChefName : name;
}

static std::string ClothesOf(Json role, const char* kind) {
    constexpr size_t longest = 4000;
    std::string clothes = role[kind].IsObject() ? role[kind].Write() : "{}";
    return clothes.size() > longest ? "{}" : clothes;
}

static SQueryUserInfo CardOf(const Player& player) {
    SQueryUserInfo card;
    JsonDocument save = SaveOf(player);
    Json cook = save["StorageCook"], role = cook["roleData"], upgrades = cook["upgradeData"];
    card.set_name(RoleNameOf(role));
    int64_t gender = role["gender"].Int() == 1 ? 1 : 2;   // as the game shows a player without a character
    std::string parts = ClothesOf(role, "parts"), colors = ClothesOf(role, "colors");
    int64_t outfit = role["useShopSuit"].Int();      // a complete outfit from the shop; some of them sparkle
    std::string suit = outfit > 0 ? fmt::format(R"(,"useShopSuit":{})", outfit) : "";
    card.set_dress(fmt::format(R"({{"gender":{},"parts":{},"colors":{}{}}})", gender, parts, colors, suit));
    for (size_t i = 0; i < upgrades["mapUpgradeData"].Size(); ++i) {
        auto [map, data] = upgrades["mapUpgradeData"].At(i);
        if (map == "99") continue;                   // the holiday restaurant
        Restaurant& restaurant = *card.add_restaurants();
        restaurant.set_rid(static_cast<uint32_t>(NumberOf(map)));
        restaurant.set_smile(static_cast<uint32_t>(upgrades["vavorevSmile"][map].Int()));
        restaurant.set_reputation(static_cast<uint32_t>(cook["reputationDate"][map]["exp"].Int()));
        int last = 0;
        for (size_t level = 0; level < data["levelResults"].Size(); ++level)
            last = std::max(last, NumberOf(data["levelResults"].At(level).name));
        restaurant.set_passed_level(static_cast<uint32_t>(last));
    }
    Json achievements = cook["achievementProgress"];
    for (size_t i = 0; i < achievements.Size(); ++i) {
        auto [id, progress] = achievements.At(i);
        AchievementProgress& achievement = *card.add_achievementprogress();
        achievement.set_id(NumberOf(id));
        achievement.set_progress(static_cast<int>(progress["achievementProgress"].Int()));
        achievement.set_star(static_cast<int>(progress["currentStar"].Int()));
    }
    return card;
}

// `level` is the last one won when the player who sees this card began; all earlier restaurants are finished. Since then one in four of the
// levels that the member wins has been a new one.
static SQueryUserInfo CardOf(const People::Member& member, uint64_t time) {
    constexpr uint32_t levels = 60, lastMap = 3;
    SQueryUserInfo card;
    card.set_name(member.name);
    std::string look;
    WriteRecord(member.look, look);
    card.set_dress(look);
    uint32_t all = static_cast<uint32_t>(member.level) / 1000 * levels - levels + static_cast<uint32_t>(member.level) % 1000;
    all += static_cast<uint32_t>(member.wins / 4 * static_cast<float>(time) / day);
    all = std::min(all, lastMap * levels);
    uint32_t maps = (all + levels - 1) / levels;
    card.set_like(maps * 7 + all * static_cast<uint32_t>(member.talks) / 4);
    for (uint32_t map = 1; map <= maps; ++map) {
        uint32_t won = std::min(levels, all - (map - 1) * levels);
        Restaurant& restaurant = *card.add_restaurants();
        restaurant.set_rid(map);
        restaurant.set_smile(won * 7);
        restaurant.set_reputation(std::min(5u, 1 + won / 12));
        restaurant.set_passed_level(map * 1000 + won);
    }
    for (int id = 1; id <= 5; ++id) {
        AchievementProgress& achievement = *card.add_achievementprogress();
        achievement.set_id(id);
        achievement.set_star(std::min(3, static_cast<int>(LevelsOf(card)) / (20 + 10 * id)));
    }
    return card;
}

std::optional<SQueryUserInfo> FindCard(Visit& visit, uint64_t uid) {
    std::optional<SQueryUserInfo> card;
    uint64_t since = visit.player ? visit.player->since : 0;   // 0: not yet known
    if (const People::Member* member = FindMadeUp(visit, uid))
        card = CardOf(*member, since && since < visit.now ? visit.now - since : 0);
    else if (const Player* player = FindPlayer(visit, uid))
        card = CardOf(*player);
    if (card) card->set_uid(uid);
    return card;
}

std::string NameOf(Visit& visit, uint64_t uid) {
    auto card = FindCard(visit, uid);
    return card ? card->name() : "";
}

uint32_t SmilesOf(const SQueryUserInfo& card) {
    uint32_t smiles = 0;
    for (const Restaurant& restaurant : card.restaurants()) smiles += restaurant.smile();
    return smiles;
}

uint32_t LevelsOf(const SQueryUserInfo& card) {
    uint32_t levels = 0;
    for (const Restaurant& restaurant : card.restaurants()) levels += restaurant.passed_level() % 1000;
    return levels;
}
