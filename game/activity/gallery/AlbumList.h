// All albums, beside the goals: what a player has collected in the seasons so far.
#pragma once

#include "engine/core/Component.h"

class ScrollView;

class AlbumList : public Component {
public:
    static bool HasAny();                            // there is one to look into
    void Show(ScrollView& where);                    // and keeps it right from then on

private:
    void Fill();
    Ref<ScrollView> scroll;
};
