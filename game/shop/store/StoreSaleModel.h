// Diamonds at a special price.
#pragma once

#include "engine/core/Manager.h"

class StoreSaleModel : public Manager<StoreSaleModel> {
public:
    void Init();
    void RequestActivityInfosFromServer();
    bool HasGemSaleLive() const;
};

struct StoreSaleUpdateEvent {};
