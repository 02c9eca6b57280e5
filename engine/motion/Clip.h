// A single movement without states, which by default starts when it is enabled. See ClipSet.h for how it is written.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Animations.h"
#include "engine/motion/ClipPlayer.h"

class Clip : public Component, public Animated {
public:
    ColumnList Columns() const override;

    void Play();                                     // from its start, and shows the first pose at once
    void Stop();                                     // everything goes back to where it was
    bool HasKeys() const { return set != nullptr; }
    bool Playing() const { return Running() && !player.Done(); }
    float Length() const { return set ? set->states.front().length : 0; }

protected:
    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override { Leave(); }

private:
    void Animate() override;

    std::string keys;                                // the JSON text, or the path of an asset with it
    bool automatic = true;                           // false: only Play starts it
    float speed = 1;
    std::shared_ptr<const ClipSet> set;
    ClipPlayer player;
};
