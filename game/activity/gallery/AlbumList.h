// All albums, beside the goals: what a player has collected in the seasons so far.
#pragma once

#include "engine/core/Component.h"

class ScrollView;

class AlbumList : public Component {
public:
    void Show(ScrollView& where);                    // and keeps it right from then on

private:
    void Fill();
    Ref<ScrollView> scroll;
};
