#include "game/social/guild/league/GuildTopUIController.h"

#include "engine/draw/Image.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/league/GuildLeagueController.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_api.pb.h"

WINDOW(GuildTopUIController, "Guild/GuildTopUI")

void GuildTopUIController::Open(GuildLeagueModel::Ranking ranking, uint64_t ownGuild) {
    UIManager::Instance().OpenWindow<GuildTopUIController>("Guild/GuildTopUI", UIWindowType::PopupTip, [&](GuildTopUIController& window) {
        window.ranking = ranking;
        window.Show(ownGuild);
    });
}

void GuildTopUIController::Show(uint64_t ownGuild) {
    const auto& list = ranking->list();
    auto own = std::ranges::find_if(list, [ownGuild](const Protocol::GuildLeaderBoardEntry& entry) { return entry.gid() == ownGuild; });
    bool ranked = own != list.end();
    view.GuildOwnCellTransform->SetActive(ranked);
    if (ranked) ShowCell(view.GuildOwnCellView, static_cast<int>(own - list.begin()), true);
    Node& area = *view.GuildScrollViewTransform;
    constexpr float edge = 36;
    if (!ranked) area.SetOffsets({area.OffsetLow().x, edge}, area.OffsetHigh());
    LongList::Show<GuildTopCellView>(*view.GuildScrollViewScrollRect, list.size(), [this, ownGuild](GuildTopCellView& cell, int place) {
        ShowCell(cell, place, ranking->list(place).gid() == ownGuild);
    });
}

void GuildTopUIController::ShowCell(GuildTopCellView& cell, int place, bool own) const {
    const Protocol::GuildLeaderBoardEntry& entry = ranking->list(place);
    GuildLeagueController::ShowEntry(cell, entry, place, own);
    cell.TierImage->SetSprite(GuildModel::Instance().LevelSprite(entry.level()));
}
