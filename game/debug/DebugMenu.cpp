#include "game/debug/DebugMenu.h"

#include "engine/core/Ascii.h"
#include "engine/core/Log.h"
#include "game/core/TextUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"

#include <map>

DebugEntry::DebugEntry(std::string title, std::function<void()> action)
    : title(std::move(title)), run([action = std::move(action)](const std::string&, const std::string&) { action(); }) {}

DebugEntry::DebugEntry(std::string title, std::string asked, std::function<void(int)> action)
    : title(std::move(title)), wants(asked), run([asked, action = std::move(action)](const std::string& first, const std::string&) {
          if (std::optional<int> number = ParseNumber<int>(first)) action(*number);
          else DebugMenu::Tell("Fill in: " + asked);
      }) {}

DebugEntry::DebugEntry(std::string title, std::string asked, std::function<void(int, int)> action)
    : title(std::move(title)), wants(asked), run([asked, action = std::move(action)](const std::string& first, const std::string& second) {
          std::optional<int> one = ParseNumber<int>(first), two = ParseNumber<int>(second);
          if (one && two) action(*one, *two);
          else DebugMenu::Tell("Fill in: " + asked);
      }) {}

DebugEntry::DebugEntry(std::string title, std::string asked, Action action)
    : title(std::move(title)), wants(std::move(asked)), run(std::move(action)) {}

static std::map<std::string, std::vector<std::function<DebugMenu::Entries()>>>& Registered() {
    static auto* all = new std::map<std::string, std::vector<std::function<DebugMenu::Entries()>>>;
    return *all;
}

template <class Entries>
static DebugMenu::Entries Shared(const Entries& entries) {
    DebugMenu::Entries shared;                       // entries outlast their page
    for (const DebugEntry& entry : entries) shared.push_back(std::make_shared<const DebugEntry>(entry));
    return shared;
}

DebugArea::DebugArea(const std::string& name, std::initializer_list<DebugEntry> entries) {
    Registered()[name].push_back([all = Shared(entries)] { return all; });
}
DebugArea::DebugArea(const std::string& name, std::vector<DebugEntry> (*make)()) {
    Registered()[name].push_back([make] { return Shared(make()); });
}

namespace DebugMenu {

std::vector<std::string> Areas() {
    std::vector<std::string> names;
    for (auto& [name, parts] : Registered()) names.push_back(name);
    return names;
}

Entries EntriesOf(const std::string& area) {
    Entries all;
    for (auto& part : Registered()[area]) std::ranges::copy(part(), std::back_inserter(all));
    return all;
}

Entries Search(std::string_view words) {
    Entries found;
    for (const std::string& name : Areas())
        for (auto& entry : EntriesOf(name))
            if (LowerCase(name + " " + entry->title).find(LowerCase(words)) != std::string::npos) found.push_back(entry);
    return found;
}

void Tell(const std::string& text) {
    Log::Write(LogLevel::Info, text);
    NoticeController::Open(UIManager::Instance(), {.DescString = text, .HasCloseButton = false});
}

void Close() { UIManager::Instance().CloseWindow("Debug/Menu"); }

}  // namespace DebugMenu
