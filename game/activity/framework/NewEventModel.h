// The announcements of new activities.
#pragma once

#include "engine/core/Manager.h"

class NewEventModel : public Manager<NewEventModel> {
public:
    void GetUpdateInfo();                // asks for them, unless that was done lately
};
