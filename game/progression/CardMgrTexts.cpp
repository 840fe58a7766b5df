// What windows show of a card.
#include <array>

#include "game/progression/CardMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/WindowTexts.h"

namespace {

// By `FightAddition::cardType`.
constexpr std::array kCardValueForms{"", "+{0}%", "-{0}%", "+{0}", "-{0}", "{0}", "+{0}s", "-{0}s"};
constexpr std::array kSettlementValueForms{"+{0}%", "+{0}", "+{0}"};
// By quality.
constexpr std::array kCardIconGrounds{"ui://ixnu9pqkr6s21si4opj", "ui://ixnu9pqkr6s21si4opi",
                                      "ui://ixnu9pqkr6s21si4oph"};
constexpr std::array kCardFrames{"ui://itrw55czklku1si4oof", "ui://itrw55czklku1si4ooe", "ui://itrw55czklku1si4ood"};

template <size_t size>
const char* EntryOrEmpty(const std::array<const char*, size>& entries, auto index) {
  // A negative index turns into a huge size_t, so this one comparison rejects both ends of the
  // range.
  return static_cast<size_t>(index) < size ? entries[static_cast<size_t>(index)] : "";
}

}  // namespace

std::string CardMgr::BagCardValueGet(const FightAddition& card) {
  // The form is picked first and the value put into it: cardType 2 with the value 15 gives "-15%".
  // Type 0, like a type past the table, has an empty form, so no number is shown.
  return Format(EntryOrEmpty(kCardValueForms, card.cardType), card.value);
}

std::string CardMgr::GetCardValueDesc(const CardEntity* card) {
  // A dynamic_cast of null gives null, so a null card falls through both casts and ends as an
  // empty text, as a weapon trial does.
  if (const auto* const fight = dynamic_cast<const FightAddition*>(card)) return BagCardValueGet(*fight);
  const auto* const settlement = dynamic_cast<const SettlementAddition*>(card);
  // Settlement cards count their types from 0 in a table of their own, so the same type number
  // takes a different form than on a fight card.
  return settlement ? Format(EntryOrEmpty(kSettlementValueForms, settlement->type), settlement->value) : "";
}

std::string CardMgr::BagwindowCardDesc(const FightAddition& card) { return WindowTexts::GetLanguageStr(card.cardDesc); }

std::string CardMgr::AgentCardDesc(const CardEntity* card) {
  if (const auto* const fight = dynamic_cast<const FightAddition*>(card)) return BagwindowCardDesc(*fight);
  // Fight cards have been dealt with above; of the rest, weapon trials alone have a text here,
  // which is one shared sentence with the weapon's name filled in.
  const auto* const trial = dynamic_cast<const WeaponTrial*>(card);
  if (!trial) return {};
  return Format(WindowTexts::GetLanguageStr("card_0_0_desc"), WeaponManager::GetWeaponName(ToText(trial->id)));
}

std::string CardMgr::GetUrl(CardQuality quality) { return EntryOrEmpty(kCardIconGrounds, quality); }

std::string CardMgr::GetCardUrl(CardQuality quality) { return EntryOrEmpty(kCardFrames, quality); }
