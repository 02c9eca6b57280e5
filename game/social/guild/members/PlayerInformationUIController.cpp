/*
 * Fetches a player's profile by uid and shows it in a window with a tab for restaurants and one
 * for achievements. The first Open waits for the data and hands it to the second, which stores it
 * in the window before calling Show. Show fills both lists at once, and the tabs only switch which
 * one is visible. The rows read `info` and `goals` by place, so both have to stay in step with the
 * lists.
 */
#include "game/social/guild/members/PlayerInformationUIController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/OwnedBy.h"
#include "game/social/guild/GuildHelper.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/LevelUtils.h"
#include "proto/zq9_api.pb.h"
#include "views/AchievementCellView.h"
#include "views/DiningCellView.h"

WINDOW(PlayerInformationUIController, "Common/PlayerInformationUI")

void PlayerInformationUIController::Open(uint64_t uid, Object& owner) {
    // No data can mean two things: a player known not to exist gets a message of their own, and
    // anything else counts as an unknown error.
    PlayerInfoModel::Instance().GetUserInfo(uid, OwnedBy(owner, [uid](PlayerInfoModel::Info info) {
        if (info) Open(info);
        else if (PlayerInfoModel::Instance().IsUnknown(uid)) CommonUtils::ShowCommonTip("UI_Player_Unknown");
        else GuildHelper::Instance().ShowErrorTip(ErrorCode::UnknownError);
    }));
}

PlayerInformationUIController* PlayerInformationUIController::Open(PlayerInfoModel::Info info) {
    return UIManager::Instance().OpenWindow<PlayerInformationUIController>(
        "Common/PlayerInformationUI", UIWindowType::PopupTip, [&](PlayerInformationUIController& window) {
            window.info = info;
            window.Show();
        });
}

void PlayerInformationUIController::PrivateAwake() {
    Keep(view.DiningToggleToggle->Changed.Add([this](bool on) { view.DiningTransform->SetActive(on); }));
    Keep(view.AchievementToggleToggle->Changed.Add([this](bool on) { view.AchievementsTransform->SetActive(on); }));
    // Turned on after the handlers are added, so that the restaurants' part is shown by its own
    // handler.
    view.DiningToggleToggle->Set(true);
}

void PlayerInformationUIController::Show() {
    view.TitleTextText->SetPlainText(info->name());
    view.ShowLikesText->SetText(Utils::FormatNumber(info->like()));
    GuildHelper::Instance().SetHead(*view.HeadGroupView.IconImage, info->dress());
    GuildHelper::Instance().SetRole(*view.PlayerRootTransform, info->dress());

    int64_t smiles = 0;
    for (const Protocol::Restaurant& each : info->restaurants()) smiles += each.smile();
    view.CustomerLikesText->SetText(Utils::FormatNumber(smiles));
    LongList::Show<DiningCellView>(*view.DiningScrollRect, info->restaurants_size(), [this](DiningCellView& cell, int place) {
        const Protocol::Restaurant& restaurant = info->restaurants(place);
        // Null if the configuration has no such map. The row then shows the restaurant's number as
        // its name, and its icon isn't set.
        const MapConfig* map = FindRow(GameConfigManager::Instance().MapConfigs, static_cast<int>(restaurant.rid()), &MapConfig::Id);
        cell.NameText->SetText(map ? Text(map->MapName) : std::to_string(restaurant.rid()));
        if (map) cell.IconImage->SetSprite("UICommon:" + map->MapICON);
        cell.LevelText->SetText(std::to_string(CommonUtils::GetLevelIndex(static_cast<int>(restaurant.passed_level()))));
        cell.SmilesText->SetText(Utils::FormatNumber(restaurant.smile()));
        // Lights one child for each point of reputation, at most 5: with 3, the first three are
        // lit and the others dark. The limit is applied before the cast, so a huge value can't
        // turn negative.
        for (int grade = 0; Node* step : cell.ReputationTransform->Children())
            step->Find("FGImage")->SetActive(grade++ < static_cast<int>(std::min(restaurant.reputation(), 5u)));
    });

    goals.clear();
    // Goals without a row in the configuration, or with no stars to give, are left out. `all` is
    // never more than the size of DisplayNum, which keeps the index used below in range. With a
    // DescType of 3 but two numbers, `all` is 2, and 5 stars reported count as 2.
    for (const Protocol::AchievementProgress& each : info->achievementprogress())
        if (const AchievementConfig* row = FindRow(GameConfigManager::Instance().AchievementConfigs, each.id(), &AchievementConfig::Id))
            if (int all = std::min<int>(row->DescType, static_cast<int>(row->DisplayNum.size())); all > 0)
                goals.push_back({row, std::clamp(each.star(), 0, all), all});
    LongList::Show<AchievementCellView>(*view.AchievementsScrollRect, goals.size(), [this](AchievementCellView& cell, int place) {
        const Goal& goal = goals[static_cast<size_t>(place)];
        cell.IconImage->SetSprite("UICommon:" + goal.row->AchievementIcon);
        cell.IconImage->SetPale(goal.stars == 0);
        cell.NameText->SetText(Text(goal.row->Title));
        // With 1 star of 2, the first image is full, the second empty and the third hidden. `star`
        // goes up only in the last line of the loop, so both lines see the same number.
        for (int star = 0; Image* image : {&*cell.Star1Image, &*cell.Star2Image, &*cell.Star3Image}) {
            image->Owner().SetActive(star < goal.all);
            image->SetSprite(star++ < goal.stars ? "UICommon:icon_star" : "UICommon:icon_star_empty");
        }
        // The number for the next star: with 1 of 3 stars it is DisplayNum[1]. With all 3 there is
        // no next one, so the last, DisplayNum[2], is used again.
        int wanted = goal.row->DisplayNum[static_cast<size_t>(std::min(goal.stars, goal.all - 1))];
        TipBoxController::ShowOnTap(*cell.Button, Text(goal.row->Desc, Utils::FormatNumber(wanted)));
    });
    // How many stars the player has, of all that these goals give.
    int have = 0, all = 0;
    // Only the goals kept above are counted, so the total agrees with the stars in the list.
    for (const Goal& goal : goals) {
        have += goal.stars;
        all += goal.all;
    }
    std::string title = Text("UI_Player_Achievements");
    // Without any goals the title stands alone rather than with 0/0.
    view.AchievementToggleTransform->Find("Text")->Get<Label>()->SetText(all > 0 ? fmt::format("{} {}/{}", title, have, all) : title);
}
