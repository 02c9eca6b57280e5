// Who helps in the level that is about to begin: the house's own helper, members of the player's guild, and a page to ask for more.
#pragma once

#include "engine/core/Component.h"
#include "game/social/guild/GuildAssistantModel.h"
#include "views/HelperPagesView.h"

#include <vector>

class FScrollPage;
class Image;
class LevelCollection;

class PlayerGroupController : public Component {
public:
    void Init(const LevelCollection& level);
    const std::string& mCurHelperID() const { return current; }     // as in LevelCollection::mHelperID, but "-1": the page to ask for more

private:
    struct Page {
        GuildHelperInfo helper;
        Ref<Node> node, feet;
        bool figure = false;                         // whether a member's figure exists; only made near the front page
    };
    void Refresh(const std::vector<GuildHelperInfo>& helpers);
    void AddPage(GuildHelperInfo helper, const char* templatePath);
    void Show(int index);
    bool CanAsk() const;
    void RefreshAskButton();
    void OnBtnAdd();

    HelperPagesView view;
    Ref<FScrollPage> scrollPage;
    std::vector<Page> pages;
    Ref<Image> askButton;                            // the button of the last page
    int members = 0;
    bool onlyOwnHelper = false;                      // the holiday kitchen only has the house's own helper
    std::string current = "0";
};
