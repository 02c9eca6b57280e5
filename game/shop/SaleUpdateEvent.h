#pragma once

// The offers have changed, or the player has bought one or claimed the present for the first payment.
struct SaleUpdateEvent {};
