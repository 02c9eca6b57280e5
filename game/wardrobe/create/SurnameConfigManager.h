// Random names for characters, and the check of names that players type.
#pragma once

#include "game/character/role/RoleData.h"
#include "game/config/ConfigManager.h"

struct NameConfig {
    std::string English, German;                     // German is empty if it is the same
    ColumnList Columns() const;
};

struct RoleNamesConfig {
    std::vector<NameConfig> surname, girlname, boyname;
    void Read(TableReader& file);
};

class SurnameConfigManager : public ConfigManager<SurnameConfigManager, RoleNamesConfig> {
public:
    static constexpr int maxLength = 16;             // UTF-16 units, as players count

    static void InitConfig() { Load("Configs/SurnameConfig/surname", "surname"); }
    std::string RandomName(Gender gender) const;     // "Anna Baker"
    static bool Accepts(const std::string& name);
};
