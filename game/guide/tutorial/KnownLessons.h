// Who has played before there were guides is not taught what he knows.
#pragma once

namespace KnownLessons {

// Marks as done what lies behind the player, in a save that has no guide in it yet.
void Remember();

}  // namespace KnownLessons
