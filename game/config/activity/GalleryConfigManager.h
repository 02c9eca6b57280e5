// The albums and cards of the gallery.
#pragma once

#include "engine/core/Manager.h"
#include "game/config/activity/GalleryTables.h"
#include "game/config/activity/SentTables.h"

struct AchievementConfig;

class GalleryConfigManager : public Manager<GalleryConfigManager>, public SentTables<GalleryActivityTables>, public CurrentTables<GalleryTables> {
public:
    void InitActivityConfigs();                      // the albums of events
    void InitConfigs();                              // the other cards, which nothing shows yet

    std::string GetCardTypeLocalizedName(GalleryCardType t) const;   // in the player's language
    int LotteryStarAtLeast() const { return Control("cardBagLevel"); }
    int LotteryMaxTimes2Reset() const { return Control("cardBagNum"); }

    // Null when there is none.
    const ::CardBagConfig* CardBagConfig() const;    // the first one
    const ::CardBagConfig* GetCardBagConfig(int bagId) const;
    const CardConfig* GetCardConfig(int cardId) const;
    const CardConfig* GetCardConfig(const AchievementConfig& cfg) const;
    const RewardConfig* GetRewardConfig(int rewardId) const;

    // See GalleryMapping.
    auto GetCardConfigs(GalleryType t, int mapRoom) const { return _cardConfigMapping.GetConfigList(t, mapRoom); }
    auto GetCardConfigs(GalleryType galleryType, int mapRoom, GalleryCardType t) const {
        return _cardConfigMapping.GetConfigList(galleryType, mapRoom, t);
    }
    auto GetPuzzleConfigList(int puzzleType) const { return _cardConfigMapping.GetPuzzleConfigList(puzzleType); }
    auto GetRewardConfigs(GalleryType t, int mapRoom) const { return _rewardConfigMapping.GetConfigList(t, mapRoom); }
    auto GetRewardConfigs(GalleryType galleryType, int mapRoom, GalleryCardType t) const {
        return _rewardConfigMapping.GetConfigList(galleryType, mapRoom, t);
    }
    auto GetPuzzleRewardConfigList(int puzzleType) const { return _rewardConfigMapping.GetPuzzleConfigList(puzzleType); }
    const std::vector<RewardConfig>& GetRewardConfigs() const { return RewardConfigs; }

private:
    int Control(const std::string& id) const;
};
