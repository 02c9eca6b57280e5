// What points at a guide's target.
#pragma once

enum class GuideArrowType { None, Finger, RightArrow, BottomArrow, LeftArrow, TopArrow };
