// Slices of toast that float through the dining hall while a season runs, and pay a little when the player catches them.
//
// They appear in whichever restaurant the player sees, and hide during levels and while furniture is moved. How many come, and what they
// pay, is in the season's table "pumpkinelf".
#pragma once

#include "engine/core/Manager.h"

class PassSpotsView;

class PumpkinModel : public Manager<PumpkinModel> {
public:
    PumpkinModel();
    ~PumpkinModel() override;
    void Check();                                    // adds new ones when it is time

private:
    void Step() override;
    bool CanBeSeen() const;
    void Show();
    void Talk();
    void Catch(int serial);
    int RandomFreePlace() const;                     // a random free place; -1 if all are taken

    std::unique_ptr<PassSpotsView> spots;            // in the hall that was seen last
    double nextUpdate = 0, nextTalk = 0;
    int talking = -1;
};
