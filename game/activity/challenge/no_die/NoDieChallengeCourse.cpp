#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeWindows.h"
#include "game/character/role/RoleManager.h"
#include "game/ui/UiUtils.h"
#include "views/NoDieChallengeCourseView.h"

namespace NoDieChallengeWindows {

Course::Course(Node& parent, int activityLevelId) {
    const NoDieChallengeActivityModel& ladder = NoDieChallengeActivityModel::Instance();
    NoDieChallengeCourseView view;
    CommonUtils::DestroyAllChildren(parent);
    if (!view.Make(&parent)) return;
    way = view.transform;
    int block = ladder.BlockOf(activityLevelId), first = ladder.FirstOf(block),
        last = std::min(ladder.FirstOf(block + 1) - 1, ladder.GetLevelCount());
    place = activityLevelId - first + 1;
    for (int id = first; Node* dot : view.DotTransforms()) {
        size_t index = static_cast<size_t>(id - first);
        dot->Parent()->SetActive(id <= last);
        view.NumberTexts()[index]->SetText(std::to_string(id));
        int look = id < activityLevelId ? 2 : id == activityLevelId ? 1 : 3;
        view.DotImages()[index]->SetSprite(fmt::format("UINoDieChallengeAtlas:easter_dot_{}", look));
        ++id;
    }
    const NoDieChallengeMilestoneConfig* cup = ladder.EggOf(block);
    view.EggTransform->SetActive(cup);
    if (cup) view.EggImage->SetSprite(fmt::format("UINoDieChallengeAtlas:NoDieChallenge_PromptImage_{}", cup->RewardBox));
    RoleManager::Instance().GetMainRoleIconAsync([head = Ref<Image>(*view.HeadView.IconImage)](SpriteRef icon) {
        if (head && icon) head->SetSprite(std::move(icon));
    });
    view.Animator->Play(std::to_string(place));
}

// The level that the cook leaves turns gold, like those before it.
void Course::JumpOn() {
    if (!way) return;
    way->Get<Animator>()->Play(fmt::format("{}{}", place, place + 1));
    Sound::Instance().PlayEffect("sfx_nodie_jump");
    if (Node* dot = way->Find(fmt::format("dot{}/dot", place))) dot->Get<Image>()->SetSprite("UINoDieChallengeAtlas:easter_dot_2");
    if (Node* dot = way->Find(fmt::format("dot{}/dot", place + 1))) dot->Get<Image>()->SetSprite("UINoDieChallengeAtlas:easter_dot_1");
}

void Course::SlideBack() {
    Node* cook = way ? way->Find("Cook") : nullptr;
    Node* camp = way ? way->Find("dot1") : nullptr;
    if (!cook || !camp) return;
    Tween::MoveAnchored(*cook, {camp->Anchored().x, cook->Anchored().y}, 0.25f * static_cast<float>(place));
    Sound::Instance().PlayEffect("sfx_nodie_slide");
}

}  // namespace NoDieChallengeWindows
