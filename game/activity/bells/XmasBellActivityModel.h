// The second half of the winter feast: guests of levels in borrowed kitchens leave bells, and bells decorate a street, one thing after
// the other. It is for players who have all photos of the first half, the days of snow: XmasActivityModelHelper.h.
#pragma once

#include "game/activity/feast/FeastEvent.h"

struct StorageCookXmasActivity;
struct XmasDecorationConfig {
    int DecorID = 0;                                 // also the row of "cardconfig" with its price
    std::string DecorName;                           // text key; with "_text" added, that of its story
    std::string ImageName;                           // of its node in the street, and of its picture
    std::string Preconditions;                       // decorations that must be built before it: "1,3"
    ColumnList Columns() const;
};

struct XmasDecorationUnlockStateChangedEvent {
    int DecorationId = 0;
    bool Unlocked = false;
};

class XmasBellActivityModel : public FeastModel<XmasBellActivityModel> {
public:
    XmasBellActivityModel();
    ~XmasBellActivityModel() override;
    bool IsPlanned() const;                          // they ring now or later, and their files are here

    // -- The street
    const std::vector<XmasDecorationConfig>& Decorations() const;
    const XmasDecorationConfig* GetDecorationConfig(int id) const;   // null when there is none
    bool IsGuideBuilding(int id) const;              // the tree, with which it begins and ends
    bool IsDecorationPreconditionsFinished(int id) const;
    bool ShouldPlayFinalBuildingAnimation();         // true once: the tree lights up
    bool HasFinalBuilding() const;                   // the tree has lit up

    // -- What its bells buy
    const CollectionGoods& Goods() const override;   // the decorations
    int MyCardsCount() const override;
    const GalleryActivityModel* GetGalleryActivityModel() const override;   // that of the photo in the last gift

    // -- Its levels
    const std::vector<ActivityLevelConfig>& Levels() const override;
    int GetLevelId(int activityLevelId) const override;
    std::shared_ptr<const CopyConfig> GetLevelConfig(int levelId, int activityLevelId, const MapConfigSet& kitchen) const override;
    std::shared_ptr<const TimelineConfig> GetTimelineConfig(int activityLevelId) const override;
    int GetUpgradeLevel(int upgradeId, int activityLevelId) const override;
    BoostTypeEnum RecommendBoost(const CopyConfig& level) const override;
    bool SellsBoosts() const override { return false; }
    WorldGuideData StartLesson() const override;
    void OnGameWin(LevelCollection& level) override; // every fifth won level pays a milestone
    bool ShowBeforeVictory(LevelCollection& level, const std::function<void()>& next) override;   // shows what it pays
    FeastGoal GoalAfter(int won) const override;     // the next milestone

    const char* VictoryMusic() const override { return "Audios/BGM/christmas/christmaswin"; }

    // -- The street is a scene of its own
    bool HasScene() const override { return true; }
    std::string LoadingPicture() const override { return resPath() + "/XmasLoading"; }
    void Visit(const std::string& source) override;
    bool CanVisitFromAlbum() const override;
    void Preload() override;
    void Play() override;
    void OfferNextLevel(const std::function<void()>& declined) override;
    void OnRetryGivenUp(LevelCollection& level) override;   // leads home
    void OpenNotice(bool isAuto) override;
    CollectionExtras* AddExtras(Node& window) override;

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    SavedMap<std::string, bool>& WonLevels() const override;
    SavedMap<int, int>& LevelTries() const override;
    bool TakeConfig(const std::string& json) override;
    bool CheckCondition() const override;
    bool IsFinished() const override { return false; }   // the street shines until the last day

private:
    StorageCookXmasActivity& Record() const;
    struct Tables;
    class DecorationGoods;
    std::unique_ptr<const Tables> bells;             // null until a season was announced
};
