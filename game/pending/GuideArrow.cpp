/*
 * Creates no arrow: Create returns null, and pointing or hiding changes nothing.
 */
#include "game/guide/tutorial/GuideArrow.h"

GuideArrow* GuideArrow::Create(Node&) { return nullptr; }

void GuideArrow::PointTo(Vec2, float, GuideArrowType) {}

void GuideArrow::WorldPointTo(Vec2, float, Vec2, GuideArrowType) {}

void GuideArrow::Hide() {}
