/*
 * Dresses a button as a card of the offer and turns it face up. Init gathers frame, picture,
 * description and value from the card and hands them to CardView::Paint, then adds the facts of a
 * lent rifle. What a card says depends on its dynamic type, which the helpers find by casting.
 * Init must precede Turn, which works on the button stored there.
 */
#include "game/results/cards/BtnCardItem.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/player/weapons/WeaponController.h"
#include "game/progression/CardMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/WindowTexts.h"

namespace {

constexpr float kOfferTurnSeconds = 0.8f;
constexpr float kNodDelay = 1;

std::string FrameOfOffer(CardQuality quality) {
  switch (quality) {
    case CardQuality::蓝色: return "ui://itrw55czfwfx1si4obx";
    case CardQuality::紫色: return "ui://itrw55czfwfx1si4oby";
    case CardQuality::金色: return "ui://itrw55czfwfx1si4obv";
  }
  return {};
}

// "card_1_2_desc": the pool, and the type within it.
std::string DescriptionOf(CardCategory category, auto type, float value) {
  const std::string id = Format("card_{0}_{1}_desc", static_cast<int>(category), static_cast<int>(type));
  return Format(WindowTexts::GetLanguageStr(id), value);
}

// What a lent rifle is like, by what a round at the range turns on.
std::string FactsOf(const CardEntity& card) {
  const auto* const trial = dynamic_cast<const WeaponTrial*>(&card);
  // Stays null for a card that lends no weapon as well as for one without weapon data; both leave
  // the facts empty.
  const auto gun = trial ? WeaponManager::Instance().InitWeaponData(ToText(trial->id), trial->level) : nullptr;
  if (!gun) return {};
  const SceneObject* const model = WeaponManager::GetWeaponPrefab(ToText(trial->id), WeaponDisplayPos::Game);
  const WeaponController* const action = model ? model->Find<WeaponController>() : nullptr;
  // A missing model or controller reads as self-loading, since the bolt text needs `lsGun` to be
  // set.
  return Format(WindowTexts::GetLanguageStr("card_0_0_facts"), gun->weaponProperty->clipSize,
                WindowTexts::GetLanguageStr(action && action->lsGun ? "card_bolt" : "card_selfloading"));
}

}  // namespace

void BtnCardItem::Init(ui::Button& cardButton, const CardEntity& card) {
  button = &cardButton;
  Paint(card, {.frame = FrameOfOffer(card.quality),
               .picture = WindowTexts::GetWeaponURl(card.url),
               .description = GetDesc(card),
               .value = GetCardValue(card)});
  button->Child<ui::Text>("lable_info/text_facts").SetText(FactsOf(card));
}

void BtnCardItem::Turn(bool click) {
  // A second press, or a press during the timed turn, does nothing. Without the second test a card
  // in the first half of its turn, whose face is still hidden, would start over.
  if (IsFaceUp() || IsTurning()) return;
  const Tween turning = TurnOver(kOfferTurnSeconds);
  if (click) return;
  // The nod comes one real second after the turn has ended, not after it began.
  turning.OnComplete(
      [this] { After(Wait::RealSeconds(kNodDelay), [this] { button->GetTransition("choose").Play(); }); });
}

std::string BtnCardItem::GetDesc(const CardEntity& card) {
  if (const auto* const fight = dynamic_cast<const FightAddition*>(&card)) {
    // Relies on the order of the enum: types up to and including this one have a description,
    // later ones get an empty string. A type inserted before it needs a text under its own number.
    const bool hasText = fight->type <= FightAdditionType::子弹范围伤害;
    return hasText ? DescriptionOf(CardCategory::战斗加成, fight->type, fight->value) : "";
  }
  if (const auto* const settlement = dynamic_cast<const SettlementAddition*>(&card)) {
    return DescriptionOf(CardCategory::结算加成, settlement->type, settlement->value);
  }
  // Whatever is neither kind of addition, a lent weapon among them, is described by CardMgr.
  return CardMgr::AgentCardDesc(&card);
}

std::string BtnCardItem::GetCardValue(const CardEntity& card) {
  const auto* const fight = dynamic_cast<const FightAddition*>(&card);
  if (!fight) return CardMgr::GetCardValueDesc(&card);
  switch (fight->type) {
    case FightAdditionType::自身伤害提升:
    // The sign comes from the type and not from the value: 15 shows as "+15%" here and as "-15%"
    // for the type below.
    case FightAdditionType::自身血量提升: return Format("+{0}%", fight->value);
    case FightAdditionType::敌人伤害降低: return Format("-{0}%", fight->value);
    default: return {};
  }
}
