// What a season sells and gives, by the numbers in its tables: the photos of an album. A kind of season with other things derives from
// this class, which still knows the photos among its gifts.
#pragma once

#include <string>

class CollectionGoods {
public:
    virtual ~CollectionGoods() = default;
    virtual bool Has(int id) const;                  // this version of the game has it
    virtual bool IsMine(int id) const;
    virtual void Save(int id) const;                 // gives it to the player
    virtual bool IsOffered(int /*id*/) const { return true; }   // false: something else must be bought before it
    virtual std::string PictureOf(int id) const;     // empty when the game has none
    virtual std::string NameOf(int id) const;        // text key; likewise
};
