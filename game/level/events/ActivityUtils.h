// Where levels and activities meet: levels that belong to an activity, and what activities do in ordinary levels. For how to take part
// see ActivityModelInterface.h.
#pragma once

#include <functional>
#include <string>
#include <vector>

class ActivityLevelInterface;
class Customer;
class LevelCollection;
class LevelPartInterface;
class LevelResult;
class Node;
enum class BoostTypeEnum;
enum class EActivityType;
struct CopyConfig;
struct LevelPrize;

namespace ActivityUtils {

// -- Levels that belong to an activity
ActivityLevelInterface& LevelsOf(EActivityType type = {});    // the ordinary ones if it has none, or there is no activity
ActivityLevelInterface& LevelsOf(const LevelCollection& level);
// Starts a level of this activity from anywhere, with the chosen boosts. Returns false if there is no such level, or the player can't
// pay and has been told so.
bool PlayLevel(EActivityType type, int activityLevelId, std::vector<BoostTypeEnum> boosts = {});
// Restarts the level that was just lost, without leaving the kitchen. Returns false if the player can't pay and has been told so.
bool PlayAgain(LevelCollection& lost, std::vector<BoostTypeEnum> boosts);
void LeaveLevel(LevelCollection& level);                      // after its end: to the event's home, which offers the next if this was won
void GoHome(EActivityType type, bool recommendLevel);         // from anywhere to the event's home, or to the lobby if the event has ended
bool OpenHome(EActivityType type, bool recommendLevel);       // in the current scene; false if the event has ended

std::string LevelName(const LevelCollection& level);          // "Level 3", for ordinary levels, too

// -- What events bring to ordinary levels; for each of these see LevelPartInterface
std::vector<BoostTypeEnum> FreeBoosts();
bool IsFree(BoostTypeEnum boost);
bool IsFree(const LevelCollection& level, BoostTypeEnum boost);
int MoreGuests();
int MoreSeconds();
LevelPrize PrizeFor(const CopyConfig& level);                 // of the first activity that has a prize
void CreateSigns(const CopyConfig& level, const std::vector<Node*>& places);   // places that stay empty are hidden

// -- What takes part in a level
void PrepareActivity(LevelCollection& level);
std::vector<LevelPartInterface*> LevelParts(const LevelCollection& level);
void OnOrderFinished(LevelResult& result, Customer& customer);
void OnBoostsTaken(LevelCollection& level);
void OnLevelBegin(LevelCollection& level);
void SaveResult(LevelCollection& level);
// One window warns for all, see LevelPartInterface::WarnBeforeLeaving. OtherLosses is its line about what else is lost, or
// empty. It leaves out `asking`, about which the window has words of its own.
bool WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed);
bool WarnBeforeGivingUp(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& lose, bool failed);
std::string OtherLosses(const LevelCollection& level, const LevelPartInterface* asking, bool failed);
void ShowLosses(const LevelCollection& level);                // the same as a short tip, if no window has asked
void OnLevelLost(LevelCollection& level, bool left);
// Each activity that has a window there shows it, one after the other; then comes `next`.
void ShowBeforeVictory(LevelCollection& level, const std::function<void()>& next);
void ShowAfterVictory(LevelCollection& level, const std::function<void()>& next);
float SmileRatio(const LevelCollection& level);               // guests with at least this share of their patience leave a smile; 0: none
const char* VictoryMusic(const LevelCollection& level);       // null: the usual sound
std::string GetAvailableActivityType();                       // the one whose guests come to this level, by name; empty if there is none
bool IsActivityAvailableInGameState(EActivityType type);

// -- Guests in disguise, whose figure's name may contain the activity's
void OnInitAvatarAndOrder(const std::string& avatar);
// Calls `prepare` for each figure that this level's event brings, with its name, how many are needed, and its template's folder.
void PreloadAvatarClone(std::function<void(const std::string&, int, const std::string&)> prepare);
std::string GetAvatarSkin(const std::string& avatar);         // empty: the figure's usual skin
std::string GetOriginalAvatarName(const std::string& avatar);

}  // namespace ActivityUtils
