#include "game/ui/windows/NoticeController.h"

#include "engine/draw/Canvas.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/BGComment.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WindowChef.h"

WINDOW(NoticeController, "Common/Notice")

NoticeController* NoticeController::Open(Component& owner, NoticeUIData data) {
    return UIManager::Instance().OpenWindow<NoticeController>("Common/Notice", UIWindowType::PopupTip, [&](NoticeController& notice) {
        notice.isPlayDefaultOpenAudio = !data.Sound;
        if (data.Sound) Sound::Instance().PlayEffect(data.Sound);
        notice.asked.push_back({&owner, std::move(data)});
        notice.ReloadUi();
    });
}

void NoticeController::TakeBack(const std::string& words) {
    auto* notice = UIManager::Instance().GetUIWindow<NoticeController>("Common/Notice");
    if (!notice || notice->asked.empty()) return;
    if (notice->asked.back().data.DescString == words) return notice->Close();
    std::erase_if(notice->asked, [&](const Question& each) { return each.data.DescString == words; });
}

bool NoticeController::IsLockSystemBack(bool orHidden) {
    auto* notice = UIManager::Instance().GetUIWindow<NoticeController>("Common/Notice");
    if (!notice || notice->asked.empty()) return false;
    auto locks = [](const Question& each) { return each.data.IsLockSystemBack; };
    return orHidden ? std::ranges::any_of(notice->asked, locks) : locks(notice->asked.back());
}

void NoticeController::PrivateAwake() {
    view.OkButtonButton->OnClick([this] { Answer(&NoticeUIData::OKCallback); });
    view.CancelButtonButton->OnClick([this] { Answer(&NoticeUIData::CancelCallback); });
}

void NoticeController::ReloadUi() {
    const NoticeUIData& data = asked.back().data;
    if (data.IsHighSortingOrder) {
        Canvas& canvas = *Owner().Get<Canvas>();
        canvas.SetLayer("Overlays");
        canvas.SetOrder(9999);
        BGComment::UpdateAll();
    }
    auto word = [](const std::string& own, const char* common) { return own.empty() ? Text(common) : own; };
    view.MessageText->SetPlainText(data.DescString);   // may contain other players' names
    // The panel is as high as its text needs.
    constexpr float least = 320, most = 420;
    Vec2 around = Panel()->Size() - view.MessageTransform->Size();
    Panel()->SetHeight(std::clamp(view.MessageText->PreferredHeight(view.MessageTransform->Size().x) + around.y, least, most));
    if (WindowChef* chef = Owner().GetBelow<WindowChef>(false)) chef->StepOut();
    view.OkWordText->SetText(word(data.OKButtonText, "UI_button_ok"));
    view.CancelWordText->SetText(word(data.CancelButtonText, "UI_button_no"));
    view.CloseButtonTransform->SetActive(data.HasCloseButton);
    view.CancelButtonTransform->SetActive(data.HasCancelButton);
    // A single button stands in the middle.
    float side = data.HasCancelButton ? -view.CancelButtonTransform->Anchored().x : 0;
    view.OkButtonTransform->SetAnchored({side, view.OkButtonTransform->Anchored().y});
}

void NoticeController::Close() { Answer(nullptr); }

// The notice closes or asks its next question before the callback runs, because that may open it again, change the scene or close it.
void NoticeController::Answer(std::function<void()> NoticeUIData::*callback) {
    if (asked.empty() || IsClosing()) return;
    Question question = std::move(asked.back());
    asked.pop_back();
    if (!asked.empty()) {
        ReloadUi();
        IgnoreTapsBriefly();                         // so that a double tap doesn't answer two questions
        CommonUtils::TweenOpen(*Panel());
    } else if (question.data.NoTweenClose) {
        CloseWindowWithinUIMgr();
    } else {
        UIWindow::Close();
    }
    if (callback && question.data.*callback && question.owner) (question.data.*callback)();
}
