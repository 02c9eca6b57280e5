/*
 * Prepares texts with links for a label and opens the link that a click hits. MarkLinks can first
 * wrap bare web addresses in link tags; SetText then colours the tagged links and hands the text
 * to the label. A click is turned into a position in the node, and the label is asked for the link
 * there.
 */
#include "game/ui/widgets/LinkImageText.h"

#include "engine/core/Device.h"
#include "engine/ui/Label.h"
#include "platform/DeepLinks.h"

#include <cstring>

COMPONENT(LinkImageText)

void LinkImageText::SetText(const std::string& text) {
    std::string shown;
    for (std::string_view rest = text; !rest.empty();) {
        size_t open = rest.find("<a href="), close = rest.find("</a>", std::min(open, rest.size()));
        // A link that is never closed ends the search: the rest is shown as it stands, without
        // colour.
        if (close == rest.npos) {
            shown += rest;
            break;
        }
        shown += rest.substr(0, open);
        shown += "<color=#1f74c4>";
        shown += rest.substr(open, close + 4 - open);
        shown += "</color>";
        rest.remove_prefix(close + 4);
    }
    Label& label = *Owner().Get<Label>();
    label.SetTakesTaps(true);
    label.SetText(shown);
}

// Only for clicks, so dragging the list that contains the text opens nothing.
void LinkImageText::OnPointer(PointerKind, PointerEvent& event) {
    Vec2 at;
    if (!Screen::Instance().ToNode(Owner(), event.position, at)) return;
    std::string link = Owner().Get<Label>()->LinkAt(at);
    if (link.empty()) return;
    if (DeepLinks::IsValid(link)) DeepLinks::Instance().Open(link);
    else Device::Instance().OpenPage(link);
}

// ---- Addresses in a text

static bool IsWord(char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '-' || (letter & 0x80); }

// Length of the web address that the text begins with: at least two names with a dot between them, then perhaps a path. 0 if none.
static size_t AddressLength(std::string_view text) {
    // Without one of these two prefixes `at` stays 0, the loop is skipped and the result is 0.
    size_t at = text.starts_with("https://") ? 8 : text.starts_with("http://") ? 7 : 0;
    size_t names = 0;
    size_t end = 0;
    while (at > 0 && at < text.size() && IsWord(text[at])) {
        while (at < text.size() && IsWord(text[at])) ++at;
        ++names;
        end = at;
        if (at >= text.size() || text[at] != '.') break;
        ++at;
    }
    if (names < 2) return 0;
    if (end < text.size() && text[end] == '/')
        for (++end; end < text.size() && (IsWord(text[end]) || std::strchr("./?%&=", text[end]));) ++end;
    return end;
}

std::string LinkImageText::MarkLinks(std::string_view text) {
    std::string marked;
    while (!text.empty()) {
        // Finished links are copied whole, or the address inside one would be wrapped a second
        // time.
        size_t link = text.starts_with("<a href=") ? text.find("</a>") : text.npos;
        if (link != text.npos) {
            marked += text.substr(0, link + 4);
            text.remove_prefix(link + 4);
        } else if (size_t length = AddressLength(text)) {
            marked += fmt::format("<a href={0}>{0}</a>", text.substr(0, length));
            text.remove_prefix(length);
        } else {
            marked += text.front();
            text.remove_prefix(1);
        }
    }
    return marked;
}
