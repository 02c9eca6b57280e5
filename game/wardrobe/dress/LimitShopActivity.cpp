#include "game/wardrobe/dress/LimitShopActivity.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/core/FindRow.h"
#include "game/net/PlayerPropertiesManager.h"
#include "game/schedule/ActivityModel.h"
#include "proto/personas/personas_common.pb.h"

ACTIVITY(LimitShopActivity, EActivityType::OPS_EVENT_TYPE_LIMIT_SHOP)

COLUMNS(LimitShopItemConfig, shopId, dressId, discount, pageId, display, Weights)
COLUMNS(LimitShopUserGroup, id, dressConfigType, payRange)

// Leaves out what is useless to the player: what they own, what is for the other gender, and what this version doesn't know.
static std::vector<LimitShopItemConfig> OffersForPlayer(std::vector<LimitShopItemConfig> offers) {
    const ::Role* player = RoleManager::Instance().mainRole();
    const RoleData role = player ? player->Data() : RoleData();
    std::erase_if(offers, [&role](const LimitShopItemConfig& offer) {
        const DressShopConfig* goods = Wardrobe().GetShopDress(offer.dressId);
        return !goods || goods->gender != role.gender || role.Owns(offer.dressId) || role.OwnsSuit(offer.dressId);
    });
    return offers;
}

// The server counts all payments, also those from other devices.
static const LimitShopUserGroup* GroupOf(const std::vector<LimitShopUserGroup>& groups) {
    const auto spent = static_cast<int64_t>(PlayerPropertiesManager::Instance().PlayerProperties().iap_total());
    return FindRow(groups, [spent](const LimitShopUserGroup& group) {
        return group.payRange.size() >= 2 && group.payRange[0] <= spent && spent <= group.payRange[1];
    });
}

void LimitShopActivity::InitImmediately() {
    Keep(ActivityModel::Instance().NoNewList.Add([this] { requestsNext = false; }));
}

bool LimitShopActivity::TakeConfig(const std::string& json) {
    auto document = JsonDocument::Parse(json);
    if (!document) return false;
    TableReader file(document->Root());
    std::vector<LimitShopUserGroup> groups;
    file.Table("usergroups", groups);
    const LimitShopUserGroup* match = GroupOf(groups);
    std::optional<LimitShopUserGroup> groupNow = match ? *match : group;   // between two groups, a player stays in their old one
    std::vector<LimitShopItemConfig> fixedNow, randomNow;
    if (groupNow) {
        if (groupNow->dressConfigType == 1) file.TableIfAny(fmt::format("artificialdress{}", groupNow->id), fixedNow);
        file.TableIfAny(fmt::format("randomdress{}", groupNow->id), randomNow);
    }
    if (!file.Problem().empty()) {
        Log::Warning("The special offers cannot be used: {}", file.Problem());
        return false;
    }
    group = std::move(groupNow);
    fixed = std::move(fixedNow);
    random = std::move(randomNow);
    ResetLimitShopConfig();
    return true;
}

void LimitShopActivity::ResetLimitShopConfig() {
    pool = random;
    requestsNext = true;
}

std::vector<LimitShopItemConfig> LimitShopActivity::GetPageItems(int pageId, int places) {
    std::vector<LimitShopItemConfig> offers;
    if (!IsActivityOpened() || !group) return offers;
    if (group->dressConfigType == 1 && !std::ranges::count(fixed, pageId, &LimitShopItemConfig::pageId)) return offers;
    for (const LimitShopItemConfig& offer : OffersForPlayer(fixed))
        if (offer.pageId == pageId) offers.push_back(offer);
    while (static_cast<int>(offers.size()) < places) {
        auto drawn = RandItemByWeight(pageId);
        if (!drawn) break;
        offers.push_back(*drawn);
    }
    return offers;
}

std::optional<LimitShopItemConfig> LimitShopActivity::RandItemByWeight(int pageId) {
    pool = OffersForPlayer(std::move(pool));         // the player may have got some of it since
    std::vector<size_t> places;
    std::vector<int> weights;
    for (size_t i = 0; i < pool.size(); ++i) {
        if (pool[i].pageId != pageId) continue;
        places.push_back(i);
        weights.push_back(std::max(pool[i].Weights, 0));
    }
    if (places.empty()) return {};
    size_t place = places[static_cast<size_t>(Random::Instance().Weighted(weights))];
    LimitShopItemConfig drawn = pool[place];
    pool.erase(pool.begin() + static_cast<std::ptrdiff_t>(place));
    return drawn;
}

// The next offers may begin while the game is running.
void LimitShopActivity::Step() {
    UpdateState();
    constexpr int mostTimes = 3;
    constexpr double pause = 30;
    double now = Clock::Instance().RealTime();
    if (ActivityId().empty() || state() != State::Ended || !requestsNext || requestCount >= mostTimes || now < nextRequestAt) return;
    ++requestCount;
    nextRequestAt = now + pause;
    ActivityModel::Instance().RequestActivityInfosFromServer();
}
