// The albums of cards that events bring.
#pragma once

#include "engine/core/Manager.h"

class GalleryActivityModelManager : public Manager<GalleryActivityModelManager> {
public:
    void Init();
};
