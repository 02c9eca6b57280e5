// Puts the clothes, hair and face of a character on a figure. The whole figure is composed again at every change, so there is no state
// to keep in step or to undo.
#pragma once

class Figure;
struct RoleData;

namespace DollManager {

// Parts that the tables don't know, or that have no picture, are left out, and the default ones show in their place: no figure is ever
// bald or without a head, and `role` stays as it is. With `atOnce`, new pictures are loaded before this returns; otherwise the figure
// appears once they are loaded.
void GenerateDoll(Figure& figure, const RoleData& role, bool atOnce = true);

}  // namespace DollManager
