#pragma once

#include "engine/core/Columns.h"

#include <string>

// Fills the columns of a settings object from its built-in text, such as "Settings/ConfigurationController". What the text does
// not name keeps its value; a text that is missing or broken is logged.
void ReadSettings(const std::string& path, ColumnList columns, void* settings);
