#include "game/lobby/ChooseLanguageController.h"

#include "engine/core/Ascii.h"
#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/LocalizationManager.h"
#include "game/lobby/LanguageModel.h"
#include "game/scenes/EnterWorldParm.h"
#include "game/ui/widgets/LongList.h"
#include "game/world/ClientMgr.h"
#include "views/LanguageView.h"

WINDOW(ChooseLanguageController, "Common/ChooseLanguage")

void ChooseLanguageController::PrivateAwake() {
    selectLanguage = LowerCase(LanguageModel::Instance().GetLocale());
    view.OKtButtonButton->OnClick([this] { OnClickOk(); });
    ReloadUi();
}

void ChooseLanguageController::ReloadUi() {
    std::vector<Language> all = LanguageModel::Instance().GetCfg();
    std::erase_if(all, [](const Language& language) { return !language.IsEnabled; });
    size_t count = all.size();
    auto chosen = std::ranges::find(all, selectLanguage, &Language::LKey);
    auto place = static_cast<float>(chosen - all.begin());
    bool known = chosen != all.end(), first = !view.ListTransform->Get<LongList>();
    LongList& list = LongList::Show<LanguageView>(*view.ListScrollRect, count, [this, all = std::move(all)](LanguageView& row, int index) {
        const Language& language = all[static_cast<size_t>(index)];
        bool on = language.LKey == selectLanguage;
        row.NameText->SetText(language.DisStr);
        row.Image->SetSprite(on ? "UICommon:card_selected" : "UICommon:card");
        row.MarkTransform->SetActive(on);
        row.Button->OnClick([this, code = language.LKey] {
            selectLanguage = code;
            ReloadUi();
        });
    });
    if (known && first) list.ScrollTo(place + 0.5f, 0.5f);
}

void ChooseLanguageController::OnClickOk() {
    CloseWindowWithinUIMgr();
    if (!LocalizationManager::Instance().SetCurrentLocale(selectLanguage)) return;
    LanguageModel::Instance().SetLocale(selectLanguage);
    ClientMgr::Instance().BeforeEnterWorld({});
}
