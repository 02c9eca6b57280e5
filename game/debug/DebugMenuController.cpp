// The menu's window: the areas on the left, the chosen area's entries, and two text fields for their arguments.
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/debug/DebugMenu.h"
#include "game/debug/DebugTools.h"
#include "game/ui/windows/UIManager.h"

static constexpr const char* search = "Search";

// Not in the packed content, because players get that. It has a fixed size on all screens.
static constexpr const char* menu = R"(
<canvas name="DebugMenu" layer="Windows" override="1" anchor="fill">
  <image name="Shade" color="#00000080" anchor="fill" taps="1"/>
  <image name="__Panel" sprite="UICommon/Frame:panel" size="990 730" taps="1">
    <scroll name="Areas" anchor="tall left" pivot="left" at="24 0" size="170 -60">
      <column name="Content" anchor="wide top" pivot="top" size="0 0" spacing="6" fit="height" stretch="width"/>
    </scroll>
    <input name="First" sprite="UICommon:input" anchor="top left" pivot="top left" at="210 -24" size="330 52" fontSize="24"/>
    <input name="Second" sprite="UICommon:input" anchor="top left" pivot="top left" at="550 -24" size="330 52" fontSize="24"/>
    <scroll name="Entries" anchor="fill" inset="210 30 24 90">
      <grid name="Content" anchor="wide top" pivot="top" cell="246 72" spacing="8 8" fit="height"/>
    </scroll>
    <button name="CloseButton" sprite="UICommon:button_close" anchor="top right" at="-14 -14" size="64 64"/>
  </image>
</canvas>)";
static constexpr const char* cell = R"(
<button name="Cell" sprite="UICommon:button_blue" size="246 72">
  <label name="Text" anchor="fill" inset="12 8 12 6" align="center" fontSize="22" minSize="12" wrap="1" lineSpacing="0.85" color="#ffffff"/>
  <label name="Wants" anchor="fill" inset="12 6 12 46" align="center" fontSize="16" minSize="10" color="#fff6e6"/>
</button>)";

namespace {

class DebugMenuController : public UIWindow {
public:
    static constexpr const char* Path = "Debug/Menu";

private:
    void PrivateAwake() override {
        isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
        std::vector<std::string> areas = DebugMenu::Areas();
        areas.push_back(search);
        for (const std::string& area : areas) Add("Areas", area, {}, [this, area] { Show(area); });
        Show(areas.front());
    }
    std::string Text(const char* field) { return Panel()->Find(field)->Get<InputField>()->Text(); }
    void Add(const char* list, const std::string& title, const std::string& wants, std::function<void()> tapped) {
        Node* button = Templates::Instance().Make("UI/Debug/Cell", Panel()->Find(list)->Find("Content"));
        button->Find("Text")->Get<Label>()->SetPlainText(title);
        button->Find("Wants")->Get<Label>()->SetPlainText(wants);
        if (!wants.empty()) button->Find("Text")->SetOffsets({12, 26}, {-12, -6});
        button->Get<Button>()->OnClick(std::move(tapped));
    }
    // In "Search" the first field has the text to search for.
    void Show(const std::string& area) {
        Node* content = Panel()->Find("Entries")->Find("Content");
        while (content->ChildCount() > 0) content->Child(0)->Destroy();
        for (auto& entry : area == search ? DebugMenu::Search(Text("First")) : DebugMenu::EntriesOf(area))
            Add("Entries", entry->title, entry->wants, [this, entry] {
                std::string first = Text("First"), second = Text("Second");   // the entry may close the menu
                entry->run(first, second);
            });
    }
};
WINDOW(DebugMenuController, DebugMenuController::Path)

}  // namespace

void DebugTools::OpenMenu() {
    Templates::Instance().Add("UI/Debug/Menu", menu);
    Templates::Instance().Add("UI/Debug/Cell", cell);
    UIManager::Instance().OpenWindow(DebugMenuController::Path, UIWindowType::PopupTip);      // over a window that waits for the player
}
