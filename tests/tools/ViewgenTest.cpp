#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

// Runs the program beside the tests on the given templates; returns what it wrote and what it complained about.
struct Generated {
    std::string view, problems;
    bool good;
};

Generated Generate(const std::map<std::string, std::string>& templates) {
    std::string pattern = (fs::temp_directory_path() / "viewgen-XXXXXX").string();
    fs::path folder = mkdtemp(pattern.data());
    fs::create_directories(folder / "Export/UI/Common");
    for (const auto& [name, text] : templates) std::ofstream(folder / "Export/UI/Common" / (name + ".xml")) << text;
    fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "viewgen";
    std::string command = fmt::format("'{}' '{}' '{}' 2> '{}'", program.string(), folder.string(), (folder / "out").string(), (folder / "log").string());
    bool good = std::system(command.c_str()) == 0;
    auto read = [](const fs::path& path) {
        std::ifstream file(path);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    Generated made{read(folder / "out/WindowView.h"), read(folder / "log"), good};
    fs::remove_all(folder);
    return made;
}

TEST(ViewgenTest, MembersAreNamedLikeTheirNodes) {
    Generated made = Generate({{"Bar", "<node name='Bar'><button name='Coin'/></node>"}, {"Window", R"(<canvas name="Window"><node name="Root">
        <node name="__SelectAppearance"><button name="NextButton"/><node name="__RightUI"><button name="NextButton"/></node></node>
        <image name="**Egg1"><label name="__Count" term="a"/></image><image name="**Egg2"><label name="__Count" term="a"/></image>
        <label name="Plain"/><label name="Marked" bind="Title"/><use piece="UI/Common/Bar" name="TopUI"/></node></canvas>)"}});
    ASSERT_TRUE(made.good) << made.problems;
    for (const char* member : {"::Button* NextButtonButton = nullptr;", "::Button* NextButtonButton_4f25050e = nullptr;", "::WindowEggView xxEgg2View;",
                               "::Label* CountTextMesh = nullptr;", "::Label* TitleText = nullptr;", "::BarView TopUIView;", "Node* RightUITransform = nullptr;"})
        EXPECT_THAT(made.view, testing::HasSubstr(member));
    EXPECT_THAT(made.view, testing::Not(testing::HasSubstr("Plain")));
}

TEST(ViewgenTest, DoubledAndMissingNodesStopTheBuild) {
    Generated twice = Generate({{"Window", "<node name='Window'><button name='A'/>\n<button name='A'/></node>"}});
    EXPECT_FALSE(twice.good);
    EXPECT_THAT(twice.problems, testing::HasSubstr("Window.xml:2: there are two nodes A"));
    Generated shapes = Generate({{"Window", "<node name='Window'><button name='A'/></node>"}, {"Window_IPAD", "<node name='Window'/>"}});
    EXPECT_FALSE(shapes.good);
    EXPECT_THAT(shapes.problems, testing::HasSubstr("Window_IPAD.xml:1: its bound nodes differ from those of UI/Common/Window"));
}

}  // namespace
