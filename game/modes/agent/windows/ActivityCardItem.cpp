/*
 * Paints one card of the hand and turns it face up or face down. Init stores the quality, and Turn
 * and Glow later use it to look up the sound and the two particle effects, so Init has to run
 * before Turn; until then the card counts as blue. The sound follows shortly after the turn
 * begins, the glow when it has ended.
 */
#include "game/modes/agent/windows/ActivityCardItem.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/progression/CardMgr.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr float kQualitySoundDelay = 0.15f;

struct QualityShow {
  UISound sound;
  std::string_view front;
  std::string_view behind;
};

QualityShow ShowOf(CardQuality quality) {
  if (quality == CardQuality::金色) return {UISound::CardGold, "particles/UI/jinKa", "particles/UI/JinDi"};
  if (quality == CardQuality::紫色) return {UISound::CardPurple, "particles/UI/ZiKa", "particles/UI/ZiDi"};
  return {UISound::CardBlue, "particles/UI/LanKa", "particles/UI/LanDi"};
}

}  // namespace

// Finds the row's component or adds it, so a row that is used again keeps its one item. The button
// is set on every call, since a new component has none.
ActivityCardItem& ActivityCardItem::Of(ui::Panel& row) {
  ActivityCardItem& item = row.Host().FindOrAdd<ActivityCardItem>();
  item.button = &row.As<ui::Button>();
  return item;
}

void ActivityCardItem::Init(const CardEntity& card) {
  quality = card.quality;
  Paint(card, {.frame = CardMgr::GetCardUrl(quality),
               .picture = card.url,
               .description = CardMgr::AgentCardDesc(&card),
               .value = CardMgr::GetCardValueDesc(&card)});
}

void ActivityCardItem::Turn() {
  AudioManager::Instance().PlaySound(UISound::CardTurn);
  After(Wait::RealSeconds(kQualitySoundDelay), [this] { AudioManager::Instance().PlaySound(ShowOf(quality).sound); });
  TurnOver(TweenAnimationManager::Instance().Card_Turn_Time).OnComplete([this] { Glow(true); });
}

void ActivityCardItem::ToRefresh() {
  Glow(false);
  TurnOver(TweenAnimationManager::Instance().Card_Turn_Time);
}

void ActivityCardItem::Glow(bool on) const {
  const QualityShow show = ShowOf(quality);
  for (const auto& [path, effect] : {std::pair{"lable_info/Effect", show.front}, std::pair{"EffectBG", show.behind}}) {
    ui::Graph& graph = button->Child<ui::Graph>(path);
    graph.SetVisible(on);
    // Switching off just hides the graphs; the next Turn starts the effects anew.
    if (on) WindowEffect::Play(graph, effect);
  }
}
