/*
 * Builds the stage behind the menus in four steps and then decides which lead stands where. The
 * steps must run in order, because the last reads its places from the `stage` that the first has
 * set. A selection, or opening and closing the choice of leads, ends in AssignPlaces, which only
 * tells the leads where to wait. PlaceAll goes further and puts them there at once.
 */
#include "game/menus/stage/PreviewMgr.h"

#include <algorithm>
#include <stdexcept>

#include "engine/district/District.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "game/core/AudioManager.h"
#include "game/core/GameManager.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/LeadChoice.h"
#include "game/core/notifications/RoleUnlock.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/menus/roles/RoleGuide.h"
#include "game/menus/stage/CameraPreview.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/PlayerRoleMgr.h"

namespace {

constexpr const char* kScene = "hideout";
// The loft's lamps are a fill for the leads' weapons: the lights of Prefabs/PreviewLights model them.
constexpr float kLampShare = 0.14f;

bool IsWinter() {
  // Winter runs over the turn of the year, so 12, 1 and 2 pass, while 3 and 11 don't.
  const int month = TimeMgr::Instance().NowTime().Month();
  return month == 12 || month <= 2;
}

// The loft in the light that is outside the player's own window.
const char* SceneOfHour() {
  // Dusk lasts three hours. At 17 it is already "hideout" in winter, but still "hideout_Sunny"
  // otherwise; at 20 it is night in winter and "hideout" otherwise.
  const int hour = TimeMgr::Instance().NowTime().Hour();
  const int dawn = IsWinter() ? 8 : 6;
  const int dusk = IsWinter() ? 16 : 18;
  if (hour < dawn || hour >= dusk + 3) return "hideout_Night";
  return hour < dusk ? "hideout_Sunny" : "hideout";
}

// The sun hardly reaches into the loft, and at low quality nobody would see what shadows things throw there.
void SpareShadows(SceneObject& thing) {
  if (GameManager::Instance().PictureQuality() > PictureQualityType::Low) return;
  for (Renderer* const part : thing.FindAllBelow<Renderer>()) part->castShadows = false;
}

}  // namespace

void PreviewMgr::OnCreate() {
  EngineNotifications::RoleUnlock.Add(this, &PreviewMgr::OnRoleUnlock);
  EngineNotifications::LeadChoice.Add(this, &PreviewMgr::OnLeadChoice);
}

LoadRequest PreviewMgr::LoadPreviewsAsync() {
  const auto progress = std::make_shared<LoadProgress>();
  progress->Progress = LoadProgress::kUnderWay;
  StartRoutine(RunLoad(LoadPreviews(), progress, "PreviewMgr"));
  return progress;
}

std::vector<Routine> PreviewMgr::LoadSteps() {
  std::vector<Routine> steps;
  steps.push_back(LoadPreviewSceneAsync());
  steps.push_back(LoadPreviewLevelAsync());
  steps.push_back(LoadPreviewCameraAsync());
  steps.push_back(LoadPreviewPlayerAsync());
  return steps;
}

Routine PreviewMgr::LoadPreviews() {
  std::vector<Routine> steps = LoadSteps();
  // One after another, with the music only after the last. The vector lives in this routine, so
  // the steps still to come outlast each wait.
  for (Routine& step : steps) co_await std::move(step);
  AudioManager& audio = AudioManager::Instance();
  audio.PlayMusic_UI(audio.uiMusic);
}

Routine PreviewMgr::LoadPreviewSceneAsync() {
  if (stage) co_return;
  const std::string scene = kScene;
  co_await BundlesManager::Instance().LoadBundleOfScene(scene);
  const auto request = Scenes().LoadAsync(scene);
  co_await Wait::For(request);
  const std::vector<District*> districts = Objects().FindAll<District>();
  // A scene without a District counts as missing too, since the light and all places come from it.
  if (!request->Succeeded() || districts.empty()) throw std::runtime_error("the stage is missing");
  stage = districts.front();
  stage->SetScene(SceneOfHour());
  // Multiplies in place, so it may happen only once for a loaded scene; the return at the top sees
  // to that. It precedes the clone of PreviewLights, so that any lamps which that brings keep
  // their full strength.
  for (Lamp& lamp : Rendering().lamps) lamp.color *= kLampShare;
  CloneTemplate("Prefabs/PreviewLights");
  if (SceneObject* const photos = CloneTemplate("Prefabs/PreviewPhotos")) SpareShadows(*photos);
  workbench = CloneTemplate("Prefabs/PreviewBench");
  if (!workbench) co_return;
  SpareShadows(*workbench);
  // The choice of leads may have opened before there was a bench. OnLeadChoice then kept only the
  // flag, which is applied here.
  workbench->SetActive(!isChoosing);
}

Routine PreviewMgr::LoadPreviewLevelAsync() {
  if (!weather && GameManager::Instance().PictureQuality() > PictureQualityType::Low) {
    weather = CloneTemplate(IsWinter() ? "Prefabs/PreviewSnow" : "Prefabs/PreviewRain");
  }
  co_await Wait::NextFrame();
}

Routine PreviewMgr::LoadPreviewCameraAsync() {
  if (curPreviewCamera) co_return;
  if (SceneObject* const camera = CloneTemplate("Prefabs/PreviewCamera")) {
    curPreviewCamera = camera->Find<CameraPreview>();
  }
}

Routine PreviewMgr::LoadPreviewPlayerAsync() {
  // The list is emptied before the old figures go, because its size counts the new ones below.
  for (const Ref<PlayerNv>& player : std::exchange(players, {})) {
    if (player) Destroy(player->Object());
  }
  // Throws when the stage has no "front" place.
  const Place& front = stage->GetPlaces().List("front").at(0);
  const std::vector<Place>& spots = stage->GetPlaces().List("idle");
  for (const PlayerRoleEntity& role : ConfigManager::Instance().lstPlayerRoleEntity) {
    co_await BundlesManager::Instance().LoadBundleOfAsset(role.prefab);
    // The number of leads made so far is also the index of the next place, so a role without a
    // figure leaves no gap. With three places and five roles, the second lacking his model, roles
    // 1, 3 and 4 get places 0, 1 and 2, and the fifth is left out.
    PlayerNv* const player = players.size() < spots.size() ? PlayerNv::Create(role) : nullptr;
    if (!player) continue;
    player->SetPlaces(spots[players.size()], front);
    SpareShadows(player->Object());
    players.emplace_back(player);
  }
  ResetRoleState();
  co_await Wait::NextFrame();
}

void PreviewMgr::HandlePreviewsClose() {
  // Destroys nothing, but drops the references that the load steps test, so that the next load
  // builds these things anew.
  stage = nullptr;
  weather = nullptr;
  curPreviewCamera = nullptr;
  players.clear();
}

void PreviewMgr::SelectPlayerRole(const std::string& roleId) {
  // The choice is stored before the event, so that a listener who asks GetCurPlayerNv gets the new
  // lead. AssignPlaces comes last, as the event changes who is in front.
  PlayerRoleMgr::Instance().SelectShowID(roleId);
  PlayerRoleSelected(roleId);
  AssignPlaces();
}

PlayerNv* PreviewMgr::GetCurPlayerNv() const {
  for (const Ref<PlayerNv>& player : players) {
    if (player && player->RoleId() == PlayerRoleMgr::Instance().selectPlayerId) return player.Get();
  }
  return nullptr;
}

void PreviewMgr::ResetRoleState() {
  PlayerRoleMgr& roles = PlayerRoleMgr::Instance();
  // PlayerRoleSelected isn't raised here: PlaceAll sets the states itself, and nobody has to walk.
  roles.SelectShowID(roles.curPlayerId);
  PlaceAll(roles.curPlayerId);
}

SceneObject* PreviewMgr::GetGuidTransform() const {
  return players.empty() || !players.front() ? nullptr : players.front()->Head();
}

// A lead who comes as a reward is the player's own at once.
void PreviewMgr::OnRoleUnlock() {
  const PlayerRoleMgr& roles = PlayerRoleMgr::Instance();
  if (roles.selectPlayerId != roles.curPlayerId) SelectPlayerRole(roles.curPlayerId);
}

void PreviewMgr::Introduce(const std::string& roleId) {
  // Naming nobody for the front leaves all of them waiting, including the one to be introduced.
  PlaceAll({});
  for (const Ref<PlayerNv>& player : players) {
    if (!player) continue;
    const bool isHim = player->RoleId() == roleId;
    player->Object().SetActive(isHim);
    if (!isHim) continue;
    player->WaitAt(stage->GetPlaces().List("alone").at(0));
    // WaitAt alone would let him walk over from the place that PlaceAll has just given him.
    player->TakePlace();
  }
  firm = CloneTemplate("Prefabs/PreviewFirm");
  if (!firm) return;
  GameObjectUtil::SetLayer(*firm, Layer_Player);
  PlayerNv::PutInLimelight(*firm);
}

// The order of the passes matters: AssignPlaces asks each lead whether he is in front, so the
// states come first, and TakePlace needs both the state and the new place.
void PreviewMgr::PlaceAll(const std::string& frontRoleId) {
  if (firm) Destroy(*firm);
  for (const Ref<PlayerNv>& player : players) {
    if (!player) continue;
    // Introduce may have hidden him.
    player->Object().SetActive(true);
    player->ChangeState(player->RoleId() == frontRoleId ? PlayerNv::State::FIDLE : PlayerNv::State::BIDLE);
  }
  AssignPlaces();
  for (const Ref<PlayerNv>& player : players) {
    if (player) player->TakePlace();
  }
}

void PreviewMgr::OnLeadChoice(bool open) {
  isChoosing = open;
  if (workbench) workbench->SetActive(!open);
  AssignPlaces();
}

void PreviewMgr::AssignPlaces() {
  if (!stage) return;
  const std::vector<Place>& row = stage->GetPlaces().List("idle");
  std::vector<std::pair<float, PlayerNv*>> others;  // from left to right, so that nobody's way crosses another's
  for (size_t index = 0; index < players.size(); ++index) {
    PlayerNv* const player = players[index].Get();
    if (!player) continue;
    if (isChoosing) {
      // By his own index, so each has the same place in the row whoever is in front. The lead in
      // front gets one as well, for when he walks back. The index is in range because loading
      // makes no more leads than there are "idle" places.
      player->WaitAt(row[index]);
    } else if (!player->IsInFront()) {
      others.emplace_back(row[index].position.x, player);
    }
  }

  // Sorts by the x of each one's place in the row, not by where he stands now. Leads at 2, -1 and
  // 0.5 get the gaps 2, 0 and 1.
  std::ranges::sort(others);
  const std::vector<Place>& gaps = stage->GetPlaces().List("home");
  // When there are more leads than gaps, the rest keep the place they had.
  for (size_t index = 0; index < std::min(others.size(), gaps.size()); ++index) {
    others[index].second->WaitAt(gaps[index]);
  }
}
