#include "game/economy/RewardUtils.h"

#include "engine/core/Log.h"
#include "engine/core/PerRun.h"
#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/Balance.h"
#include "game/core/TextUtils.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardKinds.h"
#include "game/net/BIManager.h"
#include "game/save/StorageCook.h"
#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/services/ItemChange.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"

#include <map>

static const RewardsConfig* Find(int rewardId) { return rewardId < 0 ? nullptr : GameConfigManager::Instance().GetReward(rewardId); }

// 2 for "coin_2"; 0 if the name has no world.
static int WorldOf(const RewardsConfig& coin) {
    std::vector<std::string_view> parts = Split(coin.Name, '_');
    return parts.size() < 2 ? 0 : ParseNumber<int>(parts[1]).value_or(0);
}

// ---- What other areas give

static std::map<RewardType, RewardKind::Ways>& Kinds() {
    static auto* all = new std::map<RewardType, RewardKind::Ways>;
    return *all;
}

RewardKind::RewardKind(RewardType type, Ways ways) {
    if (Kinds().emplace(type, std::move(ways)).second) return;
    fmt::print(stderr, "Rewards of type {} are registered twice\n", static_cast<int>(type));
    std::abort();
}
const RewardKind::Ways& RewardKind::Of(RewardType type) { return Kinds().at(type); }

const ActivityEntity& CommonUtils::PassSeason() { return ActivityRegistry::Find(EActivityType::OPS_EVENT_TYPE_BATTLE_PASS)(); }

static PerRun<std::map<BoostTypeEnum, std::string>> boostPictures;
void CommonUtils::SetBoostPicture(BoostTypeEnum boost, const std::string& sprite) { (*boostPictures)[boost] = sprite; }

// ---- Giving and taking

// Enough pieces are converted into the whole thing, at most once in each call.
static void AddFragments(const RewardsConfig& pieces, int count, const ItemChangeReasonArgs& reason) {
    auto& owned = PlayerSave().RewardsData;
    std::string key = std::to_string(pieces.Id);
    int now = AddClamped(owned.Get(key), count);
    bool whole = now >= pieces.ConvertQuantity && pieces.ConvertQuantity > 0 && !pieces.ConvertRewards.empty();
    owned.Set(key, whole ? now - pieces.ConvertQuantity : now);
    if (whole) CommonUtils::AddReward(CommonUtils::ConvertedReward(pieces), 1, reason);
}

void CommonUtils::AddReward(int rewardId, int count, const ItemChangeReasonArgs& reason, bool isIpa, bool raiseEvent) {
    const RewardsConfig* reward = Find(rewardId);
    if (!reward || count < 0) return;
    Log::Info("Reward {}: {}", reward->Id, count);
    switch (reward->Type) {
        case RewardType::Diamond: DiamondModel::Instance().AddDiamond(count, reason, raiseEvent); break;
        case RewardType::Coin: CoinModel::Instance().AddCoinByWorldId(WorldOf(*reward), count, reason, raiseEvent); break;
        case RewardType::Energy: EnergyModel::Instance().AddEnergy(count, reason); break;
        case RewardType::EnergyUnlimited: EnergyModel::Instance().SetEnergyUnlimitedTime(int64_t{count} * 1000, reason); break;
        case RewardType::Bill: BillModel::Instance().AddBill(count, reason, raiseEvent); break;
        case RewardType::StoryPointKey: KeyModel::Instance().AddKey(count, reason); break;
        case RewardType::DressPart: RoleManager::Instance().AddPart(reward->DressId); break;
        case RewardType::DressSuit: RoleManager::Instance().AddSuit(reward->DressId); break;
        case RewardType::Fragment: AddFragments(*reward, count, reason); break;
        case RewardType::Boost:
        case RewardType::BattlePass: RewardKind::Of(reward->Type).Give(*reward, count, reason, isIpa); break;
    }
}

// What the player has of it; none if CostItem can't take it.
static std::optional<int> Held(const RewardsConfig* reward) {
    if (!reward) return std::nullopt;
    switch (reward->Type) {
        case RewardType::Diamond: return DiamondModel::Instance().DiamondNumber();
        case RewardType::Coin: {
            int balance = CoinModel::Instance().CoinNumberByWorldId(WorldOf(*reward));
            return balance < 0 ? std::nullopt : std::optional(balance);
        }
        case RewardType::Energy: return EnergyModel::Instance().EnergyNumber();
        case RewardType::Boost: return RewardKind::Of(reward->Type).Held(*reward);
        case RewardType::Bill: return BillModel::Instance().BillNumber();
        default: return std::nullopt;
    }
}

bool CommonUtils::ItemEnough(int rewardId, int count) {
    const RewardsConfig* reward = Find(rewardId);
    if (reward && reward->Type == RewardType::EnergyUnlimited) return true;
    std::optional<int> held = Held(reward);
    return held && *held >= count;
}

int CommonUtils::ItemDifference(int rewardId, int count, int& held) {
    std::optional<int> found = Held(Find(rewardId));
    held = found.value_or(0);
    return found ? held - count : 0;
}

void CommonUtils::CostItem(int rewardId, int count, const ItemChangeReasonArgs& reason) {
    const RewardsConfig* reward = Find(rewardId);
    if (!reward) return;
    switch (reward->Type) {
        case RewardType::Diamond: DiamondModel::Instance().CostDiamond(count, reason); break;
        case RewardType::Coin: CoinModel::Instance().CostCoinByWorldId(WorldOf(*reward), count, reason); break;
        case RewardType::Energy: EnergyModel::Instance().CostEnergy(count, reason); break;
        case RewardType::Boost: RewardKind::Of(reward->Type).Cost(*reward, count, reason); break;
        case RewardType::Bill: BillModel::Instance().CostBill(count, reason); break;
        default: break;
    }
}

int CommonUtils::GetStartCnt(int rewardId, int count) {
    const RewardsConfig* reward = Find(rewardId);
    bool isCurrency = reward && (reward->Type == RewardType::Diamond || reward->Type == RewardType::Coin || reward->Type == RewardType::Bill);
    return isCurrency ? Held(reward).value_or(0) - count : 0;
}

// ---- What they are

int CommonUtils::GetCurWorldCoin() { return 200 + ClientMgr::Instance().CurrWorldId(); }

// The first is for male characters, the second for female ones; a single one is for both.
int CommonUtils::ConvertedReward(const RewardsConfig& pieces) {
    const std::vector<int>& made = pieces.ConvertRewards;
    if (made.size() < 2) return made.empty() ? 0 : made[0];
    const Role* player = RoleManager::Instance().mainRole();
    return made[player && player->gender() == Gender::Male ? 0 : 1];
}

Item CommonUtils::GetBIItemType(int rewardId) {
    const RewardsConfig* reward = Find(rewardId);
    if (!reward) return Item::Diamond;
    switch (reward->Type) {
        case RewardType::Coin: return Item::Coin;
        case RewardType::Energy: return Item::Energy;
        case RewardType::EnergyUnlimited: return Item::EnergyInfinite;
        case RewardType::Boost: return Item::Boost;
        case RewardType::Bill: return Item::Bill;
        case RewardType::BattlePass: return Item::Pumpkin;
        default: return Item::Diamond;
    }
}

// ---- How they look

std::string CommonUtils::GetCurWorldCoinImage() { return GetRewardImage(GetCurWorldCoin()); }

std::string CommonUtils::WithCurrentWorldsCoin(const std::string& picture) {
    return picture == "UICommon:icon_coin" ? GetCurWorldCoinImage() : picture;
}

// For the battle pass's surprises, and boosts that look different now.
static std::string PassPictureOf(int rewardId, const RewardsConfig* reward) {
    if (rewardId < 0) return CommonUtils::PassSeason().atlasPath() + ":BattlePass_common_currency_random_1";
    return reward && reward->Type == RewardType::Boost ? (*boostPictures)[reward->BoostId] : "";
}

static void ShowReward(Image& icon, Label* count, int rewardId, std::string picture, int least, int most, const std::string& prefix) {
    const RewardsConfig* reward = Find(rewardId);
    if (std::string ofPass = PassPictureOf(rewardId, reward); !ofPass.empty()) picture = ofPass;
    icon.SetSprite(picture);
    if (rewardId < 0) {   // a surprise: undo what the cell may have shown before
        icon.Owner().SetScale(1);
        if (!count) return;
        count->SetText(least < most ? fmt::format("{0}{1}-{0}{2}", prefix, least, most) : prefix + std::to_string(least));
        return count->Owner().SetActive(true);
    }
    if (!reward) return;
    bool isDress = CommonUtils::IsDressReward(*reward);
    icon.Owner().SetScale(isDress ? 1.8f : 1);
    Atlases::Instance().Find(picture, [rewardId, picture](const SpriteRef& found) mutable {
        const RewardsConfig* reward = found ? nullptr : Find(rewardId);   // the tables may be new by now
        if (!reward) return;
        std::ranges::replace(picture, ':', '/');
        BIManager::Instance().SendErrorEvent("SetRewardIcon", fmt::format("Parsed:[{}], RewardID:[{}], Reward:[id:{},atlas:{},image:{}]", picture,
                                                                          rewardId, reward->Id, reward->AtlasPath, reward->Image));
    });
    if (!count) return;
    auto text = [&](int number) {
        return reward->Type == RewardType::EnergyUnlimited ? CommonUtils::GetInfinityEnergyNumText(number)
                                                           : prefix + Utils::FormatNumber(number);
    };
    count->SetText(least < most ? text(least) + "-" + text(most) : text(least));
    count->Owner().SetActive(!isDress);
}

void CommonUtils::SetRewardIconAndCount(Image& icon, Label* count, int rewardId, int number, int most, const std::string& prefix) {
    ShowReward(icon, count, rewardId, GetRewardImage(rewardId), number, most, prefix);
}

void CommonUtils::SetRewardIconAndCountAuto(Image& icon, Label* count, int rewardId, int number, int most, const std::string& prefix) {
    bool isCoin = RewardsConfig::IsType(rewardId, RewardType::Coin);
    ShowReward(icon, count, rewardId, isCoin ? CoinModel::Instance().GetCoinSprite(ClientMgr::Instance().WorldIdMax()) : GetRewardImage(rewardId),
               number, most, prefix);
}
