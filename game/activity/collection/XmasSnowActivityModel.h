// The snow days of the winter feast: in the last of them, everything that guests leave counts double.
#pragma once

#include "game/activity/collection/CollectionEvent.h"

class XmasSnowActivityModel : public CollectionModel<XmasSnowActivityModel> {
public:
    XmasSnowActivityModel();
    const char* VictoryMusic() const override { return "Audios/BGM/christmas/christmaswin"; }
    void OpenNotice(bool isAuto) override;
    bool CanVisitFromAlbum() const override;

protected:
    CollectionRecord FindRecord(bool& isNew) const override;
    void OnAllClaimed() override;
};
