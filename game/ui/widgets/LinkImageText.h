// Opens the links in its label: web pages in the browser, "game://..." in the game. It opens nothing else, whoever wrote the text.
//
//     view.WordsTransform->GetOrAdd<LinkImageText>().SetText("See <a href=https://example.com>our page</a>!");
#pragma once

#include "engine/ui/Pointer.h"

class LinkImageText : public Component, public PointerHandler {
public:
    void SetText(const std::string& text);               // and colours its links
    // Turns the web addresses in a text into links. The text may already contain links.
    static std::string MarkLinks(std::string_view text);

    bool Handles(PointerKind kind) const override { return kind == PointerKind::Click; }
    void OnPointer(PointerKind kind, PointerEvent& event) override;
};
