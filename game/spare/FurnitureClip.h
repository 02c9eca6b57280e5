// Put on an image: the nodes below it are visible only where the image is opaque. The image is visible, too, unless ShowGraphic is
// off. Clips may be nested. Only for still content: it is rendered to a single picture, so call Refresh when something has changed.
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
