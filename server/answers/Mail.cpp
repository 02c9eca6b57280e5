#include "server/Answer.h"

#include "proto/mail.pb.h"

using namespace Tessaly::Network::API::Protocol;

ANSWER(ListMail) {
    for (const Mail& mail : visit.player->mails)
        if (mail.mail_status() == Mail::SENT) *reply.add_mails() = mail;
    return SUCCESS;
}

// The game pays out what the reply names. Who claims a second time has not got the first reply, and gets it again.
ANSWER(ClaimMail) {
    auto mail = std::ranges::find(visit.player->mails, request.mail_id(), &Mail::mail_id);
    if (mail == visit.player->mails.end()) return PARAMETER_ERROR;
    mail->set_mail_status(Mail::CLAIMED);
    reply.set_mail_id(mail->mail_id());
    return SUCCESS;
}
