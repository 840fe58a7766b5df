/*
 * Plays the opening of a box from `opened`, a copy of the window's argument. `DoShowAnimation`
 * fills the cards and hides them, and when the "show" transition ends, `Deal` lands them one after
 * another. A tap runs `Skip` instead, which brings the lights to the same state through `Burst`
 * and lands whatever is still hidden. Both ways end in `OfferClosing`, where the tap changes its
 * meaning from skipping to closing.
 */
#include "game/shop/boxes/SupplyBoxOpenPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

// Until the next card comes.
constexpr float kSecondsPerCard = 0.28f;
// Ten cards with a single epic one take 9 × 0.28 + 0.7 = 3.22 seconds until `OfferClosing`, since
// the last card is waited for too.
constexpr float kSecondsPerEpicCard = 0.7f;
// The second tap of a player who skips impatiently must not close what he hasn't seen.
constexpr float kSecondsBeforeClosing = 0.4f;

UISound SoundOfCard(EquipmentQuality quality) {
  switch (quality) {
    case EquipmentQuality::传说: return UISound::CardGold;
    case EquipmentQuality::史诗: return UISound::CardPurple;
    case EquipmentQuality::稀有: return UISound::CardBlue;
    default: return UISound::CardTurn;
  }
}

}  // namespace

void SupplyBoxOpenPanel::OnInit() {
  ui::Graph& holder = GetChild<ui::Graph>("com_stage/graph_lights");
  WindowEffect::Play(holder, "Prefabs/SupplyBoxLights");
  // The lights sit on the prefab that `Play` has just put into the holder, so this lookup must
  // come after it.
  lights = holder.Held()->Find<SupplyBoxPriManager>();

  ui::Transition& show = GetTransition("show");
  show.SetHook("rattle", [this] {
    PlaySound(UISound::BoxOpen);
    lights->ShowEffect1(true);
  });
  show.SetHook("burst", [this] { Burst(); });
}

void SupplyBoxOpenPanel::DoShowAnimation() {
  // Without an argument the contents of the last showing stay in `opened`.
  if (const auto item = Argument<GetrewardItem>()) opened = *item;
  FairyUIBase::DoShowAnimation();
  // A `Deal` left from an earlier showing would go on landing cards in the new list.
  StopAllRoutines();
  lights->HideAll();
  // Has to be set at each showing, because `Skip` and `OfferClosing` replace this handler.
  GetChild("ggragh_touch").SetClick(this, &SupplyBoxOpenPanel::Skip);
  GetController("cards").SetPage(opened.isten);
  GetController("top").SetPage(static_cast<int>(LootBoxes::GetTopQuality(opened.ItemList)));
  GetChild("com_stage/com_box").GetController("skin").SetPage(opened.type == GetTreasureType::特殊夺宝);

  ui::List& cards = GetChild<ui::List>("list_reward");
  cards.SetCount(std::ssize(opened.ItemList));
  // Row and entry share their index, and `Deal` and `Land` rely on that.
  for (int index = 0; index < cards.Count(); ++index) Present(cards.Row(index), opened.ItemList[index]);
  GetTransition("show").Play([this] { StartRoutine(Deal()); });
}

void SupplyBoxOpenPanel::Present(ui::Panel& card, const ItemSnatch& entry) {
  RewardTile::Show(card, entry.Code(entry.count));
  card.GetController("quality").SetPage(static_cast<int>(entry.quality));
  if (entry.IsPiece()) card.Child<ui::Text>("title").SetText(EquipmentManager::GetEQName(entry.id));
  ui::Controller& kind = card.GetController("kind");
  // "doubled" goes before "new": a piece that the player has already gets the first page, a piece
  // he lacks the second, and whatever is neither owned nor a piece gets "goods".
  kind.SetPage(kind.FindPage(entry.isHave ? "doubled" : entry.IsPiece() ? "new" : "goods"));
  if (entry.isHave) {
    // What is owned already also shows its worth in a currency, which follows from the quality of
    // the piece.
    const auto [currency, amount] = EquipmentManager::GetDuihuanUrl(EquipmentManager::GetEquimentQuality(entry.id));
    const GetRewardItem worth = RewardCode::OfItem(currency, amount);
    card.Child<ui::Label>("com_worth").SetIcon(RewardTile::PictureOf(worth));
    card.Child<ui::Label>("com_worth").SetTitle(RewardTile::CountOf(worth));
  }
  // `Land` makes the card visible, and `Skip` tells by this flag which cards are still to come.
  card.SetVisible(false);
}

void SupplyBoxOpenPanel::Burst() {
  lights->ShowEffect1(false);
  lights->ShowEffect2(true);
  lights->ShowSpinlight_loop(true);
  WindowEffect::Play(GetChild<ui::Graph>("com_stage/graph_effect"),
                     "particles/UI/" + LootBoxes::GETLZPath(opened.ItemList));
}

Routine SupplyBoxOpenPanel::Deal() {
  for (int index = 0; index < std::ssize(opened.ItemList); ++index) {
    const ItemSnatch& entry = opened.ItemList[index];
    AudioManager::Instance().PlaySound(SoundOfCard(entry.quality));
    Land(index);
    const float seconds = entry.IsEpicOrBetter() ? kSecondsPerEpicCard : kSecondsPerCard;
    co_await Wait::RealSeconds(seconds);
  }
  OfferClosing();
}

void SupplyBoxOpenPanel::Land(int index) {
  ui::List& cards = GetChild<ui::List>("list_reward");
  ui::Panel& card = cards.Row(index);
  card.SetVisible(true);
  // Both centres are measured in the list, so their difference is the card's start relative to its
  // own place. With the box at (300, 500) and the card at (100, 200) it flies from (200, 300) to
  // (0, 0).
  const Vec2 toBox = GetChild("com_stage/com_box").CenterIn(cards) - card.CenterIn(cards);
  ui::Transition& land = card.GetTransition("land");
  land.SetValues("fly", ui::Property::X, {toBox.x, 0});
  land.SetValues("fly", ui::Property::Y, {toBox.y, 0});
  land.Play();
}

void SupplyBoxOpenPanel::Skip() {
  ui::Transition& show = GetTransition("show");
  // The "burst" hook may not have run yet when the transition is cut short, so the burst is made
  // here.
  if (show.IsPlaying()) {
    show.Stop();
    Burst();
  }
  // `Deal` doesn't look whether a card is visible: left running, it would land the cards a second
  // time.
  StopAllRoutines();
  ui::List& cards = GetChild<ui::List>("list_reward");
  for (int index = 0; index < cards.Count(); ++index) {
    if (!cards.Row(index).Visible()) Land(index);
  }
  // One sound, that of the best card, stands for all that were skipped.
  AudioManager::Instance().PlaySound(SoundOfCard(LootBoxes::GetTopQuality(opened.ItemList)));
  // Taps do nothing until `OfferClosing` sets the next handler.
  GetChild("ggragh_touch").SetClick([] {});
  After(Wait::RealSeconds(kSecondsBeforeClosing), [this] { OfferClosing(); });
}

void SupplyBoxOpenPanel::OfferClosing() {
  GetTransition("over").Play();
  GetChild("ggragh_touch").SetClick([this] { Dismiss(UISound::Click); });
}
