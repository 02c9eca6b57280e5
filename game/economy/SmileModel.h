// The smiles of satisfied guests, which each restaurant collects.
#pragma once

#include "engine/core/Manager.h"

class SmileModel : public Manager<SmileModel> {
public:
    int SmileNumber() const;                         // of the restaurant that the player is in
    void SetSmileNumber(int count);
    int64_t GetAllSmileNumber() const;

    // False, and no change, if `count` is below 1, or there is too little to pay it.
    bool AddSmile(int count);
    bool CostSmile(int count);
};
