#include "engine/draw/Graphic.h"

#include "engine/core/Scene.h"

void Graphic::SetBehind(Ref<Graphic> value) {
    cover = value;
    Scene::Instance().StructureChanged();
}

void Graphic::SetTakesTaps(bool value) {
    if (std::exchange(taps, value) != value) Scene::Instance().StructureChanged();
}
