// The developers' menu: leads to any place in the game, with whatever goods the work needs. Only development builds have it, and they
// show it only if asked: ORLENTA_DEBUG=1 ./play. cmake/Game.cmake leaves this folder out of players' builds.
//
// Each area has a file with its entries in this folder. An entry calls the same functions as the game, so what works there works in
// the game:
//
//     static const DebugArea goods("Goods", {
//         {"Gems", "how many", [](int count) { DiamondModel::Instance().SetDiamondNumber(count); }},
//         {"Open the store", [] { StoreUIModel::Instance().OpenStore(); }},
//     });
//
// Arguments come from the menu's two text fields. If a number is missing or unreadable, the menu says so, and the entry doesn't run.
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
    DebugEntry(std::string title, std::string wants, Action action);     // texts, or what may be empty

    std::string title, wants;
    Action run;                                      // gets the texts of the two fields
};

// A page of the menu. Areas with the same name share a page.
struct DebugArea {
    DebugArea(const std::string& name, std::initializer_list<DebugEntry> entries);
    DebugArea(const std::string& name, std::vector<DebugEntry> (*make)());     // `make` runs each time the page is opened
};

namespace DebugMenu {

using Entries = std::vector<std::shared_ptr<const DebugEntry>>;
std::vector<std::string> Areas();
Entries EntriesOf(const std::string& area);
Entries Search(std::string_view words);              // in all areas, in any case

void Tell(const std::string& text);                  // shows a notice
void Close();                                        // call it before showing something else

}  // namespace DebugMenu
