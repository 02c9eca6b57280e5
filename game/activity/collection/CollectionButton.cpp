#include "game/activity/collection/CollectionButton.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/OpsEvent.h"

// Players who can't buy anything there yet are led there only until their first visit.
bool CollectionEvent::WantsVisit() const { return IsActivityOpened() && (!HasVisited() || GetCardCanBuy()); }
GuideStepEnum CollectionEvent::LessonStep() const { return GuideStepEnum::E_ThanksgivingActivityGuide; }
WorldGuideData CollectionEvent::BuyLesson() const { return {}; }

void CollectionButton::PrivateAwake() {
    view.transform->Get<Button>()->OnClick([this] { OnClick(); });
}

std::string CollectionButton::TimeLeft() const { return Event().TimeAtButton(); }
void CollectionButton::OnClick() { Event().Visit("lobby"); }

// Another season may have taken over the button.
void CollectionButton::Refresh() {
    if (reportedSeason != Event().ActivityId())
        Event().Report(OpsEventAction::ShowIcon, Event().Kind().EventType != OpsEventType::Halloween, "lobby");
    reportedSeason = Event().ActivityId();
    Event().OnButtonShown();
    view.transform->Find("Icon")->Get<Image>()->SetSprite(Event().TokenSprite(false));
    view.TimeText->SetText(TimeLeft());
    view.ReminderTransform->SetActive(Event().HasReminder());
}

bool CollectionButton::TryShowGuide() {
    if (!Event().WantsVisit()) return false;
    WorldGuideData guide{.step = Event().LessonStep(),
                         .subStep = 1,
                         .target = view.transform,
                         .tutorialId = Event().LessonId(0),
                         .isSave = false,
                         .hasCircle = true};
    guide.callback = [this] { OnClick(); };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}
