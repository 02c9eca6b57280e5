// On an image: what lies below it is seen only where the image covers. Its own picture is seen too, unless ShowGraphic is off. Clips
// may lie in clips. For things to look at: what is shown is one picture of all that, so Refresh it when something below has changed.
#pragma once

#include "engine/core/Component.h"

class Texture;

class FurnitureClip : public Component {
public:
    ColumnList Columns() const override;
    void Refresh();

    bool ShowGraphic = true;

private:
    void Started() override { Refresh(); }

    Ref<Texture> result;
};
