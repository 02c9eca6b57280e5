// The dot of a level on the world map, shown where the template of a restaurant's part has places for dots:
//     <node name="Levels"> <node at="-300 60"/> <node at="-220 75"/> ... </node>
#pragma once

#include "engine/core/Component.h"
#include "views/LevelDotView.h"

class KeyBoxController;
class LevelModel;
enum class GuideStepEnum;

class LevelController : public Component {
public:
    void Init(std::shared_ptr<LevelModel> level);
    void Refresh();
    void Onclick();                                         // as if the player had tapped it
    void OpenStart();                                       // whatever its state

    std::shared_ptr<LevelModel> TheLevelModel;

private:
    void Created() override;
    void OnEnabled() override;

    void HideBox();
    void ShowKeyBox();
    void ShowLocked();
    void ShowImage();
    void StartGuider();
    static Routine Guide(Ref<LevelController> dot, GuideStepEnum step);

    LevelDotView view;
    Ref<KeyBoxController> keyBoxCtr;
};
