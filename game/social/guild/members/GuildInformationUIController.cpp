#include "game/social/guild/members/GuildInformationUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GuildConfigs.h"
#include "game/config/LocalizationManager.h"
#include "game/config/Text.h"
#include "game/core/Capped.h"
#include "game/core/GameDay.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCommon.h"
#include "game/services/GuildEvent.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildMainUIController.h"
#include "game/social/guild/GuildModel.h"
#include "game/social/guild/GuildRequest.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "proto/guild_api.pb.h"
#include "views/MemberListCellView.h"

using namespace Tessaly::Network::API::Protocol;

WINDOW(GuildInformationUIController, "Guild/GuildInformationUI")

void GuildInformationUIController::Open(std::shared_ptr<GuildInfo> guild) {
    UIManager::Instance().OpenWindow<GuildInformationUIController>(
        "Guild/GuildInformationUI", UIWindowType::PopupTip, [&](GuildInformationUIController& window) {
            window.guildInfo = guild;
            window.Refresh();
            window.BeginGuide();
        });
}

void GuildInformationUIController::PrivateAwake() { view.ExitButtonButton->OnClick([this] { OnClickLeave(); }); }

// ---- What is shown

void GuildInformationUIController::Refresh() {
    const std::shared_ptr<GuildInfo>& newest = GuildModel::Instance().GuildInfo();   // the window below may have loaded the guild again
    if (newest && newest->base_info().gid() == guildInfo->base_info().gid()) guildInfo = newest;
    const GuildBaseInfo& about = guildInfo->base_info();
    const GuildMemberInfo* own = GuildModel::Instance().FindMember(CurrentPlayerId());
    myJob = own ? own->base_info().type() : NORMAL;
    view.TitleTextText->SetPlainText(about.name());
    view.DescriptionText->SetPlainText(about.desc());
    view.TierImage->SetSprite(GuildModel::Instance().LevelSprite(about.level()));
    GuildHelper::Instance().SetBadgeIcon(*view.BadgeTransform, about.badge());
    view.LeagueView.FactText->SetText(Text(GuildModel::Instance().League(about.level()).LevelDec));
    view.TypeView.FactText->SetText(Text(about.join_type() == PUBLIC ? "UI_Guild_Public" : "UI_Guild_Private"));
    view.MemberView.FactText->SetText(std::to_string(about.member_count()));
    view.SmileView.FactText->SetText(Utils::FormatNumber(about.smile()));
    view.PointView.FactText->SetText(Utils::FormatNumber(about.contribution()));
    view.AddressView.FactText->SetText(GuildModel::CountryName(about.location()));

    memberInfos.clear();
    for (const GuildMemberInfo& member : guildInfo->members()) memberInfos.push_back(&member);
    std::ranges::stable_sort(memberInfos, std::greater(), [](const GuildMemberInfo* member) { return member->base_info().help(); });
    LongList::Show<MemberListCellView>(*view.MembersScrollRect, memberInfos.size(), [this](MemberListCellView& cell, int place) {
        ShowMember(cell, static_cast<size_t>(place));
    });
}

GuildInformationUIController::Powers GuildInformationUIController::PowersOf(int own, int other) {
    return {own == LEADER && other == NORMAL, own == LEADER && other == MANAGER, own > other && own <= LEADER};
}

void GuildInformationUIController::ShowMember(MemberListCellView& cell, size_t place) {
    const GuildMemberInfo& member = *memberInfos[place];
    const GuildMemberBaseInfo& about = member.base_info();
    uint64_t uid = about.uid();
    bool own = uid == CurrentPlayerId();
    cell.Image->SetSprite(own ? "UICommon:card_selected" : "UICommon:card");
    cell.RankText->SetText(std::to_string(place + 1));
    GuildHelper::Instance().SetHead(*cell.HeadGroupView.IconImage, member.dress());
    cell.NameText->SetPlainText(member.name());
    cell.NoteText->SetText(Text(fmt::format("UI_Guild_Post_{}", std::clamp<int>(about.type(), NORMAL, LEADER))));
    cell.HelpedText->SetText(std::to_string(about.help()));
    bool here = own || about.offline() == 0;
    cell.OnlineTransform->SetActive(here);
    cell.OfflineTransform->SetActive(!here);
    if (!here) cell.OfflineText->SetText(GetTimeString(GameDay::Now() / 1000 - CappedSeconds(about.offline())));

    Powers can = own ? Powers() : PowersOf(myJob, about.type());
    cell.ActionsTransform->SetActive(can.Any() && expandedMember == uid);
    cell.AppointButtonTransform->SetActive(can.appoint);
    cell.RemoveButtonTransform->SetActive(can.stepDown);
    cell.KickButtonTransform->SetActive(can.kick);
    cell.Button->SetEnabled(can.Any());
    cell.Button->OnClick([this, uid] {
        expandedMember = expandedMember == uid ? 0 : uid;
        Refresh();
    });
    cell.AppointButtonButton->OnClick([this, uid] { Ask("&key.UI_Guild_Dialog_Appointment", uid, [this, uid] { Appoint(uid, true); }); });
    cell.RemoveButtonButton->OnClick([this, uid] { Ask("&key.UI_Guild_Dialog_StepDown", uid, [this, uid] { Appoint(uid, false); }); });
    cell.KickButtonButton->OnClick([this, uid] { Ask("&key.UI_Guild_Dialog_Expelled", uid, [this, uid] { Kick(uid); }); });
}

// Rounded down. Each unit is used from two of it on; the least is a minute.
std::string GuildInformationUIController::GetTimeString(int64_t seconds) {
    static constexpr struct {
        const char* key;
        int64_t length;
    } units[] = {{"Months", 2'592'000}, {"Days", 86'400}, {"Hours", 3600}, {"Minutes", 60}};
    for (const auto& unit : units)
        if (int64_t count = seconds / unit.length; count >= 2) return Text(std::string("&key.UI_Guild_Txt_Offline") + unit.key, count);
    return Text("&key.UI_Guild_Txt_OfflineMinutes", 1);
}

// ---- What leaders do

void GuildInformationUIController::Ask(const char* question, uint64_t uid, std::function<void()> action) {
    const GuildMemberInfo* member = GuildModel::Instance().FindMember(uid);
    if (!member) return;
    expandedMember = 0;
    std::string words = Text(question, member->name());
    Refresh();
    NoticeController::Open(*this, {.DescString = words, .OKCallback = std::move(action), .HasCancelButton = true});
}

void GuildInformationUIController::Appoint(uint64_t uid, bool set) {
    CAppointGuildManager request;
    request.set_gid(guildInfo->base_info().gid());
    request.set_uid(uid);
    request.set_set(set);
    AskGuild(*this, request, [this, uid, set](const SAppointGuildManager&) {
        GuildHelper::Instance().SendBi(set ? GuildEventType::GuildMembersSetModerators : GuildEventType::GuildMembersDownModerators, uid);
        if (GuildMemberInfo* member = GuildModel::Instance().FindMember(uid)) member->mutable_base_info()->set_type(set ? MANAGER : NORMAL);
        Refresh();
    });
}

void GuildInformationUIController::Kick(uint64_t uid) {
    CKickGuildMember request;
    request.set_gid(guildInfo->base_info().gid());
    request.set_uid(uid);
    AskGuild(*this, request, [this, uid](const SKickGuildMember&) {
        GuildHelper::Instance().SendBi(GuildEventType::GuildMembersKickedOut, uid);
        if (const auto& newest = GuildModel::Instance().GuildInfo()) guildInfo = newest;   // new if somebody has joined or left
        auto& members = *guildInfo->mutable_members();
        auto gone = std::ranges::find_if(members, [uid](const GuildMemberInfo& member) { return member.base_info().uid() == uid; });
        if (gone != members.end()) members.erase(gone);
        guildInfo->mutable_base_info()->set_member_count(static_cast<uint32_t>(members.size()));
        Refresh();
        GuildMainUIController::Refresh();                    // its rows would point to the removed member
    });
}

void GuildInformationUIController::OnClickLeave() {
    auto leave = [this] {
        CLeaveGuild request;
        request.set_gid(guildInfo->base_info().gid());
        AskGuild(*this, GuildHelper::Instance(), request, [](const SLeaveGuild&) {
            GuildHelper::Instance().SendBi(GuildEventType::GuildMembersLeave);
            GuildModel::Instance().Leave();
            for (const char* path : {"Guild/GuildInformationUI", "Guild/GuildMainUI"})
                if (UIWindow* window = UIManager::Instance().GetUIWindow(path)) window->Close();
        });
    };
    NoticeController::Open(*this, {.DescString = Text(myJob == LEADER ? "UI_Guild_Error_216" : "UI_Guild_Error_215"),
                                   .OKCallback = leave,
                                   .HasCancelButton = true});
}

// ---- The guide for leaders

void GuildInformationUIController::BeginGuide() {
    if (myJob != NORMAL) Tween::After(0.25f, [this] { ShowGuide(1); }).On(*this);
}

void GuildInformationUIController::ShowGuide(int part) {
    int last = myJob == LEADER ? 3 : 2;
    auto* list = view.MembersTransform->Get<LongList>();
    Node* row = list ? list->CellOf(0) : nullptr;
    Node* targets[] = {row, row ? row->FindBelow("HelpGroup") : nullptr, &Owner()};
    if (!targets[part - 1]) return;
    WorldGuideData guide{.step = GuideStepEnum::E_GuildInfo,
                         .subStep = part,
                         .target = *targets[part - 1],
                         .tutorialId = 6015 + part,
                         .isSave = part == last,
                         .fullClick = true,
                         .autoClickTime = 25,
                         .showMask = part < 3,
                         .isOval = part < 3,
                         .showArrow = false};
    guide.callback = [this, part, last] {
        if (part < last) ShowGuide(part + 1);
    };
    WorldGuideManager::Instance().TryShowGuide(guide);
}
