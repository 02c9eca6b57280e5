// The files that activities and sales need beyond those that every player has, and whether they are on the disk. Base of each model that
// takes activities, or sales with such files, from the server:
//
//     class ActivityModel : public Manager<ActivityModel>, public ActivityResHotUpdate
#pragma once

#include "engine/core/OrderedMap.h"

#include <cstdint>
#include <string>
#include <vector>

enum class ActivityResType;

class ActivityResHotUpdate {
public:
    bool IsActivityResourcesDownloaded(const std::string& id) const;   // all of them; true if it needs none, false if `id` is unknown
    void CheckActivityResState();                                      // looks at the disk again

protected:
    // What an activity or a sale needs, as the server names it (game/downloads/ActivityFile.h), and until when on the server's clock.
    void SetResources(const std::string& id, std::vector<std::string> files, int64_t until);
    // Downloads what is missing. If two of them need different versions of the same file, the one that ends later gets its own.
    void PullResources(ActivityResType type) const;

private:
    struct Resources {
        std::vector<std::string> files;
        int64_t until = 0;
        bool downloaded = false;
    };
    OrderedMap<std::string, Resources> activityResDict;
};
