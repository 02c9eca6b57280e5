#include "game/social/guild/form/SelectNationController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/InputField.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/MaskWord.h"
#include "game/ui/widgets/LongList.h"
#include "game/ui/windows/UIManager.h"
#include "views/SelectNationCellView.h"

WINDOW(SelectNationController, "Guild/SelectNation")

void SelectNationController::Open(const std::string& code, std::function<void(const std::string&)> taken) {
    UIManager::Instance().OpenWindow<SelectNationController>("Guild/SelectNation", UIWindowType::PopupTip, [&](SelectNationController& window) {
        window.selectCountry = code;
        window.callback = taken;
        window.Refresh("");
    });
}

void SelectNationController::PrivateAwake() {
    for (const CountryConfig& row : GameConfigManager::Instance().CountryConfigs)
        all.push_back({row.CountryCode, Text(row.Country)});
    Keep(view.InputFieldInputField->Changed.Add([this](const std::string& text) { Refresh(text); }));
    view.SearchButtonButton->OnClick([this] {
        if (callback) callback(selectCountry);
        Close();
    });
}

void SelectNationController::Refresh(const std::string& part) {
    showList.clear();
    for (const Nation& nation : all)
        if (MaskWord::Lowered(nation.name).find(MaskWord::Lowered(part)) != std::u32string::npos) showList.push_back(nation);
    LongList& list = LongList::Show<SelectNationCellView>(*view.SelectScrollViewScrollRect, showList.size(), [this](SelectNationCellView& cell, int place) {
        const Nation& nation = showList[static_cast<size_t>(place)];
        bool chosen = nation.code == selectCountry;
        cell.NameText->SetText(nation.name);
        cell.ChosenTransform->SetActive(chosen);
        cell.Image->SetSprite(chosen ? "UICommon:card_selected" : "UICommon:card");
        cell.Button->OnClick([this, code = nation.code] {
            selectCountry = code;
            LongList& shown = *view.SelectScrollViewScrollRect->Owner().Get<LongList>();
            shown.SetCount(shown.Count());
        });
    });
    list.ScrollTo(0);
}
