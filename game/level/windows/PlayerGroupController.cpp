#include "game/level/windows/PlayerGroupController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/core/TimeUtils.h"
#include "game/economy/RewardUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/save/StorageCook.h"
#include "game/social/guild/GuildHelper.h"
#include "game/social/guild/GuildModel.h"
#include "game/ui/widgets/FScrollPage.h"
#include "game/ui/windows/NoticeController.h"
#include "views/HelperAddPageView.h"

static constexpr const char *own = "0", *ask = "-1";                 // the ids of the first and the last page
static constexpr Vec2 pageSize{200, 290};

static StorageGuild& Guild() { return PlayerSave().Guild; }

// Seconds until the player may ask for help again.
static int64_t CoolDown() {
    return GuildHelper::Instance().GetAssistantEndTime(Guild().LastRequestHelpTime / 1000) - GameDay::Now() / 1000;
}

void PlayerGroupController::Init(const LevelCollection& level) {
    if (!view.FindChildren(Owner(), false)) return;
    view.TipIconImage->SetSprite(CommonUtils::GetCurWorldCoinImage());
    view.LeftButtonButton->OnClick([this] { scrollPage->MoveItem(-1); });
    view.RightButtonButton->OnClick([this] { scrollPage->MoveItem(1); });
    scrollPage = view.transform->Add<FScrollPage>();
    scrollPage->Content = &*view.ContentTransform;
    scrollPage->ScrollSize = pageSize;
    scrollPage->Margin = {10, 0};
    onlyOwnHelper = level.IsMap99;
    for (Node* arrow : {&*view.LeftButtonTransform, &*view.RightButtonTransform}) arrow->SetActive(!onlyOwnHelper);
    Refresh({});
    if (onlyOwnHelper) return;
    Tween::Every(1, [this] { RefreshAskButton(); }).On(*this);       // the wait may end while the window is open
    GuildAssistantModel::Instance().GetInfo(*this, [this](const std::vector<GuildHelperInfo>& helpers) { Refresh(helpers); }, true);
}

void PlayerGroupController::Refresh(const std::vector<GuildHelperInfo>& helpers) {
    for (Page& page : pages) page.node->Destroy();
    pages.clear();
    members = static_cast<int>(helpers.size());
    AddPage({.hid = own}, "Character/assistant");
    for (const GuildHelperInfo& helper : helpers) AddPage(helper, nullptr);
    if (!onlyOwnHelper && GuildModel::Instance().MayBeMember()) AddPage({.hid = ask}, "UI/Common/HelperAddPage");

    int most = std::max(members, GuildAssistantModel::Instance().MaxCount());   // the last request may bring a few more
    view.AssistantsTransform->SetActive(!onlyOwnHelper);
    view.CountText->SetText(fmt::format("{}/{}", members, most));
    std::vector<Node*> nodes;
    for (Page& page : pages) nodes.push_back(&*page.node);
    scrollPage->Init(0, nodes, [this](int index) { Show(index); });
    Show(0);
}

void PlayerGroupController::AddPage(GuildHelperInfo helper, const char* templatePath) {
    Node& page = view.ContentTransform->Make(helper.hid);
    page.SetSize(pageSize);
    const Vec2 ground{0, -pageSize.y / 2 + 10};
    if (helper.hid != ask) {
        Node& shadow = page.Make("Shadow");
        shadow.SetSize({140, 28});
        shadow.SetLocal(ground);
        shadow.Add<Image>().SetSprite("UICommon:shadow_round");
    }
    Node* made = templatePath ? Templates::Instance().Make(templatePath, &page) : nullptr;
    HelperAddPageView add;
    if (helper.hid == ask) {
        if (made && add.FindChildren(*made)) {
            add.AddButtonButton->OnClick([this] { OnBtnAdd(); });
            add.TipIconImage->SetSprite(CommonUtils::GetCurWorldCoinImage());
            askButton = *add.AddButtonImage;
            RefreshAskButton();
        }
    } else if (made) {
        made->SetLocal(ground);
    }
    Node& feet = page.Make("Feet");
    feet.SetLocal(ground);
    pages.push_back({std::move(helper), page, feet});
}

void PlayerGroupController::Show(int index) {
    if (index < 0 || index >= static_cast<int>(pages.size())) return;
    constexpr int reach = 2;
    for (int i = 0; i < static_cast<int>(pages.size()); ++i) {
        Page& page = pages[static_cast<size_t>(i)];
        bool near = std::abs(i - index) <= reach;
        if (page.helper.dress.empty() || page.figure == near) continue;
        page.figure = near;
        if (near) GuildHelper::Instance().SetRole(*page.feet, page.helper.dress);
        else GuildHelper::Instance().ReleaseRole(*page.feet);
    }
    const GuildHelperInfo& shown = pages[static_cast<size_t>(index)].helper;
    current = shown.hid;
    bool member = current != own && current != ask;
    if (member) view.NameText->SetPlainText(shown.name);
    else view.NameText->SetText(current == own ? Text("UI_GameStart_Helper") : "");
    view.TipTransform->SetActive(member);
    view.LeftButtonButton->SetInteractable(index > 0);
    view.RightButtonButton->SetInteractable(index + 1 < static_cast<int>(pages.size()));
}

// ---- Asking for more helpers

bool PlayerGroupController::CanAsk() const { return CoolDown() <= 0 && members < GuildAssistantModel::Instance().MaxCount(); }

void PlayerGroupController::RefreshAskButton() {
    if (askButton) askButton->SetSprite(CanAsk() ? "UICommon:button_green" : "UICommon:button_grey");
}

void PlayerGroupController::OnBtnAdd() {
    if (CanAsk()) return GuildHelper::Instance().EnterGuild(0, true);
    int64_t wait = CoolDown();
    NoticeController::Open(*this, {.DescString = wait > 0 ? Text("&key.UI_GameStart_CoolDown", CommonUtils::FormatTime(wait, "HH:mm:ss"))
                                                          : Text("&key.UI_GameStart_AtMaxAssistant")});
}
