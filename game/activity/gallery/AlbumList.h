// The list of all albums, beside the achievements: what the player has collected in the seasons so far.
#pragma once

#include "engine/core/Component.h"

class ScrollView;

class AlbumList : public Component {
public:
    void Show(ScrollView& where);                    // and keeps it up to date

private:
    void Fill();
    Ref<ScrollView> scroll;
};
