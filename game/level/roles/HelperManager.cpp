#include "game/level/roles/HelperManager.h"

#include "engine/motion/Figure.h"
#include "game/core/TextUtils.h"
#include "game/level/guide/GuideGameEvent.h"
#include "game/level/kitchen/BaseComponent.h"
#include "game/level/roles/HelperComponent.h"
#include "game/level/roles/MasterComponent.h"
#include "game/social/guild/GuildAssistantModel.h"
#include "game/ui/EventDispatcher.h"

namespace {

struct Helper {
    int player = -1;
    std::string dress;       // empty: nobody
};

// "0", or "guild_17_..." for a guild member; nobody if the member can't come any more.
Helper Find(const std::string& helperId) {
    if (helperId == "0") return {0, "0"};
    std::vector<std::string_view> parts = Split(helperId, '_');
    std::optional<int> player = parts.size() > 1 ? ParseNumber<int>(parts[1]) : std::nullopt;
    std::optional<GuildHelperInfo> info = player ? GuildAssistantModel::Instance().UseHelper(helperId) : std::nullopt;
    return info && !info->dress.empty() ? Helper{*player, info->dress} : Helper();
}

bool Dressed(const Ref<HelperComponent>& helper) { return helper && helper->SkeletonFigure; }

}  // namespace

template <class Action>
void HelperManager::Each(Action action) {
    for (Ref<HelperComponent> helper : {main, second})
        if (Dressed(helper)) action(*helper);
}

void HelperManager::Init(Node& mainNode, Node& secondNode, Node& moveZone, const std::map<std::string, Node*>& seats) {
    main = mainNode.Add<HelperComponent>();
    second = secondNode.Add<HelperComponent>();
    for (HelperComponent* helper : {main.Get(), second.Get()}) helper->InitMoveZone(moveZone, seats);
    LastPlayerId = -1;
    lastDress.clear();
}

void HelperManager::AddZonePointOfArea(const std::string& areaName, int point) {
    for (Ref<HelperComponent> helper : {main, second})
        if (helper) helper->AddZonePointOfArea(areaName, point);
}

HelperComponent* HelperManager::Main() const { return Dressed(main) ? main.Get() : nullptr; }

void HelperManager::Tick(float seconds) {
    const MasterComponent* chef = MasterComponent::Instance();
    Each([this, seconds, chef](HelperComponent& helper) {
        helper.Tick(seconds);
        if (chef) helper.MakeRoom(*chef, seconds);
    });
}

void HelperManager::Pause() {
    Each([](HelperComponent& helper) { helper.Pause(); });
}

void HelperManager::Resume() {
    Each([](HelperComponent& helper) { helper.Resume(); });
}

void HelperManager::Enter(const std::string& helperId) {
    if (!main || !second) return;
    Helper next = Find(helperId);
    if (next.player == LastPlayerId && next.dress == lastDress) {
        Reset();
        if (HelperComponent* helper = Main(); helper && End) helper->AddTask(*End);   // in case they were still coming in
        return;
    }
    second->SetDress(next.dress, HandRoot.Get());
    if (next.player == LastPlayerId) {
        // The same helper comes in other clothes.
        int place = main->CurIndex();
        Each([](HelperComponent& helper) { helper.Reset(); });
        main->SetPosition(second->CurIndex());
        second->SetPosition(place);
        Switch();
    } else {
        Exit();
        if (HelperComponent* helper = Main()) {
            helper->Reset();
            helper->ResetPosition();
            if (End) helper->AddTask(*End, [] { EventDispatcher::Raise(GuideGameEvent{.GuideEventType = GGEventTypeEnum::HelperReady}); });
        }
    }
    LastPlayerId = next.player;
    lastDress = next.dress;
}

void HelperManager::Exit() {
    Switch();
    if (Dressed(second)) {
        second->Reset();
        if (Start) second->AddTask(*Start);
    }
    LastPlayerId = -1;
    lastDress.clear();
}

void HelperManager::AddTask(BaseComponent& place) {
    if (HelperComponent* helper = Main()) helper->AddWorkTask(place);
}

void HelperManager::Reset() {
    if (HelperComponent* helper = Main()) helper->Reset();
}

void HelperManager::PlayActionOnce(const std::string& action) {
    if (HelperComponent* helper = Main()) helper->PlayActionOnce(action, 0);
}
