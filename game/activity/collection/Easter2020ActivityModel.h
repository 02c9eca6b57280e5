// Easter eggs.
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class Easter2020ActivityModel : public CollectionModel<Easter2020ActivityModel> {
public:
    Easter2020ActivityModel();

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
};
