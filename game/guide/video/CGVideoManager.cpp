#include "game/guide/video/CGVideoManager.h"

#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Film.h"
#include "game/core/MusicUtils.h"
#include "game/guide/video/CGSubtitleDisplayer.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "views/UICGVideoView.h"

// A player who has won a level needs no introduction.
bool CGVideoManager::ShouldShowCGVideo() const {
    return !CommonUtils::IsEmulator() && ClientMgr::Instance().MaxLevel() == 0 && !PlayerSave().PlayCG;
}

void CGVideoManager::PreloadVideo() {
    if (!ShouldShowCGVideo()) return;
    for (const char* atlas : {"CG/Film", "Map1Atlas", "Map1GameAtlas"}) Atlases::Instance().Load(atlas);
}

void CGVideoManager::PlayVideo(Node& parent, std::function<void()> done) {
    if (playing) return;
    playing = true;
    skipped = false;
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuidePlayCg);
    Run(Show(parent, std::move(done)));
}

void CGVideoManager::StopVideo() {
    if (videoObject) videoObject->Destroy();
}

void CGVideoManager::OnBtnSkip() {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideSkipCg);
    skipped = true;
}

// Whatever ends the film only says so or destroys its nodes, so this routine always runs to its end.
Routine CGVideoManager::Show(Ref<Node> parent, std::function<void()> done) {
    constexpr double patience = 5;                       // seconds to wait for pictures that are still loading
    constexpr float cut = 0.03f, end = 25, fade = 2, skipDelay = 5;   // `skipDelay`: until the player can skip it
    SceneType scene = SceneFsm::Instance().GetCurrSceneType();
    UICGVideoView view;
    if (view.Make(parent.Get())) {
        videoObject = *view.transform;
        view.SkipButtonButton->OnClick([this] { OnBtnSkip(); });
        view.SkipButtonTransform->SetActive(false);
        Ref<Film> film = view.transform->GetBelow<Film>();
        if (film && film->Prepare()) {
            double latest = Clock::Instance().RealTime() + patience;
            co_await Until([film, latest] { return !film || Atlases::Instance().Ready() || Clock::Instance().RealTime() > latest; });
            if (film) {
                film->Play();
                CommonUtils::StopMusic();            // the title screen's: the film has its own
                if (Sound::Instance().MusicOn()) view.SfxTransform->SetActive(true);
                Tween::Fade(*view.DarkImage, 0, cut);
                Tween::Fade(*view.DarkImage, 1, fade).Delay(end);
                Tween::Fade(view.SkipButtonTransform->GetOrAdd<CanvasGroup>(), 0, fade).Delay(end);
                Tween::After(skipDelay, [skip = &*view.SkipButtonTransform] { skip->SetActive(true); }).On(*view.SkipButtonTransform);
                if (auto* subtitles = view.transform->Get<CGSubtitleDisplayer>()) subtitles->Run(subtitles->Begin());
            }
            co_await Until([this, film, scene] {
                return skipped || !film || !film->Playing() || SceneFsm::Instance().GetCurrSceneType() != scene;
            });
            // The way to the restaurant begins with the same wipe. Without it, the curtain behind the film would flash up.
            if (SceneWipe* wipe = UIRoot::Instance().Wipe(); wipe && film && SceneFsm::Instance().GetCurrSceneType() == scene) {
                wipe->Close();
                // The film's music would be cut off.
                if (SoundSource* music = view.SfxTransform->Get<SoundSource>(); music && music->track) music->track->Stop(0.25f);
                co_await SceneWipe::Closed();
            }
        }
    }
    StopVideo();
    co_await NextFrame();                                // until nothing shows the film's pictures, the largest of all
    Atlases::Instance().ForgetUnused();
    playing = false;
    if (done && SceneFsm::Instance().GetCurrSceneType() == scene) done();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuidePlayCgEnd);
}
