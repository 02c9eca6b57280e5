#include "game/spare/UITweenNumber.h"

#include "engine/ui/Label.h"
#include "game/core/Format.h"
#include "game/core/TextUtils.h"

int UITweenNumber::NumberOn(const Label& label) {
    const std::string& text = label.Text();
    return ParseNumber<int>(std::string_view(text).substr(0, text.find('/'))).value_or(0);
}

Tween UITweenNumber::Roll(Label& label, int to, float duration, std::string format) {
    auto& own = label.Owner().GetOrAdd<UITweenNumber>();
    own.rolling.Kill();
    auto show = [label = Ref<Label>(label), format = std::move(format)](int number) { label->SetText(Format(format, number)); };
    own.rolling = Tween::Value(NumberOn(label), to, duration, std::move(show)).On(label);
    return own.rolling;
}
