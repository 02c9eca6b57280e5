#include "game/character/role/PlayersCook.h"

#include "engine/draw/Sprite.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "game/character/doll/DollManager.h"
#include "game/character/role/RoleManager.h"
#include "game/core/EventManager.h"
#include "game/net/SDKEvents.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/EventDispatcher.h"

COMPONENT(PlayersCook)
COLUMNS(PlayersCook, late)

void PlayersCook::Created() {
    auto again = [this] {
        if (dressed) Dress(false);
    };
    // A save from another device may bring other clothes.
    Keep(EventManager::Instance().Listen([again](const ProfileReplacedEvent&) { again(); }));
    Keep(EventDispatcher::Listen([again](const RoleHeadChangeEvent&) { again(); }));   // the player was given clothes, or has changed them
}

void PlayersCook::OnEnabled() {
    if (!RoleManager::Instance().mainRole()) return;
    if (late) Run(Appear());
    else if (SceneFsm::Instance().ClientInited) Dress(true);
}

void PlayersCook::Dress(bool atOnce) {
    ::Role* player = RoleManager::Instance().mainRole();
    Figure* figure = Owner().Get<Figure>();
    if (!player || !figure) return;
    DollManager::GenerateDoll(*figure, player->Data(), atOnce);
    dressed = true;
}

Routine PlayersCook::Appear() {
    constexpr int patience = 120;                    // frames; after that the cook appears with the pictures that are there
    Owner().SetShown(false);
    while (!SceneFsm::Instance().ClientInited) co_await NextFrame();   // the tables of clothes may not be loaded before
    Dress(false);
    for (int frame = 0; frame < patience && !Atlases::Instance().Ready(); ++frame) co_await NextFrame();
    Vec2 place = Owner().Anchored();
    Owner().SetShown(true);
    Owner().SetAnchored(place - Vec2{0, 60});
    Tween::MoveAnchored(Owner(), place, 0.25f).Ease(Ease::OutBack);
}
