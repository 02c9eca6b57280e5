#include "platform/Away.h"

#include "engine/core/Engine.h"
#include "engine/data/MainLoop.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"

void Away::Leave(AwaySheet sheet, std::function<void(const AwayResult&)> done) {
    visits.push_back({std::move(sheet), std::move(done)});
    if (visits.size() == 1) Open();
}

void Away::Open() {
    const AwaySheet& sheet = visits.front().sheet;
    open = 0;
    Engine::Current().Cover([this](float seconds) { Step(seconds); });
    shown = Templates::Instance().Make("UI/Common/AwaySheet");
    if (!shown) return;   // the first step closes it
    shown->KeepAcrossScenes();
    shown->Find("Panel/Title")->Get<Label>()->SetText(sheet.Title);
    shown->Find("Panel/CloseButton")->Get<Button>()->OnClick([this] { Return(-1); });
    Node* content = shown->Find("Panel/List/Content");
    for (int i = 0; i < static_cast<int>(sheet.Choices.size()); ++i) {
        Node* choice = Templates::Instance().Make("UI/Common/TextButton", content);
        if (!choice) continue;
        choice->SetName(fmt::format("Choice{}", i + 1));
        choice->Find("Text")->Get<Label>()->SetText(sheet.Choices[static_cast<size_t>(i)]);
        choice->Get<Button>()->OnClick([this, i] { Return(i); });
    }
}

void Away::Step(float seconds) {
    open += seconds;
    if (!shown || Input::Instance().KeyWentDown(Key::Escape)) return Return(-1);
    float left = std::ceil(visits.front().sheet.Countdown - open);
    shown->Find("Panel/Countdown")->Get<Label>()->SetText(left > 0 ? fmt::format("{:.0f}", left) : "");
}

void Away::Return(int choice) {
    if (visits.empty()) return;
    Visit visit = std::move(visits.front());
    visits.pop_front();
    if (shown) shown->Destroy();
    shown = nullptr;
    Engine::Current().Cover({});
    MainLoop::Instance().Post([this, done = std::move(visit.done), result = AwayResult{choice, open}] {
        if (done) done(result);
        if (!visits.empty() && !shown) Open();
    });
}
