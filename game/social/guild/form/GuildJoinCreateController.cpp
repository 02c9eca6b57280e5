#include "game/social/guild/form/GuildJoinCreateController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "game/core/OwnedBy.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/SmileModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/GuildRequest.h"
#include "game/social/guild/form/GuildFormController.h"
#include "game/social/guild/form/SelectNationController.h"
#include "game/social/guild/league/GuildPromoteUIController.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_api.pb.h"
#include "views/GuildJoinCellView.h"

using namespace Tessaly::Network::API::Protocol;

WINDOW(GuildJoinCreateController, "Guild/GuildJoinCreate")

static constexpr const char* everywhere = "ALL";

GuildJoinCreateController* GuildJoinCreateController::Open(std::vector<GuildBaseInfo> guilds) {
    GuildModel::Instance().Leave();
    return UIManager::Instance().OpenWindow<GuildJoinCreateController>(
        "Guild/GuildJoinCreate", UIWindowType::PopupTip, [&](GuildJoinCreateController& window) {
            window.SetGuildList(std::move(guilds));
            GuildPromoteUIController::ShowLastResult(window);
            if (WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_GuildSelect)) window.view.CreateToggleToggle->Set(true);
            else Tween::After(0.4f, [&window] { window.ShowGuide(1); }).On(window);
        });
}

Node* GuildJoinCreateController::BackKeyButton() const {
    return view.FilterTransform->Active() ? &*view.FilterCloseButtonTransform : UIWindow::BackKeyButton();
}

void GuildJoinCreateController::PrivateAwake() {
    bool rewarded = WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_GuildFirstReward);
    view.JoinRewardCountText->SetText(fmt::format("+{}", GuildDefine::C_JoinGuildReward));
    Keep(view.JoinToggleToggle->Changed.Add([this, rewarded](bool on) {
        view.JoinTransform->SetActive(on);
        view.JoinRewardTransform->SetActive(on && !rewarded);
    }));
    Keep(view.CreateToggleToggle->Changed.Add([this](bool on) { view.CreateTransform->SetActive(on); }));
    view.JoinToggleToggle->Set(true);

    auto search = [this] {
        CQueryGuildList request;
        request.set_name(view.InputFieldInputField->Text());
        SearchGuildList(request);
    };
    view.SearchButtonButton->OnClick(search);
    Keep(view.InputFieldInputField->Submitted.Add(search));
    BindFilter();

    form = view.FormTransform->Add<GuildFormController>();
    GuildBaseInfo fresh;
    fresh.set_location(everywhere);
    fresh.mutable_badge()->set_bg_color(25);
    fresh.mutable_badge()->set_bg_icon(3);
    fresh.mutable_badge()->set_fr_color(32);
    fresh.mutable_badge()->set_fr_icon(6);
    form->Show(fresh);
    view.PriceIconImage->SetSprite("UICommon:icon_gem");
    view.PriceText->SetText(std::to_string(GuildDefine::C_CreateGuildConsume));
    view.CreateButtonButton->OnClick([this] { OnClickCreate(); });
}

// ---- The list of guilds

void GuildJoinCreateController::SetGuildList(std::vector<GuildBaseInfo> guilds) {
    guildList = std::make_shared<std::vector<GuildBaseInfo>>(std::move(guilds));
    view.NoGuildsTransform->SetActive(guildList->empty());
    LongList::Show<GuildJoinCellView>(*view.GuildListScrollRect, guildList->size(), [this](GuildJoinCellView& cell, int place) {
        const GuildBaseInfo& guild = (*guildList)[static_cast<size_t>(place)];
        cell.NameText->SetPlainText(guild.name());
        cell.NoteText->SetText(GuildModel::CountryName(guild.location()));
        cell.CountText->SetText(fmt::format("{}/{}", guild.member_count(), GuildDefine::C_MaxGuildMemberCount));
        cell.TierImage->SetSprite(GuildModel::Instance().LevelSprite(guild.level()));
        GuildHelper::Instance().SetBadgeIcon(*cell.BadgeTransform, guild.badge());
        cell.AddButtonButton->OnClick([this, gid = guild.gid()] { JoinGuild(gid); });
    }).ScrollTo(0);
}

void GuildJoinCreateController::SearchGuildList(const CQueryGuildList& request) {
    AskGuild(*this, request, [this](const SQueryGuildList& reply) { SetGuildList({reply.guild_list().begin(), reply.guild_list().end()}); });
}

void GuildJoinCreateController::BindFilter() {
    view.SearchParameterButtonButton->OnClick([this] { view.FilterTransform->SetActive(true); });
    view.FilterCloseButtonButton->OnClick([this] { view.FilterTransform->SetActive(false); });
    view.FromLessButton->OnClick([this] { SetBounds(std::max(least - 1, 1), most); });
    view.FromMoreButton->OnClick([this] { SetBounds(std::min(least + 1, most), most); });
    view.ToLessButton->OnClick([this] { SetBounds(least, std::max(most - 1, least)); });
    view.ToMoreButton->OnClick([this] { SetBounds(least, std::min(most + 1, GuildDefine::C_MaxGuildMemberCount)); });
    view.FilterCountryButtonButton->OnClick([this] {
        SelectNationController::Open(curLocation, OwnedBy(*this, [this](const std::string& code) { SetLocation(code); }));
    });
    view.FilterButtonButton->OnClick([this] { SearchByFilter(); });
    SetBounds(1, GuildDefine::C_MaxGuildMemberCount);
    SetLocation(everywhere);
}

void GuildJoinCreateController::SetBounds(int from, int to) {
    least = from;
    most = to;
    view.FromText->SetText(std::to_string(least));
    view.ToText->SetText(std::to_string(most));
    view.FromLessButton->SetInteractable(least > 1);
    view.FromMoreButton->SetInteractable(least < most);
    view.ToLessButton->SetInteractable(most > least);
    view.ToMoreButton->SetInteractable(most < GuildDefine::C_MaxGuildMemberCount);
}

void GuildJoinCreateController::SetLocation(const std::string& code) {
    curLocation = code;
    view.FilterCountryTextMesh->SetText(GuildModel::CountryName(code));
}

void GuildJoinCreateController::SearchByFilter() {
    CQueryGuildList request;
    request.set_location(curLocation);
    request.set_min_member_count(static_cast<uint32_t>(least));
    request.set_max_member_count(static_cast<uint32_t>(most));
    request.set_filter_available(view.CheckToggleToggle->On());
    request.set_smile(static_cast<uint32_t>(SmileModel::Instance().GetAllSmileNumber()));
    view.FilterTransform->SetActive(false);
    SearchGuildList(request);
}

// ---- Joining and founding

void GuildJoinCreateController::JoinGuild(uint64_t gid) {
    CApplyToJoinGuild request;
    request.set_gid(gid);
    AskGuild(*this, GuildHelper::Instance(), request, [](const SApplyToJoinGuild& reply) { GuildHelper::Instance().Welcome(reply.guild_info()); });
}

void GuildJoinCreateController::OnClickCreate() {
    const GuildBaseInfo* about = form->Read();
    if (!about) return;
    if (DiamondModel::Instance().DiamondNumber() >= GuildDefine::C_CreateGuildConsume) return GuildHelper::Instance().CreateGuild(*about);
    StoreUIModel::Instance().OpenStore(UIWindowType::PopupTip, StoreType::Purchase,
                                       {.placement = MonetizationIAPEventPlacement::PlacementLobbyShop});
}

void GuildJoinCreateController::ShowGuide(int part) {
    constexpr int last = 2;
    WorldGuideData guide{.step = GuideStepEnum::E_GuildSelect,
                         .subStep = part,
                         .target = Owner(),
                         .tutorialId = 6001 + part,
                         .isSave = part == last,
                         .fullClick = true,
                         .autoClickTime = 25,
                         .showArrow = false,
                         .radiusScale = 0};
    guide.callback = [this, part] {
        if (part < last) ShowGuide(part + 1);
    };
    WorldGuideManager::Instance().TryShowGuide(guide);
}
