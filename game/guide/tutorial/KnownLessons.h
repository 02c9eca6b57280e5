// Players who began before the game had guides aren't taught what they already know.
#pragma once

namespace KnownLessons {

// If the save contains no finished guides yet, marks those as finished whose levels the player has already passed.
void MarkFinished();

}  // namespace KnownLessons
