// The picture that players show their friends: the photos of an album that they have, or one of them with its story, and their cook.
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/config/activity/GalleryTables.h"
#include "game/services/ZIRA.h"
#include "game/social/ShareModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/AlbumPreviewView.h"
#include "views/AlbumShareView.h"

// The photo that is shown alone; null to show all that the player has.
static const GalleryActivityCardConfig* SinglePhoto(const GalleryActivityModel& album, int cardId) {
    if (album.Cards.size() == 1) return album.Cards.front();
    auto found = std::ranges::find(album.Cards, cardId, &GalleryActivityCardConfig::CardId);
    return found == album.Cards.end() ? nullptr : *found;
}

static void Fill(AlbumShareView& view, const GalleryActivityModel& album, const GalleryActivityCardConfig* one) {
    GalleryActivityModelManager& albums = GalleryActivityModelManager::Instance();
    bool showsMissing = album.Config->ActivityType == "OPS_EVENT_TYPE_XMAS";   // its missing photos are shown, too, but pale
    int shown = 0;
    for (size_t place = 0; Node* photo : view.CardsTransform->Children()) {
        const GalleryActivityCardConfig* card = place < album.Cards.size() ? album.Cards[place] : nullptr;
        ++place;
        bool owned = card && albums.IsMyCard(card->CardId);
        photo->SetActive(owned || (card && showsMissing));
        if (!photo->Active()) continue;
        ++shown;
        photo->Get<Image>()->SetSprite(album.Config->CardSprite(card->ImageName));
        photo->Get<Image>()->SetAlpha(owned ? 1 : 0.35f);
    }
    view.CardsTransform->SetScale(shown < 3 ? 1.8f : shown == 3 ? 1.3f : 1);   // few photos fill the page, too
    view.CardsTransform->SetWidth(shown == 5 || shown == 6 ? 580 : 790);       // 3 or 4 beside each other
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

namespace {

class AlbumPreviewController : public WindowOf<AlbumPreviewView> {
public:
    void Show(const GalleryActivityModel& album) {
        Fill(view.PictureView, album, SinglePhoto(album, 0));
        view.SendButtonButton->OnClick([this, &album] {
            CloseWindowWithinUIMgr();
            album.Share();
        });
    }
};
WINDOW(AlbumPreviewController, "GalleryActivity/AlbumPreview")

}  // namespace

void GalleryActivityModel::Preview() const {
    UIManager::Instance().OpenWindow<AlbumPreviewController>("GalleryActivity/AlbumPreview", UIWindowType::PopupTip,
                                                             [this](AlbumPreviewController& window) { window.Show(*this); });
}

// Analytics leaves out Valentine's, the picnic and the bells; only albums of the bells have a single photo. Where photos are sold, a season
// reports the tap itself, and only Easter's counts here, too.
static bool IsShareReported(const GalleryActivityModel& album, bool whereSold) {
    const std::string& season = album.Config->ActivityType;
    if (whereSold) return season == "OPS_EVENT_TYPE_EASTER";
    return album.Cards.size() > 1 && season != "OPS_EVENT_TYPE_VALENTINE" && season != "OPS_EVENT_TYPE_SPRINGPICNIC";
}

void GalleryActivityModel::Share(int cardId, bool whereSold) const {
    int owned = GalleryActivityModelManager::Instance().MyCardsCount(this), all = static_cast<int>(Cards.size());
    bool whole = owned == all;
    if (IsShareReported(*this, whereSold))
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventShareCard, Config->ActivityType, whole ? "own" : "miss");
    std::string name = Text(Config->Title);
    ShareModel::Instance().ShareResult({.Name = name,
                                        .Title = Text(whole ? "UI_share_album_whole" : "UI_share_album_part", name, owned, all),
                                        .Text = Text("UI_share_album_msg"),
                                        .Template = "UI/GalleryActivity/AlbumShare",
                                        .Fill = [this, cardId](Node& root) {
                                            AlbumShareView view;
                                            if (view.FindChildren(root)) Fill(view, *this, SinglePhoto(*this, cardId));
                                        }});
}
