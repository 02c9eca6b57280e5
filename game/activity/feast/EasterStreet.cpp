// Easter's additions to the season's window: the egg that hatches next, and the golden coupon.
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/feast/Easter2020ActivityModel.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/economy/Arriving.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/EffectManager.h"
#include "game/economy/TipRewardController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/APIManager.h"
#include "game/services/OpsEvent.h"
#include "game/ui/effects/Breathing.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/TipBubble.h"
#include "views/CouponUIView.h"
#include "views/PresentUIView.h"
#include "views/RewardCellView.h"

static Easter2020ActivityModel& Easter() { return Easter2020ActivityModel::Instance(); }

// ---- The coupon

namespace {

class CouponController : public CollectionWindow<CouponUIView> {
public:
    void Show() {
        bool mine = Easter().HasCoupon();
        view.BuyButtonTransform->SetActive(!mine);
        view.ActiveTransform->SetActive(mine);
        view.PriceText->SetText(Easter().GetGoldenCouponPrice());
        view.WordsText->SetText(Text("UI_easter_coupon", Easter().MyCardsCount(), Easter().Cards().size()));
    }

private:
    void PrivateAwake() override { view.BuyButtonButton->OnClick([] { Easter().BuyGoldenCoupon(); }); }
    void Created() override {
        CollectionWindow::Created();
        Keep(EventDispatcher::Listen([this](const ActivityUpdateEvent&) {
            if (event && Easter().HasCoupon() && view.BuyButtonTransform->Active()) Close();   // the player has just bought it
        }));
    }
};
WINDOW(CouponController, "Activity*/CouponUI")

void OpenCoupon() {
    Easter().Report(OpsEventAction::PopGoldenTicketPurchase, false, std::to_string(Easter().MyCardsCount()));
    CouponController::OpenFor<CouponController>(Easter(), "CouponUI", [](CouponController& window) { window.Show(); });
}

// The present that the coupon adds to a photo. The window closes by itself, and the present flies to the purse.
class PresentController : public WindowOf<PresentUIView> {
public:
    void Show(int reward, int count) {
        present = {reward, count};
        kept = Arriving(reward, count);
        Sound::Instance().PlayEffect("sfx_bell_use");
        CommonUtils::SetRewardIconAndCount(*view.PresentView.IconImage, &*view.PresentView.AmountText, reward, count, -1, "");
        Tween::After(1.8f, [this] { Close(); }).On(*this);
    }

private:
    void OnCloseWindow(bool) override {
        kept = {};
        if (UIManager::Instance().IsChangingScene()) return;
        EffectManager::Instance().FlyReward(present.first, present.second, view.PresentView.transform->World(), 1.2f);
    }
    std::pair<int, int> present;
    Arriving kept;                                   // until it flies
};
WINDOW(PresentController, "Collection/PresentUI")

// ---- The eggs

// How many times the tokens in the next egg count. Once no level can be won any more, only an egg that is ready still brings some.
int TimesInEgg() { return Easter().IsActivityOpened() || Easter().CanEggBeClaimed() ? Easter().GetMultiplier() : 1; }

// As the table has them, and how many times they count now.
std::string TokensIn(const Easter2020LevelPassBonusConfig& egg) {
    int times = TimesInEgg();
    return times > 1 ? fmt::format("{} x{}", egg.RewardTokenCount, times) : std::to_string(egg.RewardTokenCount);
}

void ShowContents(const Easter2020LevelPassBonusConfig& egg, const Node& at) {
    std::vector<TipRewardController::Entry> things;
    if (egg.RewardTokenCount > 0) things.push_back({Easter().TokenSprite(), TokensIn(egg)});
    for (auto& [reward, count] : CommonUtils::SumOfRewards(egg.RewardType, egg.RewardCount))
        things.push_back({CommonUtils::GetRewardImage(reward), CommonUtils::GetRewardNumText(reward, count)});
    if (std::string photo = Easter().Goods().PictureOf(egg.RewardCard); !photo.empty()) things.push_back({photo, "1"});
    TipRewardController::ShowEntries(things, at);
}

void ReloadStreet() {
    auto* window = UIManager::Instance().GetUIWindow<CollectionMainUIController>(Easter().WindowPath("CollectionMainUI"));
    if (window) window->OnReloadWindow();
}

// Its content is granted at once, and then shown.
void OpenEgg(const Easter2020LevelPassBonusConfig& egg) {
    RewardStyle style{.last = {Easter().Goods().PictureOf(egg.RewardCard)}, .container = Easter().PictureOfEgg(egg.Id), .times = "", .anywhere = true};
    if (egg.RewardTokenCount > 0) style.first = {Easter().TokenSprite(false), TokensIn(egg)};
    RewardList rewards = CommonUtils::SumOfRewards(egg.RewardType, egg.RewardCount);
    if (!Easter().ClaimLevelPassBonus(egg.Id)) return;
    CommonGetRewardController::Open(rewards, &ReloadStreet, {}, style);
}

// The two tiles in the season's window.
class EasterTiles : public CollectionExtras {
    bool Bind() override {
        if (!view.FindChildren(Owner(), false)) return false;
        TipBubble::ShowOnTap(*view.EggsButtonButton, [this] { OnClickEgg(); });
        view.CouponButtonButton->OnClick([] { OpenCoupon(); });
        Keep(EventDispatcher::Listen([this](const GalleryGetNewCardEvent& got) {
            if (!Easter().IsInGift(got.CardId)) bought = got.CardId;
        }));
        return true;
    }

    void Refresh() override {
        view.LevelsText->SetText(fmt::format("{}/{}", Easter().GetLevelCompletedCount(), Easter().GetMaxLevelCount()));
        view.AllWonTransform->SetActive(Easter().AllLevelsCompleted());
        if (Easter().AllLevelsCompleted()) view.AllMineTransform->SetActive(false);
        view.CouponButtonTransform->SetActive(!Easter().GetGoldenCouponPrice().empty());
        view.CouponMineTransform->SetActive(Easter().HasCoupon());
        if (bought) Tween::After(0.1f, [this, card = std::exchange(bought, 0)] { ShowBought(card); }).On(*this);

        const Easter2020LevelPassBonusConfig* next = Easter().NextEgg();
        view.EggsButtonTransform->SetActive(!Easter().Eggs().empty());
        view.EggsNoteTransform->SetActive(next);
        view.EggsDoneTransform->SetActive(!next);
        ShowTimes(TimesInEgg());
        if (Easter().Eggs().empty()) return;
        const Easter2020LevelPassBonusConfig* egg = next ? next : &Easter().Eggs().back();
        int levels = egg->UnlockActivityLevelId;
        view.EggsButtonTransform->Find("Icon")->Get<Image>()->SetSprite(Easter().PictureOfEgg(egg->Id));
        view.EggsText->SetText(fmt::format("{}/{}", std::min(Easter().GetLevelCompletedCount(), levels), levels));
        view.EggsReadyTransform->SetActive(Easter().CanEggBeClaimed());
        Breathing::Set(*view.EggsButtonTransform, Easter().CanEggBeClaimed());
        view.EggsWordsText->SetText(Easter().AimFor(*egg));
    }

    // How many times the tokens in eggs count. A street from an older server has no place for it.
    void ShowTimes(int times) const {
        Node* flag = view.EggsButtonTransform->Find("Times");
        if (!flag) return;
        flag->SetActive(times > 1);
        flag->Find("Text")->Get<Label>()->SetText(fmt::format("x{}", times));
    }

    bool HasMore(const ActivityCardConfig& card) const override {
        return Easter().GetGoldenCouponRewardState(card.CardID) != ActivityGoldenRewardState::CLAIMED;
    }
    bool ShowPresentOf(const ActivityCardConfig& card, RewardCellView& cell) override;   // the one that the coupon brings

    // Opens the egg if it is ready. Otherwise a tip says what is in it.
    void OnClickEgg() {
        const Easter2020LevelPassBonusConfig* egg = Easter().NextEgg();
        if (egg && Easter().CanEggBeClaimed()) OpenEgg(*egg);
        else if (egg) ShowContents(*egg, *view.EggsButtonTransform);
    }

    void ShowLesson() override;
    void ExplainPhotos();
    bool ExplainCoupon();
    Node* FirstPhoto() const {
        LongList* line = view.CardsScrollRect->Owner().Get<LongList>();
        return line ? line->CellOf(0) : nullptr;
    }

    void ShowBought(int card) {
        LongList* list = view.CardsScrollRect->Owner().Get<LongList>();
        auto line = Owner().Get<CollectionMainUIController>()->SortedPhotos();
        auto place = std::ranges::find(line, card, &ActivityCardConfig::CardID);
        Node* cell = list && place != line.end() ? list->CellOf(static_cast<int>(place - line.begin())) : nullptr;
        if (!cell) return;
        cell->SetScale(0.7f);
        Tween::Scale(*cell, 1, 0.45f).Ease(Ease::OutBack);
    }

    ActivityEasterCollectionMainUIView view;
    std::ptrdiff_t lesson = -1;                      // number of gifts seen when coupon, eggs or play button were explained last
    int bought = 0;                                  // a new photo that hasn't been shown in the line yet; 0: none
};

}  // namespace

CollectionExtras* Easter2020ActivityModel::AddExtras(Node& window) { return &window.Add<EasterTiles>(); }

// With photo and coupon, a tap claims the present. Before, it says what is missing.
bool EasterTiles::ShowPresentOf(const ActivityCardConfig& card, RewardCellView& cell) {
    using enum ActivityGoldenRewardState;
    auto [reward, count] = Easter().GoldenRewardOf(card);
    if (count < 1 || Easter().GetGoldenCouponPrice().empty()) return false;
    ActivityGoldenRewardState state = Easter().GetGoldenCouponRewardState(card.CardID);
    cell.Image->SetSprite(state == CLAIM ? "UICommon:cell_green" : "UICommon:cell_gold");
    CommonUtils::SetRewardIconAndCount(*cell.IconImage, &*cell.AmountText, reward, count, -1, "");
    cell.DoneTransform->SetActive(state == CLAIMED);
    cell.LockTransform->SetActive(state == NOTCARD);
    TipBubble::ShowOnTap(*cell.Button, [state, id = card.CardID, reward, count, at = Ref<Node>(*cell.transform)] {
        if (state == NOTCARD || state == NOTALIPAY)
            return TipBoxController::ShowTipMsg(Text(state == NOTCARD ? "UI_easter_coupon_photo" : "UI_easter_coupon_buy"), *at);
        if (!Easter().ClaimGoldenReward(id)) return;
        UIManager::Instance().OpenWindow<PresentController>("Collection/PresentUI", UIWindowType::PopupTip,
                                                            [=](PresentController& window) { window.Show(reward, count); });
    });
    return true;
}

// Points at the tokens, and then at the first photo in the line.
void EasterTiles::ExplainPhotos() {
    WorldGuideData tokens{.step = GuideStepEnum::E_Easter2020CoinButton, .target = view.CurrencyTransform->Parent(), .tutorialId = 41002,
                          .hasCircle = true};
    tokens.callback = [self = Ref<EasterTiles>(*this)] {
        if (!self) return;
        Tween::After(0.3f, [self] {
            Node* first = self->FirstPhoto();
            if (!first) return;
            WorldGuideData photo{.step = GuideStepEnum::E_Easter2020Card, .target = first, .tutorialId = 41003, .hasCircle = true};
            photo.callback = [button = Ref<Button>(first->Get<Button>())] {
                if (button && button->Enabled()) button->Clicked();
            };
            WorldGuideManager::Instance().TryShowGuide(photo);
        }).On(*self);
    };
    WorldGuideManager::Instance().TryShowGuide(tokens);
}

// Points at the present beside the first photo in the line, and then at the coupon that brings it.
bool EasterTiles::ExplainCoupon() {
    Node* first = FirstPhoto();
    Node* present = first ? first->Find("Golden") : nullptr;
    if (!present || !present->ActiveInTree()) return false;
    WorldGuideData guide{.step = GuideStepEnum::E_Easter2020GoldenItem, .target = present, .tutorialId = 41004, .hasCircle = true};
    guide.callback = [coupon = Ref<Button>(*view.CouponButtonButton)] {
        if (!coupon) return;
        Tween::After(0.3f, [coupon] {
            WorldGuideData buy{.step = GuideStepEnum::E_Easter2020GoldenCoupon, .target = coupon->Owner(), .tutorialId = 41005, .hasCircle = true};
            buy.callback = [coupon] { coupon->Clicked(); };
            WorldGuideManager::Instance().TryShowGuide(buy);
        }).On(*coupon);
    };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}

// Explains one thing at each visit, and one more after each gift.
void EasterTiles::ShowLesson() {
    auto gifts = std::ranges::count_if(Easter().Stages(), [](const ActivityStage& stage) { return Easter().HasSeenGift(stage.Id); });
    if (lesson == gifts || !Easter().IsActivityOpened()) return;
    WorldGuideManager& guides = WorldGuideManager::Instance();
    if (!guides.IsFinished(GuideStepEnum::E_Easter2020CoinButton)) return ExplainPhotos();
    bool sold = !Easter().HasCoupon() && !Easter().GetGoldenCouponPrice().empty();
    if (sold && Easter().MyCardsCount() == 1 && ExplainCoupon()) {
        lesson = gifts;
        return;
    }

    // Points at the play button, which leads to tokens, and once a level is won, at the egg that has come nearer.
    if (!Easter().CanPlay()) return;
    bool eggs = Easter().GetLevelCompletedCount() > 0;
    GuideStepEnum step = eggs ? GuideStepEnum::E_Easter2020LevelPassInfo : GuideStepEnum::E_Easter2020PlayButton;
    WorldGuideData guide{.step = step, .tutorialId = static_cast<int>(step), .hasCircle = true};
    guide.target = eggs ? view.EggsButtonTransform : view.PlayButtonTransform;
    guide.isOval = !eggs;                            // a circle would include the coupon's button
    guide.callback = [this, eggs] {
        if (!eggs) view.PlayButtonButton->Clicked();
        else if (Easter().CanEggBeClaimed()) OnClickEgg();
    };
    if (guides.TryShowGuide(guide)) lesson = gifts;
}

// Pays what coupon and eggs still owe after the feast, before the notice that the feast is over.
bool Easter2020ActivityModel::CheckPrize() {
    RewardList rewards = TakeLeftovers();
    if (rewards.Empty()) return FeastModel::CheckPrize();
    CommonGetRewardController::Open(rewards, {}, Text("UI_easter_leftovers"), {.times = ""});
    return true;
}

// While the feast runs, players who have claimed all gifts are shown once where the photos are from now on.
CHECK_STEP(CheckSeasonNotice) {
    bool runs = !Easter().ActivityId().empty() && APIManager::Instance().GetServerTime() < Easter().EndTime();
    return runs && Easter().AllStagesClaimed() ? Easter().GuideToAlbum(GuideStepEnum::E_Easter2020Gallery, 41008) : false;
}
