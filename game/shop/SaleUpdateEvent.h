#pragma once

// The offers have changed, or the player has bought one.
struct SaleUpdateEvent {};
