// What activities do in levels. Each registers its part beside its ACTIVITY line, and levels, lobby and loading ask all that have
// registered, never a particular one:
//
//     LEVEL_PART(CollectionRankActivityModel, 25)    it takes part in ordinary levels
//     COLLECTION(ThanksgivingActivityModel, 2)       the same, and guests leave something for it
//     LEVEL_ACTIVITY(EndlessActivityModel)           it has levels of its own
//
// So a new activity changes none of their files: it overrides what it needs of LevelPartInterface, or adds a virtual function there.
//
// An activity with its own levels needs no more than this; windows, energy and navigation are the usual ones unless it overrides them:
//
//     class BrunchModel : public ActivityEntityBaseModel<BrunchModel>, public ActivityLevelInterface {
//         const ActivityRestaurant* Restaurant() const override { return &kitchen; }    // its tables: ActivityRestaurant.h
//         void OnGameWin(LevelCollection& level) override { Save().Won = level.ActivityLevelId; }
//         bool OpenHome(bool recommendLevel) override { return BrunchController::Open(recommendLevel); }
//         ActivityRestaurant kitchen{98};
//     };
//
// Its play button calls ActivityUtils::PlayLevel. However such a level ends, the player's place and wins in the ordinary restaurants stay
// as they are; so does the losing streak that they count there, unless the activity TakesFreeBoosts.
#pragma once

#include "game/schedule/ActivityEntityBaseModel.h"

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

// The defaults are right for an activity that does nothing in levels.
class LevelPartInterface {
public:
    virtual ~LevelPartInterface() = default;

    // -- Before a level and in it. Also called while the activity doesn't run: it must return nothing then.
    virtual std::vector<BoostTypeEnum> FreeBoosts() const { return {}; }      // free of charge; see also TakesFreeBoosts
    virtual int MoreGuests() const { return 0; }               // added to what a boost or a paid second chance brings
    virtual int MoreSeconds() const { return 0; }
    virtual LevelPrize PrizeFor(const CopyConfig&) const;      // the prize for winning this level; default: none
    virtual bool MakeSign(const CopyConfig&, Node& /*place*/) { return false; }   // beside the window that offers the level

    // -- In a level
    virtual bool TakesPart(const LevelCollection&) const { return true; }     // LEVEL_PART only
    virtual bool AlsoInEvents() const { return false; }        // not only in ordinary levels; LEVEL_PART only
    virtual void OnBoostsTaken(LevelCollection& /*level*/) {}  // taken from the stock at the start or in the pause, and not saved yet
    virtual void OnLevelBegin(LevelCollection& /*level*/) {}
    // The level is won: grants what the player gets, before any window opens. LevelResult::Prizes are shown among the rewards.
    virtual void SaveResult(LevelCollection& /*level*/) {}
    virtual void OnLevelLost(LevelCollection& /*level*/, bool /*left*/) {}   // for good, without another chance; `left`: before its end
    virtual float SmileRatio() const { return 0; }             // guests with at least this share of their patience leave a smile; 0: none

    // -- What it shows
    virtual ActivityGameUIInterface* MakeCounter(LevelCollection&, Node& /*parent*/) { return nullptr; }   // in the HUD
    virtual Node* MakeBadge(LevelCollection&, Node& /*parent*/) { return nullptr; }                        // in the victory window
    virtual const char* VictoryMusic() const { return nullptr; }
    // A window of its own before or after the victory window. Returns true if it has opened; `next` is then called once, however it closes.
    virtual bool ShowBeforeVictory(LevelCollection&, const std::function<void()>& /*next*/) { return false; }
    virtual bool ShowAfterVictory(LevelCollection&, const std::function<void()>& /*next*/) { return false; }
    // If the player would lose something with the level: asks, returns true, and calls one of the two after the answer. `failed`: the level
    // is lost, otherwise the player is leaving it, and may close the window without an answer. Only the first one asks; its window also
    // names what the others would lose (OtherLosses).
    virtual bool WarnBeforeLeaving(LevelCollection&, const std::function<void()>& /*goBack*/, const std::function<void()>& /*leave*/,
                                   bool /*failed*/) { return false; }
    // The last question in an ordinary level: the player has declined another chance, restarts, or has confirmed that they leave.
    virtual bool WarnBeforeGivingUp(LevelCollection&, const std::function<void()>& /*goBack*/,
                                    const std::function<void()>& /*lose*/, bool /*failed*/) { return false; }
    virtual std::string AtStake(const LevelCollection&, bool /*failed*/) const { return {}; }   // such as "smiles (8)"; empty: nothing
};

// An activity for which guests leave things in levels.
class ActivityModelInterface : public LevelPartInterface {
public:
    virtual bool OnlyInOwnLevels() const { return false; }     // its guests don't come to ordinary levels
    virtual void Prepare2PlayLevel(LevelCollection& level, bool isActivityOpened) = 0;   // registers its guests' figures, or removes them
    void SaveResult(LevelCollection& level) override = 0;
    virtual const ActivityConfigManagerInterface& Config() const = 0;

    // -- Its guests
    virtual std::vector<std::string> AvatarNames() const { return {}; }
    virtual std::string AvatarFolder() const { return {}; }    // of their templates; empty: ordinary figures in other clothes
    virtual std::string AvatarSkin() const { return {}; }      // "Snow" dresses the figure "geek" in its skin "geek_Snow"
    virtual const char* AvatarSound() const { return nullptr; }   // when such a guest arrives
};

// An activity with its own levels, which it may number as it likes from 1 on. Each is based on a level of some restaurant, and can have
// other guests, goals and stoves. The defaults below are how levels usually work. Ordinary ones are asked the same.
class ActivityLevelInterface {
public:
    virtual ~ActivityLevelInterface() = default;

    // -- What is played
    virtual const ActivityRestaurant* Restaurant() const { return nullptr; }      // null: it borrows the kitchens of ordinary ones
    virtual int GetLevelId(int activityLevelId) const;                            // the level in that restaurant; 0 if there is none
    // Null: the restaurant's own is used.
    virtual std::shared_ptr<const CopyConfig> GetLevelConfig(int /*levelId*/, int /*activityLevelId*/, const MapConfigSet&) const { return {}; }
    virtual std::shared_ptr<const TimelineConfig> GetTimelineConfig(int /*activityLevelId*/) const { return {}; }
    virtual int GetUpgradeLevel(int upgradeId, int activityLevelId) const;        // the player's own upgrades don't count here
    virtual std::string LevelName(int activityLevelId) const;                     // "Level 3"
    virtual std::vector<int> SuggestedBoosts(const CopyConfig& level) const;      // marked before the level and in pause, by their ids
    virtual BoostTypeEnum RecommendBoost(const CopyConfig& level) const;          // the one that is suggested, if none is free
    virtual bool TakesFreeBoosts() const { return false; }     // those that other events bring to ordinary levels
    virtual bool SellsBoosts() const { return true; }          // before the level and in its pause, if the player has none
    virtual ActivityGoalBar* MakeGoalBar(LevelCollection&, Node& /*parent*/) { return nullptr; }   // null: the usual one
    virtual const char* GoalIcon() const { return nullptr; }                      // when the goal is coins; null: the restaurant's coin

    // -- What a level costs: one energy, given back if it is won
    virtual bool CanPay();                                     // false: the player was told what is missing
    virtual bool Pay(LevelCollection& level);                  // called when the level begins
    virtual void GiveBack(LevelCollection& level);             // called when the level was won

    // -- How it ends
    virtual bool IsWon(const LevelCollection& /*level*/, bool reached) const { return reached; }   // `reached`: goal and limit are met
    virtual bool PaysCoins() const { return true; }            // those that its guests have left
    virtual void OnGameWin(LevelCollection& /*level*/) {}      // records the win: the game is saved next, then windows open
    virtual void OnGameLost(LevelCollection& /*level*/, bool /*left*/) {}   // records the loss; `left`: before its end
    virtual int CountTry(int activityLevelId);                 // a try has ended: returns how many there were, for analytics
    virtual std::string LeavingNote() const { return {}; }     // shown after a lost level: what winning would have brought nearer

    // -- Its own windows in place of the usual ones; true if one has opened
    virtual bool OnGameEnd(LevelCollection&) { return false; }         // after a won level. They must end with PlayLevel or LeaveLevel
    virtual bool ShowsBonuses() const { return false; }                // that window calls ActivityUtils::ShowBeforeVictory, not the kitchen
    virtual bool OnGameFail(LevelCollection&) { return false; }        // after a lost level, likewise
    virtual bool OnClickPause(LevelCollection&) { return false; }
    virtual bool OnClickRetry(LevelCollection&) { return false; }      // false: the same level begins again
    virtual bool PaysBeforeRetry() const { return true; }              // false: the window that OnClickRetry opens sees to that
    virtual bool OnClickExit(LevelCollection&) { return false; }       // false: the player returns to the event's home
    // Before the player leaves the level or, if `failed`, declines another chance: see LevelPartInterface::WarnBeforeLeaving.
    virtual bool AskBeforeLeaving(LevelCollection&, const std::function<void()>& /*goBack*/, const std::function<void()>& /*leave*/,
                                  bool /*failed*/) { return false; }

    // -- Its home: a window over the lobby, or a scene of its own
    virtual bool HasScene() const { return false; }
    virtual void Preload() {}                                  // for that scene, behind the loading screen
    virtual bool OpenHome(bool /*recommendLevel*/) { return false; }   // `recommendLevel`: offers the next level at once
    virtual std::string LoadingPicture() const { return {}; }  // on the way there and into its levels, below "UI/"; empty: the world's
};

// ---- Registration

struct LevelPartEntry {
    LevelPartEntry(int order, LevelPartInterface& (*get)());
    int order;                                       // in which they are asked, warn and show windows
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
