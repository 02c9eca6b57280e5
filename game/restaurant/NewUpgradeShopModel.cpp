#include "game/restaurant/NewUpgradeShopModel.h"

#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/FindRow.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/restaurant/DeliverUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/RestaurantView.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"

void NewUpgradeShopModel::Init() {
    if (WorldConfigManager::Instance().GetWorldMapConfig(MapId)) tables = MapConfigManager::Instance().GetMapConfigSet(MapId);
    if (!tables) return;
    OrderedMap<int, std::vector<const UpgradeConfig*>> items;
    for (const UpgradeConfig& row : tables->UpgradeConfigs)
        if (row.Level >= 0 && row.Level < 100) items[row.Id].push_back(&row);
    for (auto& [id, steps] : items) {
        std::ranges::stable_sort(steps, {}, &UpgradeConfig::Level);
        // If a level is missing in the table, the one before it takes its place, or else the one after it: the player must not lose what
        // they have bought.
        std::vector<const UpgradeConfig*> all;
        for (const UpgradeConfig* step : steps) {
            while (static_cast<int>(all.size()) < step->Level) all.push_back(all.empty() ? step : all.back());
            if (static_cast<int>(all.size()) == step->Level) all.push_back(step);
        }
        ShopItemList.push_back(std::make_unique<NewUpgradeShopItemModel>(std::move(all), MapId));
    }
    std::ranges::stable_sort(ShopItemList, {}, [](auto& item) { return item->StaticData0->ShowPriority; });
}

void NewUpgradeShopModel::Refresh() {
    for (auto& item : ShopItemList) item->Refresh();
}

NewUpgradeShopItemModel* NewUpgradeShopModel::Find(int id) {
    auto item = std::ranges::find(ShopItemList, id, [](auto& each) { return each->ID; });
    if (item == ShopItemList.end()) return nullptr;
    (*item)->Read();
    return item->get();
}

const std::vector<std::unique_ptr<NewUpgradeShopItemModel>>& NewUpgradeShopModel::Items() {
    for (auto& item : ShopItemList) item->Read();
    return ShopItemList;
}

int NewUpgradeShopModel::GetReputation() {
    int sum = 0;
    for (auto& item : Items())
        if (item->Level >= 0) sum += item->StaticData->Reputation;
    return sum;
}

int NewUpgradeShopModel::GetTips() {
    int sum = 0;
    for (auto& item : Items())
        if (item->Level >= 0 && item->StaticData->Type == UpgradeType::Facility) sum += item->StaticData->Property1Value;
    return sum;
}

int64_t NewUpgradeShopModel::GetLastTime() {
    int64_t next = 0;
    for (auto& item : Items()) {
        int64_t left = item->LeftTime();
        if (left > 0 && (next == 0 || left < next)) next = left;
    }
    return next;
}

std::vector<int> NewUpgradeShopModel::FacilityIds() {
    std::vector<int> ids;
    for (auto& item : Items()) {
        if (item->StaticData->Type != UpgradeType::Facility) continue;
        const std::vector<int>& shown =
            item->ItemState == UpgradeShopItemState::Unlock ? item->StaticData->NewfacilityIds : item->StaticData->FacilityIds;
        ids.insert(ids.end(), shown.begin(), shown.end());
    }
    return ids;
}

// ---- What has arrived

void NewUpgradeShopModel::AddNeedUpAni(const NewUpgradeShopItemModel& item) {
    if (NeedUpAnim* known = FindRow(arrived, item.ID, &NeedUpAnim::id)) known->level = std::max(known->level, item.Level);
    else arrived.push_back({item.StaticData->Type, item.ID, item.Level});
}

void NewUpgradeShopModel::AddNeedUpAni(const std::vector<NeedUpAnim>& unseen) {
    for (const NeedUpAnim& what : unseen)
        if (const NewUpgradeShopItemModel* item = Find(what.id); item && item->Level == what.level) AddNeedUpAni(*item);
}

void NewUpgradeShopModel::AddUpdateCheck() {
    if (arrived.empty()) return;
    auto delivery = std::make_shared<const Delivery>(Delivery{MapId, std::exchange(arrived, {})});
    UpdateCheckManager::Instance().Add(UpdateCheckType::deliver, [delivery] { Unpack(delivery); });
    if (UpdateCheckManager::IsBeforeLevel() && !IsElsewhere(*delivery)) return Present(*delivery);
    waiting.push_back(delivery);
    UpdateCheckManager::Instance().Add(UpdateCheckType::deliverAnim, [delivery] { ScrollToAndShow(delivery); });
    UpdateCheckManager::Instance().Add(UpdateCheckType::deliverGuide, [] {
        EventDispatcher::Raise(DeliveryShownEvent{});   // the lobby may praise it; nothing else is told while that guide is open
        EventDispatcher::RunAfterEvents([] {
            UpdateCheckManager::Instance().EndCur(UpdateCheckType::deliverGuide);
            CheckChainModel::Instance().GoOn();      // it has waited for this
        });
    });
}

void NewUpgradeShopModel::ShowAtOnce() {
    AddUpdateCheck();
    for (const auto& each : std::exchange(waiting, {}))
        if (auto delivery = each.lock()) Present(*delivery);
    UpdateCheckManager::Instance().EndCur(UpdateCheckType::deliverAnim);   // the level stops the view on its way there
}

bool NewUpgradeShopModel::IsElsewhere(const Delivery& delivery) { return delivery.mapId != ClientMgr::Instance().CurrMapId(); }

void NewUpgradeShopModel::Unpack(std::shared_ptr<const Delivery> delivery) {
    auto done = [] { UpdateCheckManager::Instance().EndCur(UpdateCheckType::deliver); };
    if (IsElsewhere(*delivery)) {                    // it is unpacked there, when the player is back
        NewUpgradeManager::Instance().GetModel(delivery->mapId).AddNeedUpAni(delivery->items);
        return done();
    }
    if (!DeliverUIController::Open(delivery->mapId, delivery->items, done)) done();
}

// Scrolls to where something is new, and shows it there.
void NewUpgradeShopModel::ScrollToAndShow(std::shared_ptr<const Delivery> delivery) {
    auto done = [] { UpdateCheckManager::Instance().EndCur(UpdateCheckType::deliverAnim); };
    auto* map = UIRoot::Instance().mRoot().GetBelow<RestaurantView>();
    if (!map || delivery->shown || IsElsewhere(*delivery)) return done();
    if (UpdateCheckManager::IsBeforeLevel()) {
        Present(*delivery);
        return done();
    }
    bool hall = std::ranges::any_of(delivery->items, [](const NeedUpAnim& item) { return item.type == UpgradeType::Facility; });
    constexpr float looked = 0.5f;
    float seconds = map->MoveTo(hall ? 0 : 1, [delivery, done] {
        Present(*delivery);
        UpdateCheckManager::Instance().AddUpdateTime(looked);
        done();
    });
    BubbleCloseButtonController::Open(*map, {}, seconds + 0.6f, false);
    EventDispatcher::Raise(ShowDeliveryEvent{seconds + looked});
}

void NewUpgradeShopModel::Present(const Delivery& delivery) {
    if (IsElsewhere(delivery) || std::exchange(delivery.shown, true)) return;   // nothing changes elsewhere, or in a borrowed kitchen
    std::vector<NeedUpAnim> kitchen;                 // the foods and areas that change
    std::vector<int> furniture;
    for (const NeedUpAnim& item : delivery.items) {
        const UpgradeConfig* row = NewUpgradeManager::Instance().GetLevelCfg(item.id, item.level, delivery.mapId);
        if (!row) continue;
        for (const std::vector<int>* ids : {&row->FoodIds, &row->AreaIds})
            for (int id : *ids) kitchen.push_back({item.type, id, item.level});
        if (item.type == UpgradeType::Facility) furniture.insert(furniture.end(), row->NewfacilityIds.begin(), row->NewfacilityIds.end());
    }
    if (!kitchen.empty()) EventDispatcher::Raise(UpGradeEvent{kitchen});
    if (!furniture.empty()) DecorateUIModel::Instance().ShowDevices(true, furniture);
    if (!kitchen.empty() || !furniture.empty()) ReputationManager::Instance().OnChange();
}
