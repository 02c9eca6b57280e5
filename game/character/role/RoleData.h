// Who a character is and what he wears. The player's own stands in his save (StorageRole); friends, outfits on sale and what is
// only tried on are plain records like this one, so nothing of them reaches the save.
#pragma once

#include "engine/data/Columns.h"

enum class Gender { None = -1, Male = 1, Female };

struct OwnedParts {
    int partType = 0;
    std::vector<int> parts;
    ColumnList Columns() const;
};

struct RoleData {
    std::string playerId;
    int gender = 0;
    std::string skin, defaultSuit;
    OrderedMap<int, int> parts;                      // by part type: the part worn
    OrderedMap<int, int> colors;                     // by their kind: 1 skin, 2 hair
    OrderedMap<int, OwnedParts> ownedParts;          // by part type
    std::vector<int> ownedSuit;
    int useShopSuit = 0;                             // the suit put on last
    int64_t createdTime = 0;                         // milliseconds
    std::string roleName;
    ColumnList Columns() const;

    static RoleData New(Gender gender);              // in what everybody has from the beginning
    // The text that a player's game sends of him; none when it describes nobody.
    static std::optional<RoleData> Read(std::string_view json);
    std::string Write() const;

    // -- Changing clothes; what is not for this gender changes nothing
    void SetPart(int partId);                        // what does not go with it comes off, and a gap is filled
    void SetSuit(int suitId);                        // from top to toe; face and hair stay, unless they belong to it

    bool Wears(int partId) const;
    bool WearsSuit(int suitId) const;                // it was put on, and nothing of it has come off
    bool LooksLike(const RoleData& other) const;

    // -- What this character has
    bool Owns(int partId) const;                     // what costs nothing is everybody's
    bool OwnsSuit(int suitId) const;                 // or all of its parts
    void SetOwned(int partId);
};
