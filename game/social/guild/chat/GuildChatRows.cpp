#include "game/social/guild/chat/GuildChatRows.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Clip.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/core/Ratio.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/members/PlayerInformationUIController.h"
#include "views/GuildChatEmojiOwnView.h"
#include "views/GuildChatFlauntOwnView.h"
#include "views/GuildChatRequestAssistantOwnView.h"
#include "views/GuildChatTextOwnView.h"
#include "views/GuildMainUIChatInformationTipView.h"
#include "views/GuildMainUIChatTimeTipView.h"

template <class RowView>
static bool Make(RowView& row, Node& cell) {
    std::string_view path = RowView::AssetPath4Template;
    Node* made = cell.Find(path.substr(path.rfind('/') + 1));
    if (!(made ? row.FindChildren(*made, false) : row.Make(&cell))) return false;
    row.transform->SetActive(true);
    Tweens::Of(*row.CanvasGroup).Kill();                     // it may just be fading out
    row.CanvasGroup->Alpha = 1;
    row.transform->SetAnchored({});
    return true;
}

template <class RowView>
static void ShowSender(RowView& row, uint64_t user, bool own) {
    GuildHelper::Instance().SetHead(*row.HeadGroupView.IconImage, user);
    if (own) return;
    row.HeadGroupButton->SetEnabled(true);
    row.HeadGroupButton->OnClick([user, head = Ref<Object>(*row.HeadGroupButton)] { PlayerInformationUIController::Open(user, *head); });
}

// Rows stand on the sender's side: there is a template for the player's own and one for others, with the same nodes.
template <class OwnRow, class Row>
static bool MakeSided(Row& row, bool own, Node& cell) {
    if (!own) return Make(row, cell);
    OwnRow mine;
    bool made = Make(mine, cell);
    row = mine;
    return made;
}

static float ShowDate(const ChatLine& line, Node& cell) {
    constexpr float gap = 12;
    GuildMainUIChatTimeTipView row;
    if (!Make(row, cell)) return 0;
    row.TimeText->SetText(CommonUtils::ConvertToLocalTime(line.time * 1000).Text(Text("UI_common_date") + " HH:mm"));
    return row.transform->Size().y + gap;
}

// The bubble fits its text.
static Node* ShowWords(const ChatLine& line, bool own, Node& cell) {
    constexpr float most = 420, name = 26;
    GuildChatTextOtherView row;
    if (!MakeSided<GuildChatTextOwnView>(row, own, cell)) return nullptr;
    row.NameText->SetPlainText(line.name);
    row.WordsText->SetPlainText(line.content);
    float width = std::min(most, row.WordsText->PreferredWidth() + 1), tall = row.WordsText->PreferredHeight(width);
    Vec2 margin = row.BubbleTransform->Size() - row.WordsTransform->Size();
    row.WordsTransform->SetSize({width, tall});
    row.BubbleTransform->SetSize(Vec2{width, tall} + margin);
    row.transform->SetHeight(tall + margin.y + name);
    ShowSender(row, line.user, own);
    return &*row.transform;
}

static Node* ShowSticker(const ChatLine& line, bool own, Node& cell) {
    GuildChatEmojiOtherView row;
    if (!MakeSided<GuildChatEmojiOwnView>(row, own, cell)) return nullptr;
    row.NameText->SetPlainText(line.name);
    row.StickerImage->SetSprite(GuildModel::Instance().EmojiSprite(CommonUtils::StringToInt(line.content)));
    ShowSender(row, line.user, own);
    return &*row.transform;
}

Node* GuildChatRows::ShowOutfit(const ChatLine& line, Node& cell) const {
    bool own = line.user == myUid;
    GuildChatFlauntOtherView row;
    if (!MakeSided<GuildChatFlauntOwnView>(row, own, cell)) return nullptr;
    row.NameText->SetPlainText(line.name);
    row.LikeCountText->SetText(std::to_string(line.likes.size()));
    row.LikeButtonTransform->SetActive(std::ranges::find(line.likes, myUid) == line.likes.end());
    row.LikeButtonAnimation->Stop();
    GuildHelper::Instance().SetRole(*row.RootTransform, line.content);
    row.LikeButtonButton->OnClick([like = OnLike, line, heart = Ref<Clip>(*row.LikeButtonAnimation)] { like(line, heart); });
    ShowSender(row, line.user, own);
    return &*row.transform;
}

static Node* ShowNotice(const ChatLine& line, Node& cell) {
    static constexpr const char* keys[] = {"&key.UI_Guild_ChatMessage_Appointed", "&key.UI_Guild_ChatMessage_Joined",
                                           "&key.UI_Guild_ChatMessage_Removed"};
    GuildMainUIChatInformationTipView row;
    if (!Make(row, cell)) return nullptr;
    row.WordsText->SetPlainText(Text(keys[line.notice], line.content));
    return &*row.transform;
}

float GuildChatRows::ShowLine(const ChatLine& line, Node& cell) const {
    bool own = line.user == myUid;
    float above = line.dated ? ShowDate(line, cell) : 0;
    Node* row = nullptr;
    switch (line.kind) {
    case ChatLineKind::Text: row = ShowWords(line, own, cell); break;
    case ChatLineKind::Emoji: row = ShowSticker(line, own, cell); break;
    case ChatLineKind::Flaunt: row = ShowOutfit(line, cell); break;
    case ChatLineKind::Notice: row = ShowNotice(line, cell); break;
    }
    if (!row) return above;
    row->SetAnchored({0, -above});
    return above + row->Size().y;
}

float GuildChatRows::ShowHelp(const HelpCall& call, Node& cell) const {
    bool own = call.user == myUid;
    GuildChatRequestAssistantOtherView row;
    if (!MakeSided<GuildChatRequestAssistantOwnView>(row, own, cell)) return 0;
    row.WordsText->SetPlainText(own ? Text("UI_Guild_MyHelp") : Text("UI_Guild_WantsHelp", call.name));
    row.ProgressImage->SetFill(Ratio(call.helpers, call.target));
    row.ProgressCountText->SetText(fmt::format("{}/{}", call.helpers, call.target));
    row.HelpButtonTransform->SetActive(!own);
    row.HelpButtonButton->OnClick([help = OnHelp, call, at = Ref<Node>(*row.transform)] { help(call, at); });
    ShowSender(row, call.user, own);
    return row.transform->Size().y;
}
