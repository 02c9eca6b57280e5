#include "game/social/mail/MailController.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pixels.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "game/config/Text.h"
#include "game/core/Capped.h"
#include "game/core/GameDay.h"
#include "game/core/NetworkFileIOManager.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/net/APIManager.h"
#include "game/social/mail/MailModel.h"
#include "game/ui/widgets/LinkImageText.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "proto/mail.pb.h"

WINDOW(MailController, "Common/Mail")

// Without a network the letter couldn't be claimed, and would open again and again.
bool MailController::Deliver() {
    std::string mail = MailModel::Instance().MailToPop();
    return !mail.empty() && APIManager::Instance().HasNetwork() && Open(mail, UIWindowType::PopupTip);
}

static void DeliverLater() {
    if (MailModel::Instance().MailToPop().empty()) return;
    UpdateCheckManager::Instance().Add(UpdateCheckType::letter, [] {
        auto done = [] { UpdateCheckManager::Instance().EndCur(UpdateCheckType::letter); };
        if (MailController::Deliver()) UIManager::Instance().WhenClosed("Common/Mail", UpdateCheckManager::Instance(), done);
        else done();
    });
}

// If the list arrives later than this step, the letter opens then, and not only at the next visit to the lobby.
CHECK_STEP(CheckSystemMail) {
    if (UpdateCheckManager::Instance().IsQueued(UpdateCheckType::letter)) return false;
    if (MailController::Deliver()) return true;
    MailModel::Instance().RequestMailList();                 // one may have come during the steps before
    MailModel::Instance().WhenLoaded(DeliverLater);
    return false;
}

MailController* MailController::Open(const std::string& mailId, UIWindowType type) {
    if (!MailModel::Instance().Find(mailId)) return nullptr;
    return UIManager::Instance().OpenWindow<MailController>("Common/Mail", type, [&](MailController& window) { window.Show(mailId); });
}

void MailController::PrivateAwake() {
    view.ButtonButton->OnClick([this] { OkButtonClick(); });
}

void MailController::Show(const std::string& id) {
    mailId = id;
    const std::shared_ptr<const Mail> mail = MailModel::Instance().Find(id);
    view.TitleTextText->SetPlainText(MailModel::GetSystemMailTitle(*mail));
    view.WordsTransform->GetOrAdd<LinkImageText>().SetText(MailModel::GetSystemMailMessage(*mail));
    FitPaper();
    view.PageScrollRect->SetVertical(1);
    view.ButtonWordTextMesh->SetTerm(!MailModel::RewardsOf(*mail).Empty() ? "UI_button_collect" : "UI_button_ok");
    std::string left = TimeLeft(*mail);                      // measured once: it doesn't count down while the player reads
    view.RemainingTransform->SetActive(!left.empty());
    view.TimeText->SetText(left);
    ShowRewards(*mail);
    ShowPicture(*mail);
}

std::string MailController::TimeLeft(const Mail& mail) {
    int64_t left = CappedDifference(static_cast<int64_t>(mail.expire()), GameDay::Now()), hours = left / GameDay::hour;
    if (left < 0) return "";
    std::string time = left > GameDay::day
                           ? fmt::format("{}{} {}{}", hours / 24, Text("UI_common_time_d"), hours % 24, Text("UI_common_time_h"))
                           : fmt::format("{:02}:{:02}", hours, left / 60'000 % 60);
    return Text("UI_Mail_Left", time);
}

// The paper is as high as the letter needs, with room for the stamp.
void MailController::FitPaper() {
    constexpr float least = 450, most = 660, gap = 14;
    float words = view.WordsText->PreferredHeight(view.PageScrollRectContent->Size().x) + gap;
    float drawn = view.PictureTransform->Active() ? view.PictureTransform->Size().y + gap : 0;
    Panel()->SetHeight(std::clamp(words + drawn + Panel()->Size().y - view.PageTransform->Size().y, least, most));
}

// Shows the first three; the player gets the others too. The button is centred if nothing stands beside it.
void MailController::ShowRewards(const Mail& mail) {
    RewardList rewards = MailModel::RewardsOf(mail);
    RewardCellView* cells[] = {&view.Reward1View, &view.Reward2View, &view.Reward3View};
    auto reward = rewards.begin();
    for (RewardCellView* cell : cells) {
        cell->transform->SetActive(reward != rewards.end());
        if (reward == rewards.end()) continue;
        CommonUtils::SetRewardIconAndCountAuto(*cell->IconImage, &*cell->AmountText, reward->first, reward->second, -1, "");
        ++reward;
    }
    if (rewards.Empty() && !view.RemainingTransform->Active()) view.ButtonTransform->SetAnchored({0, view.ButtonTransform->Anchored().y});
}

// Shown in its own size, up to the page's width.
void MailController::ShowPicture(const Mail& mail) {
    view.PictureTransform->SetActive(false);
    picture = {};
    if (mail.img_url().empty()) return;
    auto show = [this](bool success, const NetworkFileIOManager::Bytes& bytes, int) {
        std::optional<Pixels> pixels = success && bytes ? Pixels::DecodeUntrusted(*bytes) : std::nullopt;
        if (!pixels) return;
        float width = std::min(static_cast<float>(pixels->width), view.PageScrollRectContent->Size().x);
        view.PictureTransform->SetSize({width, width * static_cast<float>(pixels->height) / static_cast<float>(pixels->width)});
        view.PictureImage->SetSprite(Sprite::Of(std::move(*pixels)));
        view.PictureTransform->SetActive(true);
        FitPaper();
    };
    picture = NetworkFileIOManager::Instance().GetFileBytesWithUrl(mail.img_url(), show);
}

void MailController::OkButtonClick() {
    std::shared_ptr<const Mail> mail = MailModel::Instance().Find(mailId);
    if (!mail || !MailModel::MayClaim(*mail)) {              // it counts as read, even if it has opened by itself
        MailModel::Instance().SetIsReadStateById(mailId, true);
        MailModel::Instance().CheckIsHaveNoReadSystemMails();
    }
    if (APIManager::Instance().HasNetwork()) MailModel::Instance().ClaimMail(mailId, view.Reward1View.IconTransform->World());
    else NoticeController::Open(MailModel::Instance(), {.DescString = Text("UI_Common_NoInternet_Tips"), .HasCloseButton = false});
    Close();
}
