#include "game/lobby/worldmap/KeyBoxController.h"

#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/MapTables.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/worldmap/Fragment1Controller.h"
#include "game/world/ClientMgr.h"
#include "game/world/KeyModel.h"
#include "game/world/LevelModel.h"

void KeyBoxController::Init(KeyBoxModel model) {
    if (!view.FindChildren(Owner(), false)) return;
    boxModel = std::move(model);
    view.Button->OnClick([this] { Onclick(); });
    Refresh();
}

void KeyBoxController::Refresh() {
    if (!boxModel.TheLevelModel) return;
    int keys = KeyModel::Instance().KeyCount();
    view.KeysText->SetText(fmt::format("{}/{}", keys, boxModel.NeedKeyCount));
    bool full = keys >= boxModel.NeedKeyCount;
    view.GlowTransform->SetActive(full);
    if (full && ClientMgr::Instance().CurrWorldId() == 1) StartGuider();
}

void KeyBoxController::Onclick() {
    const CopyConfig* level = boxModel.TheLevelModel->StaticData();
    if (!level || KeyModel::Instance().KeyCount() < boxModel.NeedKeyCount) {
        Fragment1Controller::Open(boxModel);
        return;
    }
    view.Button->SetInteractable(false);
    Sound::Instance().PlayEffect("sfx_open_keybox");
    Tween::ShakeScale(Owner(), 1.6f, 0.12f, 8).RealTime();
    Tween::After(2, [this, id = level->LevelId] {
        view.Button->SetInteractable(true);
        ClientMgr::Instance().UnlockRoundByLevelId(id, boxModel.NeedKeyCount, true);
    }).On(*this).RealTime();
}

// Players who have come far don't need it.
void KeyBoxController::StartGuider() {
    WorldGuideManager& guides = WorldGuideManager::Instance();
    if (guides.IsRunning() || guides.IsFinished(GuideStepEnum::E_UnlockRound)) return;
    if (ClientMgr::Instance().MaxLevel() >= 1112) return guides.SaveStep(GuideStepEnum::E_UnlockRound);
    guides.Announce(GuideStepEnum::E_UnlockRound);
    Tween::After(0.2f, [this] {
        WorldGuideData guide;
        guide.step = GuideStepEnum::E_UnlockRound;
        guide.target = Owner();
        guide.radiusOffset = -60;
        guide.callback = [this] { Onclick(); };
        WorldGuideManager::Instance().TryShowGuide(guide);
    }).On(*this);
}
