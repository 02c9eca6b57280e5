// A dialogue between two people. The speaker stands on the left or the right, and the line appears letter by letter. The first tap
// shows the whole line, the next one continues.
#pragma once

#include "game/config/StoryTables.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlotDialogueView.h"

class PlotDialogueController : public WindowOf<PlotDialogueView> {
public:
    static constexpr const char* Path = "Common/PlotDialogue";
    static PlotDialogueController* Open();           // returns the open window or a new one; PlotManager controls it
    static void End();
    void Wait();                                     // shows nothing until the next line
    void PlayDialogStory(const PlotDataConfig& part);

private:
    struct Side {
        std::string speaker;                         // the person who stands on this side
        Ref<Node> figure;
    };
    Node* BackKeyButton() const override { return &*view.BlackNextButtonTransform; }   // the back key continues and doesn't skip the scene
    void PrivateAwake() override;
    void Step() override;
    void OnCloseWindow(bool destroy) override;       // if anything but PlotManager closes it, the scene counts as not seen
    void PopIn() override;
    void FadeOut();
    std::array<Node*, 5> Parts() const;              // all but the bars; hidden while somebody walks in
    static void Show(Node& node, bool visible);      // gradually
    void ShowSpeaker(Side& side, Node& root, Label& name);
    void OnMaskBtnClicked();

    PlotDataConfig part;
    Side left, right;
    float shown = 0;                                 // letters
    bool speaks = false;
};
