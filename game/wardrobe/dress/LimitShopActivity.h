// The dress shop's special offers, which the server runs for a time. What players see depends on how much they have spent so far;
// what they own is never offered.
#pragma once

#include "game/schedule/ActivityEntityBaseModel.h"

struct LimitShopItemConfig {
    int shopId = 0;                                  // not used
    int dressId = 0;                                 // a part or a suit
    float discount = 1;                              // the part of the price that is asked
    int pageId = 0;
    int display = 0;                                 // not used
    int Weights = 0;                                 // how likely it is drawn
    ColumnList Columns() const;
};

struct LimitShopUserGroup {
    int id = 0;                                      // part of the names of the group's tables
    int dressConfigType = 0;                         // 1: some offers are fixed; 2: all are drawn
    std::vector<int> payRange;                       // the least and the most spent, both included, in US cents
    ColumnList Columns() const;
};

class LimitShopActivity : public ActivityEntityBaseModel<LimitShopActivity> {
public:
    // The fixed offers, then drawn ones for the remaining places; none if the player's group has fixed ones, but not on this page. What was
    // drawn isn't drawn again before the reset.
    std::vector<LimitShopItemConfig> GetPageItems(int pageId, int places);
    std::optional<LimitShopItemConfig> RandItemByWeight(int pageId);
    void ResetLimitShopConfig();                     // all that the player doesn't own can be drawn, and the next offers asked for again

protected:
    void InitImmediately() override;
    void Step() override;
    bool TakeConfig(const std::string& json) override;

private:
    std::optional<LimitShopUserGroup> group;         // the player's
    std::vector<LimitShopItemConfig> fixed, random;  // as the server sent them
    std::vector<LimitShopItemConfig> pool;           // what can still be drawn
    bool requestsNext = true;                        // asks for the next offers when these are over
    int requestCount = 0;                            // how often, in this run
    double nextRequestAt = 0;
};
