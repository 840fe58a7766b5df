/*
 * Compares a level's file with the objects built from it, and reports each mistake at the element
 * where it was made. `Collect` first pairs every element that it can place with its object, in the
 * order of the file. `CheckThrowsOf` then gathers all events that entries may throw, and only
 * after that can the triggers and rules be asked whether what they wait for ever comes. `Run` goes
 * through the lines one by one and ends with the rules of the mission as a whole. Nothing is
 * repaired here; a check reports and goes on.
 */
#include "game/mission/LevelCheck.h"

#include <algorithm>
#include <set>

#include "engine/animation/AnimatorController.h"
#include "engine/district/District.h"
#include "engine/scene/Template.h"
#include "engine/storage/XmlFile.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/ScenePropEntity.h"
#include "game/mission/MainController.h"
#include "game/mission/Viewpoint.h"
#include "game/mission/drone/DroneCheck.h"
#include "game/mission/photo/PhotoLevelCheck.h"
#include "game/mission/surveillance/MonitorCheck.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/ActionBase.h"
#include "game/npc/actions/AnimElement.h"
#include "game/npc/actions/Climb.h"
#include "game/npc/actions/Spawn.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/sceneprops/SceneTrapPropController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraType.h"

namespace {

using Targets = std::vector<Ref<SceneObject>>;

// An element of the file, and the object that it makes or whose component it describes.
struct Line {
  XmlElement element;
  // Not owned. A component's element has the same object as the element around it, so many lines
  // may share one.
  SceneObject* object;
};

bool IsObject(const XmlElement& element) { return element.Name() == "object" || element.Name() == "node"; }

// A field may be written as an attribute or as a child element; either counts.
bool Has(const XmlElement& element, std::string_view field) {
  const auto named = [&](const XmlElement& child) { return child.Name() == field; };
  return element.Attribute(field) || std::ranges::any_of(element.Children(), named);
}

// What can't be read has been reported by the reader.
EventCues CuesIn(const XmlElement& element, std::string_view field) {
  EventCues cues;
  for (const std::string_view word : Words(element.Attribute(field).value_or(""))) {
    if (const std::optional<EventCue> cue = TryParse<EventCue>(word)) cues.push_back(*cue);
  }
  return cues;
}

class LevelChecker {
 public:
  LevelChecker(const XmlElement& file, SceneObject& root, const LevelEntity* row) : root(root) {
    // Without a row there are no places and no mission, and the checks of routes and sizes are
    // left out. `rifle` needs a player besides, since it is set up from where he stands.
    if (row) places = District::ReadPlaces(row->scene);
    const MissionEntity* const mission = row ? ConfigManager::Instance().GetMissionEntity(row->id) : nullptr;
    const PlayerController* const player = root.FindBelow<PlayerController>();
    if (mission && player) rifle = Viewpoint::OfRifle(player->Object().Position(), *mission);
    Collect(file, root, lines);
  }

  void Run() {
    // Has to come before the loop: an entry may wait for an event that is thrown further down in
    // the file, or inside a template.
    CheckThrowsOf(lines);
    for (const Line& line : lines) {
      if (IsObject(line.element)) CheckObject(line);
      if (line.object->Find<NpcController>()) CheckAnimations(line.element);
      CheckTriggers(line);
      CheckEntry(line.element);
    }
    if (const MainController* const campaign = root.Find<MainController>()) {
      CheckRules(*campaign);
      CheckDrone(ElementOf("MainController"), *campaign);
    }
  }

 private:
  static void Collect(const XmlElement& element, SceneObject& object, std::vector<Line>& into) {
    // The parent's line goes in before those of its children. `ElementOf` relies on this order
    // when it counts elements of one name.
    into.push_back({element, &object});
    for (const XmlElement& child : element.Children()) {
      SceneObject* described = &object;
      if (IsObject(child)) {
        const std::string_view name = child.Attribute("name").value_or("");
        // A direct child goes before a deeper one of the same name. If neither exists, the element
        // is passed over with all that it contains.
        described = object.Child(name) ? object.Child(name) : object.Descendant(name);
        if (child.Name() == "object" && name.empty()) child.Report("every object of a level needs a name");
      }
      if (described) Collect(child, *described, into);
    }
  }

  // The event with its sender: the one named, or else the line's object. None when a name is wrong.
  std::optional<MissionEvent> Resolve(const Line& line, const EventCue& cue) const {
    // Both names are looked up from the line's object. The first wrong one ends it, so a cue with
    // two wrong names is reported once.
    for (const std::string& name : {cue.senderName, cue.targetName}) {
      if (name.empty() || FindInLevel(*line.object, name)) continue;
      line.element.Report("the level has nothing named '{0}'", name);
      return std::nullopt;
    }
    MissionEvent event = cue.event;
    event.sender = cue.senderName.empty() ? line.object : FindInLevel(*line.object, cue.senderName);
    const bool isPanic = event.eventType == MissionEventType::受恐慌 || event.eventType == MissionEventType::制造恐慌;
    if (isPanic && !event.parameters.empty() && !EnumFromName<PanicLevel>(event.parameters.front())) {
      // A wrong level of panic is reported, but the event is still returned and goes through the
      // other checks.
      line.element.Report("'{0}' is no level of panic: Level_1 to Level_3", event.parameters.front());
    }
    return event;
  }

  // Also of what the templates of people bring.
  void CheckThrowsOf(const std::vector<Line>& some) {
    for (const Line& line : some) {
      for (const std::string_view field : {"completeEvents", "onArrive"}) CheckThrows(line, field);
      if (line.element.Name() == "LastWord") {
        // A `LastWord` throws this event without any cue in the file, so it is entered by hand.
        // Otherwise whoever waits for "lastWord" would be reported.
        thrown.push_back({.eventType = MissionEventType::触发事件, .sender = line.object, .parameters = {"lastWord"}});
      }
      const std::string_view path = line.element.Attribute("template").value_or("");
      if (path == "Npc/Bystander") bystanders.push_back(line.object);
      if (!path.starts_with("Npc/") && !path.starts_with("Groups/")) continue;
      // The template's root is matched with the object that it has made, and its own templates are
      // followed in turn. These lines are used for thrown events and bystanders only; they don't
      // join `lines`, so a template's entries are not checked again for every person made from it.
      if (const std::unique_ptr<XmlFile> file = XmlFile::Open(Format("templates/{0}.xml", path))) {
        std::vector<Line> brought;
        Collect(file->Root(), *line.object, brought);
        CheckThrowsOf(brought);
      }
    }
  }

  void CheckThrows(const Line& line, std::string_view field) {
    for (const EventCue& cue : CuesIn(line.element, field)) {
      if (const std::optional<MissionEvent> event = Resolve(line, cue)) thrown.push_back(*event);
      // Reported whether or not the name could be found, since no target may be given here at all.
      if (field == "onArrive" && !cue.targetName.empty()) line.element.Report("onArrive is always aimed at the actor");
    }
  }

  bool IsThrown(const MissionEvent& pattern) const {
    // The waiting side is the pattern and the thrown event is what it is held against; the two
    // must not be swapped.
    return std::ranges::any_of(thrown, [&](const MissionEvent& event) { return pattern.VerifyTo(event); });
  }

  void CheckTriggers(const Line& line) const {
    for (const EventCue& cue : CuesIn(line.element, "triggerEvents")) {
      std::optional<MissionEvent> event = Resolve(line, cue);
      if (!event) continue;
      // Elsewhere a trigger without a sender means the object's own events. For a `Drop` it means
      // anybody's.
      if (line.element.Name() == "Drop" && cue.senderName.empty()) event->sender = nullptr;
      if (cue.event.delay > 0) line.element.Report("a trigger has no delay: give the entry one");

      const MissionEventType type = event->eventType;
      const std::string who = event->sender ? event->sender->name : "anybody";
      const NpcController* const person = event->sender ? event->sender->Find<NpcController>() : nullptr;
      const bool isModesOwn = event->sender && event->sender->Find<MissionCtrl>();  // a range tells of its waves
      // Only these two types are looked up among the thrown events. Of the others just panic is
      // questioned, and only where its sender is a person.
      if ((type == MissionEventType::触发事件 || type == MissionEventType::到达终点) && !isModesOwn &&
          !IsThrown(*event)) {
        line.element.Report("this waits for an event of {0} that is never thrown; '@Name' says whose is meant", who);
      } else if (type == MissionEventType::受恐慌 && person && person->affectedPanicLevel == PanicLevel::None) {
        line.element.Report("{0} never panics without an affectedPanicLevel", who);
      }
    }
  }

  void CheckObject(const Line& line) {
    const SceneObject& object = *line.object;
    if (object.Find<ActionBase>() && !object.Find<IBehaviorAble>()) {
      line.element.Report("{0} has actions, but is neither a person nor a vehicle", object.name);
    }
    CheckLayer(line);
    CheckSceneProps(line);
    CheckOriginals(line);
    const NpcController* const person = object.Find<NpcController>();
    // Nodes stop here, so a person described by a node is not counted as a second one of the same
    // name.
    if (!person || line.element.Name() != "object") return;
    // `insert` fails for a name already known, so the report stands at the second bearer, not at
    // the first.
    if (!people.insert(object.name).second) line.element.Report("there are two people named '{0}'", object.name);
    if (!ConfigManager::Instance().GetNpcEntity(person->npcEntityId)) {
      line.element.Report("the table Npc has no row '{0}'", person->npcEntityId);
    }
    // A person may do without a prop, but a prop that is named must have its row.
    if (!person->propId.empty() && !ConfigManager::Instance().GetNpcPropEntity(person->propId)) {
      line.element.Report("the table NpcProp has no row '{0}'", person->propId);
    }
  }

  static void CheckSceneProps(const Line& line) {
    if (const ScenePropController* const prop = line.object->Find<ScenePropController>()) {
      const ScenePropEntity* const row = ConfigManager::Instance().GetScenePropEntity(prop->propEntityId);
      if (!row) {
        line.element.Report("the table SceneProp has no row '{0}'", prop->propEntityId);
      } else if (ScenePropController::ModelPath(*row, prop->modelIndex).empty()) {
        line.element.Report("the {0} has no model number {1}", row->name, prop->modelIndex);
      }
    }
    if (const Climb* const climb = line.object->Find<Climb>()) {
      for (const Climb::ClimbAction& entry : climb->climbActions) {
        // An entry without a prop passes, because `CheckKind` skips empty targets.
        CheckKind<SceneTrapPropController>(line.element, {entry.prop}, "no trap, and would let nobody fall");
      }
    }
  }

  // One who has been on stage has a body and bound events, and his copy would bring both along.
  static void CheckOriginals(const Line& line) {
    for (const Spawn* spawner : line.object->FindAll<Spawn>()) {
      for (const Spawn::SpawnAction& entry : spawner->spawnActions) {
        for (const Ref<NpcController>& original : entry.allNpcList) {
          if (!original || !original->Object().IsActive()) continue;
          line.element.Report("{0} is copied in waves, and must wait with active=\"false\"", original->Object().name);
        }
      }
    }
  }

  // A prop gives its layer to all that hangs on it; bare scenery needs one of its own.
  static void CheckLayer(const Line& line) {
    // Only a template that is a bare model is meant; other templates are not asked for their
    // layer.
    const bool isModel = line.element.Attribute("template").value_or("").ends_with(".glb");
    if (!isModel || line.object->FindAbove<PropBase>() || line.object->FindAbove<ScenePropController>()) return;
    if (!CullingMaskOf(CameraType::Player)->Has(line.object->layer)) {
      line.element.Report("the player won't see {0}: give it the layer Layer_Scene", line.object->name);
    }
  }

  void CheckAnimations(const XmlElement& element) const {
    const auto check = [&](std::string_view id) {
      if (!id.empty() && !animations->clips->Find(id)) element.Report("people have no animation '{0}'", id);
    };
    for (const auto& [field, text] : element.Attributes()) {
      // Animations are known by the end of the attribute's name, so "moveAnimId" is checked
      // without being listed here. A new field must keep to these endings, or its id goes
      // unchecked.
      if (field.ends_with("AnimId") || field.ends_with("Anim")) check(text);
      if (field != "animElement") continue;
      // A sequence that can't be parsed becomes an empty one, and no animation is reported for it.
      const AnimElement sequence = TryParse<AnimElement>(text).value_or(AnimElement());
      for (const AnimElement::AnimParam& animation : sequence.animParams) check(animation.id);
    }
  }

  void CheckEntry(const XmlElement& entry) const {
    // One of the fields is enough. Where two are needed, as for `JumpAction` with its middle and
    // end, `needs` is called once for each, so that each gap gets its own report.
    const auto needs = [&](std::initializer_list<std::string_view> oneOf, std::string_view what) {
      if (std::ranges::none_of(oneOf, [&](std::string_view field) { return Has(entry, field); })) {
        entry.Report("<{0}> needs {1}", entry.Name(), what);
      }
    };
    const std::string_view kind = entry.Name();
    if (kind == "MoveAction" || kind == "ClimbAction" || kind == "FleeAction") {
      needs({"points", "route", "Waypoint", "waypoints"}, "points, a route or waypoints");
    }
    if (kind == "Waypoint") needs({"position", "point"}, "a position");
    if (kind == "AnimAction") needs({"animElement", "oneOf"}, "an animElement");
    if (kind == "JumpAction") needs({"middlePoint"}, "a middlePoint");
    if (kind == "JumpAction" || kind == "Drop") needs({"endPoint"}, "an endPoint");
    if (kind == "DriveAction") needs({"vehicleCtrl"}, "a vehicleCtrl");
    if (kind == "effectElement") needs({"time"}, "a time");
    if (kind == "effectElement") needs({"EffectParam", "effectParams"}, "an <EffectParam>");
    if (kind == "SpawnAction") needs({"allNpcList"}, "people to copy, in allNpcList");
    // An attribute that isn't there also differs from "Player", so an entry without a type must
    // name its targets.
    if ((kind == "KillAction" || kind == "RPGAction") && entry.Attribute("type") != "Player") {
      needs({"killTargets"}, "killTargets, or the type Player");
    }
    const std::optional<std::string_view> route = entry.Attribute("route");
    // A route can be looked up only if the district's places were read; otherwise any name passes.
    if (route && places && !places->Find("routes", *route)) entry.Report("the district has no route '{0}'", *route);
  }

  // The n-th element of that name; the file's first when the rule came with a template.
  const XmlElement& ElementOf(std::string_view name, std::size_t index = 0) const {
    // `index` goes down only at elements of the right name. With 1, the first match makes it 0 and
    // the second is the one found.
    const auto isIt = [&](const Line& line) { return line.element.Name() == name && index-- == 0; };
    const auto found = std::ranges::find_if(lines, isIt);
    return (found == lines.end() ? lines.front() : *found).element;
  }

  void CheckRules(const MainController& campaign) const {
    const XmlElement& controller = ElementOf("MainController");
    const PlayerController* const player = root.FindBelow<PlayerController>();
    if (!player) controller.Report("the level has no player");
    // A mission with the camera has rules of its own, and none of those below is applied to it.
    if (player && player->fightMode == FightMode::Photo) {
      return CheckPhotoRules(controller, campaign, player->Object().Position());
    }
    // A target may also be added while the mission runs. Then the absence of a `PassElement` is no
    // mistake, and this counts as a rule to kill somebody.
    const auto addsTarget =
        IsThrown({.eventType = MissionEventType::添加击杀目标, .target{}, .sender{}, .parameters{}});
    if (player && player->fightMode == FightMode::Gun && campaign.passElements.empty() && !addsTarget) {
      controller.Report("without a <PassElement> the mission can't be won");
    }
    for (std::size_t i = 0; i < campaign.passElements.size(); ++i) {
      // Rule i is taken to come from the i-th element of that name; the report would stand at the
      // wrong place if the order differed.
      CheckPass(ElementOf("PassElement", i), campaign.passElements[i]);
    }

    if (campaign.CheckMonitorMode() && campaign.monitorPassElements.empty()) {
      controller.Report("without a <MonitorPassElement> the player never leaves the cameras");
    }
    for (std::size_t i = 0; i < campaign.monitorPassElements.size(); ++i) {
      CheckMonitorRule(ElementOf("MonitorPassElement", i), campaign.monitorPassElements[i], campaign);
    }

    std::set<MissionFailType> kinds;
    for (std::size_t i = 0; i < campaign.failElements.size(); ++i) {
      const FailElement& rule = campaign.failElements[i];
      // A second rule of a type passes only if it brings a reason.
      if (!kinds.insert(rule.type).second && rule.reason.empty()) {
        ElementOf("FailElement", i).Report("only the first rule of a type counts; a later one can but give a reason");
      }
      CheckFail(ElementOf("FailElement", i), rule);
    }
    // True if just one of the two is there: a time that nobody enforces, or a rule whose time
    // never runs out.
    if ((campaign.missionTime > 0) != kinds.contains(MissionFailType::关卡超时)) {
      controller.Report("a missionTime and the rule outOfTime need each other");
    }

    const bool hasKillRule =
        addsTarget || std::ranges::count(campaign.passElements, MissionPassType::击杀目标, &PassElement::type) > 0;
    const bool sparesAll = kinds.contains(MissionFailType::非目标死亡);
    if (sparesAll && !hasKillRule) {
      controller.Report("bystanderDeath never holds without a rule to kill somebody: name those who must live");
    }
    // With both, the death of anybody who isn't a target loses the mission, and nobody has to be
    // named. If either is missing, each bystander is looked at alone.
    if (!sparesAll || !hasKillRule) CheckUnguarded(campaign);
  }

  // Where the death of just anybody doesn't lose, each must be named whose death should.
  void CheckUnguarded(const MissionDirector& mission) const {
    // Generic, because the rules for losing and for winning are of different types, but both have
    // `Targets`.
    const auto isNamed = [](const auto& rules, const SceneObject& person) {
      return std::ranges::any_of(rules, [&](const auto& rule) { return Lists(rule.Targets, person); });
    };
    for (const SceneObject* const bystander : bystanders) {
      const NpcController* const person = bystander->Find<NpcController>();
      if (!person || person->invincible2All || person->invincible2Player) continue;
      // To be named in a rule for winning is enough too: then his fate has been thought of.
      if (isNamed(mission.failElements, *bystander) || isNamed(mission.passElements, *bystander)) continue;
      ElementOf("MainController").Report("{0} can be shot, and the mission still be won", bystander->name);
    }
    for (const PassElement& rule : mission.passElements) {
      if (rule.type != MissionPassType::目标抵达终点) continue;
      for (const Ref<SceneObject>& traveller : rule.Targets) {
        const NpcController* const person = traveller ? traveller->Find<NpcController>() : nullptr;
        // One who must arrive makes the mission impossible to win when he dies. So he must either
        // be beyond all harm or be protected by a rule that ends it.
        if (!person || person->invincible2All || mission.CheckProtectTarget(person)) continue;
        ElementOf("MainController")
            .Report("without {0} the mission can't be won: his death must lose it", traveller->name);
      }
    }
  }

  void CheckPass(const XmlElement& element, const PassElement& rule) const {
    if (rule.Targets.empty()) element.Report("this rule needs Targets");
    // Only this type is about props; the targets of all others must be able to act.
    if (rule.type == MissionPassType::道具触发) {
      CheckKind<PropBase>(element, rule.Targets, "no prop");
    } else {
      CheckActors(element, rule.Targets);
    }
    if (rule.type == MissionPassType::目标抵达终点) CheckArrivals(element, rule.Targets);
    // Sizes are judged as seen from the rifle, so a level without a mission or a player skips
    // this.
    if (rule.type == MissionPassType::击杀目标 && rifle) CheckSizes(element, rule.Targets, *rifle);
  }

  void CheckFail(const XmlElement& element, const FailElement& rule) const {
    using enum MissionFailType;
    if (rule.type == None) element.Report("this rule needs a type");
    if (!rule.reason.empty() && !ConfigManager::Instance().GetLanguageEntity(rule.reason)) {
      element.Report("there is no text '{0}'", rule.reason);
    }
    // These types mean nothing without somebody named. Others, such as the one for the time, may
    // leave `Targets` empty, and the checks below then have nothing to go through.
    const bool isAboutTargets =
        rule.type == 目标非意外死亡 || rule.type == 目标死亡 || rule.type == 目标抵达终点 || rule.type == 玩家击杀;
    if (isAboutTargets && rule.Targets.empty()) element.Report("this rule needs Targets");
    CheckActors(element, rule.Targets);
    if (rule.type == 目标抵达终点) CheckArrivals(element, rule.Targets);
  }

  // Asks whether each target has a component of `Kind`; `otherwise` ends the sentence of the
  // report. Empty references are passed over.
  template <class Kind>
  static void CheckKind(const XmlElement& element, const Targets& targets, std::string_view otherwise) {
    for (const Ref<SceneObject>& target : targets) {
      if (target && !target->Find<Kind>()) element.Report("{0} is {1}", target->name, otherwise);
    }
  }

  static void CheckActors(const XmlElement& element, const Targets& targets) {
    CheckKind<IBehaviorAble>(element, targets, "neither a person nor a vehicle");
  }

  static void CheckSizes(const XmlElement& element, const Targets& targets, const Viewpoint& from) {
    for (const Ref<SceneObject>& target : targets) {
      if (target) from.CheckSize(element, *target);
    }
  }

  void CheckArrivals(const XmlElement& element, const Targets& targets) const {
    for (const Ref<SceneObject>& target : targets) {
      // The sender must be the target himself: another's arrival doesn't help him.
      if (target && !IsThrown({.eventType = MissionEventType::到达终点, .target{}, .sender = target, .parameters{}})) {
        element.Report("{0} never arrives: none of his entries throws 'arrival'", target->name);
      }
    }
  }

  SceneObject& root;
  std::vector<Line> lines;
  // Filled by `CheckThrowsOf`; until that has run, `IsThrown` answers no to everything.
  std::vector<MissionEvent> thrown;
  std::set<std::string> people;
  std::vector<const SceneObject*> bystanders;
  std::optional<Places> places;
  std::optional<Viewpoint> rifle;  // none in a level that no mission plays
  std::shared_ptr<AnimatorController> animations = Resources().Load<AnimatorController>("animators/Person");
};

}  // namespace

void CheckLevel(const std::string& name) {
  const std::string path = "Bundles/MissionPrefabs/" + name;
  const std::unique_ptr<XmlFile> file = XmlFile::Open(Format("templates/{0}.xml", path));
  SceneObject* const root = LoadTemplate(path);
  // Both are needed, the file for the places of the reports and the objects for what was read from
  // it.
  if (!file || !root) return;
  // The other checks still run after this report; those of the mission's rules need a
  // `MainController` and are left out without one.
  if (!root->Find<MissionCtrl>()) file->Root().Report("a level needs a mission's controller on its root");
  LevelChecker(file->Root(), *root, ConfigManager::Instance().GetLevelEntity(name)).Run();
}
