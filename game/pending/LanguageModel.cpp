/*
 * Fixes the locale at en; SetLocale does not change it.
 */
#include "game/lobby/LanguageModel.h"

std::string LanguageModel::GetLocale() const { return "en"; }

void LanguageModel::SetLocale(const std::string&) {}
