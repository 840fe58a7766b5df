/*
 * Plays cut scenes through CGMgr and follows them by their two callbacks, the objects on stage,
 * the skip button and the logged errors. The CutScenes fixture stores made-up scenes and film
 * templates, so the times in its tests follow from the numbers in that XML. Play starts a film,
 * Advance moves the clock, and Clear takes the film away. The last test puts the rows of the cut
 * scene table through the same course: once to the end, then once skipped.
 */
#include <gmock/gmock.h>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/district/District.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneLoader.h"
#include "engine/storage/FileStore.h"
#include "engine/ui/Ui.h"
#include "game/core/GameUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/PassCGAction.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/CGEntity.h"
#include "game/hud/CGMaskPanel.h"
#include "game/mission/CGMgr.h"
#include "game/mission/films/CGFigure.h"
#include "game/mission/films/CGShots.h"
#include "game/npc/Face.h"
#include "game/player/cameras/CameraType.h"
#include "tests/support/GameTest.h"

namespace {

constexpr int kChapterEnd = 301;

class CutScenes : public testing::Test, public GameTest {
 protected:
  // The delay of 0.5 s and the duration of 6 s add up to 6.5 s, so 7 s of Advance cover the film.
  // Close is inactive until the cue at 2 s, which then takes 1 s to bring it to z 4.
  CutScenes() {
    Files().Put("scenes/CJ_Home.xml", "<scene><object name='House'/></scene>");
    Files().Put("scenes/Town.xml", "<scene><object name='Tower'/></scene>");
    Files().Put("templates/Prefabs/CG/Chapter_1_End.xml", R"(
      <object>
        <CGCtrl additiveScene="CJ_Home" cgDelay="0.5" cgDuration="6"/>
        <SequencePlayer><cues><Cue at="2" object="Close" active="true" position="0 0 4" seconds="1"/></cues></SequencePlayer>
        <object name="Close" active="false"><Camera/></object>
      </object>)");
    Load("Town");
  }

  // story records the callbacks in the order they come. It is emptied first, so it tells of the
  // film started last, and a callback that came twice or out of turn would show in the text.
  void Play(int id, CGMoment moment) {
    story.clear();
    CGMgr::Instance().PlayCG(
        id, moment, [this] { story += "ready"; }, [this] { story += " over"; });
  }

  static bool OffersSkip() {
    return Objects().FindAll<CGMaskPanel>().at(0)->GetChild<ui::Button>("btn_skip").Visible();
  }

  std::string story;
};

TEST_F(CutScenes, AnOpeningPlaysBesideTheMissionAndCanBeSkippedTheSecondTime) {
  Play(kChapterEnd, CGMoment::Opening);
  EXPECT_EQ(story, "") << "its scene is not there yet";
  Advance(2);
  EXPECT_TRUE(Objects().FindObject("House") && Objects().FindObject("Tower"));
  // Close is in the template but still inactive, and FindObject gives nullptr for it until its cue
  // has come.
  EXPECT_EQ(Objects().FindObject("Close"), nullptr);
  EXPECT_FALSE(OffersSkip());
  Advance(2);
  // Even with the delay added, the move has ended by now: 0.5 + 2 + 1 = 3.5 s, and 4 s have
  // passed.
  EXPECT_EQ(Objects().FindObject("Close")->Position().z, 4);
  EXPECT_EQ(story, "ready");
  Advance(3);
  EXPECT_EQ(story, "ready over");
  CGMgr::Instance().Clear();
  Frames();
  EXPECT_FALSE(Objects().FindObject("House") || Objects().FindObject("Close"));

  // The film has run once, so it now offers the skip. The first request comes right after Play and
  // must be dropped, not kept for later; the second, at 1.5 s, must end the film within 0.25 s.
  Play(kChapterEnd, CGMoment::Opening);
  EngineNotifications::RaisePassCGAction();
  Advance(1.5);
  EXPECT_EQ(story, "ready") << "a skip before it plays does nothing";
  EXPECT_TRUE(OffersSkip());
  EngineNotifications::RaisePassCGAction();
  Advance(0.25);
  EXPECT_EQ(story, "ready over");
}

TEST_F(CutScenes, AClosingOneReplacesTheMissionAndPlaysEvenWithoutItsScene) {
  Play(kChapterEnd, CGMoment::Closing);
  Advance(1);
  // A closing film makes its own scene the active one, where an opening left Tower standing beside
  // House.
  EXPECT_EQ(Scenes().ActiveName(), "CJ_Home");
  EXPECT_TRUE(CGMgr::Instance().cgCtrl);
  CGMgr::Instance().Clear();

  // With the scene file gone the film still runs its full time and calls back twice; the loss
  // shows as one error naming the scene.
  Files().Remove("scenes/CJ_Home.xml");
  Play(kChapterEnd, CGMoment::Closing);
  Advance(7);
  EXPECT_EQ(story, "ready over");
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("CJ_Home")));
}

TEST_F(CutScenes, AFigureIsFilmedWithWhatItHoldsAndTakesItsClipsFromCues) {
  // The cup in right_prop lies below Pim and the photograph below Set. That place in the tree
  // decides the layer: what hangs on a figure is filmed with it, the rest belongs to the scene.
  Files().Put("templates/Prefabs/CG/Chapter_2_End.xml", R"(
    <object>
      <CGCtrl/>
      <SequencePlayer><Cue at="1" object="Pim" clip="635" face="Grin"/><Cue at="3" object="Pim" clip="303"/></SequencePlayer>
      <object name="Pim" template="Prefabs/NpcModel/pim">
        <CGFigure clip="611"/>
        <node name="right_prop"><object name="Cup" template="Prefabs/NpcModel/prop_cup"/></node>
      </object>
      <object name="Set"><object name="Photograph" template="Prefabs/NpcModel/prop_cup"/></object>
    </object>)");
  Play(302, CGMoment::Opening);
  Frames();
  EXPECT_EQ(Objects().FindObject("Photograph")->layer, Layer_Scene) << "it belongs to the place";
  const Animator& pim = *Objects().FindObject("Pim")->Find<Animator>();
  EXPECT_LT(pim.Bone(HumanBone::Hips)->Position().y, 0.7f) << "he sits from the first picture";
  // The cup is among these renderers too. On a layer outside the mask of the CG camera it would be
  // missing from the picture.
  for (const Renderer* const part : pim.Object().FindAllBelow<Renderer>()) {
    EXPECT_TRUE(CullingMaskOf(CameraType::CG)->Has(part->Object().layer)) << part->Object().name;
  }
  // Steps of 2 s land shortly after the cues at 1 and 3 s.
  for (const char* const clip : {"635", "303"}) {
    Advance(2);
    EXPECT_EQ(pim.ClipName(), clip);
  }
  // The second cue names no face, so the grin from the first must outlast it.
  EXPECT_EQ(pim.Object().Find<Face>()->atEase->smile, 1);
}

TEST_F(CutScenes, AHandGoesWithWhatItHoldsAndAHeadWatchesIt) {
  // The hand reaches the cup by 0.5 s, the cup comes to rest at its second place by 1.7 s, and the
  // last cue, which has no target, lets the hand go from 2.5 to 2.7 s. The checks at 1, 2 and 3 s
  // fall after these moments.
  Files().Put("templates/Prefabs/CG/Chapter_2_End.xml", R"(
    <object>
      <CGCtrl/>
      <SequencePlayer>
        <Cue at="0" object="Pim" limb="RightHand" target="Cup" seconds="0.5"/>
        <Cue at="0" object="Pim" limb="Head" target="Cup"/>
        <Cue at="1.5" object="Cup" position="-0.1 1.4 0.3"/>
        <Cue at="1.5" object="Cup" position="0.2 1.1 0.65" angles="0 0 90" seconds="0.2"/>
        <Cue at="2.5" object="Pim" limb="RightHand" seconds="0.2"/>
      </SequencePlayer>
      <object name="Pim"><CGFigure body="@Prefabs/NpcModel/pim"/></object>
      <object name="Cup" position="0.3 1.3 0.3"/>
    </object>)");
  Play(302, CGMoment::Opening);
  const SceneObject& cup = *Objects().FindObject("Cup");
  const SceneObject& palm = *Objects().FindObject("right_prop");
  const SceneObject& head = *Objects().FindObject("head");
  for (const char* const where : {"near", "so far that he has to lean"}) {
    Advance(1);
    EXPECT_LT(Distance(palm.Position(), cup.Position()), 0.03f) << where;
    EXPECT_LT(Angle(palm.Rotation(), cup.Rotation()), 1) << where;
    EXPECT_LT(Angle(head.Forward(), cup.Position() - head.Position()), 5) << where;
  }
  Advance(1);
  EXPECT_LT(palm.Position().y, 0.95f) << "his arm hangs again";
}

TEST_F(CutScenes, AMissingOneNeverLeavesItsCallerWaiting) {
  SetPace(0);
  // Chapter_2_End, the film of 302, has been removed. Ready must come at once and over within 1.1
  // s, so whoever waits goes on without a film. Neither id counts as seen, and the two together
  // leave a single error.
  for (const int id : {302, 999}) {
    Files().Remove("templates/Prefabs/CG/Chapter_2_End.xml");
    Play(id, CGMoment::Opening);
    EXPECT_EQ(story, "ready");
    Advance(1.1);
    EXPECT_EQ(story, "ready over");
    EXPECT_FALSE(CGCtrl::HasBeenSeen(id));
  }
  EXPECT_THAT(TakeErrors(), testing::ElementsAre(testing::HasSubstr("cg null!")));
}

class EveryCutScene : public testing::Test, public GameTest {};

TEST_F(EveryCutScene, PlaysThroughAllItsShotsAndThenCanBeSkipped) {
  ASSERT_FALSE(ConfigManager::Instance().lstCGEntity.empty());
  for (const CGEntity& row : ConfigManager::Instance().lstCGEntity) {
    SCOPED_TRACE(row.name);
    const int id = GameUtil::ToInt(row.id);
    CGMgr& projector = CGMgr::Instance();
    bool over = false;
    // Resetting over keeps the second run from inheriting the end of the first. The 1.5 s let the
    // film get under way before cgCtrl is read.
    const auto play = [&] {
      over = false;
      projector.PlayCG(id, CGMoment::Opening, {}, [&over] { over = true; });
      Advance(1.5);
    };

    play();
    ASSERT_TRUE(projector.cgCtrl);
    const Ref<SceneObject> film = &projector.cgCtrl->Object();
    const float duration = projector.cgCtrl->cgDuration;
    const std::vector<CGShots::Shot>& shots = film->FindBelow<CGShots>()->shots;
    // The order matters for the next check: with sorted shots, a last one that begins before the
    // end vouches for those before it.
    EXPECT_TRUE(std::ranges::is_sorted(shots, {}, &CGShots::Shot::at));
    EXPECT_LT(shots.back().at, duration);
    EXPECT_LT(film->Find<SequencePlayer>()->cues.back().at, duration);
    EXPECT_TRUE(film->Find<AudioSource>()->IsPlaying());
    for (const CGFigure* const figure : film->FindAllBelow<CGFigure>(Inactive::Include)) {
      EXPECT_TRUE(figure->Object().FindBelow<Animator>(Inactive::Include)) << figure->Object().name << " has no body";
    }
    // The 1.5 s already played are not deducted, which leaves that much room for a delay before
    // the film.
    EXPECT_TRUE(AdvanceUntil([&] { return over; }, duration));
    projector.Clear();
    Frames();

    play();
    EXPECT_TRUE(CGCtrl::HasBeenSeen(id));
    EngineNotifications::RaisePassCGAction();
    Advance(0.3);
    EXPECT_TRUE(over);
    projector.Clear();
    Frames();
    EXPECT_FALSE(District::Instance || Objects().FindObject("Camera")) << "it leaves nothing behind";
  }
}

}  // namespace
