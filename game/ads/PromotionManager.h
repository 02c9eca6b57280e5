// Shows other games of ours, one at a time. Which ones, and how often, the server says.
#pragma once

#include "engine/core/Columns.h"
#include "engine/core/Manager.h"

struct PromotionApp {
    int priority = 0;                                        // the lowest first, but no game twice in a row if there are others
    std::string iconURL;                                     // must be downloaded before the game is shown
    std::string appName, appId;
    std::string url;                                         // its page in the store
    std::string imp_url;                                     // requested each time the game is shown
    std::vector<int> platforms;
    int minLevel = 0;                                        // must be unlocked
    std::string des, scheme;                                 // not used
    int rType = 0, rValue = 0, maxLevel = 0;                 // not used
    ColumnList Columns() const;
};

class PromotionManager : public Manager<PromotionManager> {
public:
    void RequestPromotionConfig();
    // False when there is none to show. `ignoreCD`: the player has asked for it, so it is neither limited nor counted.
    bool TryPopPromotion(bool ignoreCD);
    bool IsHavePromotionCanPop(bool ignoreCD);
    bool TryPlayPromotionApp(const PromotionApp& app);       // opens its page; false when it is installed

private:
    bool IsPromotionEnabled(const PromotionApp& app, bool ignoreCD);
    void AddPromotionWatchCount(const std::string& appName);

    std::vector<PromotionApp> promotionApps;
    int64_t coolDownTime = 0;                                // milliseconds
    int maxPopTimes = 0;
    bool isOpen = false;                                     // not used
};
