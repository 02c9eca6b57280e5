// The player's talk with the support.
#pragma once

#include "engine/core/Manager.h"

class ContactUsModel : public Manager<ContactUsModel> {
public:
    bool NeedRefreshMsgList = false;                         // there are new answers
};
