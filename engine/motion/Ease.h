// How a change is spread over its time.
#pragma once

enum class Ease {
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InSine, OutSine, InOutSine,
    InBack, OutBack, InOutBack,   // these go a little beyond the end (or the start)
};

// The part of the change that is done after `part` of the time: 0 at 0, 1 at 1.
float Eased(Ease ease, float part);
