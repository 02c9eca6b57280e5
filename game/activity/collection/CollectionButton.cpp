#include "game/activity/collection/CollectionButton.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/OpsEvent.h"

void CollectionButton::PrivateAwake() {
    view.transform->Get<Button>()->OnClick([this] { OnClick(); });
    Event().Report(OpsEventAction::ShowIcon, true, "lobby");
}

std::string CollectionButton::TimeLeft() const { return Event().GetStateLastTimeString(); }
void CollectionButton::OnClick() { CollectionMainUIController::Open(Event(), "lobby"); }

// Another season may have come in its place.
void CollectionButton::Refresh() {
    Event().ButtonSeen();
    view.transform->Find("Icon")->Get<Image>()->SetSprite(Event().TokenSprite(false));
    view.TimeText->SetText(TimeLeft());
    view.ReminderTransform->SetActive(Event().GetCardCanBuy() || Event().HasPrize());
}

bool CollectionButton::TryShowGuide() {
    if (!Event().IsActivityOpened()) return false;
    WorldGuideData guide{.step = GuideStepEnum::E_ThanksgivingActivityGuide, .subStep = 1, .target = view.transform, .tutorialId = Event().Lesson(0), .isSave = false, .hasCircle = true};
    guide.callback = [this] { OnClick(); };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}
