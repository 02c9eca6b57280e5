// Where a restaurant is downloaded and unlocked.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/NewRestaurantView.h"

class RestaurantModel;

class NewRestaurantController : public WindowOf<NewRestaurantView> {
public:
    static constexpr const char* Path = "Common/NewRestaurant";
    // `needGuide`: it comes by itself between two levels, and a guide points at its button. Null when the restaurant is not in
    // this world, or open already and here. `done` runs when the window has closed, or would have.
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

    std::shared_ptr<RestaurantModel> mRestaurantModel;
    std::vector<Subscription> listening;                    // to its download
    bool failed = false;                                    // the last one
};
