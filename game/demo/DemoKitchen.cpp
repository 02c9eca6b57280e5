/*
 * Runs a kitchen scene as several routines that share one list of guests. Each seat has its own
 * endless routine, which brings a guest in, sets the order, waits for the outcome and sends the
 * guest out again. A single routine moves the chef: it picks a waiting guest, cooks the dish,
 * carries it over and marks the guest as served. Step lowers the patience of those who wait, once
 * a frame. The routines never call each other; they meet only in the fields of Guest. Money goes
 * to the player's save first, and the coins and the counter on the screen follow.
 */
#include "game/demo/DemoKitchen.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Scene.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Template.h"
#include "game/demo/DemoMenu.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "views/GuestView.h"
#include "views/KitchenView.h"

namespace {

// `cooker` is an index into the array of cookers in Cook, so it must stay between 0 and 3. `raw`
// is shown while the dish cooks, `ready` in the order and in the chef's hand.
struct Dish {
    const char *raw, *ready;
    int cooker;
    float seconds;
    int price;
};
constexpr Dish dishes[] = {{"steak_raw", "burger", 0, 2.4f, 24}, {"steak_raw", "steak", 1, 2.8f, 30}, {"potato", "fries", 2, 2, 16}, {"drink", "drink", 3, 1.2f, 10}};

// Horizontal places within GuestsTransform, before it is scaled. The first two are reached from
// the left, the last from the right.
constexpr float seats[] = {-470, -140, 200};
constexpr float feet = -132;     // of the guests, below the counter's edge
constexpr float patience = 26;   // seconds

// `skin` and `hair` are colours that tint the pictures; the rest are picture names, where an empty
// one leaves its slot bare.
struct Look {
    const char *skin, *hair, *hairPicture, *hairBack, *torso, *sleeve, *eyes, *hat;
};
constexpr Look looks[] = {
    {"#FFD9A8", "#E0762F", "hair_long", "hair_long_back", "dress", "dress_sleeve", "eyes_f", ""},
    {"#FFE6D0", "#c9c4c0", "hair_short", "", "jacket", "jacket_sleeve", "eyes_m", ""},
    {"#A9683F", "#2D2320", "hair_bun", "hair_bun_back", "shirt", "shirt_sleeve", "eyes_f", ""},
    {"#E8B182", "#5A3A8A", "hair_long", "hair_long_back", "shirt", "shirt_sleeve", "eyes_f", "beret"},
    {"#FFD9A8", "#7A4A2B", "hair_short", "", "shirt", "shirt_sleeve", "eyes_m", ""},
    {"#6E4328", "#2D2320", "hair_short", "", "jacket", "jacket_sleeve", "eyes_m", ""},
};

void Dress(Figure& figure, const Look& look) {
    auto wear = [&](const char* slot, const std::string& picture) {
        figure.SetPicture(slot, picture.empty() ? nullptr : Atlases::Instance().FindNow("DressUI/DressUI:" + picture));
    };
    for (const char* slot : {"arm_l", "arm_r"}) wear(slot, "arm");
    for (const char* slot : {"leg_l", "leg_r"}) wear(slot, "leg");
    for (const char* slot : {"sleeve_l", "sleeve_r"}) wear(slot, look.sleeve);
    wear("head", "head");
    wear("eyes", look.eyes);
    wear("hair", look.hairPicture);
    wear("hair_back", look.hairBack);
    wear("torso", look.torso);
    wear("hat", look.hat);
    wear("apron", "");
    for (const char* slot : {"head", "arm_l", "arm_r", "leg_l", "leg_r"}) figure.SetSlotTint(slot, Color::FromHex(look.skin));
    for (const char* slot : {"hair", "hair_back"}) figure.SetSlotTint(slot, Color::FromHex(look.hair));
}

std::string Food(const char* name) { return std::string("UIGamePictureAtlas:") + name; }

}  // namespace

// Seat sets the order and starts and ends the waiting, Step lowers `left`, and Work sets `served`.
struct DemoKitchen::Guest {
    GuestView view;
    Ref<Node> node;
    int dish = 0;
    float left = 0;          // of the patience
    bool waiting = false, served = false;
};

// What was earned is in the player's save, so it is still there tomorrow.
static StorageCookCoin& Wallet() { return StorageManager::Instance().GetStorage<StorageCook>().Coin.GetOrAdd("islandId_1"); }

// Defined here because the header only declares KitchenView and Guest, and the unique_ptrs need
// the complete types to delete them.
DemoKitchen::~DemoKitchen() = default;

void DemoKitchen::Open() {
    Node* kitchen = Templates::Instance().Make("UI/Demo/Kitchen");
    if (kitchen) kitchen->Add<DemoKitchen>();
    Sound::Instance().SetEffectFolder("Export/Audios/Sound");
}

void DemoKitchen::Created() {
    view = std::make_unique<KitchenView>();
    if (!view->FindChildren(Owner())) return;
    Dress(*view->ChefFigureFigure, {"#A9683F", "#2D2320", "hair_short", "", "shirt", "shirt_sleeve", "eyes_m", "toque"});
    // Comes after Dress, which empties the apron slot.
    view->ChefFigureFigure->SetPicture("apron", Atlases::Instance().FindNow("DressUI/DressUI:apron_red"));
    view->MenuButtonButton->OnClick([this] { DemoMenu::Open(Owner()); });
    view->PauseButtonButton->OnClick([] {
        Clock& clock = Clock::Instance();
        clock.SetScale(clock.Scale() > 0 ? 0 : 1);
    });
    // On a narrow screen all moves closer together.
    narrow = std::min(1.0f, Owner().Size().x / 1334);
    // Guests and worktop shrink with their parents, but the chef's target is computed separately,
    // so Cook and Work multiply by `narrow` themselves. On a screen 667 wide it is 0.5.
    view->GuestsTransform->SetScale(narrow);
    view->WorktopTransform->SetScale(narrow);
    shownCoins = Wallet().GetValue();
    view->CoinsText->SetText(fmt::format("{}", shownCoins));
    for (int seat = 0; seat < 3; ++seat) {
        guests.push_back(std::make_unique<Guest>());
        Run(Seat(seat));
    }
    // Work looks at all three seats by index, so it starts only when the loop has filled the list.
    Run(Work());
}

void DemoKitchen::Step() {
    time += Clock::Instance().Delta();
    // 75.4 seconds appear as "1:15".
    view->TimeText->SetText(fmt::format("{}:{:02}", static_cast<int>(time) / 60, static_cast<int>(time) % 60));
    for (auto& guest : guests) {
        if (!guest->waiting) continue;
        guest->left = std::max(0.0f, guest->left - Clock::Instance().Delta());
        float part = guest->left / patience;
        guest->view.PatienceImage->SetFill(part);
        // With a patience of 26 seconds the bar is green above 15.6 seconds, gold above 7.8 and
        // red below.
        guest->view.PatienceImage->SetSprite(part > 0.6f ? "UICommon:bar_green" : part > 0.3f ? "UICommon:bar_gold" : "UICommon:bar_red");
    }
}

Routine DemoKitchen::Seat(int seat) {
    // The reference stays valid while Created adds further guests, since the vector holds pointers
    // and only these move when it grows.
    Guest& guest = *guests[seat];
    co_await Seconds(0.2f + 1.6f * seat);
    for (int visit = 0;; ++visit) {
        if (!guest.view.Make(view->GuestsTransform)) co_return;
        Node* node = guest.view.transform;
        guest.node = node;
        Figure& figure = *guest.view.FigureFigure;
        // At the same visit number the three seats get different looks. Seat 0 goes through the
        // looks 0, 3, 1, 4, 2, 5; without the last term it would only alternate between 0 and 3.
        Dress(figure, looks[(seat + visit * 3 + visit / 2) % std::size(looks)]);

        bool fromLeft = seat < 2;
        node->SetLocal({fromLeft ? -800.0f : 800.0f, feet});
        figure.Owner().SetMirrored(fromLeft);
        figure.Play("walk");
        Tween arrives = Tween::Move(*node, {seats[seat], feet}, 1.6f + 0.4f * seat).Ease(Ease::OutSine);
        co_await Ended(arrives);
        figure.Owner().SetMirrored(false);
        figure.Play("idle");

        guest.dish = Random::Instance().Below(0, static_cast<int>(std::size(dishes)));
        guest.view.DishImage->SetSprite(Food(dishes[guest.dish].ready));
        guest.view.OrderTransform->SetScale(0.4f);
        Tween::Scale(*guest.view.OrderTransform, 1, 0.3f).Ease(Ease::OutBack);
        Tween::Fade(*guest.view.OrderCanvasGroup, 1, 0.15f);
        Sound::Instance().PlayEffect("sfx_order_OpenAll");
        // The patience must be full again before the wait below, or what the last guest left at 0
        // would end it at once.
        guest.left = patience;
        guest.served = false;
        guest.waiting = true;
        co_await Until([&guest] { return guest.served || guest.left <= 0; });
        guest.waiting = false;

        Tween::Fade(*guest.view.OrderCanvasGroup, 0, 0.2f);
        figure.Play(guest.served ? "success" : "failure");
        // The place above the seat is mapped from the scaled guests' parent to this screen, where
        // the coins are made.
        if (guest.served) Earn(dishes[guest.dish].price, view->GuestsTransform->Map({seats[seat], 124}, Owner()));
        co_await Seconds(1.2f);
        figure.Owner().SetMirrored(!fromLeft);
        figure.Play("walk");
        Tween leaves = Tween::Move(*node, {fromLeft ? -800.0f : 800.0f, feet}, 2).Ease(Ease::InSine);
        co_await Ended(leaves);
        node->Destroy();
        co_await Seconds(1);
    }
}

Routine DemoKitchen::Work() {
    for (;;) {
        // Whoever has the least patience left comes first.
        int next = -1;
        // A tie goes to the lower seat. `served` is checked as well, because `waiting` stays true
        // until the seat's routine resumes.
        for (int seat = 0; seat < 3; ++seat)
            if (guests[seat]->waiting && !guests[seat]->served && (next < 0 || guests[seat]->left < guests[next]->left)) next = seat;
        if (next < 0) {
            // Without this pause the loop would spin forever within one frame while nobody waits.
            co_await NextFrame();
            continue;
        }
        co_await Cook(guests[next]->dish);
        co_await WalkTo((seats[next] + 110) * narrow);
        view->CarriedTransform->SetActive(false);
        view->ChefFigureFigure->Play("idle");
        // Patience goes on running out while the chef cooks and walks. If nobody waits at the seat
        // by now, `served` stays false, and the dish is gone without being paid.
        guests[next]->served = guests[next]->waiting;
        co_await Seconds(0.3f);
    }
}

// Walks at 380 units a second, so 760 units take two seconds. A distance below 2 is skipped, which
// also avoids a tween of almost no length. The carried dish decides the animation, so it must be
// shown before the walk and hidden after it.
Routine DemoKitchen::WalkTo(float x) {
    Node& chef = *view->ChefTransform;
    Figure& figure = *view->ChefFigureFigure;
    float way = x - chef.Local().x;
    if (std::abs(way) < 2) co_return;
    chef.SetMirrored(way > 0);
    figure.Play(view->CarriedTransform->Active() ? "firsthandwalk" : "walk");
    Tween walks = Tween::Move(chef, {x, chef.Local().y}, std::abs(way) / 380).Ease(Ease::Linear);
    co_await Ended(walks);
    chef.SetMirrored(false);
    figure.Play("idle");
}

// Walks to the cooker, shows the raw food with its progress ring for the dish's time, then puts
// the finished dish into the chef's hand. It returns with the dish still carried; Work takes it
// away at the guest.
Routine DemoKitchen::Cook(int index) {
    const Dish& dish = dishes[index];
    KitchenCookerView* cookers[] = {&view->xxCooker1View, &view->xxCooker2View, &view->xxCooker3View, &view->xxCooker4View};
    KitchenCookerView& cooker = *cookers[dish.cooker];
    FoodView& food = cooker.FoodView;
    co_await WalkTo((cooker.transform->Local().x + 20) * narrow);

    food.PictureImage->SetSprite(Food(dish.raw));
    food.PictureTransform->SetActive(true);
    food.RingTransform->SetActive(true);
    food.PictureTransform->SetScale(0.5f);
    Tween::Scale(*food.PictureTransform, 1, 0.25f).Ease(Ease::OutBack);
    view->ChefFigureFigure->Play("stir");
    Sound::Instance().PlayEffect("sfx_cook_sizzle");
    Image* progress = food.ProgressImage;
    Tween cooks = Tween::Value(0.0f, 1.0f, dish.seconds, [progress](float part) { progress->SetFill(part); }).On(*progress).Ease(Ease::Linear);
    co_await Ended(cooks);

    food.PictureTransform->SetActive(false);
    food.RingTransform->SetActive(false);
    view->CarriedImage->SetSprite(Food(dish.ready));
    view->CarriedTransform->SetActive(true);
}

void DemoKitchen::Earn(int amount, Vec2 from) {
    // The money is in the wallet before any coin flies, so the animation has no say in the amount.
    Wallet().SetValue(Wallet().GetValue() + amount);
    Sound::Instance().PlayEffect("sfx_get_coin");
    for (int i = 0; i < 5; ++i) {
        Node& coin = Owner().Make("Coin");
        coin.SetSize({44, 44});
        // Spreads the five coins over the offsets (-26, 0), (0, 20), (26, 0), (-26, 20) and (0,
        // 0), so that none covers another exactly.
        coin.SetLocal(from + Vec2{static_cast<float>(i % 3 * 26 - 26), static_cast<float>(i % 2 * 20)});
        coin.Add<Image>().SetSprite("UICommon:icon_coin");
        coin.SetScale(0);
        Vec2 to = view->CoinIconTransform->Map({}, Owner());
        float wait = 0.05f * static_cast<float>(i);
        Tween::Scale(coin, 1, 0.2f).Ease(Ease::OutBack).Delay(wait);
        Tween::Move(coin, to, 0.55f).Ease(Ease::InQuad).Delay(0.25f + wait).OnComplete([gone = Ref<Node>(coin)] { gone->Destroy(); });
    }
    // Counts up from the number on the label, not from the old balance. The first coin lands after
    // 0.8 seconds and the last after 1.0, while the counter runs from 0.75 to 1.25.
    Tween::Value(shownCoins, Wallet().GetValue(), 0.5f, [this](int now) { view->CoinsText->SetText(fmt::format("{}", shownCoins = now)); }).On(*this).Delay(0.75f);
}
