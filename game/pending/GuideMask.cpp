/*
 * Creates no mask, so Create returns null and target changes have no effect.
 */
#include "game/guide/tutorial/GuideMask.h"

GuideMask* GuideMask::Create(Node&) { return nullptr; }

void GuideMask::ChangeTarget(Vec2, float, bool, float) {}

void GuideMask::SetCircleVisible(bool) {}

void GuideMask::Hide() {}
