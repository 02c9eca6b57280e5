// Shows its badge while the key has a red dot: <use piece="UI/Common/Badge"><RedPointController key="mailbox"/></use>
#pragma once

#include "engine/core/Component.h"

class RedPointController : public Component {
public:
    ColumnList Columns() const override;
    void SetData(const std::string& key);

private:
    void Created() override { SetData(key); }

    std::string key;
    Subscription changes;
};
