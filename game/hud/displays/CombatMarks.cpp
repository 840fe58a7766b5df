/*
 * Creates and removes the marks that a HUD lays over a fight. Bars and arrows go under `hurtNode`,
 * the short texts about kills under `killNode`, so that each group can be cleared alone. The calls
 * of `INpcMarks` keep what they create in the person's own `marks`, which is how later calls find
 * the same bar, arc or target marker. `Init` must come before any of them, as the nodes are used
 * unchecked.
 */
#include "game/hud/displays/CombatMarks.h"

#include <utility>

#include "engine/ui/Ui.h"
#include "game/core/notifications/FightingPanelState.h"
#include "game/core/notifications/KillitemAction.h"
#include "game/hud/EnemyHurtItem.h"
#include "game/hud/FightPanel.h"
#include "game/hud/HurtTipItem.h"
#include "game/hud/KillTipElement.h"
#include "game/hud/TargetItem.h"
#include "game/npc/NpcController.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr float kBarHeight = 0.5f;  // metres over the head of a person of the usual size
constexpr float kTipSeconds = 1.5f;

// Shares of the screen.
constexpr Vec2 kUpperTip{0.5f, 0.35f};
constexpr Vec2 kLowerTip{0.5f, 0.6f};

enum class TipTone { Plain, Praise, Blame };

ui::Panel& AddTo(ui::Panel& node, std::string_view component) {
  ui::Panel& mark = Ui().Packages().Create("Fight", component);
  node.AddChild(mark);
  return mark;
}

// The height grows with the person's scale: 0.5 metres at scale 1, 1 metre at scale 2. A head that
// belongs to no `NpcController` counts as scale 1.
Vec3 Over(const SceneObject& head) {
  const NpcController* const npc = head.FindAbove<NpcController>();
  return Vec3::Up * kBarHeight * (npc ? npc->Object().LocalScale().x : 1);
}

}  // namespace

void CombatMarks::Init(ui::Panel& barsAndArrows, ui::Panel& killTips) {
  hurtNode = &barsAndArrows;
  killNode = &killTips;
  // The words belong to what he saw then.
  EngineNotifications::FightingPanelState.Add(this, [this](int) { killNode->DisposeChildren(); });
}

// Leaves the texts in `killNode` alone; those go by their own timer or with the notification that
// `Init` listens to.
void CombatMarks::Clear() { hurtNode->DisposeChildren(); }

// Both references must change together: one serves callers that know this class, the other those
// that know just the interface.
void CombatMarks::SetOpen(const Ref<CombatMarks>& marks) {
  Open = marks;
  INpcMarks::Open = marks;
}

// ---- People

void CombatMarks::ShowHealth(NpcController& person) {
  SceneObject* const head = person.GetGuidTransformHead();
  // One bar a person: a second call while the first bar is there changes nothing, and a person
  // without a head gets none.
  if (person.marks.health || !head) return;
  person.marks.health = person.npcType == NpcType::Teammate
                            ? AgentShowNPCHpTip(person.maxHp, *head)
                            : AgentShowEnemyHurtItem(person.maxHp, *head, person.npcType == NpcType::Boss);
}

void CombatMarks::HealthChanged(const NpcController& person, float oldHp) {
  if (person.marks.health) person.marks.health->Hurt(person.maxHp, oldHp, person.curHp);
}

void CombatMarks::PointToAttacker(NpcController& attacker) {
  Ref<HurtTipItem>& arc = attacker.marks.arc;
  // Further hits by the same attacker wake the arc he already has, so arcs don't pile up.
  if (!arc) arc = CreateHurtTipItem(attacker.Object());
  arc->Hurt();
}

void CombatMarks::MarkTarget(NpcController& target) {
  SceneObject* const head = target.GetGuidTransformHead();
  // Nothing is stored if the HUD or the head is absent, so a later call can try again.
  if (!target.marks.target && head && FightPanel::Instance) {
    target.marks.target = FightPanel::Instance->FightTargetItem(*head);
  }
}

void CombatMarks::UnmarkTarget(NpcController& target) {
  // The reference is emptied before the marker is disposed. A second call then does nothing, and
  // `MarkTarget` can make a new one.
  if (const Ref<TargetItem> marker = std::exchange(target.marks.target, nullptr)) marker->HideTarget(true);
}

// ---- Bars and arrows

Ref<EnemyHurtItem> CombatMarks::AgentShowEnemyHurtItem(float max, SceneObject& head, bool isBoss) {
  return isBoss ? AddBar("bar_hp_boss", BloodTipType::Boss, max, head, Over(head))
                : AddBar("bar_hp_npc", BloodTipType::Normal, max, head, Over(head));
}

Ref<EnemyHurtItem> CombatMarks::AgentShowNPCHpTip(float max, SceneObject& head) {
  return AddBar("bar_hp_partner", BloodTipType::NPC, max, head, Over(head));
}

Ref<EnemyHurtItem> CombatMarks::ShowEnemyHurtItem(float max, SceneObject& enemy) {
  return AddBar("bar_hp_npc", BloodTipType::Pvp, max, enemy, Vec3::Zero);
}

Ref<EnemyHurtItem> CombatMarks::ShowMateHurtItem(float max, SceneObject& mate) {
  return AddBar("bar_hp_mate", BloodTipType::Pvp, max, mate, Vec3::Zero);
}

Ref<EnemyHurtItem> CombatMarks::AddBar(std::string_view component, BloodTipType type, float max, SceneObject& target,
                                       Vec3 offset) {
  // The component must be a progress bar. The item is added to the bar's host and so ends with it,
  // and callers get a reference to something they don't have to delete.
  ui::ProgressBar& bar = AddTo(*hurtNode, component).As<ui::ProgressBar>();
  EnemyHurtItem& item = bar.Host().Add<EnemyHurtItem>();
  item.InitHurtItem(target, offset, type, bar, max);
  return &item;
}

Ref<HurtTipItem> CombatMarks::CreateHurtTipItem(SceneObject& attacker) {
  ui::Panel& arc = AddTo(*hurtNode, "Com_HurtPositionTip");
  HurtTipItem& item = arc.Host().Add<HurtTipItem>();
  item.Init(arc, attacker);
  return &item;
}

void CombatMarks::ShowKillTipItem(std::string_view descKey, bool up, bool head, int number) {
  ui::Panel& tip = AddTo(*killNode, "KillTipItem");
  // The number fills the text's place, if it has one; otherwise the format leaves the text as it
  // is.
  tip.Child<ui::Text>("text_desc").SetText(Format(FairyUIManager::GetLanguageStr(descKey), number));
  // The pages must stand in the order of `TipTone`: praise is page 1, blame page 2.
  tip.GetController("tone").SetPage(static_cast<int>(up ? TipTone::Praise : TipTone::Blame));
  // On a node 1000 high, praise stands at 350 and blame at 600.
  tip.SetPosition(killNode->Size() * (up ? kUpperTip : kLowerTip));
  // Both flags are needed for "show"; blame for a head shot plays "kill" like the rest.
  tip.GetTransition(up && head ? "show" : "kill").Play();
  // The wait is tied to the tip because the tip may be disposed sooner, and the lambda holds a
  // bare reference to it.
  Schedule().After(tip, Wait::Seconds(kTipSeconds), [&tip] { tip.Dispose(); });
}

void CombatMarks::ShowKillTipList(HitType hitType, HitPos hitPos) {
  // Does no drawing itself: it raises a notification with the entry, and a death without an entry
  // raises none.
  if (const std::optional<KillTipElement> element = KillTipElement::Of(hitType, hitPos)) {
    EngineNotifications::RaiseKillitemAction(*element);
  }
}
