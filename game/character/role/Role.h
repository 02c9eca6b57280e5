// The player's own character: what his save says of him, and the figure that shows it wherever he appears. Nothing of him is kept
// besides, so a save that was loaded anew is what he is.
#pragma once

#include "engine/core/Ref.h"
#include "game/character/role/RoleData.h"

class Node;

class Role {
public:
    Gender gender() const;
    RoleData Data() const;                           // a copy

    // One for the whole run, dressed as the save says. Who shows it takes it with RoleManager::SetMount.
    Node* Figure();
    void Forget() { dressed = {}; }                  // the tables or the player are others: he is dressed anew

    bool IsOwnedSuit(int suitId) const;
    void SetOwnedPart(int type, int partId);
    void SetOwnedSuit(int suitId);
    void Wear(const RoleData& look);                 // parts, colours and suit

private:
    Ref<Node> figure;
    RoleData dressed;                                // as the figure is
};

// What the player's character wears has changed.
struct RoleHeadChangeEvent {};
