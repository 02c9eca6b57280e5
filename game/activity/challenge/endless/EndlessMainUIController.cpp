#include "game/activity/challenge/endless/EndlessMainUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/activity/challenge/endless/RankingModel.h"
#include "game/character/role/RoleManager.h"
#include "game/config/Text.h"
#include "game/config/WorldConfigManager.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/MusicUtils.h"
#include "game/core/OwnedBy.h"
#include "game/core/Ratio.h"
#include "game/economy/TipRewardController.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/services/OpsEvent.h"
#include "game/social/PlayerInfoModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "proto/zq9_api.pb.h"

WINDOW(EndlessMainUIController, EndlessMainUIController::Path)

EndlessMainUIController* EndlessMainUIController::Open(bool popRankingList) {
    return UIManager::Instance().OpenWindow<EndlessMainUIController>(
        Path, UIWindowType::Fixed, [popRankingList](EndlessMainUIController& window) { window.Run(window.Arrive(popRankingList)); });
}

void EndlessMainUIController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(ClientMgr::Instance().CurrWorldId());
    if (world) CommonUtils::PlayMusic(world->WorldBGM);
    view.PlayButtonButton->OnClick([this] {
        if (!NotifyIfOver()) EndlessWindows::ChooseBoosts();
    });
    view.ListBgButton->OnClick([this] {
        if (!NotifyIfOver()) EndlessWindows::ShowRanking(false);
    });
    view.HelpButton->OnClick([] { EndlessWindows::Explain(); });
    view.SetButton->OnClick([] { UIManager::Instance().OpenWindow("Common/Set", UIWindowType::Normal); });
    for (int box = 1; Button* bowl : view.GiftPackageGroup_Buttons())
        TipBubble::ShowOnTap(*bowl, [this, box = box++] { OnClickBowl(box); });
    CommonUtils::CountDown(*view.TimeLeftText, [] { return Tournament().GetActivityLeftTime(); });
    CommonUtils::CountDown(*view.NextPlayTimeText, [] { return EndlessActivityEnergyModel::Instance().LeftAutoAddEnergyTime(); });
    Keep(EventDispatcher::Listen([this](const EndlessActivityEnergyChangedEvent&) { ShowGames(); }));
    Keep(EventDispatcher::Listen([this](const RankingChangedEvent&) { ShowRanking(); }));
    Tween::Every(60, [this] { ShowBowls(); }).On(*this);             // a new day has new ones
    Tournament().GiveBackUnplayed();
    Tournament().OpenDailyBoxes();
    Resized();
    ShowGames();
    ShowBowls();
    ShowRanking();
    RankingModel::Instance().RequestActivityRankingListFromServer(Tournament().ActivityId(), {});
    bool invited = std::exchange(Tournament().IsEnterSceneByIcon, false);
    if (invited) Tournament().Report(OpsEventAction::PopMain, "promotion");
}

// On a tablet the guests would be half hidden behind the cards.
void EndlessMainUIController::Resized() {
    for (const Bound<Node>& guest : {view.Guest1Transform, view.Guest2Transform})
        if (guest) guest->SetActive(Owner().Size().x > 1200);
}

// What the player is told and shown on arrival, one thing after the other.
Routine EndlessMainUIController::Arrive(bool popRankingList) {
    co_await SceneWipe::Opened();
    std::function<void()> rank = OwnedBy(*this, [this, popRankingList] {
        ShowBowls();
        if (popRankingList) EndlessWindows::ShowRanking(true);
    });
    std::function<void()> bowls = OwnedBy(*this, [rank] { EndlessWindows::ShowOpenedBowls(Tournament().TakeOpenedBoxes(), rank); });
    if (Tournament().IsActivityOpened()) EndlessWindows::LetOldManTalk(bowls);
    else bowls();
}

void EndlessMainUIController::ShowGames() {
    const EndlessActivityEnergyModel& games = EndlessActivityEnergyModel::Instance();
    bool none = games.IsEnergyEmpty();
    view.PlayWordTextMesh->SetTerm(none ? "UI_button_play" : "UI_endless_free_play");
    view.ReminderTransform->SetActive(!none);
    view.NextPlayTransform->SetActive(none);
}

void EndlessMainUIController::ShowBowls() {
    const EndlessActivityConfig* rules = Tournament().GetActivityConfig();
    int score = Tournament().GetOneDayMaxScore();
    for (int box = 1; EndlessDailyBowlView* bowl : view.GiftPackageGroup_Views()) {
        int goal = rules ? rules->GetDailyRewardScore(box) : 0;
        bool open = Tournament().HasSeenDailyBox(box);
        bowl->BowlImage->SetSprite(fmt::format("EndlessAtlas:endless_prompt_{}{}", box++, open ? "_b" : ""));
        bowl->GoalText->SetText(Utils::FormatNumber(goal));
        bowl->SliderSlider->SetQuietly(std::min(Ratio(score, goal), 1.0f));
        bowl->SliderTransform->SetActive(!open);
        bowl->ScoreText->SetText(fmt::format("{}/{}", Utils::FormatNumber(std::min(score, goal)), Utils::FormatNumber(goal)));
        bowl->DoneTransform->SetActive(open);
    }
}

// Shows the player at this place once the server has sent their look, unless somebody else has the place by then.
static void Dress(Figure& cook, size_t place) {
    auto standing = [place] {
        const RankingModel::Ranking* ranking = RankingModel::Instance().Find(Tournament().ActivityId());
        return ranking && place < ranking->Best.size() ? ranking->Best[place].PlayerId : 0;
    };
    auto appear = OwnedBy(cook, [&cook, standing, player = standing()](Node* role) {
        if (standing() != player) return;
        if (const Figure* look = role ? role->GetBelow<Figure>() : nullptr) cook.DressLike(*look);
        cook.Owner().SetActive(true);
    });
    PlayerInfoModel::Instance().GetUserInfo(standing(), OwnedBy(cook, [appear](PlayerInfoModel::Info info) {
        if (info) RoleManager::Instance().CreateTempRoleAsync(info->dress(), appear);
        else appear(nullptr);
    }));
}

void EndlessMainUIController::ShowRanking() {
    const RankingModel::Ranking* ranking = RankingModel::Instance().Find(Tournament().ActivityId());
    Node* cooks[] = {&*view.FirstTransform, &*view.SecondTransform, &*view.ThirdTransform};
    for (size_t place = 0; Label* name : view.NameTexts()) {
        bool known = ranking && place < ranking->Best.size();
        uint64_t player = known ? ranking->Best[place].PlayerId : 0;
        if (std::exchange(podium[place], player) != player || !known) cooks[place]->SetActive(false);   // it looks like somebody else
        if (known) Dress(*cooks[place]->Get<Figure>(), place);
        name->SetPlainText(known ? ranking->Best[place].Name() : "");
        if (place++ == 0) view.Score1Text->SetText(known ? Utils::FormatNumber(ranking->Best.front().Score) : "");
    }
    int rank = Tournament().GetMyRankNum();
    view.OwnText->SetText(fmt::format("{}.", rank > 999 ? "999+" : std::to_string(rank)));
}

void EndlessMainUIController::OnClickBowl(int box) {
    const EndlessActivityConfig* rules = Tournament().GetActivityConfig();
    if (!rules) return;
    if (Tournament().IsDailyBoxOpen(box)) {
        std::string text = Text("UI_dailytask_common_desc_refresh_text");
        NoticeController::Open(*this, {.DescString = text, .OKCallback = [this] { ShowBowls(); }});
        return;
    }
    TipRewardController::ShowTipMsg(CommonUtils::RewardStringToData(rules->GetDailyReward(box)),
                                    *view.GiftPackageGroup_Transforms()[static_cast<size_t>(box - 1)]);
    Tournament().Report(OpsEventAction::ViewReward, std::to_string(box));
}

bool EndlessMainUIController::NotifyIfOver() {
    if (Tournament().IsActivityOpened()) return false;
    NoticeController::Open(*this, {.DescString = Text("UI_activity_ended_notice"),
                                   .OKCallback = [this] { Close(); },
                                   .OKButtonText = Text("UI_button_yes"),
                                   .HasCloseButton = false});
    return true;
}

void EndlessMainUIController::Close() {
    if (IsOpen() && !UIManager::Instance().IsChangingScene()) ClientMgr::Instance().BeforeEnterWorld({});
}
