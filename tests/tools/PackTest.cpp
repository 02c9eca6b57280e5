/*
 * Runs the asset packer on tiny sources written inline as path and text, then checks the fault
 * messages, the output files or the content of the packed assets. Most tests go through the
 * fixture: Pack writes the source and runs the packer, Packed reads the output back as a map of
 * path to bytes, and Find opens one bundle and returns one asset. The tests of ellipses, loudness
 * and notes skip packing and call the painter, the recording and the score directly. The output
 * folder survives from one Pack call to the next within a test, so the order of those calls
 * matters.
 */
#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/draw/Sprite.h"
#include "engine/sound/SoundStream.h"
#include "game/downloads/VersionInfo.h"
#include "tests/Fixture.h"
#include "tools/pack/Packer.h"
#include "tools/pack/Recording.h"
#include "tools/pack/Score.h"

#include <SDL_audio.h>

namespace {

// The default packet. The # stands for a number that links one bundle of each pattern, so map 2
// needs both ui/map2 and audios/map2. Number 1 is installed, which also puts its bundles under
// streaming, and the * of the second group takes bundles the first does not name, such as a.ab.
constexpr std::string_view packet = R"({"version":"v1_0_0","versionCode":1,"groups":[
    {"name":"MapRes","whole":false,"each":["ui/map#","audios/map#"],"installed":[1]},{"name":"CommonRes","whole":true,"bundles":["*"]}]})";

using Source = std::map<std::string, std::string>;

class PackTest : public Fixture {
protected:
    // Packs these files, given by their paths, and returns the faults.
    std::vector<std::string> Pack(Source source, const std::string& out = "out") {
        // A test that brings its own packet.json keeps it, because try_emplace does not replace an
        // existing key.
        source.try_emplace("packet.json", packet);
        // Removes what an earlier call in the same test wrote, so a file dropped from the map
        // really is missing from the next source. The output is left alone on purpose: packing
        // over older output is part of what is tested.
        Files::Delete(folder + "/source");
        for (const auto& [path, text] : source) {
            // Everything before the last slash is the folder. For packet.json that is the source
            // folder itself.
            Files::MakeFolders((folder + "/source/" + path).substr(0, (folder + "/source/" + path).rfind('/')));
            Files::Replace(folder + "/source/" + path, text);
        }
        Faults faults;
        bool done = Packer(folder + "/source", faults).Pack(folder + "/" + out);
        // The return value and the list of faults must agree: true exactly when there are none.
        // This is an EXPECT because ASSERT cannot be used in a function that returns a value.
        EXPECT_EQ(done, faults.None());
        return faults.Lines();
    }
    // Keys are paths relative to the output folder, so two results can be compared with ==, which
    // checks names and bytes together. Folders are left out, so an empty one goes unnoticed.
    Source Packed(const std::string& out = "out") {
        Source files;
        for (const FileEntry& file : Files::ListTree(folder + "/" + out))
            if (!file.folder) files[file.name] = *Files::Read(folder + "/" + out + "/" + file.name);
        return files;
    }
    // Looks in the streaming copy, so it finds installed bundles but not, for example, ui/map2.ab.
    // Bundle and asset names are lower case whatever the source uses: Export/UI/Top.xml is "top"
    // in "ui.ab". The result is null if the bundle cannot be opened.
    AssetRef Find(const std::string& bundle, const std::string& name, AssetKind kind) {
        BundleRef opened = Bundle::Open(folder + "/out/streaming/android/" + bundle);
        return opened ? opened->Find(name, kind) : nullptr;
    }
};

TEST_F(PackTest, FaultsNameFileAndLine) {
    // A valid picture, so that a case using it has no fault besides the intended one.
    const std::string red = R"({"size":4,"fill":"#f00"})";
    for (const auto& [source, fault] : std::vector<std::pair<Source, std::string>>{
             {{{"Export/A/x.json", "{\n\"a\":}"}}, "Export/A/x.json:2: column 5: syntax error"},
             {{{"Export/A/x.xml", "<node>\n<a>\n</node>"}}, "Export/A/x.xml:3: Start-end tags mismatch"},
             {{{"Export/A/x.xml", "<node>\n<use piece=\"UI/None\"/></node>"}}, "Export/A/x.xml:2: there is no template UI/None"},
             {{{"Export/A/x.atlas/1.json", "{\"a\":" + red + "}"}, {"Export/A/x.atlas/2.json", "{\n\n\"a\":" + red + "}"}},
              "Export/A/x.atlas/2.json:3: \"a\" already exists: Export/A/x.atlas/1.json:1"},
             {{{"Export/A/x.atlas.json", "{\"a\":" + red + ",\n\"a\":" + red + "}"}},
              "Export/A/x.atlas.json:2: \"a\" already exists: Export/A/x.atlas.json:1"},
             {{{"Export/A/x.atlas.json", "{\n\"a\":{\"size\":4,\"fil\":\"#f00\"}}"}},
              "Export/A/x.atlas.json:2: picture \"a\": unknown key \"fil\""},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"size\":4,\"fill\":\"red\"}}"}},
              "Export/A/x.atlas.json:1: picture \"a\": \"red\" is not a colour like #ff8800"},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"size\":4,\"emoji\":\"ab\"}}"}},
              "Export/A/x.atlas.json:1: picture \"a\": \"ab\" is not one emoji"},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"size\":4,\"svg\":\"<text>a</text>\"}}"}},
              "Export/A/x.atlas.json:1: picture \"a\": <text> cannot be drawn"},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"size\":4,\"svg\":\"<path d='M0 0h4v4z' fil='#fff'/>\"}}"}},
              "Export/A/x.atlas.json:1: picture \"a\": <path> cannot have \"fil\""},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"size\":4,\"svg\":\"<path d='M0 0h4v4z' fill='#ffe06'/>\"}}"}},
              "Export/A/x.atlas.json:1: picture \"a\": fill='#ffe06' is neither a colour like #ff8800 nor a gradient of this picture"},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"size\":4,\"layers\":[{\"size\":4,\"fill\":\"#f00\",\"at\":[99999,0]}]}}"}},
              "Export/A/x.atlas.json:1: picture \"a\": one of its layers is too far away"},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"picture\":\"a\"}}"}},
              "Export/A/x.atlas.json:1: picture \"a\": refers to itself"},
             {{{"Export/A/x.atlas.json", "{\"a\":{\"from\":\"Export/A/y.atlas.json:b\"}}"}, {"Export/A/y.atlas.json", "{\"a\":" + red + "}"}},
              "Export/A/x.atlas.json:1: there is no Export/A/y.atlas.json:b"},
             {{{"Export/A/x.sounds.json", "{\"a\":{\"step\":1,\"parts\":[{\"play\":\"bell\",\"notes\":\"C4 H4\"}]}}"}},
              "Export/A/x.sounds.json:1: sound \"a\": \"H4\" is not a note"},
             {{{"Export/A/x.sounds.json",
                R"({"a":{"step":1,"loop":true,"parts":[{"play":"bell","notes":"C4:4"},{"play":"drum","notes":"C2:6"}]}})"}},
              "Export/A/x.sounds.json:1: sound \"a\": is a loop, but the bell ends 2.00 s before another part"},
             {{{"Export/A/x.figure.json", "{\"bones\":[[\"hip\"]],\n\"slots\":[[\"leg\",\"hpi\"]]}"}},
              "Export/A/x.figure.json:1: slot \"leg\" names an unknown bone"},
             {{{"Export/A/x.figure.json", "{\n\"bones\":}"}}, "Export/A/x.figure.json:2: column 9: syntax error"},
             {{{"Export/A/x.animator.json", R"({"appear":{"Panel.scael":[0,1]}})"}},
              "Export/A/x.animator.json:1: \"appear\" has an invalid key: \"Panel.scael\""},
             {{{"Export/A/x.json", "1"}, {"Export/A/X.txt", "1"}},
              "Export/A/x.json:1: text \"x\" already exists: Export/A/X.txt"},
             {{{"Export/A/x.table.json", "{\"a\":[{\"Id\":1},\n{\"Id\":2,\"Id\":3}]}"}}, "Export/A/x.table.json:2: an object has \"Id\" twice"},
             {{{"Export/A/x.table.json", "{\"a\":[{\"Id\":7,\"Level\":1},{\"Id\":7,\"Level\":2},{\"Id\":7,\"Level\":2}]}"}},
              "Export/A/x.table.json:1: \"a\" has two rows with \"Id\":7, \"Level\":2"},
             {{{"Export/A/x.table.json", "{\"a\":\"b\"}"}}, "Export/A/x.table.json:1: \"a\": there is no table \"b\""},
             {{{"Export/A/x.table.json", "{\"a\":{\"to\":1,\"rows\":[{\"Id\":2}]}}"}},
              "Export/A/x.table.json:1: \"a\" has rows 0 to 1, not {\"Id\":2}"},
             {{{"Export/A/x.doc", "1"}}, "Export/A/x.doc:1: unknown kind of file"},
             {{{"Export/UI/Map2/x.json", "1"}},
              "packet.json:1: MapRes: Export/audios/map2 is missing, and without it number 2 never counts as downloaded"}})
        EXPECT_THAT(Pack(source), testing::ElementsAre(fault));
    // Every case above packed to this same folder, so one check at the end shows that a source
    // with faults leaves no output behind.
    EXPECT_FALSE(Files::Exists(folder + "/out"));
}

TEST_F(PackTest, BundlesGoWhereTheirGroupSays) {
    // Both maps have a UI and an Audios folder, since half a pair would be a fault. They differ
    // only in that map 1 is installed.
    Source source{{"Export/UI/Map1/x.json", "1"},
                  {"Export/Audios/Map1/x.json", "1"},
                  {"Export/UI/Map2/x.json", "1"},
                  {"Export/Audios/Map2/x.json", "1"},
                  {"Export/UI/Common/Notice.xml", "<node name='Notice'/>"},
                  {"resources/Settings/Servers.json", "{ }"}};
    EXPECT_THAT(Pack(source), testing::IsEmpty());
    Source packed = Packed();
    std::string list = packed["server/android/Version.1.txt"], version = VersionInfo::Read(list).value().Version;
    EXPECT_THAT(version, testing::MatchesRegex("v1_0_0_[0-9a-f]+"));
    std::vector<std::string> names;
    // The version ends in digits that depend on the content, so it is replaced by a fixed word
    // before comparing. The order remains that of the real paths, where the capital V of
    // Version.1.txt sorts before v1_0_0.
    for (const auto& [name, content] : packed) {
        size_t at = name.find(version);
        names.push_back(at == name.npos ? name : std::string(name).replace(at, version.size(), "VERSION"));
    }
    EXPECT_THAT(names, testing::ElementsAre("resources/Settings/AssetConfigController.json", "resources/Settings/Servers.json",
                                            "resources/versionfile/Version.json", "server/android/Version.1.txt",
                                            "server/android/VERSION/audios/map1.ab", "server/android/VERSION/audios/map2.ab",
                                            "server/android/VERSION/ui/common.ab", "server/android/VERSION/ui/map1.ab",
                                            "server/android/VERSION/ui/map2.ab", "streaming/android/audios/map1.ab",
                                            "streaming/android/ui/common.ab", "streaming/android/ui/map1.ab"));
    // The text stops just before the hash, whose value depends on the content. It also pins the
    // order of the keys and the absence of spaces.
    EXPECT_THAT(list, testing::HasSubstr(R"("ResGroups":{"MapRes":{"AssetBundles":{"audios/map1.ab":{"AssetBundleName":"audios/map1.ab","DependenciesBundleNames":[],"HashString":")"));
    EXPECT_THAT(list, testing::HasSubstr(R"(,"UpdateWholeGroup":false},"CommonRes":{"AssetBundles":{"ui/common.ab":{)"));

    // Files whose source has been deleted are deleted, too; all others stay unchanged.
    source.erase("resources/Settings/Servers.json");
    EXPECT_THAT(Pack(source), testing::IsEmpty());
    packed.erase("resources/Settings/Servers.json");
    // The version is part of the paths and of the list, so this also shows that removing a
    // settings file does not change the version.
    EXPECT_EQ(Packed(), packed);

    // Changed content gets a new version automatically.
    source["Export/UI/Map2/x.json"] = "2";
    EXPECT_THAT(Pack(source), testing::IsEmpty());
    EXPECT_NE(VersionInfo::Read(Packed()["server/android/Version.1.txt"]).value().Version, version);
}

TEST_F(PackTest, TheSameSourceGivesTheSameBytes) {
    Source source{{"Export/A/x.atlas/1.json", R"({"a":{"emoji":"🍔","size":30,"shadow":[2,4,"#00000080"]},"b":{"picture":"a"}})"},
                  {"Export/A/x.atlas/2.json", R"({"c":{"svg":"<circle r='9'/>","size":[10,9]}})"},
                  {"Export/A/x.sounds.json", R"({"s":{"step":0.1,"parts":[{"play":"shaker","notes":"C7"}]}})"}};
    // Two separate output folders, so the second run cannot pass by leaving the first run's files
    // in place.
    EXPECT_THAT(Pack(source, "one"), testing::IsEmpty());
    EXPECT_THAT(Pack(source, "two"), testing::IsEmpty());
    EXPECT_EQ(Packed("one"), Packed("two"));
}

TEST_F(PackTest, PicturesOnAPageRepeatTheirEdges) {
    EXPECT_THAT(Pack({{"Export/A/x.atlas.json", R"({"box":{"size":[10,6],"fill":"#ff0000","slice":[1,2,3,2],"pivot":[0,1]},
                      "shaded":{"size":[8,8],"fill":"#00ff00","shadow":[1,3,"#000"]}})"}}), testing::IsEmpty());
    AssetRef asset = Find("a.ab", "x", AssetKind::Atlas);
    ASSERT_TRUE(asset);
    Pixels page = Pixels::Decode(asset->Part("0")).value();
    auto atlas = Atlas::Read(asset->Part("json"), {std::make_shared<Page>(page)});
    ASSERT_TRUE(atlas);
    SpriteRef box = atlas->Find("box"), shaded = atlas->Find("shaded");
    EXPECT_EQ(box->size, Vec2(10, 6));
    EXPECT_EQ(box->pivot, Vec2(0, 1));
    // The four numbers of "slice" are left, bottom, right and top, in that order.
    EXPECT_EQ((std::array{box->left, box->bottom, box->right, box->top}), (std::array{1.0f, 2.0f, 3.0f, 2.0f}));
    EXPECT_EQ(shaded->size, Vec2(8, 8));
    // The margin is 1 + 3, the two numbers of the shadow. It lies outside the size, which stays 8
    // by 8.
    EXPECT_EQ(shaded->margin, 4);
    // The area is given in fractions of the page. Multiplying by the page size and adding a half
    // before the cast rounds to the nearest pixel.
    int left = static_cast<int>(box->area.low.x * page.width + 0.5f),
        top = static_cast<int>(box->area.low.y * page.height + 0.5f);
    // Pictures are drawn with two pixels per unit, so the box covers 20 by 12 pixels, up to left +
    // 19 and top + 11. The other two points lie two pixels outside opposite corners and must still
    // be red, so that smoothing at the edge does not mix in a neighbour.
    for (auto [x, y] : {std::pair(left, top), {left - 2, top - 2}, {left + 21, top + 13}}) {   // the picture and its frame
        const uint8_t* pixel = page.At(x, y);
        EXPECT_EQ((std::array{pixel[0], pixel[1], pixel[2], pixel[3]}), (std::array<uint8_t, 4>{255, 0, 0, 255}))
            << x << " " << y;
    }
}

// Parts are only drawn into others. A picture that is "alone" can be read without the rest.
TEST_F(PackTest, PicturesTakeOnlyTheRoomTheyNeed) {
    EXPECT_THAT(Pack({{"Export/A/x.atlas.json", R"({"half":{"size":4,"fill":"#f00","part":1},"whole":{"size":8,"layers":[{"picture":"half"}]},
                      "rare":{"size":6,"fill":"#0f0","alone":1},"other":{"size":4,"fill":"#00f"}})"}}), testing::IsEmpty());
    AssetRef asset = Find("a.ab", "x", AssetKind::Atlas);
    ASSERT_TRUE(asset);
    std::vector<std::shared_ptr<Page>> pages;
    // The pages are handed over in the order of their part names. Two are needed because the
    // picture that is "alone" does not share a page with the others.
    for (const char* part : {"0", "1"}) pages.push_back(std::make_shared<Page>(Pixels::Decode(asset->Part(part)).value()));
    auto atlas = Atlas::Read(asset->Part("json"), pages);
    ASSERT_TRUE(atlas);
    EXPECT_FALSE(atlas->Find("half"));
    EXPECT_EQ(atlas->Find("whole")->page, atlas->Find("other")->page);
    EXPECT_NE(atlas->Find("whole")->page, atlas->Find("rare")->page);
}

TEST_F(PackTest, ASoftEllipseFadesTowardsAllItsEdges) {
    Files::Replace(folder + "/x.atlas.json",
                   R"({"light":{"size":[40,10],"svg":"<defs><radialGradient id='g'><stop offset='0%' stop-color='#fff'/>)"
                   R"(<stop offset='100%' stop-color='#fff' stop-opacity='0'/></radialGradient></defs>)"
                   R"(<ellipse cx='20' cy='5' rx='20' ry='5' fill='url(#g)'/>"}})");
    Faults faults;
    // Nothing is packed here; the painter draws straight from the file. If no picture was drawn,
    // at(0) throws and the test fails.
    Pixels light = Painter(faults).DrawAll(Members::Read(folder, "x.atlas.json", faults)).at(0).pixels;
    // At two pixels per unit the picture is 80 by 20, so this is its centre and the next point is
    // the middle of the top edge. The gradient has to be squeezed with the ellipse: if it stayed a
    // circle of radius 20, the top edge would be only a quarter of the way out, with an alpha near
    // 191.
    EXPECT_GT(light.At(40, 10)[3], 200);
    EXPECT_LT(light.At(40, 0)[3], 40);
}

TEST_F(PackTest, SoundsHaveTheirPitchLengthAndVolume) {
    EXPECT_THAT(Pack({{"Export/A/x.sounds.json",
                       R"({"a":{"step":0.5,"volume":0.25,"loop":true,"parts":[{"play":"soft","notes":"2x A4"}]}})"}}),
                testing::IsEmpty());
    AssetRef asset = Find("a.ab", "a", AssetKind::Audio);
    ASSERT_TRUE(asset);
    // Skips the 44 bytes of the wave header. Two notes of 0.5 s make one second, which is 44100
    // samples of two bytes on one channel.
    std::string_view data = asset->Part("wav").substr(44);
    ASSERT_EQ(data.size(), 44100u * 2);
    int loudest = 0, rises = 0, before = 0;
    for (size_t i = 0; i < data.size(); i += 2) {
        // The low byte goes through uint8_t because a negative char would otherwise fill the high
        // bits with ones. The sign comes from the high byte.
        int sample = static_cast<int16_t>(static_cast<uint8_t>(data[i]) | data[i + 1] << 8);
        loudest = std::max(loudest, std::abs(sample));
        // A wave rises through zero once per period, so the count over one second is the pitch in
        // hertz.
        rises += before < 0 && sample >= 0;
        before = sample;
    }
    // A volume of 0.25 is a quarter of 32768.
    EXPECT_NEAR(loudest, 8192, 1);
    EXPECT_NEAR(rises, 440, 4);
}

// Music is compressed, but plays back as it was written, even across the end of a loop.
TEST_F(PackTest, MusicIsStreamed) {
    EXPECT_THAT(Pack({{"Export/A/x.sounds.json",
                       R"({"a":{"step":0.5,"volume":0.25,"loop":true,"parts":[{"play":"soft","notes":"20x A4"}]}})"}}),
                testing::IsEmpty());
    AssetRef asset = Find("a.ab", "a", AssetKind::Audio);
    ASSERT_TRUE(asset);
    // Ten seconds as plain 16-bit samples at 44100 Hz would take 882,000 bytes.
    EXPECT_LT(asset->First().size(), 200'000u);
    SDL_AudioSpec device{};
    device.freq = 22050;
    device.format = AUDIO_S16SYS;
    device.channels = 1;
    for (bool loop : {true, false}) {
        auto stream = SoundStream::Open(asset, device, 1, loop);
        ASSERT_TRUE(stream);
        EXPECT_FLOAT_EQ(stream->Length(), 10);
        int rises = 0, before = 0, loudest = 0;
        // Reads three times the length of the music, one second at a time: 22050 samples are 44100
        // bytes. The counters live outside this loop, so a click or gap where the loop restarts
        // would show up in them.
        for (int second = 0; second < 30; ++second) {
            std::vector<int16_t> samples(22050);
            stream->Read(reinterpret_cast<uint8_t*>(samples.data()), 44100);
            for (int sample : samples) {
                loudest = std::max(loudest, std::abs(sample));
                rises += before < 0 && sample >= 0;
                before = sample;
            }
        }
        EXPECT_NEAR(loudest, 8192, 400);
        // Looped, 30 s at 440 Hz give 13200 rises. Otherwise there are 10 s of sound, 4400 rises,
        // and then silence that adds none.
        EXPECT_NEAR(rises, loop ? 13200 : 4400, 40);
    }
    // One file is broken off early and one has just the right first four letters. Both must be
    // refused when opening, not later while playing.
    std::string cut(asset->First().substr(0, 3000)), foreign = "OggS and nothing more";
    for (const std::string& broken : {cut, foreign})
        EXPECT_FALSE(SoundStream::Open(std::make_shared<Asset>(Asset{"a", AssetKind::Audio, {{"ogg", broken}}}), device, 1, true));
}

// A 1000 Hz tone at full scale measures -3 LUFS on one speaker and 0 on both; here both have a quarter of full scale.
TEST_F(PackTest, LoudnessIsMeasuredAndSet) {
    Recording tone(2, true, true);
    std::vector<float> samples(tone.Size());
    // Each 441 samples hold ten periods, which is 1000 Hz at 44100 samples per second. The
    // remainder keeps the argument of the sine small and thus exact, and lets the code below reuse
    // the first 441 samples for any length.
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = 0.25f * std::sin(static_cast<float>(i % 441) * 20 * std::numbers::pi_v<float> / 441);
    tone.Add(samples, std::numbers::sqrt2, 0);
    EXPECT_NEAR(tone.Loudness(), 20 * std::log10(0.25), 0.1);
    tone.SetLoudness(-20);
    EXPECT_NEAR(tone.Loudness(), -20, 0.01);
    tone.SetLoudness(0);
    // A sine that peaks at 0.6 measures about -4.4. Holding peaks down flattens the wave towards a
    // square, which has at most 3 dB more at the same peak, so the result stays below the 0 asked
    // for.
    EXPECT_LT(tone.Loudness(), 20 * std::log10(0.6) + 3) << "no moment gets louder than 0.6";

    // A short sound is measured where it is loudest, music as a whole: here half of it is almost silent.
    for (auto [seconds, loudness] : {std::pair{2.0, 0.0}, {12.0, -3.0}}) {
        Recording half(seconds, false, true);
        std::vector<float> played(half.Size());
        // The second half is 40 dB quieter. In the 12 s case the average has half the energy,
        // hence -3 dB, so the quiet part is counted and not skipped.
        for (size_t i = 0; i < played.size(); ++i) played[i] = samples[i % 441] * (i * 2 < played.size() ? 1.0f : 0.01f);
        half.Add(played, std::numbers::sqrt2, 0);
        EXPECT_NEAR(half.Loudness(), 20 * std::log10(0.25) + loudness, 0.1);
    }
}

TEST_F(PackTest, NotesAreReadWithTheirTiming) {
    // With a swing of 0.6, each pair of 0.5 s steps is split into 0.6 s and 0.4 s. The name "c"
    // stands for a chord of two notes followed by a rest.
    Score score({.step = 0.5, .swing = 0.6}, {{"c", "C4+E4 -"}}, 1);
    score.Add("2x A4!");
    // Continues where the first line ended, at 1.0. The chord and the rest fill the steps up to
    // 2.0, then :2 makes the last note two steps long, ending at 3.0. The bar line adds neither a
    // note nor time.
    score.Add("c A4:2? |");
    ASSERT_EQ(score.notes.size(), 5u);
    std::string read;
    for (const Note& note : score.notes)
        read += fmt::format("{:.0f} at {:.1f} for {:.1f} x{:.1f}, ", note.pitch, note.at, note.length, note.strength);
    // The marks ! and ? set the strength to 1.4 and 0.6. Notes of a chord share one start and
    // length.
    EXPECT_EQ(read, "440 at 0.0 for 0.6 x1.4, 440 at 0.6 for 0.4 x1.4, 262 at 1.0 for 0.6 x1.0, 330 at 1.0 for 0.6 x1.0, 440 at 2.0 for 1.0 x0.6, ");
    EXPECT_DOUBLE_EQ(score.End(), 3);
}

TEST_F(PackTest, FoldersAreJoinedAndPiecesResolved) {
    EXPECT_THAT(Pack({{"Export/Configs/game.table/a.json", R"({"about":"x","shop":[1]})"},
                      {"Export/Configs/game.table/b.json", R"({"item":{}})"},
                      {"Export/Configs/fair.table.json", R"({"stall":{"from":"Export/Configs/game.table/a.json:shop"}})"},
                      {"Export/Configs/locale_en.texts/a.json", R"({"hello":"Hello"})"},
                      {"Export/UI/Top.animator/a.json", R"({"about":"x","appear":{"Coins.alpha":[0,0,0.2,1]}})"},
                      {"Export/UI/Bar.xml", "<node name='Bar'><label name='Text'/></node>"},
                      {"Export/UI/Top.xml", "<node name='Top'><use piece='UI/Bar' name='Coins'/></node>"}}),
                testing::IsEmpty());
    // The pieces are joined in the order of their file names, and "about" is dropped as a remark
    // for readers of the source.
    EXPECT_EQ(Find("configs.ab", "game", AssetKind::Text)->First(), R"({"shop":[1],"item":{}})");
    // A reference names the source file, here a piece within a folder, and is replaced by the
    // value found there.
    EXPECT_EQ(Find("configs.ab", "fair", AssetKind::Text)->First(), R"({"stall":[1]})");
    EXPECT_EQ(Find("configs.ab", "locale_en", AssetKind::Text)->First(), R"([{"Key":"hello","Value":"Hello"}])");
    EXPECT_EQ(Find("ui.ab", "top", AssetKind::Animator)->First(), R"({"appear":{"Coins.alpha":[0,0,0.2,1]}})");
    // Template and animator are both called "top" and are told apart by their kind. The label
    // comes from the other template, and the double quotes show that the markup is written anew.
    EXPECT_THAT(Find("ui.ab", "top", AssetKind::Template)->First(), testing::HasSubstr(R"(<label name="Text")"));
}

TEST_F(PackTest, ShortFormsOfTablesAreExpanded) {
    EXPECT_THAT(Pack({{"Export/Configs/game.table.json", R"({"item":{"to":3,"rows":[{"Id":2,"Type":5}]},"copy":"item","one":{}})"}}),
                testing::IsEmpty());
    // "to":3 makes rows 0 to 3, and the row given for Id 2 takes the place of the bare one. A
    // table that names another gets its expanded rows, while an empty object stays as it is.
    EXPECT_EQ(Find("configs.ab", "game", AssetKind::Text)->First(),
              R"({"item":[{"Id":0},{"Id":1},{"Id":2,"Type":5},{"Id":3}],"copy":[{"Id":0},{"Id":1},{"Id":2,"Type":5},{"Id":3}],"one":{}})");
}

}  // namespace
