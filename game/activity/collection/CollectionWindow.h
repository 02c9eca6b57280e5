// The base of a season's windows: they come from its folder, and close when it ends.
#pragma once

#include "game/activity/collection/CollectionEvent.h"
#include "game/schedule/ActivityModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"

// The flag beside its tokens: how many times those from a level count.
template <class View>
void ShowTimes(const View& view, int times) {
    view.TimesTransform->SetActive(times > 1);
    view.DoubleText->SetText(fmt::format("x{}", times));
}

template <class View>
class CollectionWindow : public WindowOf<View> {
public:
    // Opens the window of this name in the season's folder. `show` runs at each opening.
    template <class T>
    static T* OpenFor(CollectionEvent& event, const char* window, const std::function<void(T&)>& show, UIWindowType type = UIWindowType::PopupTip) {
        return UIManager::Instance().OpenWindow<T>(event.WindowPath(window), type, [&](T& opened) {
            opened.event = &event;
            show(opened);
        });
    }

protected:
    virtual bool StaysOpen() const { return event->IsShown(); }
    void Created() override {
        this->Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) {
            if (!event || StaysOpen()) return;
            this->Close();
            if (!event->IsShown()) event->CheckPrizeInLobby();
        }));
    }

    CollectionEvent* event = nullptr;                // set before `show`
};
