// The dress shop's special offers, which the server runs for a time. What a player sees depends on how much he has spent so far;
// what he owns is never offered.
#pragma once

#include "game/activity/framework/ActivityEntityBaseModel.h"

struct LimitShopItemConfig {
    int shopId = 0;                                  // not used
    int dressId = 0;                                 // a part or a suit
    float discount = 1;                              // what of its price is asked
    int pageId = 0;
    int display = 0;                                 // not used
    int Weights = 0;                                 // how likely it is drawn
    ColumnList Columns() const;
};

struct LimitShopUserGroup {
    int id = 0;                                      // of its tables
    int dressConfigType = 0;                         // 1: some offers are fixed; 2: all are drawn
    std::vector<int> payRange;                       // from how much spent to how much, both included; in US cents
    ColumnList Columns() const;
};

class LimitShopActivity : public ActivityEntityBaseModel<LimitShopActivity> {
public:
    // The fixed ones, and as many drawn ones as there are places left. What was drawn does not come again until the reset.
    std::vector<LimitShopItemConfig> GetPageItems(int pageId, int places);
    std::optional<LimitShopItemConfig> RandItemByWeight(int pageId);
    void ResetLimitShopConfig();                     // all that he does not own can be drawn again

protected:
    void InitImmediately() override;
    void Step() override;
    bool TakeConfig(const std::string& json) override;

private:
    std::vector<LimitShopItemConfig> fixed, random;  // as the server sent them
    std::vector<LimitShopItemConfig> pool;           // what can still be drawn
    bool asks = true;                                // for the next time, when this one is over
    int asked = 0;                                   // times in this run
    double askAt = 0;
};
