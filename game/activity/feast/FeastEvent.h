// A feast: a season that has levels of its own besides its photos. They are played one after the other, each is won once, and only in
// them its guests leave something. A kind of them says which levels these are, and where the save keeps them:
//
//     class BrunchModel : public FeastModel<BrunchModel> {
//     protected:
//         SavedMap<std::string, bool>& WonLevels() const override { return Record().LevelResult; }
//     };
//     FEAST(BrunchModel, 5)
//
// A further feast of a kind needs no code. Its kitchen, such as number 97, is told by "Kitchen": 97 in its "activityconfig"; the rest is
// said in content/README.md, "A season with photos" and "with levels of its own".
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class CheckAnswer;
struct ActivityLevelConfig;

// What winning some more levels brings.
struct FeastGoal {
    std::string Picture;                             // empty: nothing more
    int Levels = 0;                                  // that have to be won for it, of all
    std::string Words;                               // how many are missing, or what to do with it
};

class FeastEvent : public CollectionEvent, public ActivityLevelInterface {
public:
    // -- Its levels
    virtual const std::vector<ActivityLevelConfig>& Levels() const;   // in their order; its kitchen's, unless a kind has others
    const ActivityLevelConfig* GetLevel() const;     // the next one; null when all are won
    int GetMaxLevelCount() const;
    int GetLevelCompletedCount() const;              // of those that there are
    bool AllLevelsCompleted() const { return !GetLevel(); }
    std::shared_ptr<const CopyConfig> RulesOf(const ActivityLevelConfig& level) const;   // null when it cannot be played
    virtual FeastGoal GoalAfter(int /*won*/) const { return {}; }   // the first one that needs more levels than so many

    virtual WorldGuideData StartLesson() const;      // points at the way into the first one: its step and what is said; none by default
    bool OfferLevel(bool isAuto);                    // the window before the next one; `isAuto`: nobody has asked for it
    // After "next" in the window of a won level: `left` comes when the player does not play it.
    virtual void OfferNext(const std::function<void()>& left);

    bool CanPlay() const override { return IsActivityOpened() && GetLevel(); }
    void Play() override;                            // through its home, if he is not there
    CheckAnswer LeadToAlbum(GuideStepEnum step, int tutorialId) const;   // once, from the lobby: there its photos stay
    std::string LeavingNote() const override { return GoalAfter(GetLevelCompletedCount()).Words; }

    // -- In all levels
    bool OnlyInOwnLevels() const override { return true; }
    bool ShowAfterVictory(LevelCollection& level, const std::function<void()>& next) override;

    // -- In its own. Who plays them needs energy, and keeps it.
    bool Pay(LevelCollection&) override { return true; }
    void GiveBack(LevelCollection&) override {}
    const ActivityRestaurant* Restaurant() const override;
    bool TakesFreeBoosts() const override { return true; }
    bool PaysCoins() const override { return false; }   // what its guests leave is worth more here
    void OnGameWin(LevelCollection& level) override;
    bool OnGameEnd(LevelCollection& level) override;
    int CountTry(int activityLevelId) override;
    bool OnGameFail(LevelCollection& level) override;
    bool OnClickRetry(LevelCollection& level) override;
    virtual void OnRetryGivenUp(LevelCollection& level);   // he is back at what he has lost
    bool OnClickExit(LevelCollection& level) override;
    bool OpenHome(bool recommendLevel) override;

protected:
    static void AllowAdvertAtHome();                 // if one is due, as after an ordinary level
    using CollectionEvent::CollectionEvent;
    bool CheckCondition() const override { return CollectionEvent::CheckCondition() && !Levels().empty(); }
    virtual SavedMap<std::string, bool>& WonLevels() const = 0;   // by the number that the feast gives them
    virtual SavedMap<int, int>& LevelTries() const = 0;           // likewise
};

template <class T>
class FeastModel : public Manager<T>, public FeastEvent {
protected:
    explicit FeastModel(const CollectionKind& kind) : FeastEvent(kind) {}
    void Step() override { UpdateState(); }
};

// In place of SEASON, after game/activity/collection/CollectionButton.h.
#define FEAST(Model, order) \
    SEASON(Model, order)    \
    LEVEL_ACTIVITY(Model)
