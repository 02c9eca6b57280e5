// What a player's save has gained or lost since an earlier text of it.
#pragma once

#include "engine/data/Json.h"
#include "game/save/StorageManager.h"

#include <set>

namespace SaveChanges {

inline void Compare(Json then, Json now, const std::string& name, std::set<std::string>& changes) {
    if (then.Write() == now.Write() || name == "serverTime") return;   // that goes on by itself
    if (!now.IsObject() || !then.IsObject() || then.Size() != now.Size()) {
        changes.insert(name);
        return;
    }
    for (size_t i = 0; i < now.Size(); ++i) Compare(then[i], now[i], std::string(now.At(i).name), changes);
}

// The names of what has changed; a list or map that has more or fewer records is named itself.
inline std::set<std::string> Since(const std::string& before) {
    std::set<std::string> changes;
    auto then = JsonDocument::Parse(before), now = JsonDocument::Parse(StorageManager::Instance().ToJson());
    Compare(then->Root(), now->Root(), "", changes);
    return changes;
}

}  // namespace SaveChanges
