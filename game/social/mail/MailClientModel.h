// Letters that the game itself writes, of the table "clientmail". Those that were written and not yet received wait in the save.
#pragma once

namespace MailClientModel {

void Send(int mailId);
// Gives what the next one brings, and shows it. False when none waits. The others come with the next visits.
bool Trigger();

}  // namespace MailClientModel
