// A gift bag on the shelf: gems, with the other rewards below them.
#pragma once

class Node;
struct ShopConfig;

class StoreGiftbagItemNewController {
public:
    static void Create(Node& parent, const ShopConfig& bag);
};
