// The lobby's buttons for activities and offers that run for a limited time. A button is there as long as its Shown() says so, also in
// the next season; nobody needs to hide or remove it. It registers itself:
//
//     class FundButtonController : public ActivityButtonOf<FundButtonView> {
//     public:
//         static bool Shown() { return FundModel::Instance().IsShown(); }   // or the number of buttons to show, each with its own Number
//
//     private:
//         void PrivateAwake() override { view.Button->OnClick([] { FundController::Open(); }); }
//         void Refresh() override { view.TimeText->SetText(FundModel::Instance().GetStateLastTimeString()); }
//     };
//
//     ACTIVITY_BUTTON(FundButtonController, 11, "ActivityFund/FundButton")
#pragma once

#include "engine/core/Node.h"

#include <string>
#include <vector>

class ActivityButton : public Component {
public:
    virtual bool Bind() { return true; }             // false if its template lacks a node
    virtual void Refresh() {}                        // called once it is made, then at least each second
    virtual bool TryShowGuide() { return false; }    // points a guide at the button, the first time
    size_t Number = 0;                               // index among the buttons of its kind
};

template <class View>
class ActivityButtonOf : public ActivityButton {
public:
    bool Bind() override {
        if (!view.FindChildren(Owner())) return false;
        PrivateAwake();
        return true;
    }

protected:
    virtual void PrivateAwake() {}                   // called once, when `view` is ready
    View view;
};

// ---- Registration

enum class ActivityButtonSide { Right, Left };       // of the lobby

struct ActivityButtonEntry {
    ActivityButtonEntry(int order, std::string (*path)(), size_t (*count)(), ActivityButton& (*add)(Node&),
                        ActivityButtonSide side = ActivityButtonSide::Right);

    static const std::vector<ActivityButtonEntry>& All();   // in their order

    int order;                                       // lower ones are further up
    static constexpr int FirstOffer = 20;            // from here on, buttons are offers, at the bottom
    static constexpr int FirstSale = 22;             // from here on, buttons also show in event scenes that have a list
    std::string (*path)();                           // of the button's template, below "UI/"
    size_t (*count)();                               // how many buttons to show now
    ActivityButton& (*add)(Node&);
    ActivityButtonSide side;
};

// `path` may be any expression. A further argument, Left, puts the button on the lobby's left side.
#define ACTIVITY_BUTTON(Controller, order, path, ...)                                                                         \
    static const ActivityButtonEntry button##Controller(                                                                      \
        order, []() -> std::string { return path; }, []() -> size_t { return Controller::Shown(); },                          \
        [](Node& node) -> ActivityButton& { return node.Add<Controller>(); } __VA_OPT__(, ActivityButtonSide::__VA_ARGS__));
