#include "game/guide/tutorial/GuideEvents.h"

#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/services/ZIRA.h"

#include <span>

using enum GuideStepEnum;
using enum GameEventType;

namespace {

constexpr int any = -1;

struct Row {
    GuideStepEnum step;
    int subStep;
    GameEventType event;
};

constexpr Row shown[] = {{E_Lost1101, 1, GameEventPopFailUpgradeTutorial},
                         {E_Lost1101, 2, GameEventPopKeepUpgradeTips}};

constexpr Row done[] = {{E_BeginLv, 1, GameEventGuideGetKey},
                        {E_BeginLv, 2, GameEventGuideInviteAssistant},
                        {E_BeginLv, 3, GameEventGuideNewGame},
                        {E_Target1, any, GameEventGuideServeCustomersWin},
                        {E_Target2, any, GameEventGuideNeedGetEnoughCustomer},
                        {E_Target3, any, GameEventGuideNoFoodBeDiscarded},
                        {E_Target4, any, GameEventGuideBurnFood},
                        {E_Target5, any, GameEventGuideNoCustomersLeave},
                        {E_Target6, any, GameEventGuideNoCustomersBeAngry},
                        {E_Target7, any, GameEventGuideNeedGetEnoughHappyCustomers},
                        {E_UnlockWorld_1, any, GameEventGuideRestaurantsUnlock},
                        {E_UnlockWorld_2, any, GameEventGuideContinueProvide},
                        {E_UnlockWorld_3, any, GameEventGuideClickReturnRestaurant},
                        {E_UnlockFirstMap, any, GameEventGuideClickHereUnlockNewRestaurants},
                        {E_UnlockFirstMap_1, any, GameEventGuideEnterNewRestaurant},
                        {E_UnlockFirstMap_2, any, GameEventGuideLetMeStartGame},
                        {E_NewUpgradeDrink, 1, GameEventGuideUpgradeVoziver},
                        {E_NewUpgradeDrink, 2, GameEventGuideImproveMachine},
                        {E_NewUpgradeDrink, 3, GameEventGuideBeverageMachine},
                        {E_NewUpgradeDrink_1, 2, GameEventGuideReturnRestaurant1},
                        {E_NewUpgradeDrink_2, 1, GameEventGuideMakeLemon},
                        {E_NewUpgradeDrink_2, 2, GameEventGuideLookMachine},
                        {E_NewUpgradeTray, 1, GameEventGuideBuyNewVoziverw},
                        {E_NewUpgradeTray, 2, GameEventGuideClickHereBuyPallets},
                        {E_NewUpgradeTray_0, any, GameEventGuideReturnRestaurant2},
                        {E_NewUpgradeTray_2, 1, GameEventGuideTryNewTray},
                        {E_NewUpgradeTray_2, 2, GameEventGuideUsedTemporarily},
                        {E_NewUpgradeCooker, 2, GameEventGuideBuyThisVoziverw},
                        {E_NewUpgradeCooker_0, any, GameEventGuideWaitForPeriod},
                        {E_NewUpgradeCooker_1, 2, GameEventGuideSpeedUp},
                        {E_NewUpgradeCooker_2, 1, GameEventGuideOneMoreVoziverw},
                        {E_NewUpgradeCooker_2, 2, GameEventGuideGoBackRestaurant},
                        {E_NewUpgradeLevel7, any, GameEventGuideOopsDontHaveCoins},
                        {E_BoostStore, any, GameEventGuideValuePackages},
                        {E_DoubleProfit, any, GameEventGuideDoubleCoinClick},
                        {E_GuildStart, any, GameEventGuideJoinGuild},
                        {E_GuildSelect, 1, GameEventGuideAssistantsInGuild},
                        {E_GuildSelect, 2, GameEventGuideJoinOrCreateGuild},
                        {E_GuildChat, any, GameEventGuideChatHere},
                        {E_GuildHelp, any, GameEventGuideFindAnAssistant},
                        {E_GuildFirstReward, any, GameEventGuideJoinedGuildReward},
                        {E_GuildManager, 1, GameEventGuideInviteNewPlayers},
                        {E_GuildManager, 2, GameEventGuideGuildInvitationButton},
                        {E_GuildMember, 1, GameEventGuideGuildContribution},
                        {E_GuildMember, 2, GameEventGuideGuildInformation},
                        {E_GuildMember, 3, GameEventGuideTopGuilds},
                        {E_GuildInfo, 1, GameEventGuideManageGuild},
                        {E_GuildInfo, 2, GameEventGuideActiveGuildMembersPoints},
                        {E_GuildInfo, 3, GameEventGuideModeratorsManageGuild},
                        {E_GuildInviteNormal, any, GameEventGuideShowsActivePlayers},
                        {E_GuildFriendInvite, any, GameEventGuideFriendsNotJoined},
                        {E_GuildChooseInvite, any, GameEventGuideSelectInvite},
                        {E_GuildSendInvite, any, GameEventGuideSendInvitation},
                        {E_FriendInviteAskSend, 1, GameEventGuideInviteFriendDiamonds},
                        {E_FriendInviteAskSend, 3, GameEventGuideRequestStrength},
                        {E_FriendInviteAskSend, 5, GameEventGuideSendStrength},
                        {E_ReviveWithChance, any, GameEventGuideGetMoreOpportunities},
                        {E_ReviveChanceFree, any, GameEventGuideWillGiveFree2},
                        {E_ReviveWithTime, any, GameEventGuideUsingDiamondsCustomersAnd30S},
                        {E_ReviveWithTimeFree, any, GameEventGuideWillGiveFree1},
                        {E_Select_Appearance, any, GameEventGuideChooseAppearance},
                        {E_Select_Color, any, GameEventGuideChangeAppearance},
                        {E_Open_Dress, 1, GameEventGuideDressOurselvesUp},
                        {E_Open_Dress, 2, GameEventGuideLetsChangeApron},
                        {E_Open_Dress, 3, GameEventGuideClickHereChangeClos},
                        {E_Open_Dress, 4, GameEventGuideTryPersonalizedCombinations},
                        {E_Decorate_Flow, 1, GameEventGuideDressUpCustomers},
                        {E_Decorate_Flow, 2, GameEventGuideNiceFloor},
                        {E_Decorate_Flow, 3, GameEventGuideClickOnUseIt},
                        {E_Decorate_Flow, 5, GameEventGuideTasteGreat}};

void Report(std::span<const Row> rows, GuideStepEnum step, int subStep) {
    for (const Row& row : rows)
        if (row.step == step && (row.subStep == any || row.subStep == subStep)) ZIRA::Instance().SendGameEvent(row.event);
}

}  // namespace

void GuideEvents::ReportShown(GuideStepEnum step, int subStep) { Report(shown, step, subStep); }
void GuideEvents::ReportDone(GuideStepEnum step, int subStep) { Report(done, step, subStep); }
