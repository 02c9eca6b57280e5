// A bag on the shelf: gems, and more below them.
#pragma once

class Node;
struct ShopConfig;

class StoreGiftbagItemNewController {
public:
    static void Create(Node& parent, const ShopConfig& bag);
};
