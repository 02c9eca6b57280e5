// Where a restaurant is downloaded and unlocked.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/NewRestaurantView.h"

class RestaurantModel;

class NewRestaurantController : public WindowOf<NewRestaurantView> {
public:
    static constexpr const char* Path = "Common/NewRestaurant";
    // `needGuide`: it opens by itself between two levels, and a guide points to its button. Null if the restaurant isn't in this world, or
    // is open and downloaded already. `done` is called when the window has closed, and also if it didn't open.
    static NewRestaurantController* Open(int mapId, bool needGuide, std::function<void()> done = {});

private:
    void PrivateAwake() override;
    bool SetData(int mapId);
    bool IsDone() const;                                    // there is nothing left to do here
    void ShowPictures();
    void Refresh();
    void ShowProgress(float rate);
    void Guide();
    void OnDownloadButton();
    void OnEnterButton();

    std::shared_ptr<RestaurantModel> restaurantModel;
    std::vector<Subscription> listening;                    // to the restaurant's download
    bool failed = false;                                    // the last download has failed
};
