/*
 * Keeps the progress and stars of achievements in the player's save and pays diamonds for them.
 * RefreshAllEventListener creates the missing entries and subscribes a counter for each table row;
 * the counters come back through Add, Set and ClearCurProgress. GetProgress derives from entry and
 * row what can be shown or claimed, and claiming, sorting, announcing and the red point all rely
 * on it. Code that changes progress or stars has to refresh the red point afterwards, as Set and
 * ClaimReward do.
 */
#include "game/meta/achievement/AchievementModel.h"

#include "game/config/GameConfigManager.h"
#include "game/core/DebugFlags.h"
#include "game/core/FindRow.h"
#include "game/core/Ratio.h"
#include "game/core/TextUtils.h"
#include "game/economy/DiamondModel.h"
#include "game/meta/achievement/AchievementKinds.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"

static const std::vector<AchievementConfig>& Rows() { return GameConfigManager::Instance().AchievementConfigs; }

static const AchievementConfig* Row(int id) { return FindRow(Rows(), id, &AchievementConfig::Id); }

// Table lists can be shorter than the number of stars. A missing place reads as 0 here instead of
// being accessed out of range.
static int At(const std::vector<int>& list, int place) {
    return place >= 0 && static_cast<size_t>(place) < list.size() ? list[static_cast<size_t>(place)] : 0;
}

void AchievementModel::Init() {
    inited = true;
    RefreshAllEventListener();
}

// The record of an achievement that is missing in the tables is kept: a bad table from the server must not cost players their stars.
void AchievementModel::RefreshAllEventListener() {
    if (!inited) return;
    // Ends the old subscriptions before new ones are made; otherwise an event would be counted
    // twice after a second call.
    counting.clear();
    for (const AchievementConfig& row : Rows()) {
        // The entry must exist before the counter is made, because counters for owned upgrades
        // write their progress at once.
        PlayerSave().AchievementProgress.GetOrAdd(std::to_string(row.Id));
        counting.push_back(CountForAchievement(row));
    }
    SetRedPoint();
}

bool AchievementModel::ShouldShowAchievementIcon() const {
    bool unlocked =
        DebugFlags::Current().AllFeatures || CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.AchievementUnlockLevel);
    return unlocked && !ClientMgr::Instance().IsInTheWorld();
}

StorageCookAchievement* AchievementModel::Entry(int id) const { return PlayerSave().AchievementProgress.Find(std::to_string(id)); }

// ---- Counting

void AchievementModel::Add(int id, int64_t amount) {
    const StorageCookAchievement* entry = amount > 0 ? Entry(id) : nullptr;
    if (entry) Set(id, entry->AchievementProgress + amount);
}

void AchievementModel::Set(int id, int64_t progress) {
    StorageCookAchievement* entry = Entry(id);
    if (!entry) return;
    // Add passes its sum in 64 bits, so it is limited here before it becomes an int: 2147483000
    // plus 1000 is stored as INT_MAX and does not turn negative.
    entry->AchievementProgress = static_cast<int>(std::clamp<int64_t>(progress, 0, INT_MAX));
    SetRedPoint();
}

void AchievementModel::CountLoginDay() {
    // These rows have no event to listen to, so they are found by their type.
    for (const AchievementConfig& row : Rows())
        if (row.Type == EAchievementType::PLAY_FOR_N_TOTAL_DAYS) Add(row.Id, 1);
}

void AchievementModel::ClearCurProgress(int id) {
    const AchievementConfig* row = Row(id);
    const StorageCookAchievement* entry = Entry(id);
    if (!row || !entry) return;
    int64_t left = entry->AchievementProgress, reached = 0;
    // Sets aside the full cost of each unclaimed star that is already covered. With costs of 3, 5
    // and 10, no star claimed and a progress of 9, it keeps 3 and 5, finds that the remaining 1 is
    // less than 10, and stores 8.
    for (int star = entry->CurrentStar; star < row->DescType && left >= At(row->DescArg1, star); ++star) {
        left -= At(row->DescArg1, star);
        reached += At(row->DescArg1, star);
    }
    Set(id, reached);
}

// ---- Stars

AchievementModel::Progress AchievementModel::GetProgress(const AchievementConfig& row) const {
    const StorageCookAchievement* entry = Entry(row.Id);
    Progress now{.stars = row.DescType};
    if (!entry) return now;
    now.currentStar = entry->CurrentStar;
    now.completed = row.DescType > 0 && now.currentStar >= row.DescType;
    // Rows with three stars take their numbers from the place of the next star. The others use the
    // first place. The clamp keeps the place at 2 once the third star is claimed.
    int step = row.DescType == 3 ? std::clamp(now.currentStar, 0, 2) : 0;
    now.needNum = At(row.DescArg1, step);
    now.displayNum = At(row.DisplayNum, step);
    int counted = entry->AchievementProgress;        // still changes after the last star: a lost level can reset it
    now.progress = now.completed ? now.needNum : row.DescType == 3 ? counted : std::min(counted, now.needNum);
    // The check for needNum above 0 matters when the table lacks the number: 0 of 0 would
    // otherwise count as reached.
    now.claimable = !now.completed && now.needNum > 0 && now.progress >= now.needNum;
    now.diamonds = now.completed ? 0 : At(row.DiamondSteps, row.DescType == 0 ? 0 : now.currentStar);
    return now;
}

int AchievementModel::ClaimReward(int id) {
    const AchievementConfig* row = Row(id);
    StorageCookAchievement* entry = Entry(id);
    if (!row || !entry) return 0;
    Progress now = GetProgress(*row);
    if (!now.claimable) return 0;
    // Lets GetAllNeedNotifyList report the achievement again when its next star is reached.
    entry->AnimationPlayed = false;
    if (now.stars > 0) entry->CurrentStar = now.currentStar + 1;
    bool more = now.stars > 0 && entry->CurrentStar < now.stars;   // what goes beyond this star counts towards the next
    // With costs of 3, 5 and 10 and a progress of 9, the first claim leaves 6. That covers the
    // second star at once, and claiming it leaves 1. After the last star the progress is set to
    // the full cost, and a repeatable goal starts again at 0.
    if (more) entry->AchievementProgress -= now.needNum;
    else entry->AchievementProgress = now.stars > 0 ? now.needNum : 0;
    DiamondModel::Instance().AddDiamond(now.diamonds, {ItemChangeReason::Achievement, std::to_string(id), std::to_string(now.progress)});
    // Comes after the star, the progress and the diamonds have changed, so that the save holds all
    // three.
    StorageManager::Instance().SaveToLocal();
    SetRedPoint();
    return now.diamonds;
}

std::vector<const AchievementConfig*> AchievementModel::InOrder() const {
    std::vector<const AchievementConfig*> rows;
    for (const AchievementConfig& row : Rows()) rows.push_back(&row);
    auto rank = [this](const AchievementConfig* row) {
        Progress now = GetProgress(*row);
        // Smaller tuples come first, hence the minus signs: 8 of 10 sorts before 5 of 10, and
        // claimed stars decide between equal ratios. Remaining ties keep the table's order,
        // because the sort is stable.
        return std::tuple(now.completed, -Ratio(now.progress, now.needNum), -Ratio(now.currentStar, now.stars));
    };
    std::ranges::stable_sort(rows, {}, rank);
    return rows;
}

std::vector<const AchievementConfig*> AchievementModel::GetAllNeedNotifyList() const {
    std::vector<const AchievementConfig*> reached;
    // Entry can be used without a null check here, because GetProgress never reports a goal
    // without an entry as claimable.
    for (const AchievementConfig& row : Rows())
        if (GetProgress(row).claimable && !Entry(row.Id)->AnimationPlayed) reached.push_back(&row);
    return reached;
}

void AchievementModel::SetRedPoint() const {
    // The first claimable row in table order gives the point its id; 0 stands for none.
    const AchievementConfig* claimable = FindRow(Rows(), [this](const AchievementConfig& row) { return GetProgress(row).claimable; });
    RedPointCenter::Instance().Set("achievement", claimable ? claimable->Id : 0);
}

// ---- For the debug tools

void AchievementModel::Debug_ChangerProgressInfo(int id, int value) { Set(id, value); }

void AchievementModel::Debug_CleanAchievementData() {
    // Walks the save and not the table, so entries whose row is gone are reset too.
    for (const auto& [id, entry] : PlayerSave().AchievementProgress) {
        entry->AchievementProgress = entry->CurrentStar = 0;
        entry->AnimationPlayed = false;
    }
    SetRedPoint();
}
