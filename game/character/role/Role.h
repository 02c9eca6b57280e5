// A character with clothes of his own.
#pragma once

#include "engine/core/Ref.h"
#include "game/character/role/RoleData.h"

#include <string>

class Node;

class Role : public Object {
public:
    Gender gender() const;
    Node* Figure() const;                                   // null while he is not shown
    bool IsOwnedSuit(int suitId) const;
    void SetOwnedPart(int type, int partId);
    void SetOwnedSuit(int suitId);
};

// What he wears has changed.
struct RoleHeadChangeEvent {
    std::string RoleId;
};
