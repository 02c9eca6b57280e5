// Opens the links of its label: pages in the browser, "game://..." here. Nothing else is opened, whoever wrote the text.
//
//     view.WordsTransform->GetOrAdd<LinkImageText>().SetText("See <a href=https://example.com>our page</a>!");
#pragma once

#include "engine/ui/Pointer.h"

class LinkImageText : public Component, public PointerHandler {
public:
    void SetText(const std::string& text);               // its links stand out
    // Turns the addresses of pages in a text into links. It may hold links already.
    static std::string MarkLinks(std::string_view text);

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Click; }
    void OnPointer(PointerKind kind, PointerEvent& event) override;
};
