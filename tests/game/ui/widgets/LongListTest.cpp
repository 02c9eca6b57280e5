#include "game/ui/widgets/LongList.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/spare/LoopScrollList.h"
#include "game/spare/ReuseScrollView.h"
#include "game/ui/widgets/ScrollRectTable.h"
#include "game/ui/windows/UIManager.h"
#include "tests/Fixture.h"
#include "views/KitRankingView.h"

namespace {

// A typical window with a list: what each row shows and does.
class RankingController : public WindowOf<KitRankingView> {
public:
    int places = 10'000, tapped = -1;
    void ShowPlaces() {
        LongList::Show<RankRowView>(*view.ListScrollRect, places, [this](RankRowView& row, int place) {
            row.MedalImage->SetSprite(place < 3 ? fmt::format("UICommon:medal_{}", place + 1) : "UICommon/Frame:disc");
            row.PlaceText->SetText(std::to_string(place + 1));
            row.NameText->SetText(fmt::format("Cook {}", place + 1));
            row.ScoreText->SetText(std::to_string(20'000 - place));
            row.AvatarButton->SetEnabled(true);
            row.AvatarButton->OnClick([this, place] {
                tapped = place;
                ShowPlaces();
            });
        });
    }
    ScrollView& Scroll() { return *view.ListScrollRect; }
    LongList& List() { return *Scroll().Owner().Get<LongList>(); }

private:
    void PrivateAwake() override { ShowPlaces(); }
};
WINDOW(RankingController, "Kit/KitRanking")

class LongListTest : public Fixture {
protected:
    ScrollView& Scroll(const char* content = "<node name='Content'/>", const char* size = "200 300") {
        Node& root = FromXml(fmt::format(
            "<canvas name='Root'><node name='Item' size='100 40' active='0'/><scroll name='List' size='{}'>{}</scroll></canvas>",
            size, content));
        return *root.Find("List")->Get<ScrollView>();
    }
    ScrollRectTable& Table(ScrollView& scroll) {
        auto& table = scroll.Owner().Add<ScrollRectTable>();
        table.m_Item = At("Root/Item");
        table.m_Axis = ScrollRectTable::Vertical;
        return table;
    }
};

// Each cell in view must exist, show its own index and overlap no other.
void ExpectNoHole(const LongList& list, Node& view) {
    std::vector<Rect> seen;
    for (int index = static_cast<int>(list.IndexAt(0)); index <= static_cast<int>(list.IndexAt(0.999f)) && index < list.Count(); ++index) {
        Node* cell = list.CellOf(index);
        ASSERT_TRUE(cell) << index;
        EXPECT_TRUE(cell->Active());
        EXPECT_EQ(cell->Name(), std::to_string(index));
        Matrix place = cell->MapTo(view);
        Rect area{place(cell->Rect().low) + Vec2{0.2f, 0.2f}, place(cell->Rect().high) - Vec2{0.2f, 0.2f}};
        for (const Rect& other : seen) EXPECT_FALSE(area.Overlaps(other)) << index;
        seen.push_back(area);
    }
}

}  // namespace

TEST_F(LongListTest, AListOfThousandsNeedsOnlyADozenRows) {
    auto& window = *UIManager::Instance().OpenWindow<RankingController>("Kit/KitRanking", UIWindowType::Normal);
    Play(1);
    auto seen = [&](int place) { return window.List().CellOf(place)->Find("Text")->Get<Label>()->Text(); };
    EXPECT_EQ(seen(0), "Cook 1");
    for (auto [width, height] : {std::pair{1334, 750}, {1000, 750}, {1625, 750}}) {
        Screen::Instance().SetSize(width, height);
        Frames(2);
        Picture(fmt::format("ranking-{}.png", width));
    }

    Drag(window.Scroll().Owner(), {0, 300}, 10);
    Play(3);
    int first = static_cast<int>(window.List().IndexAt(0)) + 1;
    EXPECT_GT(first, 3);
    Tap(*window.List().CellOf(first + 1)->Find("Avatar"));   // a reused row
    EXPECT_EQ(window.tapped, first + 1);
    EXPECT_EQ(static_cast<int>(window.List().IndexAt(0)) + 1, first) << "the list must not scroll";

    window.Scroll().SetVertical(0);
    Frames();
    EXPECT_EQ(seen(9'999), "Cook 10000");
    EXPECT_LE(window.Scroll().Content()->ChildCount(), 12);
    window.places = 3;
    window.ShowPlaces();
    EXPECT_EQ(seen(2), "Cook 3");
    EXPECT_EQ(window.List().IndexAt(0), 0);
}

TEST_F(LongListTest, CellsPopInWhenTheirPageIsFirstOpened) {
    auto& window = *UIManager::Instance().OpenWindow<RankingController>("Kit/KitRanking", UIWindowType::Normal);
    Node& page = window.Scroll().Owner();
    auto size = [&] { return window.List().CellOf(0)->Scale().x; };
    page.SetActive(false);                           // the window opens at another page
    Play(1);
    page.SetActive(true);
    EXPECT_LT(size(), 0.1f);
    Play(1);
    page.SetActive(false);
    page.SetActive(true);
    EXPECT_EQ(size(), 1) << "only the first time";
}

// Whatever is done to a list, it must not have a hole. Tries every corner, direction and grid, with cells of all sizes.
TEST_F(LongListTest, ATableNeverHasAHole) {
    Random& random = Random::Instance();
    for (int session = 0; session < 64; ++session) {
        SCOPED_TRACE(session);
        ScrollView& scroll = Scroll("<node name='Content'/>", "320 300");
        ScrollRectTable& table = Table(scroll);
        table.m_Axis = session & 1 ? ScrollRectTable::Vertical : ScrollRectTable::Horizontal;
        table.m_Corner = static_cast<ScrollRectTable::Corner>(session / 2 % 4);
        table.m_Unit = session & 8 ? 3 : 1;
        table.m_Center = session & 16;
        table.m_Anchor = session & 32 ? 1 : 0;
        table.m_Spacing = {6, 4};
        std::vector<Vec2> sizes(300);
        for (Vec2& size : sizes) size = {random.Between(20.0f, 90.0f), random.Between(20.0f, 90.0f)};
        int held = 0;
        table.onRender = [&](int index, Node& cell) {
            ++held;
            cell.SetName(std::to_string(index));
            cell.SetSize(sizes[static_cast<size_t>(index)]);
        };
        table.onRelease = [&](int index, Node& cell) {
            --held;
            EXPECT_EQ(cell.Name(), std::to_string(index));
        };
        table.SetData(200);
        for (int step = 0; step < 25 && !HasFailure(); ++step) {
            switch (random.Between(0, 5)) {
            case 0: table.SetIndex(random.Between(0.0f, 300.0f)); break;
            case 1: table.SetData(random.Between(1, 300)); break;
            case 2: scroll.SetPosition({random.Between(0.0f, 1.0f), random.Between(0.0f, 1.0f)}); break;
            default: Drag(scroll.Owner(), {random.Between(-140.0f, 140.0f), random.Between(-140.0f, 140.0f)}, 3);
            }
            Frames(random.Between(1, 40));
            ExpectNoHole(table, scroll.Owner());
        }
        table.SetData(0);
        EXPECT_EQ(held, 0) << "each cell must be released once";
        At("Root").Destroy();
        Frames();
    }
}

TEST_F(LongListTest, ATableKeepsItsPlaceByIndex) {
    ScrollView& scroll = Scroll();
    ScrollRectTable& table = Table(scroll);
    table.m_Anchor = 1;                                     // a chat: the newest is at the bottom
    table.onRender = [](int index, Node& cell) { cell.SetSize({100, 40.0f + static_cast<float>(index % 3) * 30}); };
    table.SetData(50);
    table.SetIndex(50);
    Node& last = *table.CellOf(49);
    EXPECT_NEAR(last.MapTo(scroll.Owner())(last.Rect().low).y, -150, 0.1f);
    table.SetIndex(20.5f);                                  // the middle of cell 20 at the lower edge
    Node& middle = *table.CellOf(20);
    EXPECT_NEAR(middle.MapTo(scroll.Owner())(middle.Rect().Center()).y, -150, 0.1f);
    EXPECT_NEAR(table.baseIndex(), 20.5f, 0.01f);
}

// Cells above the view turn out twice as long as expected when they scroll into it.
TEST_F(LongListTest, TheListStaysUnderTheFinger) {
    ScrollView& scroll = Scroll();
    ScrollRectTable& table = Table(scroll);
    table.onRender = [](int, Node& cell) { cell.SetHeight(80); };
    table.SetData(100);
    table.SetIndex(50);
    auto drag = [&](float y) {
        Input::Instance().Add({Input::Action::Move, 0, Screen::Instance().FromNode(scroll.Owner(), {0, y}), {}});
        Frames();
    };
    Press(scroll.Owner());
    drag(-20);
    auto place = [&] { return table.CellOf(50)->MapTo(scroll.Owner()).origin.y; };
    float before = place();
    for (float y = -30; y >= -140; y -= 10) drag(y);
    EXPECT_NEAR(place(), before - 120, 0.1f);
    Release();
}

// A reused row must not keep its old handlers: in a chat it may have been a call for help.
TEST_F(LongListTest, AReusedRowLosesItsOldHandlers) {
    ScrollView& scroll = Scroll();
    ScrollRectTable& table = Table(scroll);
    std::string tapped;
    int times = 0;
    table.onRender = [&](int index, Node& cell) {
        cell.GetOrAdd<Button>().OnClick([&, index, time = times] { tapped += fmt::format("{}/{} ", index, time); });
    };
    for (; times < 3; ++times) table.SetData(5);
    table.CellOf(1)->Get<Button>()->Clicked();
    EXPECT_EQ(tapped, "1/2 ");
}

TEST_F(LongListTest, PullingBeyondTheFrontIsReportedOnce) {
    ScrollView& scroll = Scroll();
    ScrollRectTable& table = Table(scroll);
    table.m_Elastic = 0.1f;
    int pulls = 0, ends = 0;
    table.onDragFront = [&] { ++pulls; };
    table.onEndDragFront = [&] { ++ends; };
    table.SetData(50);
    Drag(scroll.Owner(), {0, 60});
    EXPECT_EQ(pulls, 0);
    table.SetIndex(0);
    float lowest = 0;
    Subscription watch = scroll.Changed.Add([&](Vec2) { lowest = std::min(lowest, scroll.Content()->Anchored().y); });
    Drag(scroll.Owner(), {0, -250}, 20);
    EXPECT_EQ(pulls, 1);
    EXPECT_EQ(ends, 1);
    EXPECT_GE(lowest, -30.1f);
    Play(1);
    EXPECT_NEAR(scroll.Content()->Anchored().y, 0, 0.5f);
}

TEST_F(LongListTest, AGridKeepsItsPositionWhenItGrowsOrShrinks) {
    ScrollView& scroll = Scroll("<node name='Content'/>", "320 500");
    auto& list = scroll.Owner().Add<LoopScrollList>();
    list.SetItem(&At("Root/Item"));
    list.SetMaxPerLine(3);
    list.SetChildCount(40);
    EXPECT_EQ(scroll.Content()->Size().y, 14 * 40);
    list.BackBottom();
    EXPECT_EQ(scroll.Content()->Anchored().y, 60);
    list.SetChildCount(43);
    EXPECT_EQ(scroll.Content()->Anchored().y, 60);
    list.SetChildCount(39);
    EXPECT_EQ(scroll.Content()->Anchored().y, 20) << "the list's end must stay at the view's end";
    ExpectNoHole(list, scroll.Owner());
}

TEST_F(LongListTest, CellsLieWhereTheContentsLayoutWouldPutThem) {
    for (const char* group :
         {"<column name='Content' anchor='wide top' pivot='top' spacing='10' padding='3 7' stretch='width' "
          "fit='height'>{}</column>",
          "<column name='Content' anchor='wide top' pivot='top' spacing='10' padding='3 7' fit='height'>{}</column>",
          "<row name='Content' anchor='tall left' pivot='left' spacing='14' padding='6 0' fit='width'>{}</row>",
          "<grid name='Content' anchor='wide top' pivot='top' cell='50 60' spacing='5 8' fit='height'>{}</grid>"}) {
        SCOPED_TRACE(group);
        std::string cells;
        for (int i = 0; i < 5; ++i) cells += fmt::format("<node name='{}' size='100 40'/>", i);
        Node& plain = *Scroll(fmt::format(fmt::runtime(group), cells).c_str(), "700 420").Content();
        Frames();
        std::vector<Rect> places;
        for (Node* cell : plain.Children()) places.push_back({cell->MapTo(plain)(cell->Rect().low), cell->MapTo(plain)(cell->Rect().high)});
        Vec2 size = plain.Size();
        At("Root").Destroy();

        auto& list = Scroll(fmt::format(fmt::runtime(group), "").c_str(), "700 420").Owner().Add<ReuseScrollView>();
        Templates::Instance().Add("Row", "<node name='Row' size='100 40'/>");
        list.type = std::string_view(group).starts_with("<row") ? ReuseScrollView::Horizontal : ReuseScrollView::Vertical;
        list.Setup<ReuseItemBase>(5, "Row");
        Frames();
        Node& content = At("Root/List/Content");
        EXPECT_EQ(content.Size(), size);
        for (int i = 0; i < 5; ++i) {
            Node& cell = *list.CellOf(i);
            EXPECT_EQ(cell.Get<ReuseItemBase>()->Index(), i);
            Rect place{cell.MapTo(content)(cell.Rect().low), cell.MapTo(content)(cell.Rect().high)};
            EXPECT_EQ(place, places[static_cast<size_t>(i)]) << i;
        }
        At("Root").Destroy();
        Frames();
    }
}
