#include "game/config/ActionConfig.h"

#include "engine/core/Log.h"
#include "game/config/TableReader.h"

COLUMNS(ActionConfig, AnimationId, BMirror, Loop, Animation)

void ActionTables::Read(TableReader& file) {
    for (size_t i = 0; i < file.Root().Size(); ++i) {
        auto [figure, rows] = file.Root().At(i);
        std::vector<ActionConfig> actions;
        std::string fault = TableReader::Fault(rows, actions);
        if (fault.empty()) NPCActionConfigsMap[std::string(figure)] = std::move(actions);
        else Log::Error("NPCConfigManager.InitConfigs {} {}", figure, fault);
    }
}
