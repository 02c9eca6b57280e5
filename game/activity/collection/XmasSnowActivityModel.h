// The snow days of the winter feast: in the last of them, everything that guests leave counts double.
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class XmasSnowActivityModel : public CollectionModel<XmasSnowActivityModel> {
public:
    XmasSnowActivityModel();
    const char* TokenSound() const override { return "sfx_snow_get"; }
    const char* PhotoSound() const override { return "sfx_snow_use"; }
    const char* VictoryMusic() const override { return "Audios/BGM/christmas/christmaswin"; }
    void Visit(const std::string& source) override;
    void OpenNotice(bool isAuto) override;
    bool CanVisitFromAlbum() const override;
    void AfterLastGift(int photo) override;
    GuideStepEnum LessonStep() const override;
    int LessonId(int number) const override { return 40001 + number; }

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    void OnAllClaimed() override;
};
