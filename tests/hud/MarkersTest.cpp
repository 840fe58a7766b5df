/*
 * Checks the marks that the HUD lays over the world: target marks, direction tips, hurt arcs,
 * health bars, the kill feed and the marks left by a Gps scan, and besides them the attic classes
 * EnemyHurtTip and GPSItem. A test calls Play, sets up a bare point or a person as the target,
 * then moves it, hurts it or raises a notification. It reads the outcome from the panel's place,
 * rotation, size and visibility. Timed effects are checked just before and just after the moment
 * at which they should end.
 */
#include "attic/hud/EnemyHurtTip.h"
#include "attic/hud/GPSItem.h"
#include "engine/scene/Template.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/KillItemHurtNumAction.h"
#include "game/core/notifications/KillitemAction.h"
#include "game/effects/PostEffect_BSC.h"
#include "game/hud/EnemyHurtItem.h"
#include "game/hud/HurtTipItem.h"
#include "game/hud/KillTipElement.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraGps.h"
#include "game/player/cameras/Gps.h"
#include "game/ui/panels/KillNodePanel.h"
#include "tests/hud/Hud.h"

namespace {

class HudMarkers : public Hud {
 protected:
  // The first child is the mark under test, so a test that makes a second mark disposes of the
  // first one beforehand.
  ui::Panel& Marker() const { return Part("markers").ChildAt(0); }
  SceneObject& Point(Vec3 place) const {
    SceneObject& point = mission.Object().AddChild("Point");
    point.SetPosition(place);
    return point;
  }
};

TEST_F(HudMarkers, AMarkStandsOverItsTargetAndNeverInFrontOfOneBehind) {
  Play();
  SceneObject& head = Point({0, -0.3f, 50});
  FightPanel::Instance->FightTargetItem(head);
  Advance(0.5);
  // Half the width and the full height give the point of the mark that should touch the target.
  const Vec2 tip = Marker().ToRoot(Marker().Size() * Vec2{0.5f, 1});
  EXPECT_LT(Distance(tip, Ui().Size() / 2), 1);

  // A point straight behind projects onto the middle of the screen just as one ahead does, so its
  // depth has to decide that the mark is hidden.
  head.SetPosition({0, 0, -50});
  Frames();
  EXPECT_FALSE(Marker().IsShown());
}

TEST_F(HudMarkers, ThroughTheScopeOnlyWhatTheLensShowsIsMarked) {
  Play();
  SceneObject& head = Point({0, 0, 50});
  FightPanel::Instance->FightTargetItem(head);
  Zoom(20);
  EXPECT_TRUE(Marker().IsShown());
  // At distance 50 the view reaches tan(fov / 2) * 50 from its axis. With a field of 10 degrees
  // that is about 4.4, and the head would be put at 6.1, outside the lens.
  const float halfWidth = std::tan(Radians(player.playerCamera->fieldOfView) / 2) * 50;
  head.SetPosition({halfWidth * 1.4f, 0, 50});
  Frames();
  EXPECT_FALSE(Marker().IsShown()) << "it would hang in the black beside the lens";
}

TEST_F(HudMarkers, TipsTurnTowardTheirTargets) {
  Play();
  SceneObject& target = Point({0, 0, 50});
  FightPanel::Instance->SetTargetUiShow(target);
  Frames(2);
  EXPECT_FALSE(Marker().Child("n44").IsShown());
  // The tip follows the side on which the target lies and not its bearing. Seen from above, the
  // two places bear about -45 and -174 degrees, yet both must give -90.
  for (const float z : {50.0f, -500.0f}) {
    target.SetPosition({-50, 0, z});
    Frames();
    EXPECT_TRUE(Marker().Child("n44").IsShown());
    EXPECT_NEAR(Marker().Rotation(), -90, 1);
  }
  Marker().Dispose();

  // Unlike the tip above, the arc shows the bearing on the ground: (-50, -50) lies behind on the
  // left, at -135 degrees. It stays hidden until Hurt and is gone again between 1.5 and 2.1
  // seconds later.
  const Ref<HurtTipItem> arc = CombatMarks::Open->CreateHurtTipItem(Point({-50, 0, -50}));
  EXPECT_FALSE(Marker().IsShown());
  arc->Hurt();
  Advance(1.5);
  EXPECT_TRUE(Marker().IsShown());
  EXPECT_NEAR(Marker().Rotation(), -135, 1);
  Advance(0.6);
  EXPECT_FALSE(Marker().IsShown());
}

TEST_F(HudMarkers, ThroughTheScopeArcsKeepOffWhoIsAimedAtAndABossBarStaysInView) {
  Play();
  Zoom(100);
  const Ref<HurtTipItem> arc = CombatMarks::Open->CreateHurtTipItem(Point({0, 0, 50}));
  arc->Hurt();
  Frames(2);
  // The scale counts too, since the arc may be enlarged without a change of its size. It must span
  // over nine tenths of the screen's height to run around whoever is aimed at.
  EXPECT_GT(Marker().Size().x * Marker().Scale().x, Ui().Size().y * 0.9f);
  Marker().Dispose();

  // At distance 5 a height of 0.2 is about 2.3 degrees above the line of sight. Under this zoom
  // the bar must still keep more than 50 from the top edge.
  CombatMarks::Open->AgentShowEnemyHurtItem(100, Point({0, 0.2f, 5}), /*isBoss=*/true);
  Frames(2);
  EXPECT_TRUE(Marker().IsShown());
  EXPECT_GT(Marker().ToRoot({}).y, 50);
}

TEST_F(HudMarkers, AHealthBarWarnsOnceForEachThresholdAndGoesWhenItIsEmpty) {
  // Health before and after a hit, out of 100, and which of the two warnings should play.
  struct Case {
    float old, now;
    bool mid, low;
  };
  Play();
  ui::ProgressBar& bar = Ui().Packages().Create("Fight", "bar_hp_partner").As<ui::ProgressBar>();
  Part("markers").AddChild(bar);
  const Ref<EnemyHurtItem> item = &bar.Host().Add<EnemyHurtItem>();
  item->InitHurtItem(Point({0, 0, 50}), {}, BloodTipType::NPC, bar, 100);
  // The fall from 70 to 10 passes both thresholds and plays the first warning alone. The one from
  // 15 to 5 begins below both and plays none.
  for (const Case& hit :
       {Case{70, 50, true, false}, {50, 10, false, true}, {70, 10, true, false}, {15, 5, false, false}}) {
    item->Hurt(100, hit.old, hit.now);
    EXPECT_EQ(bar.GetTransition("tomid").IsPlaying(), hit.mid) << hit.old << " to " << hit.now;
    EXPECT_EQ(bar.GetTransition("tolow").IsPlaying(), hit.low) << hit.old << " to " << hit.now;
    // Gives the bar time to reach its value and the warning time to end, or the next case would
    // find the old one still playing.
    Advance(0.6);
    EXPECT_EQ(bar.Value(), hit.now);
  }

  // The empty bar stays for about two seconds. The Ref turns false once the item is destroyed,
  // which is how its end is seen.
  item->Hurt(100, 5, 0);
  Advance(1.9);
  EXPECT_TRUE(item);
  Advance(0.2);
  EXPECT_FALSE(item);
}

TEST_F(HudMarkers, AnOpponentsHealthBarKeepsToHimAndGoesAsItEmpties) {
  Play();
  SceneObject& man = Point({0, 0, 5});
  const Ref<EnemyHurtItem> item = CombatMarks::Open->ShowEnemyHurtItem(100, man);
  const auto width = [this] {
    Frames(2);
    return Marker().Size().x;
  };
  const float full = width();
  EXPECT_EQ(full, 90);
  man.SetPosition({0, 0, 60});
  // Twelve times as far away, a bar in true perspective would shrink from 90 to 7.5. The bounds of
  // 30 and 45 ask for a gentler fall.
  const float far = width();
  EXPECT_LT(far, full / 2);
  EXPECT_GT(far, 30) << "still to be read";
  Zoom(100);
  EXPECT_GT(width(), far) << "through the scope";

  item->Hurt(100, 40, 0);
  // This bar goes after about half a second, much sooner than the partner's bar in the test
  // before.
  Advance(0.4);
  EXPECT_TRUE(item);
  Advance(0.2);
  EXPECT_FALSE(item) << "an empty bar over a dead man";
}

TEST_F(HudMarkers, TheFeedShowsOneKillAtATimeAndNumbersKeepOffTheVictim) {
  Play(kMissionWithoutLesson, MissionType::Pvp);
  windows.ShowPanelNew(PanelName::KillNodePanel);
  Advance(1);
  const ui::Panel& feed = *windows.GetPanelObj(PanelName::KillNodePanel);
  EngineNotifications::RaiseKillitemAction(*KillTipElement::Of(HitType::Bullet, HitPos::Head));
  // Raised before a frame has run, so both kills compete for the feed. The first one holds it, and
  // the second must not be added beside it.
  EngineNotifications::RaiseKillitemAction(*KillTipElement::Of(HitType::Bomb, HitPos::Head));
  ASSERT_EQ(feed.ChildCount(), 1);
  EXPECT_EQ(feed.ChildAt(0).Child<ui::Text>("text_desc").GetText(), "Head shot");
  Advance(1.6);

  EngineNotifications::RaiseKillItemHurtNumAction(120, true, {800, 500, 0});
  ASSERT_EQ(feed.ChildCount(), 1);
  // The number was raised for x 800 and stands at 640, which is 160 to the side at the same
  // height.
  EXPECT_EQ(feed.ChildAt(0).Position(), (Vec2{640, 500}));
  Advance(1);
  EXPECT_EQ(feed.ChildCount(), 0);
}

TEST_F(HudMarkers, TheGpsDarkensTheViewAndThenMarksTheTargets) {
  AddTarget({0, 0, 50});
  Play();
  Gps& gps = *player.m_Gps;
  const PostEffect_BSC& picture = *player.playerCamera->Object().Find<PostEffect_BSC>();
  gps.UseGps();
  ASSERT_TRUE(AdvanceUntil([&] { return gps.CurState() == Gps::State::RUNNING; }));
  EXPECT_TRUE(picture.IsEnabled());
  EXPECT_LT(picture.brightness, 0.25f);
  EXPECT_TRUE(gps.cameraGps->IsLive());
  // The marks are not there while the scan runs. They come by the time the Gps is back in IDLE.
  EXPECT_EQ(Part("markers").ChildCount(), 0);

  ASSERT_TRUE(AdvanceUntil([&] { return gps.CurState() == Gps::State::IDLE; }));
  EXPECT_FALSE(picture.ChangesPicture());
  EXPECT_FALSE(gps.cameraGps->IsLive());
  EXPECT_EQ(Part("markers").ChildCount(), 1);

  // A second scan is cut short by the change of state. No frame runs in between, so the camera
  // must go off within the call itself.
  gps.UseGps();
  mission.SetCurMissionState(MissionState::KillCam);
  EXPECT_FALSE(gps.cameraGps->IsLive());
}

TEST_F(HudMarkers, TheClassicHurtTipPointsAtTheAttackerForTwoSeconds) {
  Play();
  ui::Panel& tip = Ui().Packages().Create("Fight", "Com_EnemyHurtTip");
  Ui().Root().AddChild(tip);
  SceneObject& attacker = Point({20, 0, 50});
  EnemyHurtTip& hurt = tip.Host().Add<EnemyHurtTip>();
  hurt.Init(attacker, {}, tip);
  EXPECT_FALSE(tip.Child("arc").IsShown());
  // CreateHurt must turn to the new place on the left, while HurtCount goes back to the one known
  // at Init. That one bears about 22 degrees to the right, inside the 20 to 70 that the tolerance
  // allows.
  attacker.SetPosition({-20, 0, -50});
  hurt.CreateHurt();
  EXPECT_NEAR(tip.Rotation(), -90, 1);
  hurt.HurtCount();
  EXPECT_NEAR(tip.Rotation(), 45, 25) << "where he was";

  hurt.Hurt();
  Advance(1.9);
  EXPECT_TRUE(tip.Child("arc").IsShown());
  Advance(0.2);
  EXPECT_FALSE(tip.Child("arc").IsShown());
}

TEST_F(HudMarkers, TheClassicLocatorStaysOnTheScreenUntilItsManDies) {
  Play();
  ui::Panel& mark = ui::Make<ui::Panel>();
  mark.SetSize({40, 40});
  Ui().Root().AddChild(mark);
  NpcController& man = *Clone(*LoadTemplate("Npc/Person"), &mission.Object(), {0, -2.5f, 50}).Find<NpcController>();
  mark.Host().Add<GPSItem>().Init(man.Object(), mark);
  Frames(3);
  // This is the upper left corner of a mark of 40 by 40 whose centre is at 640, 360.
  EXPECT_LT(Distance(mark.Position(), {620, 340}), 2);
  man.Object().SetPosition({500, 500, 50});
  Frames();
  // The man is now far off to the upper right, so the mark is held at a fixed limit. That is why
  // the comparison is exact.
  EXPECT_EQ(mark.Position(), Vec2(1200, 50));
  EngineNotifications::RaiseBehaviorAbleDie(&man, HitType::Bullet);
  EXPECT_FALSE(mark.IsShown());
}

}  // namespace
