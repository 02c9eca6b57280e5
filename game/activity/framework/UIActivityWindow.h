// A window of an activity, and parts of it in other windows: neither outlasts it.
//
//     class FundMainUIController : public UIActivityWindow<FundModel, FundMainUIView> {
#pragma once

#include "engine/ui/Template.h"
#include "game/activity/framework/ActivityEntityBaseModel.h"
#include "game/activity/framework/ActivityModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIWindow.h"

// What an activity does elsewhere, while it does: a button, a badge, a tip. Null when it does not run, or has no such template.
template <class TActivity>
Node* MakeActivityPart(const std::string& name, Node& parent, bool ignoreRewardState = false) {
    TActivity& activity = TActivity::Instance();
    activity.UpdateState();
    using enum ActivityEntity::State;
    bool runs = activity.state() == Running || (ignoreRewardState && activity.state() == Reward);
    return runs ? Templates::Instance().Make("UI/" + activity.resPath() + "/" + name, &parent) : nullptr;
}

template <class TActivity, class View>
class UIActivityWindow : public WindowOf<View> {
protected:
    static TActivity& activity() { return TActivity::Instance(); }
    virtual bool Lasts() const { return activity().IsShown(); }

    void Created() override {
        this->Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) {
            if (!Lasts()) this->Close();
        }));
    }
};
