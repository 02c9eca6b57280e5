// The harvest, and all seasons that are like it: Valentine's, spring, the picnic, and whichever comes next.
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class ThanksgivingActivityModel : public CollectionModel<ThanksgivingActivityModel> {
public:
    ThanksgivingActivityModel();
    void AfterLastGift(int photo) override;
    bool CanVisitFromAlbum() const override;         // Valentine's and the picnic

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
};
