/*
 * Lists the six fields that BIIAPExtra gives out as columns.
 */
#include "game/services/MonetizationEvents.h"

COLUMNS(BIIAPExtra, placement, data1, data2, data3, productId, transactionId)
