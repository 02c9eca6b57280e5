// The lobby's way to a season. One line for each kind:
//
//     using SnowButton = CollectionButtonOf<XmasSnowActivityModel>;
//     ACTIVITY_BUTTON(SnowButton, 6, "Collection/CollectionButton")
#pragma once

#include "game/activity/collection/CollectionEvent.h"
#include "game/activity/framework/ActivityButtonListController.h"
#include "views/CollectionButtonView.h"

class CollectionButton : public ActivityButtonOf<CollectionButtonView> {
protected:
    virtual CollectionEvent& Event() const = 0;

private:
    void PrivateAwake() override;
    void Refresh() override;
    bool TryShowGuide() override;
};

template <class T>
class CollectionButtonOf : public CollectionButton {
public:
    static bool Shown() { return T::Instance().IsShown(); }

private:
    CollectionEvent& Event() const override { return T::Instance(); }
};
