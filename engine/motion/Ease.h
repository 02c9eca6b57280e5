// How a change is spread over its time.
#pragma once

enum class Ease {
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InSine, OutSine, InOutSine,
    InBack, OutBack, InOutBack,   // these shoot over the end (or the start) a little
};

// From 0 at 0 to 1 at 1.
float Eased(Ease ease, float part);
