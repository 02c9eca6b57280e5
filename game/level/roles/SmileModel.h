// The smiles of satisfied guests, which each restaurant collects.
#pragma once

#include "engine/core/Manager.h"

class SmileModel : public Manager<SmileModel> {
public:
    int SmileNumber() const;                         // of the restaurant that the player is in
    int64_t GetAllSmileNumber() const;
    bool AddSmile(int count);
};
