// A figure that says its next remark when tapped, in its child "Bubble": <button name="Cow"><Remarks terms="cow_1&cow_2"/> ... </button>
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class Remarks : public Component {
public:
    ColumnList Columns() const override;
    std::string terms;                                      // keys of the texts, with "&" between them

private:
    void Started() override;
    void Say();

    size_t next = 0;
    Tween hideTimer;
};
