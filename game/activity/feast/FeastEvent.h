// A feast: a season that has levels of its own besides its photos. They are played one after the other, each is won once, and only there
// do guests leave things for it. A kind of feast needs what every kind of season does (CollectionEvent.h), and a place for its levels:
//
//     class BrunchModel : public FeastModel<BrunchModel> {
//     protected:
//         SavedMap<std::string, bool>& WonLevels() const override { return Record().LevelResult; }
//         SavedMap<int, int>& LevelTries() const override { return Record().LevelEnterCount; }
//     };
//     LEVEL_ACTIVITY(BrunchModel)                                                         // after ACTIVITY and SEASON
//
// Another feast of the same kind needs no code. "Kitchen": 97 in its "activityconfig" chooses kitchen number 97; for the rest see
// content/README.md, "A season with photos" and "with levels of its own".
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class CheckAnswer;
struct ActivityLevelConfig;
struct WorldGuideData;

// The next reward for won levels.
struct FeastGoal {
    std::string Picture;                             // empty: there is none
    int Levels = 0;                                  // how many must be won for it in total
    std::string Words;                               // how many are missing, or that it is ready
    std::string Aim;                                 // before a level, in place of Words: which level brings it; empty: Words are right
};

class FeastEvent : public CollectionEvent, public ActivityLevelInterface {
public:
    // -- Its levels
    virtual const std::vector<ActivityLevelConfig>& Levels() const;   // in playing order; those of its kitchen, unless a kind has others
    const ActivityLevelConfig* GetLevel() const;     // the next one; null when all are won
    int GetMaxLevelCount() const;
    int GetLevelCompletedCount() const;              // won ones among Levels()
    bool AllLevelsCompleted() const { return !GetLevel(); }
    std::shared_ptr<const CopyConfig> RulesOf(const ActivityLevelConfig& level) const;   // null when it cannot be played
    virtual FeastGoal GoalAfter(int /*won*/) const { return {}; }   // the first one that needs more than `won` levels

    virtual WorldGuideData StartLesson() const;      // the tutorial at the first level's play button; none by default
    bool OfferLevel(bool isAuto);                    // the window before the next one; `isAuto`: the player hasn't asked for it
    // After "next" in the window of a won level. `declined` is called if the player doesn't play the next one.
    virtual void OfferNextLevel(const std::function<void()>& declined);

    bool CanPlay() const override { return IsActivityOpened() && GetLevel(); }
    void Play() override;                            // goes to its home first, if the player isn't there
    CheckAnswer GuideToAlbum(GuideStepEnum step, int tutorialId) const;   // shows once, in the lobby, where its photos are kept
    std::string LeavingNote() const override { return GoalAfter(GetLevelCompletedCount()).Words; }

    // -- In all levels
    bool OnlyInOwnLevels() const override { return true; }
    bool ShowAfterVictory(LevelCollection& level, const std::function<void()>& next) override;

    // -- In its own levels. They need energy, but don't use it up.
    bool Pay(LevelCollection&) override { return true; }
    void GiveBack(LevelCollection&) override {}
    const ActivityRestaurant* Restaurant() const override;
    bool TakesFreeBoosts() const override { return true; }
    bool PaysCoins() const override { return false; }   // what its guests leave is worth more here
    void OnGameWin(LevelCollection& level) override;
    bool OnGameEnd(LevelCollection& level) override;
    bool ShowsBonuses() const override { return IsShown(); }
    int CountTry(int activityLevelId) override;
    bool OnGameFail(LevelCollection& level) override;
    bool OnClickRetry(LevelCollection& level) override;
    bool PaysBeforeRetry() const override { return false; }
    virtual void OnRetryGivenUp(LevelCollection& level);   // the player is back at the lost level
    bool OnClickExit(LevelCollection& level) override;
    bool OpenHome(bool recommendLevel) override;

protected:
    static void AllowAdvertAtHome();                 // if one is due, as after an ordinary level
    using CollectionEvent::CollectionEvent;
    bool CheckCondition() const override { return CollectionEvent::CheckCondition() && !Levels().empty(); }
    virtual SavedMap<std::string, bool>& WonLevels() const = 0;   // by activityLevelId
    virtual SavedMap<int, int>& LevelTries() const = 0;           // likewise
};

template <class T>
class FeastModel : public Manager<T>, public FeastEvent {
protected:
    explicit FeastModel(const CollectionKind& kind) : FeastEvent(kind) {}
    void Step() override { UpdateState(); }
};
