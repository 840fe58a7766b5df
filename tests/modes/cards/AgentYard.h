/*
 * Gives tests a whole agent run in a known room, together with helpers to enter it, hurt people,
 * touch the screen and read it. The constructor puts the same room in place of those the agent
 * table names, so it has to run before a scene is loaded. Enter then prepares the run, loads the
 * scene and stops at the briefing, Take adds cards there, and Fight begins the level. Hero and Npc
 * look into the loaded mission, so they are of use only after Enter.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/input/InputState.h"
#include "engine/scene/World.h"
#include "engine/storage/FileStore.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/Blow.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/TestNeed.h"
#include "game/data/ConfigManager.h"
#include "game/modes/agent/AgentPlayerCtrl.h"
#include "game/npc/NpcController.h"
#include "game/progression/CardMgr.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/MissionExit.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityRandomWindow.h"
#include "tests/support/GameTest.h"

// An agent run whose rooms are all the same yard, high above the town: "Mark", "Beside" 5 m from him, and "Far".
// None of them fights or flees. The agent wears nothing that adds to his 100 hit points or to his gun.
class AgentYard : public testing::Test, public GameTest {
 public:
  AgentYard() {
    Frames();
    TestNeed::Instance().noGuid = true;
    // Save hands out the equipment as data. It is changed here and takes effect through Load.
    EquipMentDatas wardrobe = EquipmentManager::Instance().Save();
    wardrobe.BeEqulist.clear();
    EquipmentManager::Instance().Load(wardrobe);
    // A level may name any of these prefabs, so each row's file gets the same content.
    for (const AgentEntity& row : ConfigManager::Instance().lstAgentEntity) {
      // The distances matter to the tests of blasts: Beside is 5 m from Mark and Far is 8 m off on
      // the other side, so a burst can reach the first and miss the second.
      Files().Put(Format("templates/Bundles/MissionPrefabs/{0}.xml", row.prefab), R"(
        <object template="Prefabs/Agent/Room">
          <AgentCtrl><PassElement Targets="**/Mark **/Beside **/Far"/></AgentCtrl>
          <node name="Player" position="0 301.6 -30">
            <AgentPlayerCtrl shotPanicRadius="0"/>
            <Move>
              <MoveAction triggerEvents="moveOn" points="0 301.6 -28" moveAnimId="801" keepHorizontal="false"
                          completeEvents="signal"/>
            </Move>
          </node>
          <node name="Npc-Container" position="0 300 0">
            <object name="Mark" template="Npc/Person"/>
            <object name="Beside" template="Npc/Person" position="5 0 0"/>
            <object name="Far" template="Npc/Person" position="-8 0 0"/>
          </node>
        </object>)");
    }
  }

  static AgentMgr& Agent() { return AgentMgr::Instance(); }
  static AgentPlayerCtrl& Hero() { return *PlayerController::Instance.As<AgentPlayerCtrl>(); }
  static NpcController& Npc(std::string_view name) {
    return *MissionCtrl::Current()->Object().Descendant(name)->Find<NpcController>();
  }
  static int Has(ItemType type) { return ItemManager::Instance().GetItem(type); }
  static void Wound(float damage) { Hero().OnHit({.damage = damage, .hitPos = HitPos::Body, .hitType = HitType::Npc}); }
  // The damage is his maxHp, so it fells him as long as curHp is no higher.
  static void Fell(std::string_view name) {
    Npc(name).OnHit({.damage = Npc(name).maxHp, .hitPos = HitPos::Body, .hitType = HitType::Bullet});
  }

  // Up to the briefing of that level, from 0.
  void Enter(int level = 0) {
    // CurLevel is the first level not yet complete, so Enter(4) ticks off 0 to 3 unplayed. This
    // comes before LoadScene, which needs to know the level.
    Agent().InitAgentMission(AgentMgr::Mode::NORMAL, 1);
    while (Agent().CurLevel()->id < level) Agent().CurLevel()->complete = true;
    LoadingSceneManager::Instance().LoadScene();
    Await(MissionState::Briefing);
  }
  void Await(MissionState state) {
    ASSERT_TRUE(AdvanceUntil([&] { return !LoadingSceneManager::IsLoading() && MissionCtrl::CurrentState() == state; }))
        << NameOf(state);
  }

  static bool Shows(std::string_view path) { return ui::FindShown(path) != nullptr; }
  // A missing object gives a text of its own, which tells it apart in a failed comparison from one
  // that is there but has no text.
  static std::string Says(std::string_view path) {
    const ui::Object* const text = ui::FindShown(path);
    return text ? ui::TextOf(*text).value_or("") : "(not on show)";
  }
  // With a finger, as soon as one reaches it. That may be after a video.
  void Tap(std::string_view path) {
    std::optional<Vec2> point;
    const auto isReached = [&] {
      ui::Object* const target = ui::FindShown(path);
      return (point = target ? ui::TouchPointOf(*target) : std::nullopt).has_value();
    };
    ASSERT_TRUE(AdvanceUntil(isReached, 15)) << path;
    // Things may still be moving when first reached. After half a second isReached runs again,
    // which renews the point as well as the check.
    Advance(0.5);
    ASSERT_TRUE(isReached()) << path;
    Input().FingerDown(0, Ui().RootToTouch(*point));
    // The frame in between lets the UI see the finger down before it is lifted.
    Frames();
    Input().FingerUp(0, Ui().RootToTouch(*point));
    Frames();
  }

  // Takes it in place of what the briefing offers. `Fight` then begins the level.
  static void Take(const std::shared_ptr<CardEntity>& card) {
    // Collecting puts the card in the list, and HandleCard2Bag then works out the bag's effects
    // from that list.
    Agent().CollectCard(card);
    Agent().HandleCard2Bag();
  }
  void Fight() {
    FairyUIManager::Instance().DestroyPanel(PanelName::ActivityRandomWindow);
    MissionExit::StartWithCards();
    Advance(1);
  }
};
