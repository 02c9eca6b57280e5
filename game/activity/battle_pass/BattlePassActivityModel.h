// The battle pass: won levels of the game pay its coins, coins raise its level, and each level that lies behind the player has a
// present for everybody and a golden one for who has bought the ticket.
//
// All goods are booked here, at the tap; windows only show them. What a season still owes when it is over comes afterwards: see
// TakeLeftovers.
#pragma once

#include "game/activity/framework/ActivityEntityBaseModel.h"
#include "game/economy/RewardUtils.h"

#include <optional>

class BattlePassConfigManager;
struct BattlePassBundlesConfig;
struct BattlePassRewardsConfig;
struct StorageCookBattlePassActivity;
enum class PassConst;

inline constexpr int PassCoinReward = 801;

class BattlePassActivityModel : public ActivityEntityBaseModel<BattlePassActivityModel> {
public:
    BattlePassActivityModel() { activityName = "BattlePass"; }
    bool InitFromServerData(const ActivityRecord& record) override;
    static const BattlePassConfigManager& config();
    static std::string GetConst(PassConst id, const std::optional<std::string>& otherwise = {});
    StorageCookBattlePassActivity* storage() const;          // null until this season was open to the player

    // -- Level and coins
    int currentLevel() const;                                // from 1; above maxLevel once all are reached
    int currentCoins() const;                                // within the level
    int totalCoins() const;                                  // of the season
    int maxLevel() const;
    int GetLevelUpCoins(int level) const;                    // from there to the next; above the last one the price of a chest
    float levelProgress() const;                             // 0 to 1
    // Levels gained. Won coins fill the bar beyond the last level, and no more; what was bought or claimed is never cut.
    int AddCoin(int count);
    int BuyCoins(int count) { return Add(count, true); }
    int TakeWonCoins() { return std::exchange(wonCoins, 0); }   // since this was asked last
    int CalculateLevelUpCount(int coins) const;              // the level that so many more would lead to
    int GetRealLevelRewards(int levelId, bool hard) const;   // what winning this level of the game pays now
    void AddGameLevel(int levelId);                          // it was won

    struct Standing {
        int level = 1;
        float progress = 0;
        bool operator==(const Standing&) const = default;
    };
    std::optional<Standing> GetLevelupCache() const;         // where he was before the levels that he has not seen come
    void ForgetLevelupCache();

    // -- Rewards
    enum class RewardState { Locked, Pending, Claimable, Claimed };   // Locked: needs the ticket
    RewardState GetRewardState(int level, bool gold) const;
    bool hasUnclaimedReward() const;                         // on either track, or beyond the last level
    static int GetRewardId(const BattlePassRewardsConfig& row, bool gold);   // below 0: a chest
    // The same and how many; clothes that he has already come as the banknotes that they cost.
    static std::pair<int, int> GetReward(const BattlePassRewardsConfig& row, bool gold);
    RewardList ClaimRewards(int level, bool gold);           // what he has got; empty when there was nothing to claim
    // What is in a chest, each with the least and the most that can come.
    struct Range {
        int least = 1, most = 1;
    };
    std::vector<std::pair<int, Range>> GetRewardsPair(int chest) const;

    // -- Beyond the last level, once the season is over
    bool goldenChestState() const;
    int nextGoldenChest() const;
    RewardList ClaimGoldenChestReward();                     // the next chest, for its price
    RewardList ClaimCoinBox();                               // all that is left, as diamonds: worth less than chests
    RewardList ClaimBeyond();                                // a chest, or where the season has none, the box
    RewardList TakeLeftovers();                              // what earlier seasons still owe

    // -- The golden ticket
    bool goldenTicketState() const;                          // he has it
    bool goldenTicketActivated() const;                      // and the season runs
    bool NeedPlayUnlockAnimation() const;                    // he has not seen yet how the golden presents open
    void UnlockAnimationPlayed() const;
    enum class Perk { MaxEnergy, MoreGuests, MoreTime };
    int GetGoldenTicketReward(Perk perk) const;              // what it adds
    std::pair<int, int> GetGoldenTicketRewardCount(Perk perk) const;   // without it, and what it adds
    int moreGuestReward() const { return goldenTicketActivated() ? GetGoldenTicketReward(Perk::MoreGuests) : 0; }
    int moreTimeReward() const { return goldenTicketActivated() ? GetGoldenTicketReward(Perk::MoreTime) : 0; }

    // -- Buying. Goods come through Orders, however late they are paid; while no season takes them they wait for the next one.
    static void ReportOffer(int shopItem);                   // it is shown to him
    void BuyGoldenTicket();
    void BuyLevelBundle(const BattlePassBundlesConfig& bundle, std::function<void()> bought = {});   // once he has it
    bool TakesGoods() const;                                 // the season runs, or its rewards can still be claimed
    void OnBuyGoldenTicket(int coins = 0);                   // it was paid for, with so many coins that follow
    // The same for a season that is over: what the ticket brings for all that the player has reached there, to be given now.
    // None when it is not over, or there was a ticket already.
    std::optional<RewardList> OnBuyGoldenTicketOf(const std::string& season);

    // -- Lucky days: won levels pay more
    int64_t luckyDaysLastTime() const;                       // milliseconds; 0: today is none
    int luckyDaysRewardRate() const;

    // What the player was told of the last season that he has met, in case that it ends while he is away.
    struct Info {
        std::string season;
        int64_t end = 0;
        bool told = false;
    };
    static Info GetInfoFromSaveData();
    static void WriteInfoToSaveData(const Info& info);
    static std::string NoticeNote(int kind);                 // when he was last told this kind of thing, 0 to 3, in this season

protected:
    bool TakeConfig(const std::string& json) override;
    bool CheckCondition() const override;
    void OnNewSeason() override { wonCoins = 0; }
    void OnActivityStateUpdate(State old) override;

private:
    int Add(int count, bool forced);
    void Join() const;                                       // from now on this season is his
    void KeepTables() const;                                 // for what it may still owe him when it is over
    void UpdateExtraEnergy() const;
    bool IsOver(const std::string& storageKey) const;        // false as long as the server has not told what runs
    int DrawNextChest() const;
    void Give(const RewardList& rewards, int level, bool gold) const;

    int wonCoins = 0;
};
inline BattlePassActivityModel& Pass() { return BattlePassActivityModel::Instance(); }

// Its level, coins, ticket or claims have changed.
struct BattlePassChangedEvent {};
