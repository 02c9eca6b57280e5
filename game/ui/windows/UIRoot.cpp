/*
 * Builds windows from their templates and holds what lies outside them: the loading view, the
 * scene wipe and a shield against taps. CreateWindow finds the class by path, makes the tree, adds
 * the window to it and lets it prepare itself; a failure on the way gives null. `canvasOrder`
 * grows with each window made, so later ones lie above earlier ones. Step adds the click sounds.
 */
#include "game/ui/windows/UIRoot.h"

#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Template.h"
#include "game/core/DelayUtils.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/SceneWipe.h"

COMPONENT(UISoundParm)
COLUMNS(UISoundParm, Sound, Name)

void UIRoot::Created() {
    Sound::Instance().SetEffectFolder("Export/Audios/Sound");
    if (!view.Make(&Owner())) Log::Error("UIRoot cannot be made: no window can open");
}

Node* UIRoot::MakeTree(const std::string& path) {
    Templates& templates = Templates::Instance();
    // "Common/TipBox" is looked up as "UI/Common/TipBox_IPAD" first on such screens, and as
    // "UI/Common/TipBox" if there is no such template.
    if (std::string tablet = "UI/" + path + "_IPAD"; CommonUtils::IsLE_16_10() && templates.Has(tablet)) return templates.Make(tablet, &mRoot());
    return templates.Make("UI/" + path, &mRoot());
}

UIWindow* UIRoot::CreateWindow(const std::string& path, UIWindowType type) {
    WindowRegistry::Make make = WindowRegistry::Find(path);
    if (!make) {
        Log::Error("{}Cant find UIWindow", path.substr(path.rfind('/') + 1));
        return nullptr;
    }
    Node* node = MakeTree(path);
    if (!node) return nullptr;
    auto& window = static_cast<UIWindow&>(node->Add(make));
    window.windowName = path;
    window.windowType = type;
    bool prepared = false;
    Guarded(path.c_str(), [&] { prepared = window.Prepare(); });
    // Also when Prepare throws, as `prepared` is then still false. The tree must go, or it would
    // remain under the root without belonging to any known window.
    if (!prepared) {
        node->Destroy();
        return nullptr;
    }
    // Canvases in the layer "Overlays" keep the order of their template.
    for (Canvas* canvas : node->GetAllBelow<Canvas>())
        if (canvas->Layer() != "Overlays") canvas->SetOrder(canvas->Order() + canvasOrder);
    // Template orders 0 and 3 become 40 and 43 when canvasOrder is 40, and the next window starts
    // at 50. A template order of 10 or more would reach into the next window's range.
    canvasOrder += 10;
    return &window;
}

void UIRoot::SetLoading(bool shown) { view.UILoadingView.transform->SetActive(shown); }

SceneWipe* UIRoot::Wipe() const { return view.SceneWipeTransform ? view.SceneWipeTransform->Get<SceneWipe>() : nullptr; }

void UIRoot::BlockTaps() {
    view.ShieldTransform->SetActive(true);
    Run(CommonUtils::DelayFrameWork(1, [this] { view.ShieldTransform->SetActive(false); }));
}

// Toggles, and buttons that do something, make the common click sound, unless they have a UISoundParm.
void UIRoot::Step() {
    Node* pressed = Input::Instance().WentDown() ? Pointers::Instance().Selected() : nullptr;
    if (!pressed) return;
    // A UISoundParm with Sound off keeps the node silent, since the other branches are then
    // skipped.
    if (UISoundParm* own = pressed->Get<UISoundParm>()) {
        if (own->Sound) Sound::Instance().PlayEffect(own->Name);
    } else if (Button* button = pressed->Get<Button>(); button && !button->Clicked.Empty()) {
        // A button sounds when the click comes, a toggle already on the press.
        clickSound = button->Clicked.Once([] { Sound::Instance().PlayEffect("sfx_button_s"); });
    } else if (pressed->Get<Toggle>()) {
        Sound::Instance().PlayEffect("sfx_button_s");
    }
}
