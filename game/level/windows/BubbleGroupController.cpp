#include "game/level/windows/BubbleGroupController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/config/LevelTables.h"
#include "game/config/Text.h"
#include "game/level/windows/LevelStartModel.h"
#include "game/ui/UiUtils.h"

void BubbleGroupController::Show(BoostBubbleView& bubble, bool isActivityLevel) {
    struct Row {
        Image& icon;
        Label &name, &text;
    };
    const Row rows[] = {{*bubble.Icon1Image, *bubble.Name1Text, *bubble.Describe1Text},
                        {*bubble.Icon2Image, *bubble.Name2Text, *bubble.Describe2Text},
                        {*bubble.Icon3Image, *bubble.Name3Text, *bubble.Describe3Text},
                        {*bubble.Icon4Image, *bubble.Name4Text, *bubble.Describe4Text}};
    const std::vector<BoostModel> offers = LevelStartModel::Offers();
    if (isActivityLevel && !bubble.Row4Transform->Active()) {
        constexpr float row = 86;
        bubble.Row4Transform->SetActive(true);
        bubble.transform->SetSize(bubble.transform->Size() + Vec2{0, row});
    }
    for (size_t i = 0; i < std::min(std::size(rows), offers.size()); ++i) {
        const BoostConfig& boost = *offers[i].StaticData;
        rows[i].icon.SetSprite(boost.AtlasName + ":" + boost.Image);
        rows[i].name.SetText(Text(boost.Name));
        rows[i].text.SetText(Text(boost.Desc));
    }
    CommonUtils::ShowUntilTap(*bubble.transform);
}
