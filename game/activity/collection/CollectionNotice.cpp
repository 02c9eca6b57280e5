#include "engine/data/Preferences.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/net/GameDay.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "views/CollectionNoticeView.h"

namespace {

// Tells that a season runs, and leads to the next level.
class CollectionNotice : public WindowOf<CollectionNoticeView> {
public:
    void Show(CollectionEvent& event) {
        view.TokenImage->SetSprite(event.TokenSprite(false));
        view.TitleTextMesh->SetTerm(event.Title());
        int times = event.GetMultiplier();
        view.AmountText->SetText(times > 1 ? fmt::format("x{}", times) : "");
        view.WordsTextMesh->SetTerm(times > 1 ? "UI_collection_notice_double" : event.Kind().Invitation);
        CommonUtils::CountDown(*view.TimeLeftText, [&event] { return event.GetActivityLeftTime(); }, [this] { Close(); });
        view.PlayButtonButton->OnClick([this, &event] {
            Close();
            CollectionMainUIController::Play(event, "promotion");
        });
    }
};
WINDOW(CollectionNotice, "Collection/CollectionNotice", "Activity*/CollectionNotice")

}  // namespace

void CollectionEvent::OpenNotice(bool isAuto) {
    Report(OpsEventAction::PopEventPromotion, isAuto);
    UIManager::Instance().OpenWindow<CollectionNotice>(WindowPath("CollectionNotice"), UIWindowType::PopupTip, [this](CollectionNotice& window) { window.Show(*this); });
}

// The day on which its tokens begin to count double is told in any case.
bool CollectionEvent::CheckNotice() {
    if (!CanPlay()) return false;
    Preferences& preferences = Preferences::Instance();
    std::string shown = ActivityId() + "NoticePop", doubled = ActivityId() + "xmasDoubleRewardNoticePop";
    bool isNews = GetMultiplier() > 1 && preferences.GetText(doubled).empty();
    std::string today = std::to_string(GameDay::Number(GameDay::Now()));
    if (!isNews && preferences.GetText(shown) == today) return false;
    preferences.SetText(shown, today);
    if (isNews) preferences.SetText(doubled, "1");
    OpenNotice(true);
    return true;
}

bool CollectionEvent::CheckPrize() { return IsShown() && HasGifts() && CollectionMainUIController::Open(*this, "prize"); }
