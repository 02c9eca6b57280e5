#include "game/config/activity/GalleryConfigManager.h"

#include "game/config/BonusTables.h"
#include "game/config/LocalizationManager.h"
#include "game/core/TextUtils.h"

void GalleryConfigManager::InitActivityConfigs() {
    SentTables<GalleryActivityTables>::Take(ConfigFile("Configs/GalleryActivityConfig/galleryactivity"));
}

void GalleryConfigManager::InitConfigs() { CurrentTables<GalleryTables>::Take(ConfigFile("Configs/GalleryConfig/gallery", "gallery")); }

std::string GalleryConfigManager::GetCardTypeLocalizedName(GalleryCardType t) const {
    return LocalizationManager::Instance().GetLocalizedString(fmt::format("CardType{}", static_cast<int>(t)));
}

int GalleryConfigManager::Control(const std::string& id) const {
    const ControlConfig* const* row = ControlConfigsDict.Find(id);
    return row ? CommonUtils::StringToInt((*row)->Arguments) : 0;
}

template <class Row>
static const Row* Find(const OrderedMap<int, const Row*>& rows, int id) {
    const Row* const* found = rows.Find(id);
    return found ? *found : nullptr;
}

const ::CardBagConfig* GalleryConfigManager::CardBagConfig() const { return CardBagConfigs.empty() ? nullptr : &CardBagConfigs.front(); }
const ::CardBagConfig* GalleryConfigManager::GetCardBagConfig(int bagId) const { return Find(CardBagConfigsDict, bagId); }
const CardConfig* GalleryConfigManager::GetCardConfig(int cardId) const { return Find(CardConfigsDict, cardId); }
const RewardConfig* GalleryConfigManager::GetRewardConfig(int rewardId) const { return Find(RewardConfigsDict, rewardId); }

const CardConfig* GalleryConfigManager::GetCardConfig(const AchievementConfig& cfg) const {
    auto found = std::ranges::find(CardConfigs, cfg.Id, &CardConfig::AchievementId);
    return found == CardConfigs.end() ? nullptr : &*found;
}
