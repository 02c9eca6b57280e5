// What characters put on, and the shop for it.
#pragma once

#include "engine/core/Manager.h"

class Role;

class DressUIModel : public Manager<DressUIModel> {
public:
    void OpenShop();
    void SetPart(::Role& role, int type, int partId);         // takes off what does not go with it
    void SetSuit(::Role& role, int suitId);
    // The player owns it from now on and puts it on, and his head is drawn anew (RoleHeadChangeEvent).
    void AddPart(int partId);
    void AddSuit(int suitId);
    void Clear();                                           // the restaurant is left
};
