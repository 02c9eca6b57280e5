#include "platform/Away.h"

#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pixels.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "views/AwaySheetView.h"
#include "views/TextButtonView.h"

void Away::Leave(AwaySheet sheet, std::function<void(const AwayResult&)> done) {
    visits.push_back({std::move(sheet), std::move(done)});
    if (visits.size() == 1) Open();
}

void Away::Open() {
    const AwaySheet& sheet = visits.front().sheet;
    open = 0;
    chosen = -1;
    Engine::Current().Cover([this](float seconds) { Step(seconds); });
    AwaySheetView view;
    if (!view.Make()) return;   // then the first step closes it
    shown = *view.transform;
    shown->KeepAcrossScenes();
    countdown = *view.CountdownText;
    title = *view.TitleText;
    title->SetTerm(sheet.Title);
    view.CloseButtonButton->OnClick([this] { Return(chosen); });
    view.AboutText->SetPlainText(sheet.Text);
    view.AboutTransform->SetActive(!sheet.Text.empty());
    std::optional<Pixels> picture = sheet.Picture.empty() ? std::nullopt : Pixels::Decode(Files::Read(sheet.Picture).value_or(""));
    view.PictureTransform->SetActive(picture.has_value());
    if (picture) view.PictureImage->SetSprite(Sprite::Of(std::move(*picture)));
    float about = (picture ? view.PictureTransform->Size().y + 8 : 0) + (sheet.Text.empty() ? 0 : view.AboutTransform->Size().y + 8);
    view.PanelTransform->SetHeight(std::min(160 + about + 94 * static_cast<float>(sheet.Choices.size()), 640.0f));
    view.ListTransform->SetHeight(view.ListTransform->Size().y - about);
    for (int i = 0; i < static_cast<int>(sheet.Choices.size()); ++i) {
        TextButtonView choice;
        if (!choice.Make(&*view.ListScrollRectContent)) continue;
        choice.transform->SetName(fmt::format("Choice{}", i + 1));
        Label& words = *choice.transform->GetBelow<Label>();
        words.SetTerm(sheet.Choices[static_cast<size_t>(i)]);
        if (i > 0) choice.Image->SetSprite("UICommon:button_blue");
        choice.Button->OnClick([this, i, &words] { Choose(i, words); });
    }
    Atlases::Instance().Wait();   // pictures can't arrive later, as the game stands still
}

void Away::Step(float seconds) {
    open += seconds;
    if (!shown || Input::Instance().KeyWentDown(Key::Escape) || (chosen >= 0 && open >= closesAt)) return Return(chosen);
    const AwaySheet& sheet = visits.front().sheet;
    float left = std::ceil(sheet.Countdown - open);
    countdown->SetText(left > 0 ? fmt::format("{:.0f}", left) : "");
    if (left <= 0 && open - seconds < sheet.Countdown && !sheet.EndTitle.empty()) title->SetTerm(sheet.EndTitle);
}

void Away::Choose(int choice, Label& words) {
    const std::string& done = visits.front().sheet.Done;
    if (done.empty()) return Return(choice);
    if (chosen >= 0) return;
    chosen = choice;
    closesAt = open + 1;
    words.SetTerm(done);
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
