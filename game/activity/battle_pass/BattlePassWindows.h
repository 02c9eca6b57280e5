// The small windows around the pass.
#pragma once

class Figure;
class Node;

namespace BattlePassWindows {

// -- For money
void OfferTicket();                                  // unless he has it, or nobody could use it any more
void LeadToTicket(const Node& at);                   // a button beside a golden present that is locked
void OfferCoins();

// -- Explanations
void Explain();                                      // how the pass goes
void ShowPerks(bool oneByOne);                       // what the golden ticket makes stronger; one by one, unasked so far, they lead to the pass
void ShowChest(int chest, const Node& at);           // what can be in it
void ShowGoldenChests(const Node& at);               // of the chests beyond the last level, one after the other

void ShowLevelUp(int from, int to);                  // goes by itself
bool TryOpenLastActivityEndWindow();                 // of a season that has ended while he was away; nothing asks for it yet
void ShowWinner(Figure& figure);                     // the player in the last level's outfit; nobody when that brings none

}  // namespace BattlePassWindows
