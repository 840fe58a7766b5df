#include "game/hud/displays/LootBag.h"

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameMode.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/TweenAnimationManager.h"

namespace {

constexpr float kSwollenBag = 1.25f;

Vec2 SizeOfLoot(std::string_view kind) {
  const TweenAnimationManager& sizes = TweenAnimationManager::Instance();
  if (kind == "Diamond") return sizes.DiamondSize;
  return kind == "Token" ? sizes.TokenSize : sizes.CoinSize;
}

// In size and alpha at once, from 0 for nothing to 1 for all.
Tween Grow(ui::Object& loot, float from, float to, float seconds) {
  const auto show = [&loot](float share) {
    loot.SetScale(share);
    loot.SetAlpha(share);
  };
  show(from);
  return Tweens().Value(loot, from, to, seconds, show);
}

}  // namespace

void LootBag::Open() {
  AudioManager::Instance().PlaySound(UISound::Click);
  FairyUIManager::Instance().ShowPanelNew(PanelName::BagWindow);
}

void LootBag::Init(ui::Object& bagButton, ui::Panel& hud) {
  button = &bagButton;
  sky = &hud;
  bagButton.SetClick(Open);
  EngineNotifications::bagshow.Add(
      this, [this] { button->SetVisible(CurrentMode().rules.hasBag && FairyUIManager::Instance().BagShow()); });
  EngineNotifications::EnemyDrop.Add(this, &LootBag::EnemyDeadDropFly);
}

void LootBag::EnemyDeadDropFly(const std::string& code, const Vec3& screenPoint) {
  const std::vector<std::string> fields = Split(code, '_');
  if (fields.size() < 2 || !sky->IsShown()) return;

  ui::Loader& loot = ui::Make<ui::Loader>("loot");
  sky->AddChild(loot);
  loot.SetUrl(ItemManager::GetItemAniURL(fields[1]));
  loot.SetSize(SizeOfLoot(fields[1]));
  loot.SetTouchable(false);
  loot.SetPivotIsAnchor(true);
  loot.SetPosition(sky->FromRoot(Ui().ScreenToRoot({screenPoint.x, screenPoint.y})));

  const TweenAnimationManager& timing = TweenAnimationManager::Instance();
  const auto vanish = [this, &loot, &timing] {
    Grow(loot, 1, 0, timing.EnemyDeadDropItemHideTime).OnComplete([&loot] { loot.Dispose(); });
    Pulse();
  };
  const auto fly = [this, &loot, &timing, vanish] {
    ui::TweenPosition(loot, button->CenterIn(*sky), timing.EnemyDeadDropFlyTime)
        .SetClock(TimeBase::Game)
        .SetEase(timing.EnemyDeadDropEase)
        .OnComplete(vanish);
  };
  Grow(loot, 0, 1, timing.EnemyDeadDropItemShowTime).OnComplete(fly);
}

void LootBag::Pulse() {
  if (Tweens().IsTweening(*button)) return;
  ui::TweenScale(*button, {kSwollenBag, kSwollenBag}, TweenAnimationManager::Instance().EnemyDeadDropBagShowTime)
      .SetClock(TimeBase::Game)
      .SetLoops(2, LoopKind::Yoyo);
}
