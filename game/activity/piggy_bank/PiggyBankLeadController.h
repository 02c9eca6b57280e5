// Pip, the assistant, talks about the piggy bank. A tap anywhere leads on.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/PiggyBankLeadView.h"

enum class PiggyBankLeadType { NewPiggyBank, EndWarning, EndActivity };

class PiggyBankLeadController : public WindowOf<PiggyBankLeadView> {
public:
    // `done` runs when Pip has said everything, or if the window can't open. `hasGift`: a new bank has its first gems.
    static void Open(PiggyBankLeadType page, Component& owner, std::function<void()> done = {}, bool hasGift = false);

private:
    void PrivateAwake() override;
    void Say(std::vector<std::string> texts);
    void Next();

    std::vector<std::string> remaining;              // what Pip still has to say
};
