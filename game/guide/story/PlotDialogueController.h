// Two people talk: who speaks stands at the left or the right, and the line appears letter by letter. The first tap shows all of it,
// the next one goes on.
#pragma once

#include "game/config/StoryTables.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlotDialogueView.h"

class PlotDialogueController : public WindowOf<PlotDialogueView> {
public:
    static constexpr const char* Path = "Common/PlotDialogue";
    static PlotDialogueController* Open();           // the one that is open, or a new one; PlotManager drives it
    static void End();
    void Wait();                                     // nobody speaks yet
    void PlayDialogStory(const PlotDataConfig& part);

private:
    struct Side {
        std::string speaker;                         // whose figure stands there
        Ref<Node> figure;
    };
    Node* WayOut() const override { return &*view.BlackNextButtonTransform; }   // the back key goes on, and skips nothing
    void PrivateAwake() override;
    void Step() override;
    void OnCloseWindow(bool destroy) override;       // when somebody else closes it, the scene has not been told
    void PlayBars();                                 // the bars slide in
    void ShowSpeaker(Side& side, Node& root, Label& name);
    void OnMaskBtnClicked();

    PlotDataConfig part;
    Side left, right;
    float shown = 0;                                 // letters
    bool speaks = false;
};
