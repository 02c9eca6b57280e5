#pragma once

// There are other offers now, or the player has taken one: the lobby shows them anew.
struct SaleUpdateEvent {};
