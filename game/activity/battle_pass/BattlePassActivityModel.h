// The battle pass: won levels of the game pay its coins, coins raise its level, and each level that the player has passed brings a present,
// and a golden one for players who have bought the ticket.
//
// All goods are booked here, at the tap; windows only show them. What a season still owes when it is over is paid out later: see
// TakeLeftovers.
#pragma once

#include "game/economy/RewardKinds.h"
#include "game/economy/RewardUtils.h"
#include "game/schedule/ActivityEntityBaseModel.h"

#include <optional>

class BattlePassConfigManager;
struct BattlePassBundlesConfig;
struct BattlePassRewardsConfig;
struct StorageCookBattlePassActivity;
enum class PassConst;

class BattlePassActivityModel : public ActivityEntityBaseModel<BattlePassActivityModel> {
public:
    BattlePassActivityModel() { activityName = "BattlePass"; }
    bool InitFromServerData(const ActivityRecord& record) override;
    static const BattlePassConfigManager& config();
    static std::string GetConst(PassConst id, const std::optional<std::string>& fallback = {});
    StorageCookBattlePassActivity* storage() const;          // null until this season was open to the player

    // -- Level and coins
    int currentLevel() const;                                // from 1; above maxLevel once all are reached
    int currentCoins() const;                                // within the level
    int totalCoins() const;                                  // of the season
    int maxLevel() const;
    int GetLevelUpCoins(int level) const;                    // from there to the next; above the last one, the price of a chest
    float levelProgress() const;                             // 0 to 1
    // Return the number of levels gained. Beyond the last level, won coins only fill the bar once; bought or claimed ones are never cut.
    int AddCoin(int count, int passedLevel = 0);             // `passedLevel`: of the game, before this win; reported to analytics
    int BuyCoins(int count) { return Add(count, true); }
    int TakeWonCoins() { return std::exchange(wonCoins, 0); }   // since the last call
    int CalculateLevelUpCount(int coins) const;              // the level that `coins` more would lead to
    int GetRealLevelRewards(int levelId, bool hard) const;   // what winning this level of the game pays now
    void AddGameLevel(int levelId);                          // called when this level of the game was won

    struct Standing {
        int level = 1;
        float progress = 0;
        bool operator==(const Standing&) const = default;
    };
    std::optional<Standing> GetLevelupCache() const;         // from before the levels that are new to the player, if there are any
    void ForgetLevelupCache();

    // -- Rewards
    enum class RewardState { Locked, Pending, Claimable, Claimed };   // Locked: needs the ticket
    RewardState GetRewardState(int level, bool gold) const;
    bool hasUnclaimedReward() const;                         // on either track, or beyond the last level
    static int GetRewardId(const BattlePassRewardsConfig& row, bool gold);   // below 0: a chest
    // The same with its count; clothes that the player has already are replaced by the banknotes that they cost.
    static std::pair<int, int> GetReward(const BattlePassRewardsConfig& row, bool gold);
    RewardList ClaimRewards(int level, bool gold);           // returns what was claimed; empty if there was nothing
    // What is in a chest, each with the least and the most that can come.
    struct Range {
        int least = 1, most = 1;
    };
    std::vector<std::pair<int, Range>> GetRewardsPair(int chest) const;

    // -- Beyond the last level, once the season is over
    bool goldenChestState() const;                           // coins are left for a chest or the box
    int nextGoldenChest() const;                             // its id; 0 if the season has none
    RewardList ClaimGoldenChestReward();                     // opens the next chest, for its price or for all coins if there are fewer
    RewardList ClaimCoinBox();                               // turns all coins that are left into diamonds: worth less than chests
    RewardList ClaimExcessCoins();                           // opens a chest, or the box if the season has none
    RewardList TakeLeftovers();                              // grants what seasons that are over still owe

    // -- The golden ticket
    bool goldenTicketState() const;                          // the player has it
    bool goldenTicketActivated() const;                      // and the season runs
    bool NeedPlayUnlockAnimation() const;                    // the player has the ticket, but hasn't seen it unlock presents yet
    void UnlockAnimationPlayed() const;
    enum class Perk { MaxEnergy, MoreGuests, MoreTime };
    int GetGoldenTicketReward(Perk perk) const;              // what it adds
    std::pair<int, int> GetGoldenTicketRewardCount(Perk perk) const;   // the value without it, and what it adds
    int moreGuestReward() const { return goldenTicketActivated() ? GetGoldenTicketReward(Perk::MoreGuests) : 0; }
    int moreTimeReward() const { return goldenTicketActivated() ? GetGoldenTicketReward(Perk::MoreTime) : 0; }
    void UpdateExtraEnergy() const;                          // called when the player may have got or lost it

    // -- Buying. The first three are in BattlePassOrders.cpp.
    // Orders also delivers late payments: coins to the next season if none runs, a ticket to the season it was bought in.
    static void ReportOffer(int shopItem);                   // for analytics: the player sees it
    void BuyGoldenTicket();
    void BuyLevelBundle(const BattlePassBundlesConfig& bundle, std::function<void()> bought = {});   // `bought`: called on delivery
    bool IsOngoing() const;                                  // the season runs, or its rewards can still be claimed
    void OnBuyGoldenTicket(int coins = 0);                   // it was paid for; `coins`: bought with it, and added next
    // The same for a season that is over: returns what the ticket brings for all levels reached there, to be granted now. None if the
    // season isn't over, or if the player wasn't in it or had a ticket already.
    std::optional<RewardList> OnBuyGoldenTicketOf(const std::string& season);

    // -- Lucky days: won levels pay more
    int64_t luckyDaysLastTime() const;                       // milliseconds left; 0 if today isn't one
    int luckyDaysRewardRate() const;

    // The last season that the player took part in, and whether they were told of its end: it may have come while they were away.
    struct Info {
        std::string season;
        int64_t end = 0;
        bool toldOfEnd = false;
    };
    static Info GetInfoFromSaveData();
    static void WriteInfoToSaveData(const Info& info);
    static std::string NoticeKey(int kind);                  // preference key: when notice `kind`, 0 to 3, was last shown in this season

protected:
    bool TakeConfig(const std::string& json) override;
    bool CheckCondition() const override;
    void OnNewSeason() override;
    void OnActivityStateUpdate(State old) override;

private:
    int Add(int count, bool forced, int passedLevel = 0);
    void Join() const;                                       // from now on the player takes part in this season
    void KeepTables() const;                                 // for what the season may still owe when it is over
    bool IsOver(const std::string& storageKey) const;        // false until the server's list has arrived
    int DrawNextChest() const;
    void Give(const RewardList& rewards, int level, bool gold) const;

    int wonCoins = 0;
};
inline BattlePassActivityModel& Pass() { return BattlePassActivityModel::Instance(); }

// Its level, coins, ticket or claims have changed.
struct BattlePassChangedEvent {};
