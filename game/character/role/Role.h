// The player's own character: its record in the save, and the figure that shows it everywhere. Nothing else is stored, so a save that
// is loaded later applies at once.
#pragma once

#include "engine/core/Ref.h"
#include "game/character/role/RoleData.h"

class Node;

class Role {
public:
    Gender gender() const;
    RoleData Data() const;                           // a copy

    // One figure for the whole run, dressed as the save says. To show it somewhere, use RoleManager::SetMount.
    Node* Figure();
    void Forget() { dressed = {}; }                  // the tables or the player have changed: dresses the figure again

    bool IsOwnedSuit(int suitId) const;
    void SetOwnedPart(int type, int partId);
    void SetOwnedSuit(int suitId);
    void Wear(const RoleData& look);                 // parts, colours and suit

private:
    Ref<Node> figure;
    RoleData dressed;                                // what the figure wears
};

// What the player's character wears has changed.
struct RoleHeadChangeEvent {};
