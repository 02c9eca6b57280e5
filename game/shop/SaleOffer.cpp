/*
 * Builds the card that sale windows use and updates it afterwards. MakeSaleOffer fills the main
 * place with the large reward or with name and icon, then lays out the remaining rewards in a
 * grid, drawing each through Show. ShowSold and ShowTimeLeft work on finished views, so windows
 * can call them after the card is made.
 */
#include "game/shop/SaleOffer.h"

#include "engine/core/LayoutGroup.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/TimeUtils.h"
#include "game/net/APIManager.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "views/RewardCellView.h"

static void Show(const SaleOffer& offer, Image& icon, Label* amount, int reward, int count, const std::string& prefix) {
    CommonUtils::SetRewardIconAndCount(icon, amount, reward, count, -1, prefix);
    auto own = offer.Pictures.find(reward);
    if (own == offer.Pictures.end()) return;
    // The usual picture is already set and is replaced when the sprite arrives. The card may have
    // been destroyed by then, as SaleController rebuilds its cards on each refresh, hence the Ref.
    Atlases::Instance().Find(own->second, [shown = Ref<Image>(icon)](SpriteRef found) {
        if (shown && found) shown->SetSprite(std::move(found));   // else the usual one stays
    });
}

SaleOfferView MakeSaleOffer(Node& list, const SaleOffer& offer, std::function<void()> buy) {
    SaleOfferView card;
    if (!card.Make(&list)) return {};
    // A copy, because the large reward is taken out of it below; otherwise it would appear a
    // second time among the small cells.
    RewardList small = offer.Rewards;
    if (offer.LargeReward) {
        Show(offer, *card.IconImage, card.NameText, offer.LargeReward, small.Get(offer.LargeReward), offer.LargePrefix);
        card.NameText->SetFontSize(44);
        small.Erase(offer.LargeReward);
    } else {
        card.NameText->SetTerm(offer.Name);
        card.IconImage->SetSprite(offer.Icon);
    }
    card.PriceText->SetText(StoreUIModel::Instance().GetPrice(offer.ShopItemId));
    card.FlagTransform->SetActive(!offer.Discount.empty());
    card.DiscountText->SetText(offer.Discount);
    card.BuyButtonButton->OnClick(std::move(buy));
    // Stays null if the id is 0 or GetReward finds nothing; the reward then gets an ordinary cell.
    const RewardsConfig* special = offer.SpecialReward ? GameConfigManager::Instance().GetReward(offer.SpecialReward) : nullptr;
    card.SpecialTransform->SetActive(special);
    if (special) card.SpecialText->SetText("+ " + Text(special->ItemName));
    // Four rewards make one row of 4; five make (5 + 1) / 2 = 3 columns, so rows of 3 and 2. With
    // none left, 1 column avoids a division by zero in the next line.
    int things = static_cast<int>(small.Size()), columns = things > 4 ? (things + 1) / 2 : std::max(things, 1);   // one row, or two
    // Cells shrink to fit but don't grow past 84 in one row or 56 in two. Three columns in a width
    // of 150 give 150 / 3 - 4 = 46; in 400 they would give 129, so the limit applies.
    float width = std::min(things > 4 ? 56.0f : 84.0f, card.RewardsTransform->Size().x / static_cast<float>(columns) - 4);
    auto* cells = card.RewardsTransform->Get<GridGroup>();
    cells->SetColumns(columns);
    cells->SetCell({width, width * 1.08f});
    for (auto& [id, count] : small) {
        RewardCellView cell;
        if (!cell.Make(card.RewardsTransform)) break;
        Show(offer, *cell.IconImage, cell.AmountText, id, count, offer.Prefix);
        // Just the special reward reacts to a tap, as it alone has a description to show.
        cell.Button->SetInteractable(special && id == offer.SpecialReward);
        if (!special || id != offer.SpecialReward) continue;
        cell.Image->SetSprite("UICommon:cell_gold");
        TipBoxController::ShowOnTap(*cell.Button, CommonUtils::ParseItemDesc(special));
    }
    return card;
}

void ShowSold(const SaleOfferView& card, bool sold) {
    card.SoldTransform->SetActive(sold);
    card.BuyButtonTransform->SetActive(!sold);
}

void ShowTimeLeft(Node& timer, Label& text, int64_t end, std::function<void()> over, std::function<std::string(int64_t)> format) {
    // A sale without an end hides its timer and returns before the countdown starts, so `over`
    // isn't called for it.
    timer.SetActive(end < CommonUtils::EndOfTime);
    if (!timer.Active()) return;
    // Passes a function instead of a number, so the time left can be worked out afresh from the
    // server's clock.
    CommonUtils::CountDown(text, [end] { return end - APIManager::Instance().GetServerTime(); }, std::move(over), std::move(format));
}
