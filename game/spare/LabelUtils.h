// Sets the text of a label, in place of its term. Does nothing if the label no longer exists.
#pragma once

#include "engine/ui/Label.h"
#include "game/config/Text.h"

namespace ExtendMethods {

// The text of a key such as "&key.UI_ok" in the player's language, with its placeholders filled.
template <class... Values>
void SetString(Ref<Label> label, std::string_view key, const Values&... values) {
    if (label) label->SetText(Text(key, values...));
}

// A finished text, or a pattern with its values.
template <class... Values>
void SetFormat(Ref<Label> label, std::string_view pattern, const Values&... values) {
    if (label) label->SetText(Format(pattern, values...));
}

}  // namespace ExtendMethods
