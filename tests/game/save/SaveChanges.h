// What has changed in the player's save since an earlier copy of it.
#pragma once

#include "engine/core/Json.h"
#include "game/save/StorageManager.h"

#include <set>

namespace SaveChanges {

inline void Compare(Json then, Json now, const std::string& name, std::set<std::string>& changes) {
    if (then.Write() == now.Write() || name == "serverTime") return;   // it changes by itself
    if (!now.IsObject() || !then.IsObject() || then.Size() != now.Size()) {
        changes.insert(name);
        return;
    }
    for (size_t i = 0; i < now.Size(); ++i) Compare(then[i], now[i], std::string(now.At(i).name), changes);
}

// The names of all changed members. If a list or map has more or fewer entries than before, only its own name is given.
inline std::set<std::string> Since(const std::string& before) {
    std::set<std::string> changes;
    auto then = JsonDocument::Parse(before), now = JsonDocument::Parse(StorageManager::Instance().ToJson());
    Compare(then->Root(), now->Root(), "", changes);
    return changes;
}

}  // namespace SaveChanges
