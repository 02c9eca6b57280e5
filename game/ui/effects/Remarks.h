// Who is tapped says the next of his remarks, in his child "Bubble": <button name="Cow"><Remarks terms="cow_1&cow_2"/> ... </button>
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class Remarks : public Component {
public:
    ColumnList Columns() const override;
    std::string terms;                                      // of texts, with "&" between them

private:
    void Started() override;
    void Say();

    size_t next = 0;
    Tween silence;
};
