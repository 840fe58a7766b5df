/*
 * Lays hints over the monitor label to teach one thing per lesson mission. `Begin` clears old
 * hints, picks the lesson from the campaign row and starts its first hint, mostly after a delay.
 * Zooming, camera changes and locks are then reported here and move the lesson on or take hints
 * down. These steps share `lesson`, and a delayed one does nothing if it is empty when its time
 * comes. `Init` has to run first, because the hints are put on the label that it stores.
 */
#include "game/hud/surveillance/MonitorGuide.h"

#include <utility>

#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/LauchGuid.h"
#include "game/data/rows/MissionEntity.h"
#include "game/hud/HudControls.h"
#include "game/hud/TargetItem.h"
#include "game/mission/MainController.h"
#include "game/mission/surveillance/SurveillancePhase.h"
#include "game/npc/props/PropBase.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

constexpr std::string_view kZoomLesson = "Main_01_09";
constexpr std::string_view kCarLesson = "Main_01_36";
constexpr std::string_view kSwitchLesson = "Main_01_38";
constexpr std::string_view kDroneLesson = "Main_01_40";
constexpr std::string_view kDoorLesson = "Main_02_36";
constexpr std::string_view kControlBoxLesson = "Main_02_39";

// In the door's lesson.
constexpr int kDoorCamera = 1;
constexpr std::string_view kDoorRole = "19";

// Seconds of game time.
constexpr float kFirstHintDelay = 1;
constexpr float kHintDelay = 2;
constexpr float kDoorHintDelay = 3;

constexpr std::string_view kDragHand = "ui://vk2f2eo8dvcn5m6";

}  // namespace

void MonitorGuide::Init(ui::Panel& monitorLabel) {
  label = &monitorLabel;
  EngineNotifications::LauchGuid.Add(this, &MonitorGuide::LauchGuid);
}

// `ShowArrow` comes before the clearing, since the test for the door's lesson needs the id that
// `clear` wipes. With no lesson running the call still takes the hints down, so `Begin` can use it
// as a reset.
void MonitorGuide::End() {
  if (lesson == kDoorLesson) ShowArrow(false);
  lesson.clear();
  Say({});
  Point(Pointing::None);
  label->Child("gloader_drag").SetVisible(false);
  label->Child("btn_launch/ggraph_guide").SetVisible(false);
}

void MonitorGuide::Begin() {
  End();
  const MissionEntity* const row = CurrentMode().CampaignRow();
  // `row` is tested first because the pass check reads its id. Outside the campaign, with `noGuid`
  // set or on a mission already passed, `lesson` becomes empty and none of the branches below is
  // taken.
  const bool teaches = row && !TestNeed::Instance().noGuid && !MissionsManager::Instance().CheckMissionPass(row->id);
  lesson = teaches ? row->id : "";

  if (lesson == kZoomLesson) {
    Delay(kFirstHintDelay, [this] { TeachZoom(); });
  } else if (lesson == kCarLesson) {
    Delay(kHintDelay, [this] { Say("controlcar_desc"); });
  } else if (lesson == kDroneLesson) {
    Delay(kHintDelay, [this] { Say("useuav_desc"); });
  } else if (lesson == kSwitchLesson) {
    Delay(kHintDelay, [this] {
      Point(Pointing::AtBoth);
      Say("cameraSwitch_desc");
    });
  } else if (lesson == kDoorLesson) {
    // The camera is looked up when the delay ends, since the player may have switched by then. If
    // he already watches camera 1, nothing is pointed at.
    Delay(kDoorHintDelay, [this] {
      const SurveillancePhase* const phase = SurveillancePhase::Current();
      if (phase && phase->GetMonitorId() != kDoorCamera) Point(Pointing::AtNext);
    });
  } else if (lesson == kControlBoxLesson) {
    Say("hackCtrl_desc");
  }
}

// Not when the lesson has ended in the meantime.
void MonitorGuide::Delay(float seconds, std::function<void()> step) {
  After(Wait::Seconds(seconds), [this, step = std::move(step)] {
    if (!lesson.empty()) step();
  });
}

// The text comes at once and the hand 2 seconds later, so about 3 seconds after `Begin`.
// `sliderGuid` is set together with the hand, so zooming before it appears does not count.
void MonitorGuide::TeachZoom() {
  Say("mobilemonitor_desc");
  Delay(kHintDelay, [this] {
    ui::Panel& hand = label->Child("gloader_drag");
    hand.Child<ui::Loader>("hand").SetUrl(kDragHand);
    hand.SetVisible(true);
    sliderGuid = true;
  });
}

void MonitorGuide::Zoomed() {
  // A drag reports many changes. The exchange lets the first one through and drops the rest, so
  // one timer hides the hand.
  if (!std::exchange(sliderGuid, false)) return;
  Delay(kHintDelay, [this] { label->Child("gloader_drag").SetVisible(false); });
}

void MonitorGuide::CameraChanged(int index) {
  if (lesson == kDoorLesson) {
    // On camera 1 the pointer goes and the door gets its arrow; on camera 0 the arrow is hidden
    // and the pointer leads onward.
    Point(index == kDoorCamera ? Pointing::None : Pointing::AtNext);
    ShowArrow(index == kDoorCamera);
  } else if (lesson == kSwitchLesson) {
    Point(Pointing::None);
    Say({});
  }
}

void MonitorGuide::ShowArrow(bool show) {
  PropBase* const door = MainController::Instance->GetGuideProp();
  // One that has been set off would keep its arrow for good.
  if (!door || door->IsTrigger()) return;
  // Made at the first call, even one that hides, and kept on the door so that later calls reuse
  // it. When the door goes off, the arrow is hidden for good, and the `IsTrigger` test above keeps
  // later calls away from it.
  if (!door->guideAlertItem) {
    ui::Panel& arrow = Ui().Packages().Create("Fight", "Com_YellowArrowAni");
    label->Child("markers").AddChild(arrow);
    TargetItem& item = arrow.Host().Add<TargetItem>();
    item.InitTarget(*door->centerPoint, {}, arrow, TargetItem::Kind::Guide);
    door->WentOff.Add(&item, [&item] { item.HideTarget(true); });
    door->guideAlertItem = &item;
  }
  if (show) {
    door->guideAlertItem->ShowTarget();
  } else {
    door->guideAlertItem->HideTarget(/*destroy=*/false);
  }
}

void MonitorGuide::Locked(std::string_view roleId) {
  if (lesson != kDoorLesson || roleId != kDoorRole) return;
  label->Child("btn_launch/ggraph_guide").SetVisible(true);
  Say("openDoor_desc");
}

// The lesson is over: looking at the open door again must not ask to open it.
void MonitorGuide::LauchGuid() {
  if (lesson == kDoorLesson) End();
}

// The enum's order has to match the controller's pages: `None` is 0, `AtNext` 1, `AtBoth` 2.
void MonitorGuide::Point(Pointing pointing) { label->GetController("guidetype").SetPage(static_cast<int>(pointing)); }

void MonitorGuide::Say(std::string_view textId) { HudControls::Say(label->Child("com_texttip"), textId); }
