/*
 * Finds the activity that a level concerns and passes each question on to it. Activities enter two
 * lists while static objects are constructed. Levels of an event are looked up there by type,
 * whereas PrepareActivity picks the one activity that collects and keeps its name in
 * AvailableActivityType. What later counts, saves or dresses guests goes by that name, so
 * PrepareActivity has to run before the level's guests are loaded. With no name set, Collects
 * finds nobody and its callers do nothing.
 */
#include "game/activity/framework/ActivityUtils.h"

#include "engine/core/Random.h"
#include "engine/sound/Sound.h"
#include "game/activity/framework/ActivityModelInterface.h"
#include "game/config/MapTables.h"
#include "game/config/activity/ActivityConfigManagerInterface.h"
#include "game/core/Ratio.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"

// The one that takes part in the level that was prepared last; empty = none.
static PerRun<std::string> AvailableActivityType;

// Made on first use, since entries register from static objects in several files, whose order of
// construction is not fixed. It is not deleted, so it also outlasts them.
static std::vector<CollectionEntry>& Collections() {
    static auto* all = new std::vector<CollectionEntry>;
    return *all;
}
static std::vector<LevelActivityEntry::Parts (*)()>& LevelActivities() {
    static auto* all = new std::vector<LevelActivityEntry::Parts (*)()>;
    return *all;
}

CollectionEntry::CollectionEntry(int order, Parts (*get)()) : order(order), get(get) {
    auto& all = Collections();
    // Keeps the list sorted, with equal orders in the sequence they arrived: into 1, 2, 2 a new 2
    // goes last and a new 1 goes second.
    all.insert(std::ranges::upper_bound(all, order, {}, &CollectionEntry::order), *this);
}
// Only the function is stored, so registering does not ask for the model's instance yet. This list
// stays in order of registration.
LevelActivityEntry::LevelActivityEntry(Parts (*get)()) { LevelActivities().push_back(get); }

static std::string NameOf(const ActivityEntity& activity) { return ToString(activity.ActivityType()); }

// Null for an ordinary level, and when the game has no such activity.
static ActivityLevelInterface* LevelsOf(EActivityType type) {
    if (type == EActivityType::NONE) return nullptr;
    for (auto get : LevelActivities())
        if (LevelActivityEntry::Parts parts = get(); parts.activity.ActivityType() == type) return &parts.levels;
    return nullptr;
}

namespace ActivityUtils {

// ---- Levels of their own

bool IsUseActivityTimeline(EActivityType type) {
    const ActivityLevelInterface* own = LevelsOf(type);
    return own && own->IsUseActivityTimeline();
}
bool IsGenerateManualConfigFromStorage(EActivityType type) {
    const ActivityLevelInterface* own = LevelsOf(type);
    // Ordinary levels answer true here, while the question above answers false for them.
    return !own || own->IsGenerateManualConfigFromStorage();
}
std::optional<int> GetUpgradeLevel(int upgradeId, EActivityType type, int activityLevelId) {
    const ActivityLevelInterface* own = LevelsOf(type);
    // Empty, and not 0, when no activity owns the level: the caller can tell that from an upgrade
    // that stands at 0.
    return own ? own->GetUpgradeLevel(upgradeId, activityLevelId) : std::nullopt;
}
std::shared_ptr<const TimelineConfig> GetTimelineConfig(EActivityType type, int activityLevelId) {
    const ActivityLevelInterface* own = LevelsOf(type);
    return own ? own->GetTimelineConfig(activityLevelId) : nullptr;
}
std::shared_ptr<const CopyConfig> GetLevelConfig(EActivityType type, int levelId, int activityLevelId, const MapConfigSet& map) {
    const ActivityLevelInterface* own = LevelsOf(type);
    return own ? own->GetLevelConfig(levelId, activityLevelId, map) : nullptr;
}
bool InitMapIdAndMapConfig(LevelCollection& level) {
    const ActivityLevelInterface* own = LevelsOf(level.ActivityType);
    return own && own->InitMapIdAndMapConfig(level);
}
bool InitWorldIdAndWorldConfig(LevelCollection& level) {
    const ActivityLevelInterface* own = LevelsOf(level.ActivityType);
    return own && own->InitWorldIdAndWorldConfig(level);
}
std::vector<std::string> AllRes(int mapId) {
    // The first activity that names bundles for this map ends the search; lists of several are not
    // joined.
    for (auto get : LevelActivities())
        if (std::vector<std::string> bundles = get().levels.AllRes(mapId); !bundles.empty()) return bundles;
    return {};
}

static bool Opens(LevelCollection& level, bool (ActivityLevelInterface::*window)(LevelCollection&)) {
    ActivityLevelInterface* own = LevelsOf(level.ActivityType);
    // The call through the member pointer is still virtual, so the activity's own override runs.
    // False leaves the common window to the caller.
    return own && (own->*window)(level);
}
bool OnGameEnd(LevelCollection& level) { return Opens(level, &ActivityLevelInterface::OnGameEnd); }
bool OnGameFail(LevelCollection& level) { return Opens(level, &ActivityLevelInterface::OnGameFail); }
bool OnClickPause(LevelCollection& level) { return Opens(level, &ActivityLevelInterface::OnClickPause); }
bool OnClickExit(LevelCollection& level) { return Opens(level, &ActivityLevelInterface::OnClickExit); }
bool OnClickCloseInMoreguest(LevelCollection& level) { return Opens(level, &ActivityLevelInterface::OnClickCloseInMoreguest); }

// ---- What is collected in ordinary levels

// Which of this level's guests leave something: of a level with a time limit so many seconds count as one guest.
static std::map<int, int> ChooseGuests(const LevelCollection& level, const ActivityLevelProbability& row) {
    int timeOut = level.CopyConfig ? level.CopyConfig->TimeOut : 0;
    // 120 seconds with a coefficient of 30 count as 4 guests. The clamp comes before the cast,
    // because a float too large for an int must not be converted.
    int guests = timeOut > 0 ? static_cast<int>(std::clamp(Ratio(static_cast<float>(timeOut), row.TimeCoefficient), 0.0f, 1000.0f))
                             : static_cast<int>(level.TimelineConfig ? level.TimelineConfig->Infos.size() : 0);
    float most = std::clamp(row.Probability * static_cast<float>(guests) * 2, 0.0f, 1e6f);
    // Doubling puts Probability times guests in the middle of the range: 8 guests at 0.25 give 0
    // to 4, around 2. The added 1 means that the count is at least one.
    int count = Random::Instance().Between(0, static_cast<int>(most)) + 1;
    std::map<int, int> chosen;
    // The count can exceed the guests, so it is cut to them, and without guests nobody is chosen.
    // Keys are positions among the guests; each value starts at 0.
    for (int index : Random::Instance().Distinct(std::min(count, guests), guests)) chosen[index] = 0;
    return chosen;
}

static bool Prepare(LevelCollection& level, const CollectionEntry::Parts& parts) {
    bool opened = parts.activity.IsActivityOpened();
    std::string name = NameOf(parts.activity);
    // Written for closed activities too, and they are still told to prepare with false, so that
    // they can drop their figures.
    level.IsCollectionActivity[name] = opened;
    if (opened) level.ShapeShiftingCustomers[name].clear();
    parts.levels.Prepare2PlayLevel(level, opened);
    // An open activity without a row for this level still counts as the one taking part; its list
    // of chosen guests just stays empty.
    const ActivityLevelProbability* row = opened ? parts.levels.Config().GetActivityLevelProbabilityConfig(level) : nullptr;
    if (row) level.ShapeShiftingCustomers[name] = ChooseGuests(level, *row);
    return opened;
}

// A level that belongs to an event is that event's alone; in all others the first one that is open collects.
void PrepareActivity(LevelCollection& level) {
    // Cleared first, so a level in which nobody collects does not inherit the name from the level
    // before.
    AvailableActivityType->clear();
    auto owns = [&level](const CollectionEntry& entry) { return level.ActivityType != EActivityType::NONE && entry.get().activity.ActivityType() == level.ActivityType; };
    // True only when the level's event is itself in Collections. Then all others are skipped, and
    // if that event is closed, nobody collects.
    bool owned = std::ranges::any_of(Collections(), owns);
    for (const CollectionEntry& entry : Collections()) {
        if (owned && !owns(entry)) continue;
        CollectionEntry::Parts parts = entry.get();
        // Closed ones met on the way have been prepared with false; those behind the first open
        // one are not asked at all.
        if (!Prepare(level, parts)) continue;
        *AvailableActivityType = NameOf(parts.activity);
        return;
    }
}

std::string GetAvailableActivityType() { return *AvailableActivityType; }
bool IsActivityAvailableInGameState(EActivityType type) { return !AvailableActivityType->empty() && *AvailableActivityType == ToString(type); }

// The parts of the one that collects in this level.
static std::optional<CollectionEntry::Parts> Collects() {
    for (const CollectionEntry& entry : Collections())
        if (CollectionEntry::Parts parts = entry.get(); !AvailableActivityType->empty() && NameOf(parts.activity) == *AvailableActivityType) return parts;
    return {};
}
static bool IsItsGuest(const std::string& avatar) { return AvatarConfig::Instance().IsCollectionAvatarName(*AvailableActivityType, avatar); }

void OnOrderFinished(LevelResult& result, Customer& customer) {
    auto parts = Collects();
    if (!parts || !IsItsGuest(customer.AvatarName) || !customer.OrderController || !customer.OrderController->IsProvideAll()) return;
    const ActivityConfigManagerInterface& config = parts->levels.Config();
    const ActivityLevelProbability* row = config.GetActivityLevelProbabilityConfig(*result.LevelCollection);
    std::vector<int> range = row ? row->Expectation(config.CurrencyType()) : std::vector<int>();
    // No row, or fewer than two numbers, pays nothing.
    if (range.size() < 2) return;
    // Sorted so that front is the least and back the most, in whatever order the table has them:
    // 5, 2, 3 draws between 2 and 5.
    std::ranges::sort(range);
    result.CurrentActivityCount[*AvailableActivityType] += Random::Instance().Between(range.front(), range.back());
}

void SaveResult(LevelCollection& level) {
    auto parts = Collects();
    // The name belongs to the level prepared last, so this level's own flag from Prepare is
    // checked as well.
    if (parts && level.IsCollectionActivity[*AvailableActivityType]) parts->levels.SaveResult(level);
}

// ---- Guests in disguise

void OnInitAvatarAndOrder(const std::string& avatar) {
    auto parts = Collects();
    // An activity without a sound gives null and its guests come silently.
    if (parts && parts->levels.AvatarSound() && IsItsGuest(avatar)) Sound::Instance().PlayEffect(parts->levels.AvatarSound());
}

void PreloadAvatarClone(std::function<void(const std::string&, int, const std::string&)> prepare) {
    auto parts = Collects();
    if (!parts) return;
    for (const std::string& name : parts->levels.AvatarNames()) prepare(name, 2, parts->levels.AvatarFolder());
}

std::string GetAvatarSkin(const std::string& avatar) {
    auto parts = Collects();
    return parts && IsItsGuest(avatar) ? parts->levels.AvatarSkin() : "";
}

std::string GetOriginalAvatarName(const std::string& avatar) {
    // Names that are not of the current activity's guests come back unchanged, so callers may pass
    // any figure.
    return IsItsGuest(avatar) ? AvatarConfig::GetOriginalAvatarName(*AvailableActivityType, avatar) : avatar;
}

}  // namespace ActivityUtils
