/*
 * Connects levels, lobby and loading with whatever activities have registered, so that none of
 * them has to know a particular one. Registration fills one list per kind of entry during static
 * initialization. PrepareActivity then picks the activity that collects in the coming level and
 * keeps it in `collector`, which the functions about guests and LevelParts rely on, so it has to
 * run before them. Questions that need no running level go to AllParts instead, and those about an
 * activity's own levels to LevelsOf, which falls back to the ordinary rules.
 */
#include "game/level/events/ActivityUtils.h"

#include "engine/core/Random.h"
#include "engine/sound/Sound.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/config/activity/ActivityConfigManagerInterface.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelPrize.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/scenes/UiLoadingController.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

// Whose guests come to the level that was prepared last. The type is kept because the model may switch to another season's record.
struct Collector {
    std::string type;                                // empty: no activity has guests there
    CollectionEntry::Parts (*get)() = nullptr;
};
static PerRun<Collector> collector;

template <class Entry>
static std::vector<Entry>& Registered() {
    // Entries register from static constructors in other source files, whose order is not defined,
    // so the list is created by whoever comes first. It is never deleted and thus can't vanish
    // before a late user at exit.
    static auto* all = new std::vector<Entry>;
    return *all;
}
template <class Entry>
static void Register(const Entry& entry) {
    auto& all = Registered<Entry>();
    // Keeps the list sorted by `order`, and entries with equal order in the sequence of their
    // registration: a new 2 goes into 2, 25 behind the first 2. Loops over the list can therefore
    // simply take the first match.
    all.insert(std::ranges::upper_bound(all, entry.order, {}, &Entry::order), entry);
}

LevelPartEntry::LevelPartEntry(int order, LevelPartInterface& (*get)()) : order(order), get(get) { Register(*this); }
CollectionEntry::CollectionEntry(int order, Parts (*get)()) : order(order), get(get) { Register(*this); }
// Has no order, since at most one entry fits an activity type; only the function is stored.
LevelActivityEntry::LevelActivityEntry(Parts (*get)()) { Registered<Parts (*)()>().push_back(get); }

static std::string NameOf(const ActivityEntity& activity) { return ToString(activity.ActivityType()); }

// Found by the model for this type, since a running level can outlast its season. None for an ordinary level.
static std::optional<LevelActivityEntry::Parts> OwnLevels(EActivityType type) {
    ActivityRegistry::Get model = ActivityRegistry::Find(type);
    // Entries carry no type, so the one wanted is recognized by the address of its activity
    // object. Without a model for the type nothing matches.
    for (auto get : Registered<LevelActivityEntry::Parts (*)()>())
        if (LevelActivityEntry::Parts parts = get(); model && &parts.activity == &model()) return parts;
    return {};
}

// The ordinary levels, numbered by their ids.
struct OrdinaryLevels : ActivityLevelInterface {
    int GetUpgradeLevel(int upgradeId, int levelId) const override {
        if (CommonUtils::GetMapIdByLevelId(levelId) == ClientMgr::MAP_99_ID) return 2;   // the holiday kitchen is the same for everybody
        int level = NewUpgradeManager::Instance().GetLevel(upgradeId, CommonUtils::GetConfigMapIdByLevelId(levelId));
        return std::max(0, level);                   // what isn't sold yet has level 0
    }
    // The player sees the place of the level within its restaurant, not its id.
    std::string LevelName(int levelId) const override { return ActivityLevelInterface::LevelName(CommonUtils::GetLevelIndex(levelId)); }
    std::vector<int> SuggestedBoosts(const CopyConfig& level) const override { return level.SuggestedBoosts; }
    bool TakesFreeBoosts() const override { return true; }
    // Only reads the count, where the base version also raises it.
    int CountTry(int levelId) override { return GameHelper::GetLevelEnterTime(levelId); }
};

namespace ActivityUtils {

// ---- Levels that belong to an activity

ActivityLevelInterface& LevelsOf(EActivityType type) {
    // One shared object is enough, as it holds no state. It is also the answer for a type without
    // own levels, so callers never have to check for null.
    static OrdinaryLevels ordinary;
    auto own = OwnLevels(type);
    return own ? own->levels : ordinary;
}
ActivityLevelInterface& LevelsOf(const LevelCollection& level) { return LevelsOf(level.ActivityType); }

// Goes through the loading screen even if the player is in that kitchen already; PlayAgain stays there.
bool PlayLevel(EActivityType type, int activityLevelId, std::vector<BoostTypeEnum> boosts) {
    ActivityLevelInterface& levels = LevelsOf(type);
    int levelId = levels.GetLevelId(activityLevelId);
    // The id is tested first, so that CanPay doesn't tell the player about missing energy for a
    // level that doesn't exist. The ordinary levels always stop here: they have no Restaurant(),
    // so GetLevelId gives 0.
    if (levelId == 0 || !levels.CanPay()) return false;
    // Runs only once the scene is there, hence the boosts are kept in the callback. If the level
    // can't begin after all, the player is sent home rather than left in an idle kitchen.
    auto begin = [boosts = std::move(boosts)](LevelCollection& level) {
        if (!EnterGamePreController::Begin(level, boosts, "-1")) GoHome(level.ActivityType, false);
    };
    UiLoadingController::SetLoadingTemplate(levels.LoadingPicture());
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = levelId, .ActivityType = type, .ActivityLevelId = activityLevelId, .Callback = begin});
    // True means that the change of scene was requested, not that the level has begun.
    return true;
}

bool PlayAgain(LevelCollection& lost, std::vector<BoostTypeEnum> boosts) {
    // Comes before the reset: if the player can't pay, the lost level is still untouched and its
    // window can stay.
    if (!LevelsOf(lost).CanPay()) return false;
    GameEventDispatcher::Dispatch(GameResetEvent{});
    return EnterGamePreController::Begin(lost, std::move(boosts), "-1", true);
}

void LeaveLevel(LevelCollection& level) {
    // OnClickExit returns true if the activity has opened something itself. Otherwise the player
    // goes home, and the next level is offered only after a win.
    if (!LevelsOf(level).OnClickExit(level)) GoHome(level.ActivityType, level.LevelResult->IsSuccess);
}

void GoHome(EActivityType type, bool recommendLevel) {
    auto own = OwnLevels(type);
    // The event may have ended during the level. Then its picture and scene are skipped, and the
    // player simply lands in the current restaurant.
    bool lasts = own && own->activity.IsShown();
    if (lasts) UiLoadingController::SetLoadingTemplate(own->levels.LoadingPicture());
    if (lasts && own->levels.HasScene())
        return SceneFsm::Instance().ChangeScene(EnterActivityParm{.ActivityType = type, .RecommendLevel = recommendLevel});
    // The home is a window over that scene, so it can open only after the scene has loaded.
    // OpenHome checks again whether the event is shown, since it can end meanwhile.
    ClientMgr::Instance().EnterCurGameScene([type, recommendLevel](LevelCollection&) { OpenHome(type, recommendLevel); });
}

bool OpenHome(EActivityType type, bool recommendLevel) {
    auto own = OwnLevels(type);
    return own && own->activity.IsShown() && own->levels.OpenHome(recommendLevel);
}

std::string LevelName(const LevelCollection& level) { return LevelsOf(level).LevelName(level.Number()); }

// ---- What events bring to ordinary levels

static std::vector<LevelPartInterface*> AllParts() {
    std::vector<LevelPartInterface*> parts;
    // These are asked whether their activity runs or not, so each must answer with nothing by
    // itself while it doesn't. Collections are filtered below, and all open ones count here, not
    // just the one that collects in a level.
    for (const LevelPartEntry& entry : Registered<LevelPartEntry>()) parts.push_back(&entry.get());
    for (const CollectionEntry& entry : Registered<CollectionEntry>())
        if (CollectionEntry::Parts each = entry.get(); each.activity.IsActivityOpened()) parts.push_back(&each.levels);
    return parts;
}

std::vector<BoostTypeEnum> FreeBoosts() {
    // Two events can bring the same boost; it is listed once, at the place of the first.
    std::vector<BoostTypeEnum> free;
    for (const LevelPartInterface* part : AllParts())
        for (BoostTypeEnum boost : part->FreeBoosts())
            if (std::ranges::count(free, boost) == 0) free.push_back(boost);
    return free;
}
bool IsFree(BoostTypeEnum boost) { return std::ranges::count(FreeBoosts(), boost) > 0; }
// In a level whose activity doesn't take free boosts, the same boost counts as the player's own,
// even while another event gives it away.
bool IsFree(const LevelCollection& level, BoostTypeEnum boost) { return LevelsOf(level).TakesFreeBoosts() && IsFree(boost); }
// Whether the player has used boosts of their own or a guild member's help: both are lost with the level.
static bool HasHelpToLose(const LevelCollection& level) {
    auto paid = [&level](BoostTypeEnum boost) { return !IsFree(level, boost); };
    return level.LevelResult->UseGuildHelp || std::ranges::any_of(level.LevelResult->BoostsInUse(), paid);
}

// The member pointer picks the question, and the answers add up: parts that give 2 and 3 bring 5.
// PrizeFor differs, as there the first prize wins.
static int Sum(int (LevelPartInterface::*question)() const) {
    int sum = 0;
    for (const LevelPartInterface* part : AllParts()) sum += (part->*question)();
    return sum;
}
int MoreGuests() { return Sum(&LevelPartInterface::MoreGuests); }
int MoreSeconds() { return Sum(&LevelPartInterface::MoreSeconds); }

LevelPrize PrizeFor(const CopyConfig& level) {
    for (const LevelPartInterface* part : AllParts())
        if (LevelPrize prize = part->PrizeFor(level); prize.Count > 0) return prize;
    return {};
}

// A part that makes no sign leaves its place to the next one, and when the places are full, the
// rest aren't asked. With three places and the answers yes, no, yes, the first two places are
// shown and the third is hidden.
void CreateSigns(const CopyConfig& level, const std::vector<Node*>& places) {
    size_t used = 0;
    for (LevelPartInterface* part : AllParts())
        if (used < places.size() && part->MakeSign(level, *places[used])) ++used;
    for (size_t place = 0; place < places.size(); ++place) places[place]->SetActive(place < used);
}

// ---- What takes part

// Chooses the guests of this level who leave something. With a time limit, every TimeCoefficient seconds count as one guest.
static std::map<int, int> ChooseGuests(const LevelCollection& level, const ActivityLevelProbability& row) {
    int timeOut = level.CopyConfig ? level.CopyConfig->TimeOut : 0;
    // A TimeOut of 125 with a TimeCoefficient of 10 gives 12 guests, as the cast drops the
    // fraction. The clamp comes before the cast, because converting a float that doesn't fit into
    // an int is undefined.
    int guests = timeOut > 0 ? static_cast<int>(std::clamp(Ratio(static_cast<float>(timeOut), row.TimeCoefficient), 0.0f, 1000.0f))
                             : static_cast<int>(level.TimelineConfig ? level.TimelineConfig->Infos.size() : 0);
    // Doubled so that Probability times guests is the middle of the range rather than its end:
    // 0.25 with 12 guests gives a range from 0 to 6 around 3. The 1 added below means that at
    // least one guest is wanted even if 0 is drawn.
    float most = std::clamp(row.Probability * static_cast<float>(guests) * 2, 0.0f, 1e6f);
    int count = Random::Instance().Between(0, static_cast<int>(most)) + 1;
    std::map<int, int> chosen;
    // There can't be more different indexes than guests, so the count is cut to their number;
    // without guests nobody is chosen.
    for (int index : Random::Instance().Distinct(std::min(count, guests), guests)) chosen[index] = 0;
    return chosen;
}

static bool Prepare(LevelCollection& level, const CollectionEntry::Parts& parts) {
    bool opened = parts.activity.IsActivityOpened();
    std::string name = NameOf(parts.activity);
    // Drops the choice of an earlier try before the model prepares itself. If no row is found
    // below, the list stays without chosen guests.
    if (opened) level.ShapeShiftingCustomers[name].clear();
    // Also called for a closed activity, which must then remove the figures of its guests.
    parts.levels.Prepare2PlayLevel(level, opened);
    const ActivityLevelProbability* row = opened ? parts.levels.Config().GetActivityLevelProbabilityConfig(level.Number()) : nullptr;
    if (row) level.ShapeShiftingCustomers[name] = ChooseGuests(level, *row);
    // A level without a row for this activity still counts as prepared, so the activity becomes
    // the collector although no guests were chosen.
    return opened;
}

// In an event's own level only that event collects; in ordinary ones the first that is open.
void PrepareActivity(LevelCollection& level) {
    *collector = {};
    // The list is sorted, so the lowest `order` wins among the open ones. If none is found, the
    // collector stays empty, as it was reset above.
    for (const CollectionEntry& entry : Registered<CollectionEntry>()) {
        CollectionEntry::Parts parts = entry.get();
        bool theirs = level.IsOrdinary() ? !parts.levels.OnlyInOwnLevels() : parts.activity.ActivityType() == level.ActivityType;
        if (!theirs || !Prepare(level, parts)) continue;
        *collector = {NameOf(parts.activity), entry.get};
        return;
    }
}

std::string GetAvailableActivityType() { return collector->type; }
bool IsActivityAvailableInGameState(EActivityType type) { return collector->type == ToString(type); }

static ActivityModelInterface* CollectingActivity() { return collector->get ? &collector->get().levels : nullptr; }
static bool IsItsGuest(const std::string& avatar) { return AvatarConfig::Instance().IsCollectionAvatarName(collector->type, avatar); }

void OnOrderFinished(LevelResult& result, Customer& customer) {
    const ActivityModelInterface* activity = CollectingActivity();
    // Only a guest of the collecting activity whose whole order was served leaves something.
    if (!activity || !IsItsGuest(customer.AvatarName) || !customer.OrderController || !customer.OrderController->IsProvideAll()) return;
    const ActivityConfigManagerInterface& config = activity->Config();
    const ActivityLevelProbability* row = config.GetActivityLevelProbabilityConfig(result.LevelCollection->Number());
    std::vector<int> range = row ? row->Expectation(config.CurrencyType()) : std::vector<int>();
    // A missing row ends here too, since it gives an empty range.
    if (range.size() < 2) return;
    // The table may name the limits in either order: 3, 1 becomes 1, 3. Of longer lists only the
    // smallest and the largest number matter.
    std::ranges::sort(range);
    result.CurrentActivityCount[collector->type] += Random::Instance().Between(range.front(), range.back());
}

std::vector<LevelPartInterface*> LevelParts(const LevelCollection& level) {
    std::vector<LevelPartInterface*> parts;
    // Always first, whatever its `order`. It was settled by PrepareActivity and isn't asked again
    // whether it is open, so a collection that closes during the level still gets to save its
    // result.
    if (ActivityModelInterface* activity = CollectingActivity()) parts.push_back(activity);
    for (const LevelPartEntry& entry : Registered<LevelPartEntry>())
        if (LevelPartInterface& part = entry.get(); (level.IsOrdinary() || part.AlsoInEvents()) && part.TakesPart(level)) parts.push_back(&part);
    return parts;
}

void OnBoostsTaken(LevelCollection& level) {
    for (LevelPartInterface* part : LevelParts(level)) part->OnBoostsTaken(level);
}

void OnLevelBegin(LevelCollection& level) {
    for (LevelPartInterface* part : LevelParts(level)) part->OnLevelBegin(level);
}

void SaveResult(LevelCollection& level) {
    for (LevelPartInterface* part : LevelParts(level)) part->SaveResult(level);
}

// Stops at the first one that asks, so two windows never open at once; the level's own activity
// comes before the parts. After false neither callback has been taken over, and the caller must go
// on by itself.
bool WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed) {
    return LevelsOf(level).AskBeforeLeaving(level, goBack, leave, failed) ||
           std::ranges::any_of(LevelParts(level),
                               [&](LevelPartInterface* part) { return part->WarnBeforeLeaving(level, goBack, leave, failed); });
}

bool WarnBeforeGivingUp(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& lose, bool failed) {
    return std::ranges::any_of(LevelParts(level),
                               [&](LevelPartInterface* part) { return part->WarnBeforeGivingUp(level, goBack, lose, failed); });
}

// Joins what the parts would lose, such as "smiles (8)", with commas and puts it into one
// sentence; empty if nothing is at stake. `except` is the part whose window is already asking and
// names its own loss; null leaves nobody out.
static std::string AllAtStake(const LevelCollection& level, const LevelPartInterface* except, bool failed) {
    std::string all;
    for (const LevelPartInterface* part : LevelParts(level))
        if (std::string lost = part == except ? "" : part->AtStake(level, failed); !lost.empty()) all += (all.empty() ? "" : ", ") + lost;
    // Boosts and guild help are named only when the player leaves, not after a failed level.
    if (!failed && HasHelpToLose(level)) all += (all.empty() ? "" : ", ") + Text("UI_brought_stake");
    return all.empty() ? "" : Text("UI_exit_also", all);
}

std::string OtherLosses(const LevelCollection& level, const LevelPartInterface* asking, bool failed) {
    std::string others = AllAtStake(level, asking, failed);
    // Begins with a line break, so that a window can append it to its own text without checking
    // for empty.
    return others.empty() ? "" : "\n" + others;
}

void ShowLosses(const LevelCollection& level) {
    if (std::string all = AllAtStake(level, nullptr, true); !all.empty()) CommonUtils::ShowCommonTip(all);
}

void OnLevelLost(LevelCollection& level, bool left) {
    // The owner of the level records the loss before the parts hear of it.
    LevelsOf(level).OnGameLost(level, left);
    for (LevelPartInterface* part : LevelParts(level)) part->OnLevelLost(level, left);
}

using ShowWindow = bool (LevelPartInterface::*)(LevelCollection&, const std::function<void()>&);
// Shows the windows of the parts one after another. With parts A, B and C, where A declines and B
// opens, this returns at B; when B closes, its callback calls ShowNext with C alone, and if C
// declines, `next` runs. The list is passed by value because each callback needs its own remainder
// long after this call has returned.
static void ShowNext(LevelCollection& level, ShowWindow window, std::vector<LevelPartInterface*> parts, const std::function<void()>& next) {
    while (!parts.empty()) {
        LevelPartInterface* part = parts.front();
        parts.erase(parts.begin());
        // Holds `level` by reference and may run much later, so it is tied to the level's MapRoot.
        auto goOn = OwnedBy(*level.MapRoot, [&level, window, parts, next] { ShowNext(level, window, parts, next); });
        // A part that returns false must not call goOn as well, or the remaining windows and
        // `next` would come twice.
        if ((part->*window)(level, goOn)) return;
    }
    next();
}
void ShowBeforeVictory(LevelCollection& level, const std::function<void()>& next) {
    ShowNext(level, &LevelPartInterface::ShowBeforeVictory, LevelParts(level), next);
}
void ShowAfterVictory(LevelCollection& level, const std::function<void()>& next) {
    ShowNext(level, &LevelPartInterface::ShowAfterVictory, LevelParts(level), next);
}

float SmileRatio(const LevelCollection& level) {
    float ratio = 0;
    // The strictest part decides for all: with 0.5 and 0.7, guests need 0.7. If no part asks for
    // smiles, the result stays 0.
    for (const LevelPartInterface* part : LevelParts(level)) ratio = std::max(ratio, part->SmileRatio());
    return ratio;
}

const char* VictoryMusic(const LevelCollection& level) {
    // The first part with music of its own wins, which puts the collecting activity ahead; null
    // leaves the choice to the caller.
    for (const LevelPartInterface* part : LevelParts(level))
        if (const char* music = part->VictoryMusic()) return music;
    return nullptr;
}

// ---- Guests in disguise

void OnInitAvatarAndOrder(const std::string& avatar) {
    const ActivityModelInterface* activity = CollectingActivity();
    // AvatarSound is null by default, so it is tested before it is played.
    if (activity && activity->AvatarSound() && IsItsGuest(avatar)) Sound::Instance().PlayEffect(activity->AvatarSound());
}

void PreloadAvatarClone(std::function<void(const std::string&, int, const std::string&)> prepare) {
    if (const ActivityModelInterface* activity = CollectingActivity())
        for (const std::string& name : activity->AvatarNames()) prepare(name, 2, activity->AvatarFolder());
}

std::string GetAvatarSkin(const std::string& avatar) {
    const ActivityModelInterface* activity = CollectingActivity();
    std::string clothes = activity && IsItsGuest(avatar) ? activity->AvatarSkin() : "";
    // A guest whose original figure is "geek" gets "geek_Snow" from the clothes "Snow". Empty
    // means that the figure has no special skin, either because it isn't a guest of the activity
    // or because the activity names no clothes.
    return clothes.empty() ? "" : GetOriginalAvatarName(avatar) + "_" + clothes;
}

std::string GetOriginalAvatarName(const std::string& avatar) {
    // Names of other figures come back unchanged, so callers may pass any avatar.
    return IsItsGuest(avatar) ? AvatarConfig::GetOriginalAvatarName(collector->type, avatar) : avatar;
}

}  // namespace ActivityUtils
