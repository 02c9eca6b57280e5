// The player's talk with the support.
#pragma once

#include "engine/core/Manager.h"

class ContactUsModel : public Manager<ContactUsModel> {
public:
    bool NeedCheckContactUs = false;                         // he waits for one: the server is asked again and again
    bool NeedRefreshMsgList = false;                         // there are new answers
};
