// What activities do in levels. Each registers its part beside its ACTIVITY line, and levels, lobby and loading ask whoever has
// registered, never one by its name:
//
//     LEVEL_PART(CollectionRankActivityModel, 3)     it takes part in ordinary levels
//     COLLECTION(ThanksgivingActivityModel, 2)       the same, and guests leave something for it
//     LEVEL_ACTIVITY(EndlessActivityModel)           it has levels of its own
//
// So a new one changes no file of theirs: what LevelPartInterface asks, it answers; what it does not ask yet is one more question there.
//
// A season with levels of its own needs no more than this; windows, energy and ways are the common ones until it says otherwise:
//
//     class BrunchModel : public ActivityEntityBaseModel<BrunchModel>, public ActivityLevelInterface {
//         const ActivityRestaurant* Restaurant() const override { return &kitchen; }    // its tables: ActivityRestaurant.h
//         void OnGameWin(LevelCollection& level) override { Save().Won = level.ActivityLevelId; }
//         bool OpenHome(bool recommendLevel) override { return BrunchController::Open(recommendLevel); }
//         ActivityRestaurant kitchen{98};
//     };
//
// Its play button calls ActivityUtils::PlayLevel. Where the player was, what he has won there and what he has lost in a row stays
// as it is, however such a level ends.
#pragma once

#include "game/activity/framework/ActivityEntityBaseModel.h"

#include <functional>
#include <memory>

class ActivityConfigManagerInterface;
class ActivityGameUIInterface;
class ActivityGoalBar;
class ActivityRestaurant;
class LevelCollection;
class Node;
enum class BoostTypeEnum;
struct CopyConfig;
struct LevelPrize;
struct MapConfigSet;
struct TimelineConfig;

// Each question has the answer of who does nothing there.
class LevelPartInterface {
public:
    virtual ~LevelPartInterface() = default;

    // -- Before a level and in it. Asked whether it runs or not: who does not run has nothing.
    virtual std::vector<BoostTypeEnum> FreeBoosts() const { return {}; }      // they cost nothing: TakesFreeBoosts says where
    virtual int MoreGuests() const { return 0; }               // that another chance brings, when it was paid for
    virtual int MoreSeconds() const { return 0; }
    virtual LevelPrize Promise(const CopyConfig&) const;       // what winning this one pays: none
    virtual bool MakeSign(const CopyConfig&, Node& /*place*/) { return false; }   // beside the window that offers the level

    // -- In a level
    virtual bool TakesPart(const LevelCollection&) const { return true; }     // LEVEL_PART only
    virtual bool AlsoInEvents() const { return false; }        // else only in ordinary levels; LEVEL_PART only
    virtual void OnBoostsTaken(LevelCollection& /*level*/) {}  // out of the stock, for a try that begins or in its pause: nothing is saved in between
    virtual void OnLevelBegin(LevelCollection& /*level*/) {}
    // A won level's things are the player's, before he sees any window. What goes into LevelResult::Prizes is shown among its rewards.
    virtual void SaveResult(LevelCollection& /*level*/) {}
    virtual void OnLevelLost(LevelCollection& /*level*/, bool /*left*/) {}   // and he took no further chance; `left`: he went before its end
    virtual float SmileRatio() const { return 0; }             // guests with so much of their patience leave it a smile; 0 = none do

    // -- What it shows
    virtual ActivityGameUIInterface* MakeCounter(LevelCollection&, Node& /*parent*/) { return nullptr; }   // in the level
    virtual Node* MakeBadge(LevelCollection&, Node& /*parent*/) { return nullptr; }                        // after a won one
    virtual const char* VictoryMusic() const { return nullptr; }
    // A window of its own, before or over what the level has paid: true when it has opened; then `next` comes once, however it closes.
    virtual bool ShowBeforeVictory(LevelCollection&, const std::function<void()>& /*next*/) { return false; }
    virtual bool ShowAfterVictory(LevelCollection&, const std::function<void()>& /*next*/) { return false; }
    // When something is lost with the level: asks, answers true, and later calls one of the two. `failed`: else the player only leaves it.
    // Only the first one that asks is heard: below its own words it names what the others have at stake, ActivityUtils::AlsoLost.
    virtual bool WarnBeforeLeaving(LevelCollection&, const std::function<void()>& /*goBack*/, const std::function<void()>& /*leave*/,
                                   bool /*failed*/) { return false; }
    // The last question of an ordinary level: he takes no further chance, begins it anew, or has said that he leaves.
    virtual bool WarnBeforeGivingUp(LevelCollection&, const std::function<void()>& /*goBack*/,
                                    const std::function<void()>& /*lose*/, bool /*failed*/) { return false; }
    virtual std::string AtStake(const LevelCollection&, bool /*failed*/) const { return {}; }   // "smiles (8)"; empty: nothing is lost
};

// One for which guests leave things.
class ActivityModelInterface : public LevelPartInterface {
public:
    virtual bool OnlyInOwnLevels() const { return false; }     // its guests don't come to ordinary ones
    virtual void Prepare2PlayLevel(LevelCollection& level, bool isActivityOpened) = 0;   // registers its guests' figures, or forgets them
    void SaveResult(LevelCollection& level) override = 0;
    virtual const ActivityConfigManagerInterface& Config() const = 0;

    // -- Its guests
    virtual std::vector<std::string> AvatarNames() const { return {}; }
    virtual std::string AvatarFolder() const { return {}; }    // of their templates; empty: ordinary figures in other clothes
    virtual std::string AvatarSkin() const { return {}; }      // these clothes: "Snow" is the skin "geek_Snow"
    virtual const char* AvatarSound() const { return nullptr; }   // when one comes
};

// One with levels of its own, which it numbers as it likes from 1 on. Each is a level of some restaurant, with other guests, goals
// and stoves if it wants. Who gives other answers than these changes the common way.
class ActivityLevelInterface {
public:
    virtual ~ActivityLevelInterface() = default;

    // -- What is played
    virtual const ActivityRestaurant* Restaurant() const { return nullptr; }      // its own; else it borrows kitchens
    virtual int GetLevelId(int activityLevelId) const;                            // the level in that restaurant; 0 = there is none
    // None: the restaurant's.
    virtual std::shared_ptr<const CopyConfig> GetLevelConfig(int /*levelId*/, int /*activityLevelId*/, const MapConfigSet&) const { return {}; }
    virtual std::shared_ptr<const TimelineConfig> GetTimelineConfig(int /*activityLevelId*/) const { return {}; }
    virtual int GetUpgradeLevel(int upgradeId, int activityLevelId) const;        // the player's own upgrades count nowhere here
    virtual std::string LevelName(int activityLevelId) const;                     // "Level 3"
    virtual BoostTypeEnum RecommendBoost(const CopyConfig& level) const;          // the mark before it and in its pause
    virtual bool TakesFreeBoosts() const { return false; }     // those that other events bring for ordinary levels
    virtual bool SellsBoosts() const { return true; }          // before it and in its pause, to who has none
    virtual ActivityGoalBar* MakeGoalBar(LevelCollection&, Node& /*parent*/) { return nullptr; }   // none: the common one
    virtual const char* GoalIcon() const { return nullptr; }                      // where coins are the goal; none: the restaurant's coin

    // -- What a try costs: one energy, which a won one gives back
    virtual bool CanPay();                                     // false: the player has been told what he lacks
    virtual bool Pay(LevelCollection& level);                  // it begins
    virtual void GiveBack(LevelCollection& level);             // it was won

    // -- How it ends
    virtual bool IsWon(const LevelCollection& /*level*/, bool reached) const { return reached; }   // `reached`: goal and limit, as elsewhere
    virtual bool PaysCoins() const { return true; }            // what its guests have left
    virtual void OnGameWin(LevelCollection& /*level*/) {}      // the place to write it down: the save follows, and then the windows
    virtual void OnGameLost(LevelCollection& /*level*/, bool /*left*/) {}   // likewise; `left`: he went before its end
    virtual int CountTry(int activityLevelId);                 // one has ended: how many there were, for analytics
    virtual std::string LeavingNote() const { return {}; }     // what winning would have brought nearer; said to who has lost

    // -- Windows of its own in place of the common ones; true when one has opened
    virtual bool OnGameEnd(LevelCollection&) { return false; }         // after a won level. They end with PlayLevel or LeaveLevel
    virtual bool OnGameFail(LevelCollection&) { return false; }        // after a lost one, likewise
    virtual bool OnClickPause(LevelCollection&) { return false; }
    virtual bool OnClickRetry(LevelCollection&) { return false; }      // else the same level begins again
    virtual bool OnClickExit(LevelCollection&) { return false; }       // else the player comes home
    // Before the player leaves the level, or takes no further chance after `failed`: as in LevelPartInterface.
    virtual bool AskBeforeLeaving(LevelCollection&, const std::function<void()>& /*goBack*/, const std::function<void()>& /*leave*/,
                                  bool /*failed*/) { return false; }

    // -- Its home: a window over the lobby, or a scene of its own
    virtual bool HasScene() const { return false; }
    virtual void Preload() {}                                  // for that scene, behind the loading screen
    virtual bool OpenHome(bool /*recommendLevel*/) { return false; }   // `recommendLevel`: the next level is offered at once
    virtual std::string LoadingPicture() const { return {}; }  // on the way there and into its levels, below "UI/"; none: the world's
};

// ---- Who there is

struct LevelPartEntry {
    LevelPartEntry(int order, LevelPartInterface& (*get)());
    int order;                                       // in which they warn and show things
    LevelPartInterface& (*get)();
};

struct CollectionEntry {
    struct Parts {
        ActivityEntity& activity;
        ActivityModelInterface& levels;
    };
    CollectionEntry(int order, Parts (*get)());
    int order;                                       // only the first one that is open takes part in a level
    Parts (*get)();
};

struct LevelActivityEntry {
    struct Parts {
        ActivityEntity& activity;
        ActivityLevelInterface& levels;
    };
    explicit LevelActivityEntry(Parts (*get)());
};

#define LEVEL_PART(Model, order) \
    static const LevelPartEntry levelPart##Model(order, []() -> LevelPartInterface& { return Model::Instance(); });
#define COLLECTION(Model, order) \
    static const CollectionEntry collection##Model(order, []() -> CollectionEntry::Parts { return {Model::Instance(), Model::Instance()}; });
#define LEVEL_ACTIVITY(Model) \
    static const LevelActivityEntry levels##Model([]() -> LevelActivityEntry::Parts { return {Model::Instance(), Model::Instance()}; });
