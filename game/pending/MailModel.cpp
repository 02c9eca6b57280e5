/*
 * Reports an empty mailbox with no unread system mails.
 */
#include "game/social/MailModel.h"

bool MailModel::HasMails() const { return false; }

bool MailModel::CheckIsHaveNoReadSystemMails() { return false; }
