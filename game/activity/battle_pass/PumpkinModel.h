// What a season lets float through the dining hall: slices of toast that pay a little to who catches them.
//
// They hang in the restaurant that the player sees, whichever it is, and hide while he cooks or moves furniture. How many come, and
// what they pay, says the season's table "pumpkinelf".
#pragma once

#include "engine/core/Manager.h"

class PassSpotsView;

class PumpkinModel : public Manager<PumpkinModel> {
public:
    PumpkinModel();
    ~PumpkinModel() override;
    void Check();                                    // new ones come when it is time

private:
    void Step() override;
    bool CanBeSeen() const;
    void Show();
    void Talk();
    void Catch(int serial);
    int Free() const;                                // a place where none floats; -1 when all are taken

    std::unique_ptr<PassSpotsView> spots;            // in the hall that was seen last
    double nextLook = 0, nextWord = 0;
    int talking = -1;
};
