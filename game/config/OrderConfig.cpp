#include "game/config/OrderConfig.h"

#include "game/config/TableReader.h"

COLUMNS(OrderConfig, OrderId, DialogName, Friends)

void OrderTables::Read(TableReader& file) { file.Table("order", OrderConfigs); }
