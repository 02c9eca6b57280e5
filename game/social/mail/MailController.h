// One letter: what it says, and what came with it.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/MailView.h"

namespace Tessaly::Network::API::Protocol {
class Mail;
}

class MailController : public WindowOf<MailView> {
public:
    using Mail = Tessaly::Network::API::Protocol::Mail;

    static MailController* Open(const std::string& mailId, UIWindowType type);
    static bool Deliver();                                   // opens the letter that comes by itself; false if there is none, or no network
    static std::string TimeLeft(const Mail& mail);           // "2d 5h left", on its last day "05:30 left"; empty if it stays

private:
    void PrivateAwake() override;
    void Show(const std::string& id);
    void FitPaper();
    void ShowRewards(const Mail& mail);
    void ShowPicture(const Mail& mail);
    void OkButtonClick();

    std::string mailId;
    Subscription picture;                                    // being downloaded
};
