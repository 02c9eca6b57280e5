/*
 * Fills a dialog with a fixed list of dishes and lets it pop up. Both buttons lead to the same
 * closing animation, at whose end the window destroys itself. The tweens run in real time, so they
 * don't depend on the clock that the kitchen's pause button stops.
 */
#include "game/demo/DemoMenu.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Template.h"
#include "views/DishView.h"

static constexpr const char* menu[][2] = {
    {"Burger", "burger"}, {"Steak", "steak"}, {"Fries", "fries"}, {"Lemonade", "drink"}, {"Salad", "salad"}, {"Hot dog", "hotdog"},
    {"Pizza", "pizza"}, {"Pancakes", "pancakes"}, {"Croissant", "croissant"}, {"Doughnut", "donut"}, {"Strawberry cake", "cake"}, {"Ice cream", "ice_cream"}, {"Coffee", "coffee"}};

void DemoMenu::Open(Node& screen) {
    if (Node* window = Templates::Instance().Make(MenuDialogView::AssetPath4Template, &screen)) window->Add<DemoMenu>();
}

void DemoMenu::Created() {
    if (!view.FindChildren(Owner())) return Owner().Destroy();
    int price = 8;
    for (auto& [name, picture] : menu) {
        DishView dish;
        if (!dish.Make(view.DishListScrollRectContent)) continue;
        dish.IconImage->SetSprite(std::string("UIGamePictureAtlas:") + picture);
        dish.NameText->SetText(name);
        // The price rises before it is shown: 11 for the first dish, 47 for the last. The toggle
        // below uses the raised price, so 20, 32 and 44 are off.
        dish.NoteText->SetText(fmt::format("{} coins", price += 3));
        dish.OnMenuToggle->SetQuietly(price % 4 != 0);
    }
    view.CloseButtonButton->OnClick([this] { Close(); });
    view.OkButtonButton->OnClick([this] { Close(); });
    view.PanelTransform->SetScale(0.7f);
    Tween::Scale(*view.PanelTransform, 1, 0.28f).Ease(Ease::OutBack).RealTime();
    Sound::Instance().PlayEffect("sfx_button_l");
}

void DemoMenu::Close() {
    // A second click during the animation must not start another one.
    if (std::exchange(closing, true)) return;
    Tween::Scale(*view.PanelTransform, 0.7f, 0.14f).Ease(Ease::InQuad).RealTime().OnComplete([this] { Owner().Destroy(); });
}
