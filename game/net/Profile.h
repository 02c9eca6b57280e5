#pragma once

#include <cstdint>
#include <string>

// A whole save as the server keeps it.
struct Profile {
    std::string Json;       // the records, as StorageManager::ToJson writes them
    uint64_t Version = 0;
    bool Force = false;     // replaces the local save without asking the player
};
