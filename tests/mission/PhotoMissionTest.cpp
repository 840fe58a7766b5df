/*
 * Plays photo missions through the HUD and checks how pictures are judged, paid for and lost.
 * Photographer starts a mission, switches off the player's own camera control and turns the eye by
 * hand. AimAt waits until the viewfinder accepts a subject, Shoot presses the shutter and waits
 * for the camera to be ready, and Win repeats the two until the victory panel shows. The tests
 * share this state through singletons, so a mission must have begun before the accessors are used.
 * The last tests leave the player out and check the judge, the score formula and the level checker
 * directly.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/physics/BoxCollider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/storage/FileStore.h"
#include "engine/ui/Ui.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/core/notifications/WeaponSightChanged.h"
#include "game/hud/photo/CameraFightPanel.h"
#include "game/mission/LevelCheck.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/mission/photo/PhotoShot.h"
#include "game/mission/photo/Viewfinder.h"
#include "game/player/PhotoFrame.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/PhotoMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "tests/support/LevelStage.h"

namespace {

// A photo mission in play, and a player who uses the HUD's controls but turns his head by magic.
class Photographer : public GameTest {
 public:
  void Begin(const std::string& missionId) {
    PlayMission(missionId);
    TakeOverView();
  }

  // The film count has to be set between loading and the change to Sniping, so that the mission is
  // already running on the new number when play starts. Begin offers no such gap, because
  // PlayMission does both in one go.
  void BeginWithFilms(const std::string& missionId, int films) {
    LoadMission(missionId);
    Mission().photoFilmAmount = films;
    Mission().SetCurMissionState(MissionState::Sniping);
    TakeOverView();
  }

  // The tests write the eye's rotation themselves, so the controller that steers it is disabled
  // first. The zoom then starts from a known value, the mission's own maximum.
  void TakeOverView() {
    Player().PlayerCameraCtrl()->SetEnabled(false);
    Zoom(Mission().photoSightDisMax);
  }

  static MainController& Mission() { return *MainController::Instance; }
  static PlayerController& Player() { return *PlayerController::Instance; }
  static Viewfinder& Finder() { return *Mission().viewfinder; }
  static CameraFightPanel& Hud() { return *CameraFightPanel::Instance; }

  // Setting the slider's value is followed by the notification that a change of sight raises,
  // which carries the slider's share and not the steps. The second that passes afterwards gives
  // the view time to reach the new zoom before a test aims or measures.
  void Zoom(int steps) {
    ui::Slider& slider = Hud().GetChild<ui::Slider>("slider_gun");
    slider.SetValue(static_cast<float>(steps));
    EngineNotifications::RaiseWeaponSightChanged(slider.Share());
    Advance(1);
  }

  // Looks at whoever has a moment of which `isGood` approves, until one can be photographed.
  bool AimAt(const std::function<bool(const PhotoElement&)>& isGood) {
    SceneObject& eye = Player().playerCamera->Object();
    // This test has a side effect: it turns the eye to the subject's chest before asking the
    // finder. Because any_of stops at the first success, the eye is still on the accepted subject
    // when AimAt returns true. After a failure it is left on whichever approved subject was tried
    // last.
    const auto isFramed = [&](const PhotoElement& subject) {
      if (!isGood(subject)) return false;
      eye.SetRotation(Quat::LookRotation(subject.obj->Descendant("chest")->Position() - eye.Position()));
      return Finder().Frames(subject);
    };
    // The list of subjects is read afresh on each try, since moments open and close while time
    // runs. AimAt returns false if nobody could be framed within the limit of 25.
    return AdvanceUntil([&] { return std::ranges::any_of(Finder().subjects, isFramed); }, 25);
  }
  bool AimAt(std::string_view name) {
    return AimAt([&](const PhotoElement& subject) { return subject.obj->name == name; });
  }

  // Returns when the camera is ready again.
  void Shoot() {
    // The last film can end the mission and take the panel away with its button. The reference is
    // therefore kept and tested for null in the wait below, and a vanished button counts as
    // finished.
    const Ref<ui::Object> shutter = &Hud().GetChild("btn_camerashot");
    shutter->Raise(ui::Trigger::Click);
    EXPECT_TRUE(AdvanceUntil([&] { return !shutter || shutter->Touchable(); }));
    Advance(1);
  }

  // The order of the loop's conditions matters: Hud() dereferences the panel, which is gone once
  // the mission is decided, so IsSniping is asked first. AimAt comes last because it lets time
  // pass and turns the eye. The loop also ends when films run out or no wanted subject appears,
  // and then the wait for the victory panel reports the failure.
  void Win() {
    const auto isWanted = [](const PhotoElement& subject) {
      return Mission().photoJudgeCtrl->CheckPassElement(subject);
    };
    while (MissionCtrl::IsSniping() && Hud().CurBullet() > 0 && AimAt(isWanted)) Shoot();
    EXPECT_TRUE(AdvanceUntil([] { return FairyUIManager::Instance().PanelIsShow(PanelName::NewVictoryPanel); }));
  }
};

class EveryPhotoMission : public testing::TestWithParam<const char*> {};

TEST_P(EveryPhotoMission, ShowsEachSubjectOftenAndLongEnoughAndIsWon) {
  Photographer game;
  game.Begin(GetParam());
  // With the limit lifted, the 50 seconds of watching below cannot lose the mission before Win
  // begins.
  game.Mission().missionTime = 0;  // the limit: watching takes longer than playing
  const std::vector<PhotoElement>& subjects = game.Mission().photoPassElement.photoElementList;
  // One copy of the position serves for the whole watch, as the eye is turned but not moved here.
  const Vec3 eye = game.Player().playerCamera->Object().Position();

  // A step of 0.25 gives 200 looks in 50 seconds. The fraction is exact in binary, so the sums
  // below carry no rounding error.
  constexpr double kLook = 0.25;
  std::vector<double> sinceMoment(subjects.size());
  std::vector<double> inSight(subjects.size());
  for (double watched = 0; watched < 50; watched += kLook) {
    game.Advance(kLook);
    for (size_t i = 0; i < subjects.size(); ++i) {
      const bool isOpen = std::ranges::count(game.Finder().subjects, subjects[i]) > 0;
      // The gap restarts at zero whenever the moment is open. Eighty closed looks in a row make
      // exactly 20 and still pass; the next makes 20.25 and ends the test.
      sinceMoment[i] = isOpen ? 0 : sinceMoment[i] + kLook;
      ASSERT_LE(sinceMoment[i], 20) << subjects[i].obj->name << " " << subjects[i].id;
      if (!isOpen) continue;
      const Vec3 way = subjects[i].obj->Descendant("head")->Position() - eye;
      // The ray stops at the head, so scenery behind the subject does not count as cover, and
      // people are left out by the layer mask. A clear look adds 0.25, so the 6 demanded below
      // means 24 clear looks, which need not be consecutive.
      if (!Physics().RayNearest({eye, Normalize(way)}, Length(way), LayerMask::Of({Layer_Scene}))) inSight[i] += kLook;
    }
  }
  EXPECT_THAT(inSight, testing::Each(testing::Ge(6)));
  game.Win();
  // Equality means that Win wasted no film: each picture taken was one of those wanted.
  EXPECT_EQ(game.Mission().ShootBulletNum, game.Mission().photoPassElement.targetPhotoNum);
}

// The prefix is left empty and the last argument names each test after its mission, so that a
// failure shows the id. GoogleTest accepts only letters, digits and underscores in such names,
// which these ids keep to.
INSTANTIATE_TEST_SUITE_P(, EveryPhotoMission,
                         testing::Values("Photo_01_01", "Photo_01_02", "Photo_01_03", "Photo_01_04", "Photo_01_05",
                                         "Photo_02_01", "Photo_02_02", "Photo_02_03", "Photo_02_04", "Photo_02_05",
                                         "Photo_03_01", "Photo_03_02", "Photo_03_03", "Photo_03_04", "Photo_03_05"),
                         [](const auto& mission) { return mission.param; });

TEST(PhotoMission, PaysRewardBonusAndScoreAndLessOfThemForAReplay) {
  Photographer game;
  // The order is part of the test: the first win pays in full and the replay 40 percent. With a
  // reward of 100 and a score of 80, the first pays 100 + 50 + 800 = 950 coins and the second 40 +
  // 20 + 320 = 380. Divisions are between integers and cut off fractions, so the steps must be
  // done in this order to match.
  for (const int percent : {100, 40}) {
    const int before = ItemManager::Instance().GetItem(ItemType::Coin);
    game.Begin("Photo_01_01");
    game.Win();
    const int reward = PhotoMgr::GetReward() * percent / 100;
    const int score = game.Mission().photoJudgeCtrl->AverageScore();
    EXPECT_GE(score, 50);
    EXPECT_GE(PhotoMgr::BestScore("Photo_01_01"), score);
    EXPECT_TRUE(PhotoMgr::BestPrint("Photo_01_01")) << "the list shows it from now on";
    EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin) - before,
              reward + reward / 2 + 10 * score * percent / 100);
    // Progress has to outlive the restart, or the second round would be paid as a first win and
    // PassTimes would not reach 2.
    game.Restart();
  }
  EXPECT_EQ(PhotoMgr::Instance().PassTimes(), 2);
}

TEST(PhotoMission, MissesAndUnwantedPicturesCostFilmsAndTheLastOneLoses) {
  Photographer game;
  game.Begin("Photo_02_02");
  const auto warning = [&] { return game.Hud().GetChild<ui::Text>("text_wrongtip").GetText(); };
  // Halfway between up and forward the eye looks into the sky, where no subject can be framed,
  // which makes this a sure miss.
  game.Player().playerCamera->Object().SetRotation(Quat::LookRotation(Vec3::Up + Vec3::Forward));
  game.Shoot();
  EXPECT_EQ(warning(), FairyUIBase::TranslateText("camera_warning1"));

  game.Zoom(game.Mission().photoSightDisMax + 1);
  ASSERT_TRUE(game.AimAt("Tenor"));
  const int filmsBefore = game.Hud().CurBullet();
  game.Shoot();
  EXPECT_EQ(warning(), FairyUIBase::TranslateText("camera_warning5"));
  EXPECT_EQ(game.Hud().CurBullet(), filmsBefore) << "he learns for nothing";
  // The picture above was free as a lesson. Once the tourist is registered as complete, further
  // unwanted pictures are charged, which the countdown below relies on.
  PhotoMgr::Instance().RegisterTouristComplete();
  const auto isTenor = [](const PhotoElement& subject) { return subject.obj->name == "Tenor"; };
  EXPECT_TRUE(std::ranges::any_of(game.Finder().subjects, isTenor));
  // The loop counts films in its own variable and expects each shot to cost one: with 5 left it
  // shoots 4 times and leaves one for the final picture.
  for (int films = game.Hud().CurBullet(); films > 1; --films) game.Shoot();

  game.Zoom(game.Mission().photoSightDisMin);
  ASSERT_TRUE(game.AimAt("Tenor"));
  game.Shoot();
  // A score above zero does not save the mission when the last film is gone.
  EXPECT_GT(game.Mission().photoJudgeCtrl->AverageScore(), 0);
  EXPECT_EQ(game.Mission().CurMissionState(), MissionState::Fail);
  EXPECT_EQ(game.Mission().photoJudgeCtrl->CurFailType, PhotoFailType::子弹耗尽);
  EXPECT_FALSE(CameraFightPanel::Instance);
}

TEST(PhotoMission, AWastedFilmIsHeardAndCostsTheMoment) {
  Photographer game;
  game.Begin("Photo_01_04");
  const auto isWanted = [](const PhotoElement& subject) { return subject.obj->name == "Dancer"; };
  // The moment must be open before the eye turns away, otherwise its absence after the shot would
  // prove nothing. The final AimAt then waits for the same subject to open again.
  ASSERT_TRUE(game.AimAt(isWanted));
  game.Player().playerCamera->Object().SetRotation(Quat::LookRotation(Vec3::Up + Vec3::Forward));
  game.Shoot();
  EXPECT_FALSE(std::ranges::any_of(game.Finder().subjects, isWanted));
  EXPECT_TRUE(game.AimAt(isWanted)) << "it comes back";
}

TEST(PhotoMission, ARifleThatHasHeardTheCameraFiresUntilItsLookoutIsCaught) {
  Photographer game;
  game.Begin("Photo_02_04");
  game.Player().playerCamera->Object().SetRotation(Quat::LookRotation(Vec3::Up + Vec3::Forward));
  game.Shoot();
  ASSERT_TRUE(game.AdvanceUntil([&] { return !game.Player().CheckFullHp(); }, 15));
  ASSERT_TRUE(game.AimAt("Lookout"));
  game.Shoot();
  // Three seconds let whatever was under way when the picture was taken run out before the health
  // is noted. The comparison afterwards is exact, so healing would fail it as well as a hit.
  game.Advance(3);
  const float left = game.Player().curHp;
  game.Advance(10);
  EXPECT_EQ(game.Player().curHp, left);
}

TEST(PhotoMission, WhoIsWantedCountsBesideAFalseGhost) {
  Photographer game;
  game.Begin("Photo_01_01");
  const auto isWanted = [&](const PhotoElement& subject) {
    return game.Mission().photoJudgeCtrl->CheckPassElement(subject);
  };
  ASSERT_TRUE(game.AimAt(isWanted));
  const SceneObject& bride = *game.Mission().Object().Descendant("Bride");
  // The colleague is moved onto the bride's spot only after aiming, so the shot finds both at the
  // same place in the frame. The print must be credited to the one who is wanted.
  game.Mission().Object().Descendant("Colleague")->SetPosition(bride.Position());
  game.Shoot();
  EXPECT_TRUE(game.Mission().photoJudgeCtrl->prints.front().isWanted);
}

TEST(PhotoMission, AMissTellsItsReason) {
  Photographer game;
  game.Begin("Photo_02_03");
  const auto warning = [&] { return game.Hud().GetChild<ui::Text>("text_wrongtip").GetText(); };
  ASSERT_TRUE(game.AimAt("Cook"));
  SceneObject& eye = game.Player().playerCamera->Object();
  const Quat framed = eye.Rotation();
  // Multiplying from the left turns the eye about the world's vertical and keeps its pitch. The
  // angle is a share of the field of view, so the cook lands at the same place in the picture at
  // any zoom: a view of 20 degrees gives a turn of 9.
  eye.SetRotation(Quat::AngleAxis(-0.45f * game.Player().playerCamera->fieldOfView, Vec3::Up) * framed);
  game.Shoot();
  EXPECT_EQ(warning(), FairyUIBase::TranslateText("camera_warning3")) << "he is at the picture's right edge";

  ASSERT_TRUE(game.AimAt("Cook"));
  const SceneObject& cook = *game.Mission().Object().Descendant("Cook");
  const Vec3 head = cook.Descendant("head")->Position();
  eye.SetRotation(Quat::LookRotation(cook.Position() - eye.Position()));
  // Starting from the cook's position, the eye pitches about its own right axis in steps of 0.1
  // degrees until his head stands at 0.8 of the view's height. No time passes in the loop, so the
  // head's position read beforehand stays valid.
  while (game.Player().playerCamera->WorldToViewportPoint(head).y < 0.8f) {
    eye.SetRotation(eye.Rotation() * Quat::AngleAxis(0.1f, Vec3::Right));
  }
  game.Shoot();
  EXPECT_EQ(warning(), FairyUIBase::TranslateText("camera_warning7")) << "his head is above the frame";

  ASSERT_TRUE(game.AimAt("Cook"));
  game.Shoot();
  game.Shoot();
  EXPECT_EQ(warning(), FairyUIBase::TranslateText("camera_warning4"));

  ASSERT_TRUE(game.AimAt("Bosun"));
  // The moment is copied so that it can still be compared and located after it has closed. The
  // list in the next line is a reference instead, because the wait has to see it change.
  const PhotoElement bosunsMoment = game.Mission().photoPassElement.photoElementList.front();
  const std::vector<PhotoElement>& moments = game.Finder().subjects;
  ASSERT_TRUE(game.AdvanceUntil([&] { return std::ranges::count(moments, bosunsMoment) == 0; }, 25));
  const Vec3 bosun = bosunsMoment.obj->Position();
  // AimAt looks only at open subjects, so the eye must be pointed by hand here, one unit above his
  // position.
  eye.SetRotation(Quat::LookRotation(bosun + Vec3::Up - eye.Position()));
  game.Shoot();
  EXPECT_EQ(warning(), FairyUIBase::TranslateText("camera_warning6")) << "his lamp is still before his face";
}

TEST(PhotoMission, TheZoomKeepsWhatIsInTheMiddleOfTheFrame) {
  Photographer game;
  // PlayMission is used without TakeOverView, which leaves the player's own camera control running
  // during the zoom.
  game.PlayMission("Photo_02_02");  // it looks steeply down
  game.Zoom(30);
  const Camera& camera = *game.Player().playerCamera;
  const Ray ray = camera.ViewportPointToRay(PhotoFrame::kCenter);
  for (const int steps : {95, 20, 60}) {
    game.Zoom(steps);
    // The point lies 30 units along the ray that passed through the frame's centre at the first
    // zoom. After each change it must be seen within 0.03 of that centre, going in as well as out.
    const Vec3 seen = camera.WorldToViewportPoint(ray.origin + ray.direction * 30);
    EXPECT_NEAR(seen.x, PhotoFrame::kCenter.x, 0.03f) << steps;
    EXPECT_NEAR(seen.y, PhotoFrame::kCenter.y, 0.03f) << steps;
  }
}

TEST(PhotoMission, AWellSpentLastFilmLosesOnlyWhileMorePicturesAreWanted) {
  Photographer game;
  game.BeginWithFilms("Photo_02_01", 1);
  ASSERT_TRUE(game.AimAt("Captain"));
  game.Shoot();
  EXPECT_EQ(game.Mission().CurMissionState(), MissionState::Fail);
  EXPECT_EQ(game.Mission().photoJudgeCtrl->CurFailType, PhotoFailType::子弹耗尽);

  game.Restart();
  // Win must reach the victory panel on no more than three films, so running out is no loss once
  // enough pictures are taken.
  game.BeginWithFilms("Photo_02_02", 3);
  game.Win();
}

TEST(PhotoMission, AWallOrSomebodyElseHidesASubjectAndAPaneDoesNot) {
  Photographer game;
  game.Begin("Photo_01_01");
  ASSERT_TRUE(game.AimAt("Bride"));
  const PhotoElement bride{game.Mission().Object().Descendant("Bride"), 1};
  const SceneObject& eye = game.Player().playerCamera->Object();
  SceneObject& wall = Objects().Create("Wall");
  wall.layer = Layer_Scene;
  // The cube has sides of 2 and its centre is 3 units ahead on the line of sight, so it stands
  // between the eye and the bride.
  wall.SetPosition(eye.Position() + eye.Rotation() * Vec3::Forward * 3);
  wall.Add<BoxCollider>().size = Vec3::One * 2;
  game.Frames(1);
  EXPECT_FALSE(game.Finder().Frames(bride));
  // The pane stays in place for the rest of the test, so the last refusal can only come from the
  // colleague, who is put one unit in front of the bride.
  wall.tag = Tag_Glass;
  EXPECT_TRUE(game.Finder().Frames(bride));
  const Vec3 towardsEye = Normalize(Flat(eye.Position() - bride.obj->Position()));
  game.Mission().Object().Descendant("Colleague")->SetPosition(bride.obj->Position() + towardsEye);
  game.Frames(1);
  EXPECT_FALSE(game.Finder().Frames(bride));
}

TEST(PhotoMission, ACaptureWithoutAPictureLetsTimeRunAndKeepsTheSubject) {
  Photographer game;
  game.Begin("Photo_01_01");
  ASSERT_TRUE(game.AimAt("Bride"));
  std::optional<PhotoShot> result;
  game.Finder().TakeShot([&](const PhotoShot& shot) { result = shot; });
  EXPECT_EQ(Time().Scale(), 0);
  // Taking the camera away while the capture is pending makes it end without a picture. It has to
  // be put back before AimAt, which dereferences it.
  const Ref<Camera> camera = std::exchange(game.Player().playerCamera, nullptr);
  game.Frames(2);
  game.Player().playerCamera = camera;
  ASSERT_TRUE(result);
  EXPECT_EQ(result->error, PhotoError::Target);
  EXPECT_EQ(Time().Scale(), 1);
  EXPECT_TRUE(game.AimAt("Bride"));
}

TEST(PhotoMission, IsLostByWhatBefallsAListedTarget) {
  using enum PhotoFailType;
  // An empty loss means that the mission goes on, as when somebody other than the bride is hit.
  const struct {
    const char* who;
    std::optional<HitType> blow;  // none: he arrives
    std::optional<PhotoFailType> loss;
  } cases[] = {{"Bride", HitType::Bullet, 目标非意外死亡},
               {"Bride", HitType::Bomb, 目标死亡},
               {"Bride", std::nullopt, 目标抵达终点},
               {"Tourist", HitType::Bullet, std::nullopt}};
  for (const auto& [who, blow, loss] : cases) {
    LevelStage stage;
    stage.PlayMission("Photo_01_01");
    stage.mission = MainController::Instance;
    const std::vector<Ref<SceneObject>> bride = {&stage.Npc("Bride").Object()};
    PhotoJudgeCtrl& judge = *stage.mission->photoJudgeCtrl;
    // All three rules watch the bride at once, so each case also checks that the right one is
    // reported. A bullet kills her too, yet the loss must be 目标非意外死亡 although 目标死亡 stands first in
    // the list.
    judge.Init(*stage.mission, {}, {{目标死亡, bride}, {目标非意外死亡, bride}, {目标抵达终点, bride}});
    if (blow) {
      stage.Strike(who, *blow);
    } else {
      EventsManager::Instance().ThrowEvent(MissionEventType::到达终点, nullptr, &stage.Npc(who).Object());
    }
    stage.Advance(0.5);
    EXPECT_EQ(judge.CurFailType, loss) << who;
  }
}

TEST(PhotoFrame, ScoresByTheDistanceFromItsCentreAndByDepth) {
  GameTest game;
  const struct {
    // x and y are viewport coordinates and z is the depth. Both 0.45 and 0.5 across score 100, so
    // there is some tolerance around the centre, while the farthest point still gets 50. Equal
    // bounds demand an exact score.
    Vec3 point;
    int least, most;
  } cases[] = {{{0.45f, 0.5f, 70}, 100, 100}, {{0.45f, 0.5f, 80}, 95, 97}, {{0.5f, 0.5f, 10}, 100, 100},
               {{0.45f, 0.62f, 10}, 92, 94},  {{0.45f, 0.7f, 10}, 70, 72}, {{0.2f, 0.5f, 10}, 50, 50}};
  for (const auto& [point, least, most] : cases) {
    EXPECT_THAT(PhotoFrame::Score(point, 16.0f / 9), testing::AllOf(testing::Ge(least), testing::Le(most)))
        << ToText(point);
  }
  EXPECT_NEAR(PhotoFrame::ShareHeld(0.1f, 0.5f), 0.75f, 0.01f);
  // The same point scored 70 to 72 above with nothing cut off. A share of one half lowers the
  // score to 60 and does not halve it.
  EXPECT_EQ(PhotoFrame::Score({0.45f, 0.7f, 10}, 16.0f / 9, 0.5f), 60) << "half of him is cut off";
}

TEST(LevelCheck, RefusesAPhotoMissionThatCannotFairlyBeWon) {
  // Each case breaks a single rule, and ElementsAre accepts exactly one error, so a second
  // complaint fails the test too. In the first case two pictures are wanted while the level lists
  // one.
  const struct {
    const char* settings;
    int wanted;
    const char* moment;
    const char* complaint;
  } cases[] = {{R"(photoSightDisMin="95")", 2, R"(photoId="1")", "targetPhotoNum"},
               {R"(photoSightDisMin="95" photoFilmAmount="0")", 1, R"(photoId="1")", "fewer films"},
               {R"(photoSightDisMin="95" missionTime="0")", 1, R"(photoId="1")", "needs a missionTime"},
               {R"(photoSightDisMin="70")", 1, R"(photoId="1")", "A is too small"},
               {R"(photoSightDisMin="95")", 1, R"(photoId="2")", "A has no <PhotoAction> with the photoId 1"},
               {R"(photoSightDisMin="95")", 1, R"(photoId="1" duration="1.5")", "too short"}};
  // Format puts the settings at {0}, the wanted number at {1} and the attributes of A's moment at
  // {2}. The list asks for A's moment 1, so a photoId of 2 leaves it without a match.
  constexpr std::string_view kLevel = R"(<object template="Prefabs/PhotoMission">
    <MainController {0}><photoPassElement targetPhotoNum="{1}"><PhotoElement obj="**/A" id="1"/></photoPassElement></MainController>
    <object name="A" template="Npc/Person" position="0 0 70"><Photo><PhotoAction {2}/></Photo></object>
  </object>)";
  for (const auto& [settings, wanted, moment, complaint] : cases) {
    GameTest game;
    Files().Put("templates/Bundles/MissionPrefabs/Trial.xml", Format(kLevel, settings, wanted, moment));
    CheckLevel("Trial");
    EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr(complaint)));
  }
}

}  // namespace
