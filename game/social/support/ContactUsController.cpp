// The conversation with support, and a field to write in.
#include "engine/data/Utf8.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "game/ads/AdLogicManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/social/support/ContactUsModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/LinkImageText.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/WaitingManager.h"
#include "proto/user_complain.pb.h"
#include "views/ContactUsItem2View.h"
#include "views/ContactUsItemView.h"
#include "views/ContactUsView.h"

using Tessaly::Network::API::Protocol::UserComplainMessage;

namespace {

class ContactUsController : public WindowOf<ContactUsView> {
    static constexpr int MaxInputLength = 2000;

    void PrivateAwake() override {
        view.LetterInputField->SetLimit(MaxInputLength);
        view.LetterInputField->SetFilter([](char32_t letter) { return letter < 0x10000; });
        Keep(view.LetterInputField->Changed.Add([this](const std::string& text) {
            ContactUsModel::Instance().Draft = text;
            ShowLength(text);
        }));
        ShowLength("");
        view.LetterInputField->SetText(ContactUsModel::Instance().Draft);
        view.UpgradeButtonButton->OnClick([this] { OnClickSendButton(); });
        view.CloseButtonButton->OnClick([] { AdLogicManager::Instance().TryShowInterstitial(InterstitialEnumeration::E_PopupClose); });
        if (std::string known = ContactUsModel::Instance().GetSubscribeEmailAddress(); !known.empty()) view.EmailInputField->SetText(known);
        Show();
        ReloadUi();
    }
    void OnCloseWindow(bool) override {
        if (std::exchange(waits, false)) WaitingManager::Instance().CloseWindow();
    }
    void Step() override {
        if (ContactUsModel::Instance().NeedRefreshMsgList && !waits) ReloadUi();
    }

    // One request at a time: a list requested before a message was sent would remove that message from the window.
    void Wait(float seconds) {
        waits = true;
        WaitingManager::Instance().OpenWindow(seconds, 0);
    }
    void EndWait() {
        waits = false;
        WaitingManager::Instance().CloseWindow();
    }
    void ReloadUi() {
        Wait(10);
        ContactUsModel::Instance().GetMessageList(OwnedBy(*this, [this](bool success) {
            EndWait();
            if (!success) return CommonUtils::ShowCommonTip("UI_Common_NoInternet_Tips");
            RedPointCenter::Instance().Set("setting.contact_us", 0);   // here, as an answer that comes after the window has closed is unread
            Show();
        }));
    }

    void Show() {
        auto all = ContactUsModel::Instance().MessageList;
        int count = all ? all->messages_size() : 0;
        view.EmptyTransform->SetActive(all && count == 0);   // before that it isn't known whether there are messages
        CommonUtils::DestroyAllChildren(*view.TalkScrollRectContent);
        for (int i = 0; i < count; ++i) AddCell(all->messages(i));
        Tween::After(0.2f, [this] { view.TalkScrollRect->SetVertical(0); }).On(*this);
    }
    void AddCell(const UserComplainMessage& message) {
        bool own = message.message_type() == UserComplainMessage::COMPLAIN;
        if (!own && message.message_type() != UserComplainMessage::REPLY) return;   // of a newer server
        ContactUsItemView row;
        ContactUsItem2View ownRow;
        if (own ? !ownRow.Make(&*view.TalkScrollRectContent) : !row.Make(&*view.TalkScrollRectContent)) return;
        if (own) row = ownRow;
        if (own) row.WordsText->SetPlainText(message.message());
        else row.WordsTransform->Add<LinkImageText>().SetText(LinkImageText::MarkLinks(message.message()));
        row.TimeText->SetText(Utils::GetTimeStampDateString(static_cast<double>(message.created_at()), Text("UI_common_date") + " HH:mm:ss"));
        row.HeadImageView.IconImage->SetSprite(own ? "UICommon:icon_guest" : "UICommon:icon_letter");
        if (own)
            RoleManager::Instance().GetMainRoleIconAsync([head = Ref<Image>(*row.HeadImageView.IconImage)](SpriteRef icon) {
                if (head && icon) head->SetSprite(std::move(icon));
            });
        Fit(row);
    }
    // Fits the bubble to its text, with room for the time below.
    void Fit(ContactUsItemView& row) const {
        float room = view.TalkScrollRectContent->Size().x - 190;
        Vec2 margin = row.BubbleTransform->Size() - row.WordsTransform->Size();
        float width = std::clamp(row.WordsText->PreferredWidth() + 1, 215.0f, room - margin.x);
        Vec2 bubble = Vec2{width, row.WordsText->PreferredHeight(width)} + margin;
        row.BubbleTransform->SetSize(bubble);
        row.transform->SetHeight(std::max(bubble.y + 4, 76.0f));
    }

    void ShowLength(const std::string& text) {
        view.CounterText->SetText(fmt::format("{}/{}", Utf16Length(text), MaxInputLength));
        ShowPreview(text);
    }
    // The field shows only two lines, so the whole text is shown above it, as far as there is room.
    void ShowPreview(const std::string& text) {
        Label& words = *view.PreviewWordsText;
        Vec2 margin = view.PreviewTransform->Size() - view.PreviewWordsTransform->Size();
        words.SetPlainText(text);
        view.PreviewTransform->SetHeight(std::min(words.PreferredHeight(view.PreviewWordsTransform->Size().x), 320.0f) + margin.y);
        view.PreviewTransform->SetActive(!text.empty());
        view.EmptyWordsTransform->SetActive(text.empty());   // the preview would cover them in part
    }

    void OnClickSendButton() {
        if (sent) return;                                    // tapped twice
        std::string text = view.LetterInputField->Text(), email(Trimmed(view.EmailInputField->Text()));
        if (Trimmed(text).empty()) return Notice("UI_contactus_panel_input_popup_text");
        if (!email.empty() && !CommonUtils::IsEmail(email)) return Notice("UI_contactus_panel_email_err_text");
        if (waits) return;
        auto& known = StorageManager::Instance().GetStorage<StorageCommon>().Email;
        if (known.Get().empty() && !email.empty()) known = email;
        Wait(30);
        ContactUsModel::Instance().SenMyMessage(email, text, OwnedBy(*this, [this](bool success) {
            EndWait();
            if (!success) return Notice("UI_contactus_panel_send_err_text");
            view.LetterInputField->SetText("");
            sent = true;
            Tween::After(1, [this] { sent = false; }).On(*this);
            Show();
        }));
    }
    void Notice(const char* key) { NoticeController::Open(*this, {.DescString = Text(key)}); }

    bool waits = false;                                      // for an answer of the server
    bool sent = false;                                       // a moment ago
};
WINDOW(ContactUsController, "Common/ContactUs")

}  // namespace
