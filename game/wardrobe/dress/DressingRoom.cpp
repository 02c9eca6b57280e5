#include "game/wardrobe/dress/DressingRoom.h"

#include "engine/draw/Screen.h"
#include "views/DressMirrorView.h"

void FitDressingRoom(Node& left, const DressMirrorView& mirror) {
    Vec2 screen = Screen::Instance().Size();
    bool square = screen.x < screen.y * 1.75f;   // 16:9 may be rounded to fewer pixels
    left.SetScale(square ? 0.85f : 1);
    mirror.RootTransform->SetScale(square ? 1.03f : 1.26f);
    mirror.BigRootTransform->SetScale(square ? 1.5f : 1.85f);
}

void StandBeforeMirror(Node& figure, const DressMirrorView& mirror, bool near) {
    figure.SetParent(near ? &*mirror.BigRootTransform : &*mirror.RootTransform);
    figure.SetLocal({});
    figure.SetScale(1);
    mirror.StageTransform->SetActive(!near);
}
