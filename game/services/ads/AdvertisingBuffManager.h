// Help before a level: three cards, of which the player takes one, or after a video others or all. What he took holds for the level
// that follows.
#pragma once

#include "game/config/ConfigManager.h"

struct AdvertisingBuffConfig {                               // a card
    int buffId = 0;
    std::string title;                                       // text key
    int buffType = 0;                                        // 1 price, 2 cooking time by, 3 to a value, 4 patience, 5 time, 6 guests
    int buffGroup = 0;                                       // of one group only one card is shown
    int buffValue = 0;
    int buffLevel = 0;                                       // 1: a big one
    int buffWeights = 0;
    int mapId = 0;
    std::vector<int> upgradeId;                              // the first one is the item that it belongs to
    std::vector<int> regionalFoodId;                         // foods of type 1, places of types 2 and 3
    int lowestValue = 0;                                     // for type 2; 0: none
    std::string bigImageAtlas, bigImage, smallImageAtlas, smallImage;
    std::string desc, beizhu;                                // beizhu: a note for the debug tools
    int userBuffWeights = 0;                                 // not used
    ColumnList Columns() const;
};

struct AdvertisingBuffTables {
    std::vector<AdvertisingBuffConfig> Configs;
    void Read(TableReader& file) { file.Table("buff", Configs); }
};

// How long something cooks: by or to a value.
struct CookTimeBuff {
    float value = 0, Min = 0;
    bool ReduceTo = false;                                   // to it
};

class AdvertisingBuffManager : public Manager<AdvertisingBuffManager>, public CurrentTables<AdvertisingBuffTables> {
public:
    using Cards = std::vector<const AdvertisingBuffConfig*>;

    bool ShouldOpenUI() const;                               // the player has used it often: it is always offered
    void ClearInfo();
    void InitConfigs() { Take(ConfigFile("Configs/CommonConfig/adbuff")); }

    // -- The cards. The first ones of a level hold one big card or more, each video one more.
    Cards RoundConfigs(int mapId, bool isFirst);
    int GetShowBigCount() const;
    bool HasOthers() const;                                  // that a video could bring in place of those that are shown
    void SetUseConfigs(Cards taken);
    const Cards& Shown() const { return shown; }

    // -- The level. 0 = no help
    std::string GetBuffString() const;                       // for analytics
    std::string GetBuffDesc() const;                         // for the debug tools
    float GetLevelTime() const;                              // more seconds
    float GetPatienceTime() const;                           // the same for each guest
    float GetCustomer() const;                               // more guests
    float GetFoodPrice(int foodId) const;                    // more coins
    CookTimeBuff GetCookTime(int areaId) const;

    int WatchCount = 0;                                      // videos watched for this level
    bool HasClock = true, HasLastGuest = true;               // the level; nobody is offered more of what never ends
    bool CooksAtOnce = false;                                // with a boost: nothing can get faster
    bool CoinsCount = true;                                  // they are asked for, or paid

    void Debug_Clear();
    void Debug_buffIDs(const std::string& ids);              // "101_104": the next cards

private:
    enum class Pool { All, Small, Big };
    void Draw(Pool type, int count);
    bool Helps(const AdvertisingBuffConfig& card) const;     // in this level
    int WeightOf(const AdvertisingBuffConfig& card, bool allBig) const;
    const AdvertisingBuffConfig* GetConfig(int buffId) const;
    int ValueOf(int type) const;

    int map = 0, bigCount = 0;                               // big cards, as the next draw counts them
    Cards shown, used;
    std::vector<int> groups, forced;                         // drawn already; asked for by the debug tools
};
