/*
 * Fills a popup with one cell for each delivered upgrade item and holds back taps until the player
 * has had time to look. Open hands the items to Init while the window is being opened, and
 * registers the caller's callback for its closing. Init copies an inactive template cell for each
 * item, then starts the scrolling and the delay after which taps count again.
 */
#include "game/restaurant/DeliverUIController.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/config/MapTables.h"
#include "game/config/Text.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"

WINDOW(DeliverUIController, DeliverUIController::Path)

DeliverUIController* DeliverUIController::Open(int mapId, const std::vector<NeedUpAnim>& items, std::function<void()> done) {
    UIManager& windows = UIManager::Instance();
    auto* window = windows.OpenWindow<DeliverUIController>(Path, UIWindowType::PopupTip,
                                                           [&](DeliverUIController& opened) { opened.Init(mapId, items); });
    // Without a window there is no closing to wait for, so the callback is dropped and the caller
    // has to go on by itself.
    if (window) windows.WhenClosed(Path, UIRoot::Instance(), std::move(done));
    return window;
}

void DeliverUIController::PrivateAwake() {
    view.OKButtonButton->OnClick([this] { Close(); });
}

void DeliverUIController::Init(int mapId, const std::vector<NeedUpAnim>& items) {
    Sound::Instance().PlayEffect("sfx_ui_Upgrade_Delivery");
    // The template must get its width before the loop, because the cells are copies of it.
    if (items.size() > 1) view.CellTransform->SetWidth(view.GoodsTransform->Size().x / 2);   // two beside each other
    for (const NeedUpAnim& item : items) {
        const UpgradeConfig* row = NewUpgradeManager::Instance().GetLevelCfg(item.id, item.level, mapId);
        // An item without a row for this level gets no cell; the others are still shown.
        if (!row) continue;
        Node& cell = view.CellTransform->Copy(view.CellTransform->Parent());
        cell.Find("IconImage")->Get<Image>()->SetSprite(fmt::format("Map{0}Atlas/Map{0}Atlas:{1}", mapId, row->Image));
        cell.Find("TitleText")->Get<Label>()->SetText(Text(row->Name));
        cell.SetActive(true);
    }
    // The player cannot close the window before seeing what has come. If it does not all fit, the list then scrolls to its end.
    constexpr float appear = 1.1f;
    // Two items keep the player for 1.1 s. Five items need 0.45 s of scrolling, so taps count
    // after 1.55 s.
    float time = items.size() > 2 ? 0.09f * static_cast<float>(items.size()) : 0;
    ScrollView& goods = *view.GoodsScrollRect;
    if (time > 0) Tween::Value(0.0f, 1.0f, time, [&goods](float part) { goods.SetHorizontal(part); }).Delay(appear).On(goods);
    CanvasGroup& taps = Owner().GetOrAdd<CanvasGroup>();
    taps.Interactable = false;
    Tween::After(appear + time, [&taps] { taps.Interactable = true; }).On(*this);
}
