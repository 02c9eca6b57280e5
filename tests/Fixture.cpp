#include "tests/Fixture.h"

#include "engine/core/Ascii.h"
#include "engine/core/Device.h"
#include "engine/data/Files.h"
#include "engine/data/Worker.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Template.h"

#include <filesystem>
#include <fstream>

static constexpr int64_t today = 1'767'225'600'000;   // 2026-01-01 00:00 UTC

struct Fixture::FilmRoll {
    std::filesystem::path folder;
    double time = 0, next = 0;                       // in seconds since the test began
    Batches last;

    void Step(float seconds) {
        time += seconds;
        if (time < next) return;
        next = time + 0.1;
        Worker::Instance().Finish();                 // so that nothing is missing that is still loading
        Batches now;
        Screen::Instance().Build(now);
        if (now == last) return;
        last = std::move(now);
        std::filesystem::create_directories(folder);
        std::ofstream(folder / fmt::format("{:07.2f}.jpg", time), std::ios::binary) << Screen::Instance().Picture().Jpeg(80);
    }
};

Fixture::Fixture() {
    std::string pattern = (std::filesystem::temp_directory_path() / "orlenta-XXXXXX").string();
    folder = mkdtemp(pattern.data());
    before = Log::SetListener([this](LogLevel level, std::string_view line) {
        if (level != LogLevel::Info) logged.emplace_back(line);
    });
    Restart();
    Clock::Instance().SetUtc(today);
    Random::Instance().Seed(1);
    if (const char* language = std::getenv("PICTURES_IN")) Device::Instance().language = language;
    if (const char* films = std::getenv("FILM")) {
        const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
        film = std::make_unique<FilmRoll>(std::filesystem::path(films) / test.test_suite_name() / test.name());
    }
}

Fixture::~Fixture() {
    Files::SetWatcher({});
    if (engine) {
        Scene::Instance().DestroyAll();
        EXPECT_EQ(Scene::Instance().NodeCount(), 0) << "nodes were left";
        EXPECT_EQ(Routines::Count(), 0) << "routines were left";
        engine.reset();
    }
    Log::SetListener(before);
    for (auto& matcher : expected) {
        auto found = std::find_if(logged.begin(), logged.end(), [&](const std::string& line) { return matcher.Matches(line); });
        std::ostringstream text;
        matcher.DescribeTo(&text);
        if (found == logged.end()) ADD_FAILURE() << "no log line " << text.str();
        else logged.erase(found);
    }
    for (const std::string& line : logged)
        if (std::ranges::none_of(allowed, [&](auto& matcher) { return matcher.Matches(line); })) ADD_FAILURE() << "logged: " << line;
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

void Fixture::Restart(const std::string& data, const std::string& content) {
    engine.reset();
    engine = std::make_unique<Engine>(EngineOptions{.window = false, .sound = false, .data = data.empty() ? folder : data, .content = content});
}

void Fixture::AllowLog(testing::Matcher<const std::string&> line) { allowed.push_back(std::move(line)); }
void Fixture::ExpectLog(testing::Matcher<const std::string&> line) { expected.push_back(std::move(line)); }

void Fixture::Frames(int count, float seconds) {
    while (count-- > 0) {
        Engine::Current().Frame(seconds);
        if (film) film->Step(seconds);
    }
}

void Fixture::Play(float seconds) { Frames(static_cast<int>(std::ceil(seconds * 60 - 1e-3f))); }

void Fixture::Until(const std::function<bool()>& reached, float limit) {
    for (int frame = 0; !reached(); ++frame) {
        if (frame > limit * 60) {
            ADD_FAILURE() << "did not happen within " << limit << " s";
            return;
        }
        Frames();
    }
}

Node& Fixture::FromXml(const std::string& xml, Node* parent) {
    Templates::Instance().Add("test", xml);
    return *Templates::Instance().Make("test", parent);
}

Node& Fixture::At(const std::string& path) {
    size_t end = path.find('/');
    Node* at = Scene::Instance().Find(path.substr(0, end));
    if (!at) throw std::runtime_error("there is no node " + path.substr(0, end));
    while (end != path.npos) {
        size_t from = end + 1;
        end = path.find('/', from);
        Node* child = at->Find(path.substr(from, end - from));
        if (!child) {
            std::string names;
            for (Node* each : at->Children()) names += " " + each->Name();
            throw std::runtime_error(fmt::format("there is no node {}: {} has{}", path, at->Path(), names.empty() ? " none" : names));
        }
        at = child;
    }
    return *at;
}

bool Fixture::IsRedrawn() {
    Batches before, now;
    Screen::Instance().Build(before);
    Play(0.5f);
    Screen::Instance().Build(now);
    return !(before == now);
}

static void Write(const std::string& file, const Pixels& pixels) {
    if (const char* folder = std::getenv("PICTURES")) {
        std::filesystem::create_directories(folder);
        std::ofstream(std::filesystem::path(folder) / file, std::ios::binary) << pixels.Png();
    }
}
void Fixture::Picture(const std::string& file) {
    if (!std::getenv("PICTURES")) return;
    Worker::Instance().Finish();   // so that nothing is missing that is still loading
    Write(file, Screen::Instance().Picture());
}
void Fixture::Picture(const std::string& file, Node& node, int width, int height) {
    if (std::getenv("PICTURES")) Write(file, Screen::Instance().Picture(node, width, height));
}

// Beside the pictures, labels.txt names the texts on them that are hard to read or do not fit.
static void ListBadLabels(const std::string& picture) {
    const char* folder = std::getenv("PICTURES");
    if (!folder) return;
    std::ofstream list(std::filesystem::path(folder) / "labels.txt", std::ios::app);
    for (Node* root : Scene::Instance().Roots())
        for (Label* label : root->GetAllBelow<Label>(false)) {
            if (label->Text().empty() || label->ShownFontSize() <= 0) continue;   // never drawn: its window is covered
            Node& node = label->Owner();
            float unit = (Screen::Instance().FromNode(node, {0, 0}) - Screen::Instance().FromNode(node, {0, 1})).Length();
            float size = label->ShownFontSize();
            Rect box = node.Rect(), text = label->Bounds();
            std::string what;
            if (size * unit < 19.5f) what += fmt::format(" small: {:.0f}", size * unit);
            if (size < label->FontSize() * 0.85f) what += fmt::format(" shrunk: {:.0f} of {:.0f}", size, label->FontSize());
            if (text.Size().x > box.Size().x + 2 * size || text.Size().y > box.Size().y + 2 * size) what += " larger than its place";
            if (!what.empty()) list << picture << " | " << node.Path() << " | " << OneLine(label->Text()) << " |" << what << "\n";
        }
}

void Fixture::Pictures(const std::string& name) {
    for (auto [ending, width] : {std::pair{"", 1334}, {"-tablet", 1000}, {"-long", 1625}}) {
        Screen::Instance().SetSize(width, 750);
        Frames(2);
        Picture(name + ending + ".png");
        ListBadLabels(name + ending);
    }
    Screen::Instance().SetSize(1334, 750);
    Frames(2);                                       // everything is back in its place
}

// Where to touch a node, and why the touch wouldn't reach it or something in it; empty if it would.
static std::pair<Vec2, std::string> Reach(Node& node) {
    Vec2 pixel = Screen::Instance().FromNode(node, node.Rect().Center());
    for (Node* at = &node; at; at = at->Parent())
        if (!at->Active()) return {pixel, (at == &node ? "it" : at->Path()) + " is not active"};
    std::vector<Screen::Hit> hits = Pointers::Instance().HitsAt(pixel);
    Node* front = hits.empty() ? nullptr : &hits.front().graphic->Owner();
    if (!front) return {pixel, "nothing takes taps there"};
    if (!front->IsBelow(node) && Pointers::HandlerAt(front, PointerKind::Down) != &node) return {pixel, front->Path() + " is in front"};
    return {pixel, ""};
}

bool Fixture::CanTap(Node& node) { return Reach(node).second.empty(); }
bool Fixture::CanTap(const std::string& path) {
    Node* node = Scene::Instance().Find(path.substr(0, path.find('/')));
    if (node && path.find('/') != path.npos) node = node->Find(path.substr(path.find('/') + 1));
    return node && CanTap(*node);
}

void Fixture::Tap(const std::string& path) { Tap(At(path)); }

void Fixture::Tap(Node& node) {
    Press(node);
    Frames(3);
    Release();
}

void Fixture::TapAt(Vec2 pixel, int frames) {
    Input::Instance().Add({Input::Action::Down, 0, pixel, {}});
    Frames(frames);
    Input::Instance().Add({Input::Action::Up, 0, pixel, {}});
    Frames();
}

void Fixture::Press(Node& node) {
    std::string obstacle;
    std::tie(finger, obstacle) = Reach(node);
    if (!obstacle.empty()) ADD_FAILURE() << node.Path() << " cannot be touched: " << obstacle;
    Input::Instance().Add({Input::Action::Down, 0, finger, {}});
    Frames();
}

void Fixture::Release() {
    Input::Instance().Add({Input::Action::Up, 0, finger, {}});
    Frames();
}

void Fixture::Drag(Node& node, Vec2 by, int steps) {
    Press(node);
    float unit = Screen::Instance().Size().y / Screen::CanvasHeight;
    for (int step = 0; step < steps; ++step) {
        finger += Vec2{by.x, -by.y} * (unit / static_cast<float>(steps));
        Input::Instance().Add({Input::Action::Move, 0, finger, {}});
        Frames();
    }
    Release();
}

void Fixture::Wheel(Node& node, Vec2 by) {
    Input::Instance().Add({Input::Action::Wheel, 0, Reach(node).first, by});
    Frames();
}

void Fixture::Type(const std::string& text) {
    Input::Instance().AddText(text);
    Frames();
}

void Fixture::Push(KeyPress press) {
    Input::Instance().AddKey(press);
    Frames();
}
