// What activities do in levels. Each registers its part beside its ACTIVITY line, and the levels ask all through ActivityUtils.h:
//
//     COLLECTION(ThanksgivingActivityModel, 2)       guests of ordinary levels leave something for it
//     LEVEL_ACTIVITY(EndlessActivityModel)           it has levels of its own
#pragma once

#include "game/activity/framework/ActivityEntityBaseModel.h"

#include <functional>
#include <memory>
#include <optional>

class ActivityConfigManagerInterface;
class LevelCollection;
struct CopyConfig;
struct MapConfigSet;
struct TimelineConfig;

class ActivityModelInterface {
public:
    virtual ~ActivityModelInterface() = default;
    virtual bool IsGalleryUnlocked() const { return true; }
    virtual void Prepare2PlayLevel(LevelCollection& level, bool isActivityOpened) = 0;   // registers its guests' figures, or forgets them
    virtual void SaveResult(LevelCollection& level) = 0;       // a won level's things are the player's
    virtual const ActivityConfigManagerInterface& Config() const = 0;

    // -- Its guests
    virtual std::vector<std::string> AvatarNames() const { return {}; }
    virtual std::string AvatarFolder() const { return {}; }    // of their templates; empty: ordinary figures in other clothes
    virtual std::string AvatarSkin() const { return {}; }      // these clothes
    virtual const char* AvatarSound() const { return nullptr; }   // when one comes
};

// False, none or empty: as in an ordinary level.
class ActivityLevelInterface {
public:
    virtual ~ActivityLevelInterface() = default;
    virtual bool IsUseActivityTimeline() const { return true; }
    virtual bool IsGenerateManualConfigFromStorage() const { return true; }   // upgrades are the player's own
    virtual std::optional<int> GetUpgradeLevel(int /*upgradeId*/, int /*activityLevelId*/) const { return {}; }
    virtual std::shared_ptr<const TimelineConfig> GetTimelineConfig(int /*activityLevelId*/) const { return {}; }
    virtual std::shared_ptr<const CopyConfig> GetLevelConfig(int /*levelId*/, int /*activityLevelId*/, const MapConfigSet&) const { return {}; }
    virtual bool InitMapIdAndMapConfig(LevelCollection&) const { return false; }
    virtual bool InitWorldIdAndWorldConfig(LevelCollection&) const { return false; }
    virtual std::vector<std::string> AllRes(int /*mapId*/) const { return {}; }   // the bundles of its own restaurant

    // -- Its own windows; true when one has opened
    virtual bool OnGameEnd(LevelCollection&) { return false; }
    virtual bool OnGameFail(LevelCollection&) { return false; }
    virtual bool OnClickPause(LevelCollection&) { return false; }
    virtual bool OnClickExit(LevelCollection&) { return false; }
    virtual bool OnClickCloseInMoreguest(LevelCollection&) { return false; }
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

#define COLLECTION(Model, order) \
    static const CollectionEntry collection##Model(order, []() -> CollectionEntry::Parts { return {Model::Instance(), Model::Instance()}; });
#define LEVEL_ACTIVITY(Model) \
    static const LevelActivityEntry levels##Model([]() -> LevelActivityEntry::Parts { return {Model::Instance(), Model::Instance()}; });
