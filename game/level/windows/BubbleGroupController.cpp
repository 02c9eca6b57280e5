#include "game/level/windows/BubbleGroupController.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/config/LevelTables.h"
#include "game/config/LocalizationManager.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/BubbleCloseButtonController.h"

void BubbleGroupController::Show(Component& window, BoostBubbleView& bubble) {
    struct Row {
        Image& icon;
        Label &name, &text;
    };
    const Row rows[] = {{*bubble.Icon1Image, *bubble.Name1Text, *bubble.Describe1Text},
                        {*bubble.Icon2Image, *bubble.Name2Text, *bubble.Describe2Text},
                        {*bubble.Icon3Image, *bubble.Name3Text, *bubble.Describe3Text}};
    const std::vector<BoostModel> offers = LevelStartModel::Offers();
    for (size_t i = 0; i < std::min(std::size(rows), offers.size()); ++i) {
        const BoostConfig& boost = *offers[i].StaticData;
        rows[i].icon.SetSprite(boost.AtlasName + ":" + boost.Image);
        rows[i].name.SetText(LocalizationManager::Instance().GetLocalizedString(boost.Name));
        rows[i].text.SetText(LocalizationManager::Instance().GetLocalizedString(boost.Desc));
    }
    bubble.transform->SetActive(true);
    CommonUtils::TweenOpen(*bubble.transform);
    BubbleCloseButtonController::Open(window, [node = Ref<Node>(*bubble.transform)] { node->SetActive(false); }, 0, true);
}
