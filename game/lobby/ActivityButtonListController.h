// The lobby's list of the buttons of events and offers. For how a button registers itself see game/schedule/ActivityButton.h.
#pragma once

#include "engine/core/Component.h"

#include <map>

class ActivityButton;
class MainUIController;
struct ActivityButtonEntry;

class ActivityButtonListController : public Component {
public:
    void ReloadFromData();                           // updates the buttons now, not only each second, and retries failed ones
    bool TryShowGuide();                             // asks the buttons in turn until one shows its guide
    Ref<::MainUIController> MainUIController;        // the lobby that the list belongs to; null in an event's scene

private:
    struct Place {
        Ref<ActivityButton> button;
        bool failed = false;                         // couldn't be made: not retried before ReloadFromData
    };
    void Created() override;
    void Update();
    bool Make(const ActivityButtonEntry& entry, size_t number, Place& place);
    void Arrange();                                  // top to bottom: seasons, the lobby's permanent buttons, offers

    std::map<std::pair<size_t, size_t>, Place> places;   // key: index of the registered entry, Number
};
