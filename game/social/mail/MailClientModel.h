// Letters that the game itself sends, from the table "clientmail". Until they are delivered, they wait in the save.
#pragma once

namespace MailClientModel {

void Send(int mailId);
// Gives the rewards of all waiting letters, and shows them one after the other. Returns false if there are none.
bool Trigger();

}  // namespace MailClientModel
