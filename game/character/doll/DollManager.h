// Puts the clothes, hair and face of a character on a figure. The whole figure is put together anew at every change, so there is
// nothing to keep in step and nothing to take back.
#pragma once

class Figure;
struct RoleData;

namespace DollManager {

// What the tables do not know, or has no picture, is left out, and what everybody has from the beginning shows in its place: no
// figure is ever bald or without a head, and the record stays as it is. With `atOnce` new pictures are read before this returns;
// else the figure shows itself when they are there.
void GenerateDoll(Figure& figure, const RoleData& role, bool atOnce = true);

}  // namespace DollManager
