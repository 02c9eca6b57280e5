// Events that tell tasks and achievements about a finished level (EventDispatcher).
#pragma once

#include <map>
#include <string>

struct LevelResultEvent {
    int LevelId = 0;
    bool IsSuccess = false;
    int CustomerLeaveCount = 0, CustomerAngryCount = 0;
    int FoodDropCount = 0, FoodBurnCount = 0;
    int RedHeartCount = 0, SmileCount = 0;
};

struct AddComboCoinEvent {
    int CoinValue = 0;
    bool IsSuccessful = false;
};

struct AddTipCoinEvent {
    int CoinValue = 0;
    bool IsSuccessful = false;
};

struct ServeCustomerEvent {
    int CustomerCount = 0;
    bool IsSuccessful = false;
};

struct GetComboEvent {
    std::map<int, int> ComboCountMap;            // by combo count: how often
    bool IsSuccessful = false;
};

struct DishSentEvent {
    std::map<std::string, int> FoodCountMap;     // by the food's name: how many
    bool IsSuccessful = false;
};

struct LikeReceivedEvent {
    int LikeCount = 0;                           // hearts, even if they aren't the level's goal
    bool IsSuccessful = false;
};

struct PassCheckPointEvent {
    int CheckPointPassStar = 0;
};
