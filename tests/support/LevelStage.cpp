/*
 * Writes a campaign level as a template file, clones it into the scene and takes it into play,
 * while two listeners record its states and signals. Write, Load and Begin must come in that
 * order, as Play calls them. Npc, Strike and Signal find people by name in the level's container,
 * so they need a loaded mission.
 */
#include "tests/support/LevelStage.h"

#include "engine/scene/Template.h"
#include "engine/storage/FileStore.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/data/ConfigManager.h"

void LevelStage::Write(std::string_view rules, std::string_view people, std::string_view settings,
                       const std::string& level) {
  // The settings land inside the controller's opening tag and so have to be attributes, while
  // rules and people are elements. A line added above the people would move them from the fifth
  // line.
  constexpr std::string_view kFile = R"(<object template="Prefabs/Campaign">
    <MainController {2}>{0}</MainController>
    <node name="Player" position="0 10 -60"/>
    <node name="Npc-Container">
      {1}
    </node>
  </object>)";
  Files().Put(Format("templates/Bundles/MissionPrefabs/{0}.xml", level), Format(kFile, rules, people, settings));
}

std::string LevelStage::Person(std::string_view name, std::string_view position, std::string_view components) {
  return Format(R"(<object name="{0}" template="Npc/Person" position="{1}">{2}</object>)", name, position, components);
}

void LevelStage::Load(const std::string& missionId, const std::string& level) {
  // The listeners are in place before the level is cloned, so that what it raises while it is set
  // up is recorded too.
  EngineNotifications::MissionStateChanged.Add(this, [this](MissionState, MissionState now) { states.push_back(now); });
  EventsManager::Instance().NotifEvent.Add(this, [this](const MissionEvent& event) {
    if (event.eventType == MissionEventType::触发事件) signals += Join(event.parameters, "");
  });

  const MissionEntity* const row = ConfigManager::Instance().GetMissionEntity(missionId);
  GameController::Instance().SetCurMissionEntity(row);
  mission = CloneTemplate("Bundles/MissionPrefabs/" + level)->Find<MainController>();
  mission->Init(row);
  Frames(2);
}

void LevelStage::Begin() {
  EngineNotifications::RaiseMissionEntitiesLoaded();
  mission->SetCurMissionState(MissionState::Sniping);
  // Clearing comes after the change to Sniping, so the states recorded while loading and beginning
  // are dropped.
  states.clear();
}

void LevelStage::Play(std::string_view rules, std::string_view people, std::string_view settings) {
  Write(rules, people, settings);
  Load();
  Begin();
}

NpcController& LevelStage::Npc(std::string_view name) const {
  return *Ref(mission->NpcContainer->Child(name))->Find<NpcController>();
}

void LevelStage::Strike(std::string_view name, HitType type, HitPos hitPos) const {
  NpcController& npc = Npc(name);
  // The damage is the full maxHp, whatever health is left.
  npc.OnHit({.damage = npc.maxHp, .point = npc.Object().Position(), .hitPos = hitPos, .hitType = type});
}

void LevelStage::Signal(std::string_view name, const std::string& word) const {
  SceneObject* const sender = mission->NpcContainer->Child(name);
  EventsManager::Instance().ThrowEvent(MissionEventType::触发事件, sender, sender, {word});
}
