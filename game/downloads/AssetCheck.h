// A screen for developers who look for faults: restores the bundles that came with the game, then downloads all that the server has.
// It opens each one and instantiates the templates in it. There is no way back into the game: the program must be restarted.
#pragma once

#include "engine/core/Component.h"

class Button;
class Label;
class ScrollView;

class AssetCheck : public Component {
public:
    static void CheckStart();                    // replaces the current scene

    ColumnList Columns() const override;

    // Adds a line to the log. With `refreshEndLine` it replaces the last line, if that was added so, too: for progress in a single line.
    void Log(const std::string& line, bool refreshEndLine = false);
    void Fail(const std::string& text);
    void Warning(const std::string& text);

private:
    void Started() override;

    Routine Check();
    Routine CheckInitPackage();
    Routine DownLoadAllAsset();
    Routine CheckAsset(std::vector<std::string> names);
    using Action = std::function<void(size_t)>;
    Routine ForEach(const char* name, size_t count, Action action);   // one a frame; the log shows how far it is
    void CheckTemplate(const std::string& bundle, const std::string& name, std::string_view xml);

    Ref<ScrollView> scrollControl;
    Ref<Label> text;
    std::string logValue;
    size_t lastIndex = 0;                        // where the last line begins
    bool lastRefreshEndLine = false, fail = false;
    int unfinishedDownloads = 0;                 // if one fails, the check waits here for good
};

// Opens AssetCheck when the player has tapped two hidden buttons eight times each, three times over. After one tap too many, their screen
// must be opened again to start over.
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
