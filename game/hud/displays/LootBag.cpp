/*
 * Opens the bag window and shows loot flying into the bag's button. A drop notification gives a
 * code and a screen point; from these a picture is made on the HUD and handed to `HudFlight`,
 * which disposes it and has the button pulse on arrival.
 */
#include "game/hud/displays/LootBag.h"

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/EnemyDrop.h"
#include "game/core/notifications/bagshow.h"
#include "game/hud/displays/HudFlight.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/panels/BagWindow.h"

namespace {

constexpr float kSwollenBag = 1.25f;

// Whatever is neither a diamond nor a token has the size of a coin.
Vec2 SizeOfLoot(std::string_view kind) {
  const TweenAnimationManager& sizes = TweenAnimationManager::Instance();
  if (kind == "Diamond") return sizes.DiamondSize;
  return kind == "Token" ? sizes.TokenSize : sizes.CoinSize;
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
  // The second field names the loot: "a_Token" gives "Token". A code without an underscore, or a
  // HUD that isn't shown, brings no flight.
  if (fields.size() < 2 || !sky->IsShown()) return;

  ui::Loader& loot = ui::Make<ui::Loader>("loot");
  sky->AddChild(loot);
  loot.SetUrl(ItemManager::GetItemAniURL(fields[1]));
  loot.SetSize(SizeOfLoot(fields[1]));
  loot.SetTouchable(false);
  // `HudFlight` needs a position that means the pivot, and this makes it so.
  loot.SetPivotIsAnchor(true);
  // Pixels are turned into root coordinates, then into those of the HUD that holds the picture.
  loot.SetPosition(sky->FromRoot(Ui().ScreenToRoot({screenPoint.x, screenPoint.y})));
  HudFlight::Fly(loot, *button, [this] { Pulse(); });
}

void LootBag::Pulse() {
  // Loot may arrive in quick succession. A pulse begun on a swollen button would take that size as
  // the one to return to.
  if (Tweens().IsTweening(*button)) return;
  // Two yoyo loops: up to 1.25, then back to where it began.
  ui::TweenScale(*button, {kSwollenBag, kSwollenBag}, TweenAnimationManager::Instance().EnemyDeadDropBagShowTime)
      .SetClock(TimeBase::Game)
      .SetLoops(2, LoopKind::Yoyo);
}
