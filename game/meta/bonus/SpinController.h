// The fortune wheel.
#pragma once

class SpinController {
public:
    static bool IsOpen();
};
