// The small windows around the pass.
#pragma once

class Figure;
class Node;

namespace BattlePassWindows {

// -- For money
void OfferTicket();                                  // unless the player has it, or the season is over
void ShowTicketTip(const Node& at);                  // a button beside a golden present that is locked
void OfferCoins();

// -- Explanations
void Explain();                                      // how the pass works
void ShowPerks(bool oneByOne);                       // what the golden ticket improves; `oneByOne`, not used yet, leads to the pass
void ShowChest(int chest, const Node& at);           // what can be in it
void ShowGoldenChests(const Node& at);               // the same for the chests beyond the last level, in turn

void ShowLevelUp(int from, int to);                  // closes by itself
bool TryOpenLastActivityEndWindow();                 // for a season that ended while the player was away; not used yet
void ShowWinner(Figure& figure);                     // the player in the last level's outfit; hidden if it brings none

}  // namespace BattlePassWindows
