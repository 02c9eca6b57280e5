#include "game/config/activity/GalleryConfigManager.h"

#include "game/config/BonusTables.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/TextUtils.h"

void GalleryConfigManager::InitActivityConfigs() {
    SentTables<GalleryActivityTables>::Take(ConfigFile("Configs/GalleryActivityConfig/galleryactivity"));
}

void GalleryConfigManager::InitConfigs() { CurrentTables<GalleryTables>::Take(ConfigFile("Configs/GalleryConfig/gallery", "gallery")); }

std::string GalleryConfigManager::GetCardTypeLocalizedName(GalleryCardType t) const {
    return Text(fmt::format("CardType{}", static_cast<int>(t)));
}

int GalleryConfigManager::Control(const std::string& id) const {
    const ControlConfig* row = ControlConfigsDict.Get(id);
    return row ? CommonUtils::StringToInt(row->Arguments) : 0;
}

const ::CardBagConfig* GalleryConfigManager::CardBagConfig() const { return CardBagConfigs.empty() ? nullptr : &CardBagConfigs.front(); }
const ::CardBagConfig* GalleryConfigManager::GetCardBagConfig(int bagId) const { return CardBagConfigsDict.Get(bagId); }
const CardConfig* GalleryConfigManager::GetCardConfig(int cardId) const { return CardConfigsDict.Get(cardId); }
const RewardConfig* GalleryConfigManager::GetRewardConfig(int rewardId) const { return RewardConfigsDict.Get(rewardId); }

const CardConfig* GalleryConfigManager::GetCardConfig(const AchievementConfig& cfg) const {
    return FindRow(CardConfigs, cfg.Id, &CardConfig::AchievementId);
}
