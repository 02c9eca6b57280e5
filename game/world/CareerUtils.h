// What opens on the player's way, by the level that its table names. After ten levels the game leads on to the next restaurant, so a
// level of the first one stands for as many won levels, wherever they were. One of a later restaurant stands for itself.
#pragma once

namespace CommonUtils {

bool IsOpenFrom(int levelId);    // since he may play it
bool IsOpenAfter(int levelId);   // since he has won it

}  // namespace CommonUtils
