#include "game/activity/collection/CollectionButton.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/OpsEvent.h"

void CollectionButton::PrivateAwake() {
    view.transform->Get<Button>()->OnClick([this] { OnClick(); });
}

std::string CollectionButton::TimeLeft() const { return Event().GetStateLastTimeString(); }
bool CollectionButton::HasReminder() const { return Event().GetCardCanBuy() || Event().HasPrize(); }
void CollectionButton::OnClick() { Event().Visit("lobby"); }

// Another season may have taken over the button.
void CollectionButton::Refresh() {
    if (reportedSeason != Event().ActivityId())
        Event().Report(OpsEventAction::ShowIcon, Event().Kind().EventType != OpsEventType::Halloween, "lobby");
    reportedSeason = Event().ActivityId();
    view.transform->Find("Icon")->Get<Image>()->SetSprite(Event().TokenSprite(false));
    view.TimeText->SetText(TimeLeft());
    view.ReminderTransform->SetActive(HasReminder());
}

// Without a ButtonLesson, players who can't buy anything there yet are led there only until their first visit.
bool CollectionButton::TryShowGuide() {
    const CollectionKind& kind = Event().Kind();
    const bool own = kind.ButtonLesson != GuideStepEnum::None;
    const bool wanted = own || (kind.Lesson != GuideStepEnum::None && (!Event().HasVisited() || Event().GetCardCanBuy()));
    if (!wanted || !Event().IsActivityOpened()) return false;
    WorldGuideData guide{.step = own ? kind.ButtonLesson : kind.Lesson,
                         .subStep = 1,
                         .target = view.transform,
                         .tutorialId = kind.LessonId,
                         .isSave = own,
                         .hasCircle = true};
    guide.callback = [this] { OnClick(); };
    return WorldGuideManager::Instance().TryShowGuide(guide);
}
