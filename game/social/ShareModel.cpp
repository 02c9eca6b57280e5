#include "game/social/ShareModel.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/config/Text.h"
#include "game/core/ConfigurationController.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/net/FacebookManager.h"
#include "game/save/StorageCommon.h"
#include "game/ui/UISnapShotModel.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/WaitingManager.h"
#include "platform/OtherApps.h"
#include "proto/helpers.pb.h"
#include "views/CardView.h"

using namespace Tessaly::Network::API::Protocol;

// ---- Links

std::string ShareModel::CombineUrl(const std::string& page, const std::string& query) {
    return fmt::format("{}/landing_page/{}?locale={}&{}", ConfigurationController::Instance().APIServerURL(), page,
                       LocalizationManager::Instance().GetCurrentLocale(), query);
}

// ---- Pictures

static std::string PictureFile(const std::string& name) {
    std::string folder = Files::CacheFolder() + "/ShareImages";
    Files::MakeFolders(folder);
    return folder + "/" + name + ".jpg";
}

// Draws the player's chef with a few words on a board. Returns the file; `bytes` gets its contents.
std::string ShareModel::MakeCard(const std::string& name, const std::string& icon, const std::string& words, std::string* bytes) {
    std::string file = PictureFile(name);
    std::string made = UISnapShotModel::SnapShot("UI/Share/Card", file, [&](Node& root) {
        CardView card;
        if (!card.FindChildren(root)) return;
        card.IconImage->SetSprite(icon);
        card.WordsText->SetPlainText(words);
        if (const auto* cook = RoleManager::Instance().mainRole()) card.PlayerRootTransform->AddChild(RoleManager::MakeFigure(cook->Data()));
    });
    if (bytes) *bytes = std::move(made);
    return file;
}

// ---- Sharing

void ShareModel::Share(const Message& message) {
    AdLogicManager::Instance().specialOrder = true;          // no advert when the player comes back
    bool taken = FacebookManager::Instance().MessengerShare({.linkUrl = message.link, .imageUrl = message.pictureUrl, .title = message.title,
                                                             .subtitle = message.text, .buttonText = Text("UI_button_playnow")});
    if (taken) return;
    if (!message.personal && OtherApps::Instance().IsFacebookInstalled()) FacebookManager::Instance().FeedShare(message.link, "", "", "");
    else OtherApps::Instance().Share(message.title, message.text, message.link, message.picture);
}

void ShareModel::ShareAchievement(const std::string& name) {
    std::string title = Text("UI_share_achievement_title", name);
    Share({title, Text("UI_share_achievement_msg"), CombineUrl("achivements", Utils::CombineQuery({{"name", name}})), "",
           MakeCard("share_achievement_1", "UICommon:icon_trophy", title)});
}

void ShareModel::ShareRestaurant(int mapId) {
    std::string title = Text("UI_share_unlock_restaurant_title");
    Share({title, Text("UI_share_unlock_restaurant_msg"), CombineUrl("share", fmt::format("map=map{}", mapId)), "",
           MakeCard(fmt::format("share_level_{}", mapId), "UICommon:icon_key", title)});
}

// ---- Invitations

// The server knows the inviter by their player number; without one nobody could be rewarded.
std::optional<ShareModel::Message> ShareModel::Invitation() const {
    uint64_t player = CurrentPlayerId();
    if (player == 0) {
        CommonUtils::ShowCommonTip("UI_Common_NoInternet_Tips");
        return std::nullopt;
    }
    std::string title = Text("UI_social_invite_share_title", GameConfigManager::Instance().GlobalConfig.InviteRewardDiamond);
    return Message{title, Text("UI_social_invite_share_msg"), CombineUrl("invite", fmt::format("invite_code={}", player)), "",
                   MakeCard("share_invite_1", "UICommon:lobby_friends", title), true};
}

bool ShareModel::SystemInvite() {
    std::optional<Message> invitation = Invitation();
    if (!invitation) return false;
    AdLogicManager::Instance().specialOrder = true;
    OtherApps::Instance().Share(invitation->title, invitation->text, invitation->link, invitation->picture);
    return true;
}

bool ShareModel::MessengerInvite() {
    std::optional<Message> invitation = Invitation();
    if (invitation) Share(*invitation);
    return invitation.has_value();
}

// ---- Results

void ShareModel::ShareResult(const SharedResult& result) {
    std::string bytes, file;
    if (result.Fill) bytes = UISnapShotModel::SnapShot(result.Template, file = PictureFile("share_result"), result.Fill);
    else file = MakeCard("share_result", result.Icon, result.Words, &bytes);
    if (bytes.empty()) return Log::Error("There is no picture of {} to share", result.Name);
    CUploadFile request;
    request.mutable_file()->set_file_type("jpg");
    request.mutable_file()->set_file_data(bytes);
    WaitingManager::Instance().OpenWindow();
    APIManager::Instance().Send(
        *this, request,
        [result, file](const SUploadFile& reply) {
            WaitingManager::Instance().CloseWindow();
            std::string query = Utils::CombineQuery({{"name", result.Name}, {"imgUrl", reply.file_rul()}});
            if (result.Fill) query += "&" + Utils::CombineQuery({{"title", result.Title}, {"msg", result.Text}});   // a card has its words on it
            Share({result.Title, result.Text, CombineUrl("activity_share", query), reply.file_rul(), file});
        },
        [file](ErrorCode code, const std::string& text, const SUploadFile*) {
            WaitingManager::Instance().CloseWindow();
            Log::Warning("Upload image failed {} {} {}", file, ToString(code), text);
            CommonUtils::ShowCommonTip("UI_Common_NoInternet_Tips");
        });
}

void ShareModel::EndlessScoreShare(int percent, int score, bool newRecord) {
    ShareResult({.Words = Text(newRecord ? "UI_share_tournament_record" : "UI_share_tournament_score", Utils::FormatNumber(score), percent),
                 .Name = Text("UI_activity_title_tournament"),
                 .Title = Text("UI_share_tournament_result_title"),
                 .Text = Text("UI_share_tournament_result_msg")});
}

void ShareModel::EndlessRankShare(int rank) {
    std::string title = Text(fmt::format("UI_share_tournament_result_{}_title", rank));
    ShareResult({.Icon = fmt::format("EndlessAtlas:list_medal{}_b", rank),
                 .Words = title,
                 .Name = Text("UI_activity_title_tournament"),
                 .Title = title,
                 .Text = Text(fmt::format("UI_share_tournament_result_{}_msg", rank))});
}
