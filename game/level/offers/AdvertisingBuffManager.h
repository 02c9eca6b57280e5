// Help before a level: three cards, of which the player takes one; for a video there are other cards, or all three. What was taken applies
// to the next level.
#pragma once

#include "game/config/ConfigManager.h"

enum class BuffType { None, Price, CookTimeBy, CookTimeTo, Patience, LevelTime, Guests };

struct AdvertisingBuffConfig {                               // a card
    int buffId = 0;
    std::string title;                                       // text key
    BuffType buffType{};
    int buffGroup = 0;                                       // only one card of each group is shown
    int buffValue = 0;
    int buffLevel = 0;                                       // 1: a big one
    int buffWeights = 0;
    int mapId = 0;
    std::vector<int> upgradeId;                              // the first one is the item that it belongs to
    std::vector<int> regionalFoodId;                         // Price: foods; CookTimeBy and CookTimeTo: places
    int lowestValue = 0;                                     // CookTimeBy: the cooking time gets no shorter than this; 0: no limit
    std::string bigImageAtlas, bigImage, smallImageAtlas, smallImage;   // its picture; the small one is not used
    std::string desc, beizhu;                                // beizhu: a note for the debug tools; desc is not used
    int userBuffWeights = 0;                                 // not used
    ColumnList Columns() const;
};

struct AdvertisingBuffTables {
    std::vector<AdvertisingBuffConfig> Configs;
    void Read(TableReader& file) { file.Table("buff", Configs); }
};

// A change of how long something cooks: by `value`, or to it.
struct CookTimeBuff {
    float value = 0, Min = 0;
    bool ReduceTo = false;                                   // to `value`
};

class AdvertisingBuffManager : public Manager<AdvertisingBuffManager>, public CurrentTables<AdvertisingBuffTables> {
public:
    using Cards = std::vector<const AdvertisingBuffConfig*>;

    bool ShouldOpenUI() const;                               // all cards were often taken, or changed: they are offered before every level
    void ClearInfo();
    void InitConfigs() { ReplaceTables(ConfigFile("Configs/CommonConfig/adbuff")); }

    // -- The cards. A video for other ones brings one more big card than before, up to three.
    Cards RoundConfigs(int mapId, bool isFirst);
    int GetShowBigCount() const;
    bool HasOtherCards() const;                              // a video could bring cards that are not shown now
    void SetUseConfigs(Cards taken);
    const Cards& Shown() const { return shown; }
    int GetItemLevel(int upgradeId) const;                   // of an item in the level's kitchen; -1: it isn't there yet

    // -- The effects in the level. 0: none
    std::string GetBuffString() const;                       // for analytics
    std::string GetBuffDesc() const;                         // for the debug tools
    float GetLevelTime() const;                              // more seconds
    float GetPatienceTime() const;                           // more seconds of patience
    float GetCustomer() const;                               // more guests
    float GetFoodPrice(int foodId) const;                    // more coins
    CookTimeBuff GetCookTime(int areaId) const;

    int WatchCount = 0;                                      // videos watched for this level
    bool HasTimeLimit = true, HasGuestLimit = true;          // of the level; if not, more time or guests would be useless
    bool CooksAtOnce = false;                                // a boost cooks everything at once: nothing can get faster
    bool CoinsMatter = true;                                 // coins are the level's goal, or are paid out

    void Debug_Clear();
    void Debug_buffIDs(const std::string& ids);              // "101_104": the next cards

private:
    enum class Pool { All, Small, Big };
    void Draw(Pool type, int count);
    bool Helps(const AdvertisingBuffConfig& card) const;     // in this level
    int WeightOf(const AdvertisingBuffConfig& card, bool allBig) const;
    const AdvertisingBuffConfig* GetConfig(int buffId) const;
    int ValueOf(BuffType type) const;

    int map = 0, bigCount = 0;                               // bigCount: the next draw has one more big card, up to 3
    Cards shown, used;
    std::vector<int> groups, forced;                         // already drawn; card ids from the debug tools
};
