/*
 * Rolls a number on a status bar to the amount owned. `shown` holds what is on screen and is where
 * each tween starts; an uncounted reward first sets it back, so the player sees the reward being
 * added.
 */
#include "game/menus/ItemCounter.h"

#include <algorithm>

#include "engine/storage/Preferences.h"
#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/TweenAnimationManager.h"

std::string ItemCounter::UncountedKey(ItemType type) { return "STOREITEM" + ToText(type); }

void ItemCounter::Bind(ItemType itemType, ui::Text& text) {
  type = itemType;
  field = &text;
  Show(ItemManager::Instance().GetItem(type));
  Refresh();
}

void ItemCounter::Refresh() {
  if (!field) return;
  const int owned = ItemManager::Instance().GetItem(type);
  const std::string key = UncountedKey(type);
  if (const int uncounted = Prefs().GetInt(key, 0); uncounted > 0) {
    // Cleared at once, so the same reward is not counted in twice.
    Prefs().SetInt(key, 0);
    // With 120 owned and 50 uncounted, the bar drops to 70 and runs up to 120. The floor of 0
    // covers items spent in between.
    Show(std::max(owned - uncounted, 0));
  }

  // An older tween would go on writing its own numbers over the new ones.
  counting.Kill();
  if (shown == owned) return;
  const TweenAnimationManager& motion = TweenAnimationManager::Instance();
  counting = Tweens()
                 .Value(*field, shown, owned, motion.RewardTextTrunTime, [this](int count) { Show(count); })
                 .SetEase(motion.Reward_text_firstFly)
                 .SetClock(TimeBase::Real);
}

void ItemCounter::Show(int count) {
  shown = count;
  field->SetText(FairyUIBase::NumConversion(count));
}
