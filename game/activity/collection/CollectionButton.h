// The lobby's button for a season, and the line that registers a kind of season with all its parts: SEASON(ThanksgivingActivityModel, 2).
// A kind may have a button of its own, derived from this one: SEASON_WITH_BUTTON.
#pragma once

#include "game/activity/collection/CollectionEvent.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/schedule/ActivityButton.h"
#include "views/CollectionButtonView.h"

class CollectionButton : public ActivityButtonOf<CollectionButtonView> {
protected:
    virtual CollectionEvent& Event() const = 0;
    virtual std::string TimeLeft() const;
    virtual bool HasReminder() const;                // a mark: something can be bought or claimed
    virtual void OnClick();
    bool TryShowGuide() override;
    void Refresh() override;

private:
    void PrivateAwake() override;
    std::string reportedSeason;                      // the season whose button was last reported to analytics
};

template <class T>
class CollectionButtonOf : public CollectionButton {
public:
    static bool Shown() { return T::Instance().IsShown(); }

protected:
    T& Event() const override { return T::Instance(); }
};

// If several seasons are open at once, guests in levels leave things for the one with the lowest `order`, whose button is the highest, too.
#define SEASON(Model, order)                         \
    using Model##Button = CollectionButtonOf<Model>; \
    SEASON_WITH_BUTTON(Model, order, Model##Button)

#define SEASON_WITH_BUTTON(Model, order, Button)                            \
    COLLECTION(Model, order)                                                \
    ACTIVITY_BUTTON(Button, 4 + order, "Collection/CollectionButton")       \
    CHECK_STEP(CheckSeasonPrize) { return Model::Instance().CheckPrize(); } \
    CHECK_STEP(CheckSeasonNotice) { return Model::Instance().IsActivityOpened() && Model::Instance().CheckNotice(); }
