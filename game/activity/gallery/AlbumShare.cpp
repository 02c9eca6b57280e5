// The picture that players show their friends: the photos of an album that they have, or one of them with its story, and their cook.
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/services/ZIRA.h"
#include "game/social/ShareModel.h"
#include "views/AlbumShareView.h"

static void Fill(Node& root, const GalleryActivityModel& album, const GalleryActivityCardConfig* one) {
    AlbumShareView view;
    if (!view.FindChildren(root)) return;
    GalleryActivityModelManager& albums = GalleryActivityModelManager::Instance();
    for (size_t place = 0; Node* photo : view.CardsTransform->Children()) {
        const GalleryActivityCardConfig* card = place < album.Cards.size() ? album.Cards[place] : nullptr;
        ++place;
        photo->SetActive(card && albums.IsMyCard(card->CardId));
        if (photo->Active()) photo->Get<Image>()->SetSprite(album.Config->CardSprite(card->ImageName));
    }
    view.CardsTransform->SetActive(!one);
    view.SingleTransform->SetActive(one);
    if (one) {
        view.PhotoImage->SetSprite(album.Config->CardSprite(one->ImageName));
        view.NameTextMesh->SetTerm(one->CardName);
        view.StoryTextMesh->SetTerm(one->CardName + "_text");
    }
    view.TitleTextMesh->SetTerm(album.Config->Title);
    view.CountText->SetText(fmt::format("{}/{}", albums.MyCardsCount(&album), album.Cards.size()));
}

void GalleryActivityModel::Share(int cardId) const {
    auto found = std::ranges::find(Cards, Cards.size() == 1 ? Cards.front()->CardId : cardId, &GalleryActivityCardConfig::CardId);
    const GalleryActivityCardConfig* one = found == Cards.end() ? nullptr : *found;
    int owned = GalleryActivityModelManager::Instance().MyCardsCount(this), all = static_cast<int>(Cards.size());
    bool whole = owned == all;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventShareCard, Config->ActivityType, whole ? "own" : "miss");
    std::string name = Text(Config->Title);
    ShareModel::Instance().ShareResult({.Name = name,
                                        .Title = Text(whole ? "UI_share_album_whole" : "UI_share_album_part", name, owned, all),
                                        .Text = Text("UI_share_album_msg"),
                                        .Template = "UI/GalleryActivity/AlbumShare",
                                        .Fill = [this, one](Node& root) { Fill(root, *this, one); }});
}
