// A window of an activity; it closes when the activity ends.
//
//     class FundMainUIController : public UIActivityWindow<FundModel, FundMainUIView> {
#pragma once

#include "game/schedule/ActivityEntityBaseModel.h"
#include "game/schedule/ActivityModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIWindow.h"

template <class TActivity, class View>
class UIActivityWindow : public WindowOf<View> {
protected:
    static TActivity& activity() { return TActivity::Instance(); }
    virtual bool StaysOpen() const { return activity().IsShown(); }

    void Created() override {
        this->Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) {
            if (!StaysOpen()) this->Close();
        }));
    }
};
