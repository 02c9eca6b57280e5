#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

// Runs viewgen, which is built beside the tests, on these templates, given by their paths below UI. Returns all headers that it wrote, one
// after the other, and the problems that it reported.
struct Generated {
    std::string views, problems;
    bool good;
};

Generated Generate(const std::map<std::string, std::string>& templates) {
    std::string pattern = (fs::temp_directory_path() / "viewgen-XXXXXX").string();
    fs::path folder = mkdtemp(pattern.data());
    for (const auto& [name, text] : templates) {
        fs::path file = folder / "Export/UI" / (name + ".xml");
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    fs::path program = fs::read_symlink("/proc/self/exe").parent_path() / "viewgen";
    std::string command = fmt::format("'{}' '{}' '{}' 2> '{}'", program.string(), folder.string(), (folder / "out").string(),
                                      (folder / "log").string());
    bool good = std::system(command.c_str()) == 0;
    auto read = [](const fs::path& path) {
        std::ifstream file(path);
        return std::string(std::istreambuf_iterator<char>(file), {});
    };
    Generated made{"", read(folder / "log"), good};
    std::vector<fs::path> headers;
    for (const auto& entry : fs::directory_iterator(folder / "out")) headers.push_back(entry.path());
    std::sort(headers.begin(), headers.end());
    for (const fs::path& header : headers) made.views += read(header);
    fs::remove_all(folder);
    return made;
}

TEST(ViewgenTest, MembersAreNamedLikeTheirNodes) {
    Generated made = Generate({{"Common/Bar", "<node name='Bar'><button name='Coin'/></node>"}, {"Common/Window", R"(<canvas name="Window"><node name="Root">
        <node name="__SelectAppearance"><button name="NextButton"/><node name="__RightUI"><button name="NextButton"/></node></node>
        <image name="**Egg1"><label name="__Count" term="a"/></image><image name="**Egg2"><label name="__Count" term="a"/></image>
        <label name="Plain"/><label name="Marked" bind="Title"/>
        <use piece="UI/Common/Bar" name="TopUI"><toggle name="Mine"/></use></node></canvas>)"}});
    ASSERT_TRUE(made.good) << made.problems;
    for (const char* member : {"Bound<::Button> NextButtonButton;", "Bound<::Button> NextButtonButton_4f25050e;", "::WindowEggView xxEgg2View;",
                               "Bound<::Label> CountTextMesh;", "Bound<::Label> TitleText;", "::BarView TopUIView;", "Bound<Node> RightUITransform;",
                               "Bound<::Toggle> MineToggle;"})
        EXPECT_THAT(made.views, testing::HasSubstr(member));
    EXPECT_THAT(made.views, testing::Not(testing::HasSubstr("Plain")));
}

TEST(ViewgenTest, VariantsExtendTheViewOfTheirBase) {
    Generated made = Generate({{"Easter/Egg", "<node name='Egg'><button name='Take'/><node name='__Egg1'/></node>"},
                               {"Xmas/Egg", "<use piece='UI/Easter/Egg'><rename node='__Egg' to='__Card'/><button name='Give'/></use>"},
                               {"Easter/Row", "<node name='Row'/>"},
                               {"Xmas/Row", "<node name='Row'/>"}});
    ASSERT_TRUE(made.good) << made.problems;
    for (const char* line : {"class EggView : public View", "class XmasEggView : public ::EggView", "class EasterRowView : public View",
                             "class XmasRowView : public View", "Bound<::Button> GiveButton;", "Bound<Node> Card1Transform;"})
        EXPECT_THAT(made.views, testing::HasSubstr(line));
    EXPECT_EQ(made.views.find("TakeButton;"), made.views.rfind("TakeButton;")) << "the variant inherits the member";
}

TEST(ViewgenTest, TemplatesThatDoNotFitTheirViewAreFaults) {
    const std::string window = "<node name='Window'><button name='A'/></node>";
    for (const auto& [templates, problem] : std::vector<std::pair<std::map<std::string, std::string>, std::string>>{
             {{{"A/Window", "<node name='Window'><button name='A'/>\n<button name='A'/></node>"}}, "Window.xml:2: there are two nodes A"},
             {{{"A/Window", window}, {"A/Window_IPAD", "<node name='Window'/>"}}, "Window_IPAD.xml:1: WindowView needs the node A"},
             {{{"A/Window", window}, {"A/Window_IPAD", "<use piece='UI/A/Window'><button name='B'/></use>"}},
              "Window_IPAD.xml:1: WindowView is made from a template without the node B"},
             {{{"A/Window", window}, {"A/Small", "<use piece='UI/A/Window'><remove node='A'/></use>"}}, "Small.xml:1: WindowView needs the node A"},
             {{{"A/Window", window}, {"A/Two", "<node name='Two'>\n<use piece='UI/A/Window'><remove node='A'/></use></node>"}},
              "Two.xml:2: WindowView needs the node A"}}) {
        Generated made = Generate(templates);
        EXPECT_FALSE(made.good);
        EXPECT_THAT(made.problems, testing::HasSubstr(problem));
    }
}

}  // namespace
