/*
 * Shows a short list of texts one after another in a popup and closes when none is left. Open
 * picks the texts for the occasion and hands them to Say, which shows the first; each tap then
 * calls Next.
 */
#include "game/activity/piggy_bank/PiggyBankLeadController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/services/OpsEvent.h"
#include "game/ui/windows/UIManager.h"

WINDOW(PiggyBankLeadController, "PiggyBank/PiggyBankLead")

void PiggyBankLeadController::Open(PiggyBankLeadType page, Component& owner, std::function<void()> done, bool hasGift) {
    // Indexed by PiggyBankLeadType, so the rows must keep the order of its values.
    static const std::vector<std::string> texts[] = {{"UI_piggy_lead", "UI_piggybank_talk4"},
                                                     {"UI_piggybank_finishtalk2"},
                                                     {"UI_piggybank_finishtalk1"}};
    const std::string path = "PiggyBank/PiggyBankLead";
    // A copy, because the gift's text may be removed below and the static list has to stay whole.
    std::vector<std::string> said = texts[static_cast<size_t>(page)];
    if (page == PiggyBankLeadType::NewPiggyBank) {
        if (!hasGift) said.pop_back();
        PiggyBankActivityModel::Instance().Report(OpsEventAction::PopEventPromotion);
    }
    // `said` is a local captured by reference, so this callback must run before Open returns.
    UIManager::Instance().OpenWindow<PiggyBankLeadController>(path, UIWindowType::PopupTip, [&said, page](PiggyBankLeadController& window) {
        if (page != PiggyBankLeadType::NewPiggyBank) window.view.PigImage->SetSprite("PiggyBank/PiggyBank:pig_half");   // well fed
        window.Say(said);
    });
    if (done) UIManager::Instance().WhenClosed(path, owner, std::move(done));
}

void PiggyBankLeadController::PrivateAwake() {
    view.Button->OnClick([this] { Next(); });
}

void PiggyBankLeadController::Say(std::vector<std::string> texts) {
    remaining = std::move(texts);
    Next();
}

void PiggyBankLeadController::Next() {
    // With two texts, the first tap shows the second and the next tap closes the window.
    if (remaining.empty()) return Close();
    view.TalkTextMesh->SetTerm(remaining.front());
    remaining.erase(remaining.begin());
    view.Button->IgnoreClicks();                     // a double tap doesn't skip a text
}
