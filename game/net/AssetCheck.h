// A screen for those who look for faults: puts the installed bundles in place anew, downloads all others, opens every one of
// them and makes everything in it. It leads nowhere else; the program is ended after it.
#pragma once

#include "engine/core/Component.h"

class Button;
class Label;
class ScrollView;

class AssetCheck : public Component {
public:
    static void CheckStart();                    // takes the place of the scene that runs

    ColumnList Columns() const override;

    // A line of the log. One that refreshes takes the place of the line before, if that one did too: so progress is one line.
    void Log(const std::string& line, bool refreshEndLine = false);
    void Fail(const std::string& text);
    void Warning(const std::string& text);

private:
    void Started() override;

    Routine Check();
    Routine CheckInitPackage();
    Routine DownLoadAllAsset();
    Routine CheckAsset(std::vector<std::string> names);
    void CheckTemplate(const std::string& bundle, const std::string& name, std::string_view xml);

    Ref<ScrollView> scrollControl;
    Ref<Label> text;
    std::string logValue;
    size_t lastIndex = 0;                        // where the last line begins
    bool lastRefreshEndLine = false, fail = false;
    int coming = 0;                              // downloads that have not ended
};

// Opens it when the player has tapped two hidden buttons eight times each, and all that three times over. One tap too many, and
// only the next opening of their screen begins anew.
class EnterAssetCheck : public Component {
public:
    ColumnList Columns() const override;

private:
    void Created() override;
    void Count(int& taps);

    Ref<Button> left, right;
    int leftCnt = 0, rightCnt = 0, loopTime = 2;
    bool enter = false;
};
