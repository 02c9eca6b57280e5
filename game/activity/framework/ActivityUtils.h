// Where levels and activities meet: levels that belong to one, and what others do in ordinary levels. How an activity takes part
// tells ActivityModelInterface.h.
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

// -- Levels of their own
ActivityLevelInterface* LevelsOf(EActivityType type);         // null for an ordinary level, and when the game has no such event
ActivityLevelInterface* LevelsOf(const LevelCollection& level);
// The first one, the next one or the same again: from anywhere, with the boosts that were chosen. False when nothing follows, for
// there is no such level, or the player cannot pay and has been told so.
bool PlayLevel(EActivityType type, int activityLevelId, std::vector<BoostTypeEnum> boosts = {});
// The level that he has just lost, in the kitchen where he stands. False when he cannot pay and has been told so.
bool PlayAgain(LevelCollection& lost, std::vector<BoostTypeEnum> boosts);
void LeaveLevel(LevelCollection& level);                      // it is over: back to the event's home, which offers the next one after a won one
void GoHome(EActivityType type, bool recommendLevel);         // to the event from anywhere; or to the lobby, when it has ended
bool OpenHome(EActivityType type, bool recommendLevel);       // its window or scene here; false: it has ended

std::string LevelName(const LevelCollection& level);          // "Level 3", of ordinary ones too

// -- What events bring for ordinary levels. What each of these answers means tells LevelPartInterface.
std::vector<BoostTypeEnum> FreeBoosts();
bool IsFree(BoostTypeEnum boost);
bool IsFree(const LevelCollection& level, BoostTypeEnum boost);
int MoreGuests();
int MoreSeconds();
LevelPrize Promise(const CopyConfig& level);                  // the first one's
void CreateSigns(const CopyConfig& level, const std::vector<Node*>& places);   // those that stay empty are hidden

// -- What takes part in a level
void PrepareActivity(LevelCollection& level);
std::vector<LevelPartInterface*> LevelParts(const LevelCollection& level);
void OnOrderFinished(LevelResult& result, Customer& customer);
void OnBoostsTaken(LevelCollection& level);
void OnLevelBegin(LevelCollection& level);
void SaveResult(LevelCollection& level);
// One window asks for all of them: what LevelPartInterface::WarnBeforeLeaving says. AlsoLost is the line below its own words, or empty.
bool WarnBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool failed);
bool WarnBeforeGivingUp(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& lose, bool failed);
std::string AlsoLost(const LevelCollection& level, const LevelPartInterface* asking, bool failed);   // null: an event whose own level it is
void TellLost(const LevelCollection& level);                  // the same in passing, to who is not asked
void OnLevelLost(LevelCollection& level, bool left);
// All who have a window there, one after the other.
void ShowBeforeVictory(LevelCollection& level, const std::function<void()>& next);
void ShowAfterVictory(LevelCollection& level, const std::function<void()>& next);
float SmileRatio(const LevelCollection& level);               // guests with so much of their patience leave a smile; 0 = none do
const char* VictoryMusic(const LevelCollection& level);       // null: the common sound
std::string GetAvailableActivityType();                       // the name of the one whose guests come; empty = none
bool IsActivityAvailableInGameState(EActivityType type);

// -- Guests in disguise. A figure's name may have the activity's in it.
void OnInitAvatarAndOrder(const std::string& avatar);
// Calls `prepare` for the figures that this level's events bring: its name, how many, and where its template lies.
void PreloadAvatarClone(std::function<void(const std::string&, int, const std::string&)> prepare);
std::string GetAvatarSkin(const std::string& avatar);         // empty = as it is
std::string GetOriginalAvatarName(const std::string& avatar);

}  // namespace ActivityUtils
