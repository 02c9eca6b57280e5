#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/OpsEvent.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "game/world/ClientMgr.h"
#include "views/CollectionNoticeView.h"

namespace {

// Tells that a season runs, and leads to the next level. For a season with its own levels it leads to the street that has them, and stays
// open in the reward days: there is something to do there until the end.
class CollectionNotice : public WindowOf<CollectionNoticeView> {
public:
    void Show(CollectionEvent& event, const char* words) {
        view.TokenImage->SetSprite(event.TokenSprite(false));
        view.TitleTextMesh->SetTerm(event.Title());
        int times = event.GetMultiplier();
        view.AmountText->SetText(times > 1 ? fmt::format("x{}", times) : "");
        view.WordsTextMesh->SetTerm(words);
        const bool street = event.OnlyInOwnLevels();
        auto blankAtEnd = [](int64_t left) { return left > 0 ? CommonUtils::FormatLongToTimeStr(left) : ""; };
        if (street) CommonUtils::CountDown(*view.TimeLeftText, [&event] { return event.GetStateLastTime(); }, {}, blankAtEnd);
        else CommonUtils::CountDown(*view.TimeLeftText, [&event] { return event.GetActivityLeftTime(); }, [this] { Close(); });
        view.PlayButtonTransform->Find("Text")->Get<Label>()->SetTerm(CollectionMainUIController::PlayLabel(event));
        view.PlayButtonButton->OnClick([this, &event, street] {
            Close();
            if (street) event.Visit("lobby");
            else CollectionMainUIController::Play(event, "promotion");
        });
    }
};
WINDOW(CollectionNotice, "Collection/CollectionNotice", "Activity*/CollectionNotice")

}  // namespace

void CollectionEvent::OpenNotice(bool isAuto) { Announce(isAuto); }

void CollectionEvent::Announce(bool isAuto, const char* words) {
    if (!words) words = GetActivityLeftTime() < GameDay::day ? "UI_collection_notice_last" : kind.Invitation;
    Report(OpsEventAction::PopEventPromotion, isAuto);
    UIManager::Instance().OpenWindow<CollectionNotice>(WindowPath("CollectionNotice"), UIWindowType::PopupTip,
                                                       [&](CollectionNotice& window) { window.Show(*this, words); });
}

bool CollectionEvent::CheckNotice(const std::string& phase) {
    Preferences& preferences = Preferences::Instance();
    std::string about = ActivityId() + phase, shown = about + "NoticePop", doubled = about + "xmasDoubleRewardNoticePop";
    bool isNews = IsActivityOpened() && GetMultiplier() > 1 && preferences.GetText(doubled).empty();
    const char* part = GetActivityLeftTime() < GameDay::day ? "last day" : "days";
    if (!isNews && preferences.GetText(shown) == part) return false;
    preferences.SetText(shown, part);
    if (isNews) preferences.SetText(doubled, "1");
    if (isNews) Announce(false, "UI_collection_notice_double");   // for analytics only the invitation is automatic
    else OpenNotice(true);
    return true;
}

// ---- What remains after the last photo, and after the season

// The season's window no longer opens for players who have everything, even if they left it before they had seen the last gift.
bool CollectionEvent::CheckPrize() {
    if (IsShown() || gifts.empty()) return ShowEndNotice();
    while (std::optional<Gift> gift = TakeGift()) ShowGift(*gift);
    return true;
}

void CollectionEvent::ShowGift(const Gift& gift, std::function<void()> next) const {
    Report(OpsEventAction::PopReward, true, std::to_string(gift.photosBefore), std::to_string(gift.stageId));
    RewardStyle style{.last = {Goods().PictureOf(gift.photo)},
                      .container = gift.last ? "UICommon:icon_gift" : "UICommon:icon_chest",
                      .times = "",
                      .anywhere = true};
    CommonGetRewardController::Open(gift.rewards, std::move(next), {}, style);
}

void CollectionEvent::CheckPrizeInLobby() {
    UpdateCheckManager::Instance().Add(UpdateCheckType::prize, [this] {
        CheckPrize();
        UpdateCheckManager::Instance().EndCur(UpdateCheckType::prize);
    });
}

static std::string VisitKey(const CollectionKind& kind) { return fmt::format("SeasonVisited{}", static_cast<int>(kind.EventType)); }

void CollectionEvent::NoteVisit() const {
    MarkAsSeen();
    Preferences::Instance().SetText(VisitKey(kind), fmt::format("{} {} {}", ActivityId(), RewardEndTime(), Text(Title())));
}

void CollectionEvent::ForgetVisit() const { Preferences::Instance().Delete(VisitKey(kind)); }

// By then the server may no longer list the season, so its end and title come from the preferences. A fortnight later the next season is
// over, too, or this one has even come again.
bool CollectionEvent::ShowEndNotice() const {
    std::string visited = Preferences::Instance().GetText(VisitKey(kind));
    size_t gap = visited.find(' '), title = visited.find(' ', gap + 1);
    if (title == visited.npos || ClientMgr::Instance().IsInGame() || SceneFsm::Instance().GetCurrSceneType() != SceneType::Game) return false;
    bool known = visited.substr(0, gap) == ActivityId();
    bool over = known ? data.ManualEnd || GameDay::Now() >= RewardEndTime() : ActivityModel::Instance().HasList();
    if (!over) return false;
    ForgetVisit();
    int64_t end = ParseNumber<int64_t>(visited.substr(gap + 1, title - gap - 1)).value_or(0);
    if (GameDay::Now() >= end + 14 * GameDay::day) return false;
    NoticeController::Open(UIManager::Instance(), {.DescString = Text("UI_collection_over", visited.substr(title + 1))});
    return true;
}
