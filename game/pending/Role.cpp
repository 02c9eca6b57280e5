/*
 * Describes a role with no gender, figure or owned suit; after SetOwnedSuit, IsOwnedSuit still
 * answers false.
 */
#include "game/character/role/Role.h"

Gender Role::gender() const { return Gender::None; }

Node* Role::Figure() const { return nullptr; }

bool Role::IsOwnedSuit(int) const { return false; }

void Role::SetOwnedPart(int, int) {}

void Role::SetOwnedSuit(int) {}
