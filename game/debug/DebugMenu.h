// The developers' menu: whoever builds the game comes to any place of it, with whatever the work needs there. Only the development
// build has it, and shows it when it is asked for: ORLENTA_DEBUG=1 ./play. cmake/Game.cmake leaves this folder out of what players get.
//
// Each area has its entries in a file of its own here. An entry calls what the game itself calls, so what works there works in the game:
//
//     static const DebugArea goods("Goods", {
//         {"Gems", "how many", [](int count) { DiamondModel::Instance().SetDiamondNumber(count); }},
//         {"Open the store", [] { StoreUIModel::Instance().OpenStore(); }},
//     });
//
// What is asked for stands in the menu's two fields. Numbers are read before the entry runs: one that is missing or none is told, and
// nothing happens.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct DebugEntry {
    using Action = std::function<void(const std::string& first, const std::string& second)>;

    DebugEntry(std::string title, std::function<void()> action);
    DebugEntry(std::string title, std::string wants, std::function<void(int)> action);
    DebugEntry(std::string title, std::string wants, std::function<void(int, int)> action);
    DebugEntry(std::string title, std::string wants, Action action);     // words, or what may stay empty

    std::string title, wants;
    Action run;                                      // with the texts of the two fields
};

// Several may share a name, and with it a page of the menu.
struct DebugArea {
    DebugArea(const std::string& name, std::initializer_list<DebugEntry> entries);
    DebugArea(const std::string& name, std::vector<DebugEntry> (*make)());     // of what there is when the page is opened
};

namespace DebugMenu {

using Entries = std::vector<std::shared_ptr<const DebugEntry>>;
std::vector<std::string> Areas();
Entries EntriesOf(const std::string& area);
Entries Search(std::string_view words);              // in all areas, in any case

void Tell(const std::string& text);                  // to who has tapped
void Close();                                        // before something else is shown

}  // namespace DebugMenu
