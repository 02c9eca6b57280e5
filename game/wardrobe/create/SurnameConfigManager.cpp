#include "game/wardrobe/create/SurnameConfigManager.h"

#include "engine/core/Random.h"
#include "engine/data/Utf8.h"
#include "game/config/LocalizationManager.h"
#include "game/core/MaskWord.h"

COLUMNS(NameConfig, English, German)

void RoleNamesConfig::Read(TableReader& file) {
    file.Table("surname", surname);
    file.Table("girlname", girlname);
    file.Table("boyname", boyname);
    if (surname.empty() || girlname.empty() || boyname.empty()) file.Fail("surname, girlname or boyname is empty");
}

static std::string AnyOf(const std::vector<NameConfig>& names) {
    if (names.empty()) return "";
    const NameConfig& name = names[static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(names.size())))];
    return LocalizationManager::Instance().GetCurrentLocale() == "de" && !name.German.empty() ? name.German : name.English;
}

std::string SurnameConfigManager::RandomName(Gender gender) const {
    std::string name;
    for (int i = 0; i < 20; ++i) {   // some may be too long, or contain a forbidden word
        name = AnyOf(gender == Gender::Male ? boyname : girlname) + " " + AnyOf(surname);
        if (Accepts(name)) break;
    }
    return name;
}

bool SurnameConfigManager::Accepts(const std::string& name) {
    return !name.empty() && Utf16Length(name) <= maxLength && MaskWord::Instance().Check(name);
}
