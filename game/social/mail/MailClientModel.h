// Letters that the game itself writes, of the table "clientmail". Those that were written and not yet received wait in the save.
#pragma once

namespace MailClientModel {

void Send(int mailId);
// Gives what they bring, and shows them one after the other. False when none waits.
bool Trigger();

}  // namespace MailClientModel
