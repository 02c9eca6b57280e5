// The lobby's buttons of what runs for a time. A button stands there as long as its activity says so, with the next season as well;
// nobody needs to hide or remove it. It registers itself:
//
//     class FundButtonController : public ActivityButtonOf<FundButtonView> {
//     public:
//         static bool Shown() { return FundModel::Instance().IsShown(); }   // or how many of them, each with its Number
//
//     private:
//         void PrivateAwake() override { view.FundButtonButton->OnClick([] { FundController::Open(); }); }
//         void Refresh() override { view.TimeText->SetText(FundModel::Instance().GetStateLastTimeString()); }
//     };
//
//     ACTIVITY_BUTTON(FundButtonController, 11, "ActivityFund/FundButton")
#pragma once

#include "engine/core/Node.h"

#include <map>

class MainUIController;

class ActivityButton : public Component {
public:
    virtual bool Bind() { return true; }             // false: its template lacks something
    virtual void Refresh() {}                        // at once, and then each second
    virtual bool TryShowGuide() { return false; }    // a guide points at it, the first time
    size_t Number = 0;                               // among those of its kind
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
    virtual void PrivateAwake() {}                   // once; its view stands
    View view;
};

struct ActivityButtonEntry;

class ActivityButtonListController : public Component {
public:
    void ReloadFromData();                           // looks which are to be there, as it does each second by itself
    bool TryShowGuide();                             // of the first button that has one to show
    Ref<::MainUIController> MainUIController;        // whose list it is

private:
    struct Place {
        Ref<ActivityButton> button;
        bool failed = false;                         // it could not be made; that is said once
    };
    void Created() override;
    void Update();
    bool Make(const ActivityButtonEntry& entry, size_t number, Place& place);
    void Arrange();                                  // from above: seasons, what the lobby always has there, and offers

    std::map<std::pair<size_t, size_t>, Place> places;   // by the place of their kind among the registered ones, and their number
};

// ---- Which there are

enum class ActivityButtonSide { Right, Left };       // of the lobby

struct ActivityButtonEntry {
    ActivityButtonEntry(int order, std::string (*path)(), size_t (*count)(), ActivityButton& (*add)(Node&),
                        ActivityButtonSide side = ActivityButtonSide::Right);

    int order;                                       // among the others of its side, from above
    static constexpr int FirstOffer = 20;            // from here on they sell something
    static constexpr int FirstSale = 22;             // and these also stand in the scene of an event that has such a list
    std::string (*path)();                           // of its template, below "UI/"
    size_t (*count)();                               // how many are to be there
    ActivityButton& (*add)(Node&);
    ActivityButtonSide side;
};

// The path may be any expression. A further word, Left, puts the button to the other side.
#define ACTIVITY_BUTTON(Controller, order, path, ...)                                                                         \
    static const ActivityButtonEntry button##Controller(                                                                      \
        order, []() -> std::string { return path; }, []() -> size_t { return Controller::Shown(); },                          \
        [](Node& node) -> ActivityButton& { return node.Add<Controller>(); } __VA_OPT__(, ActivityButtonSide::__VA_ARGS__));
