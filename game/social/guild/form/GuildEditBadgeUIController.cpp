#include "game/social/guild/form/GuildEditBadgeUIController.h"

#include "engine/core/Random.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "game/config/GuildConfigs.h"
#include "game/core/FindRow.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_common.pb.h"
#include "views/GuildBadgeCellView.h"
#include "views/GuildColorCellView.h"

WINDOW(GuildEditBadgeUIController, "Guild/GuildEditBadgeUI")

static const GuildConfigs& GuildTables() { return GuildModel::Instance().GuildConfigs(); }

void GuildEditBadgeUIController::Open(const Badge& badge, std::function<void(const Badge&)> taken) {
    UIManager::Instance().OpenWindow<GuildEditBadgeUIController>(
        "Guild/GuildEditBadgeUI", UIWindowType::PopupTip, [&](GuildEditBadgeUIController& window) {
            window.callback = taken;
            window.Init(badge);
        });
}

void GuildEditBadgeUIController::PrivateAwake() {
    badgeInfo = std::make_shared<Badge>();
    view.RandomButtonButton->OnClick([this] { OnClickRandom(); });
    view.ApplyButtonButton->OnClick([this] {
        if (callback) callback(*badgeInfo);
        Close();
    });
    Keep(view.OutToggleToggle->Changed.Add([this](bool on) { if (on) Refresh(); }));
    Keep(view.InnerToggleToggle->Changed.Add([this](bool on) { if (on) Refresh(); }));
    CommonUtils::DestroyAllChildren(*view.ColorsTransform);
    for (const BadgeColorConfig& row : GuildTables().BadgeColor) {
        GuildColorCellView cell;
        if (!cell.Make(&*view.ColorsTransform)) return;
        cell.ColorImage->SetTint(GuildModel::Instance().BadgeColor(static_cast<uint32_t>(row.Id)));
        cell.Button->OnClick([this, id = row.Id] { SelectColor(id); });
        colors.emplace_back(row.Id, *cell.ChosenTransform);
    }
}

void GuildEditBadgeUIController::Init(const Badge& badge) {
    *badgeInfo = badge;
    view.OutToggleToggle->Set(true);
    Refresh();
}

bool GuildEditBadgeUIController::EditsFrame() const { return !view.InnerToggleToggle->On(); }

void GuildEditBadgeUIController::Refresh() {
    bool outer = EditsFrame();
    GuildHelper::Instance().SetBadgeIcon(*view.BadgeTransform, *badgeInfo);
    view.OutScrollViewTransform->SetActive(outer);
    view.InnerScrollViewTransform->SetActive(!outer);
    ShowShapes(outer);
    const BadgeConfig* shape = FindRow(outer ? GuildTables().BadgeOut : GuildTables().BadgeIn,
                                       static_cast<int>(outer ? badgeInfo->bg_icon() : badgeInfo->fr_icon()), &BadgeConfig::Id);
    view.ColorsTransform->SetActive(shape && shape->Type);
    int color = static_cast<int>(outer ? badgeInfo->bg_color() : badgeInfo->fr_color());
    for (auto& [id, mark] : colors) mark->SetActive(id == color);
}

void GuildEditBadgeUIController::ShowShapes(bool outer) {
    const std::vector<BadgeConfig>& shapes = outer ? GuildTables().BadgeOut : GuildTables().BadgeIn;
    ScrollView& list = outer ? *view.OutScrollViewScrollRect : *view.InnerScrollViewScrollRect;
    Color color = GuildModel::Instance().BadgeColor(outer ? badgeInfo->bg_color() : badgeInfo->fr_color());
    LongList::Show<GuildBadgeCellView>(list, shapes.size(), [this, outer, color, &shapes](GuildBadgeCellView& cell, int place) {
        const BadgeConfig& shape = shapes[static_cast<size_t>(place)];
        auto id = static_cast<uint32_t>(shape.Id);
        cell.ChosenTransform->SetActive(id == (outer ? badgeInfo->bg_icon() : badgeInfo->fr_icon()));
        cell.IconImage->SetSprite("GuildAtlas:" + shape.White);
        cell.ColorTransform->SetActive(!shape.Color.empty());
        if (!shape.Color.empty()) cell.ColorImage->SetSprite("GuildAtlas:" + shape.Color);
        if (shape.Type) cell.ColorImage->SetTint(color);
        cell.Button->OnClick([this, outer, id] {
            if (outer) badgeInfo->set_bg_icon(id);
            else badgeInfo->set_fr_icon(id);
            Refresh();
        });
    });
}

void GuildEditBadgeUIController::SelectColor(int id) {
    if (EditsFrame()) badgeInfo->set_bg_color(static_cast<uint32_t>(id));
    else badgeInfo->set_fr_color(static_cast<uint32_t>(id));
    Refresh();
}

void GuildEditBadgeUIController::OnClickRandom() {
    auto any = [](const auto& rows) {
        if (rows.empty()) return uint32_t{0};
        int chosen = Random::Instance().Below(0, static_cast<int>(rows.size()));
        return static_cast<uint32_t>(rows[static_cast<size_t>(chosen)].Id);
    };
    badgeInfo->set_bg_color(any(GuildTables().BadgeColor));
    badgeInfo->set_fr_color(any(GuildTables().BadgeColor));
    badgeInfo->set_bg_icon(any(GuildTables().BadgeOut));
    badgeInfo->set_fr_icon(any(GuildTables().BadgeIn));
    Refresh();
}
