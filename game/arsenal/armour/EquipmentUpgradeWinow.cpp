/*
 * Shows one owned piece and lets the player wear or upgrade it. DoShowAnimation takes the piece
 * from the window's argument, and Refresh redraws everything about it from EquipmentManager.
 * Refresh also listens for changes of equipment and items, which is why Upgrade redraws nothing
 * itself. shownPower is the number on screen at the moment; it outlives a refresh, so that a new
 * fight power can be counted up from the old one.
 */
#include "game/arsenal/armour/EquipmentUpgradeWinow.h"

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/armour/ArmourTile.h"
#include "game/core/notifications/EquipmentCallback.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/ui/GuidManager.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr int kUpgradesAfterLevel = 14;  // of the first chapter
// Together with the time of the count, the new power stands one second after the refresh: 0.65 +
// 0.35.
constexpr float kSecondsUntilCountUp = 0.65f;
constexpr float kSecondsOfCountUp = 0.35f;

bool AreUpgradesLocked() { return !CampaignRoute::IsPassed(1, kUpgradesAfterLevel); }

// "held/price"
void AddPriceLine(ui::List& list, ItemType currency, int price) {
  // A currency that the price does not use gets no line, so a price of 0 diamonds and 500 tokens
  // shows one row.
  if (price == 0) return;
  const int held = ItemManager::Instance().GetItem(currency);
  ui::Panel& line = list.AddRow();
  line.GetController("currency").SetPage(currency == ItemType::Token ? 1 : 0);
  line.Child<ui::Loader>("icon").SetUrl(ItemManager::GetItemURL(ToText(currency)));
  // The text turns red only when too little is held: 300 of 500 is red, 500 of 500 is not.
  line.Child<ui::Text>("title").SetText(Format("[color={0}]{1}/{2}[/color]", held < price ? "#f54616" : "#fefefe",
                                               FairyUIBase::NumConversion(held), FairyUIBase::NumConversion(price)));
}

}  // namespace

void EquipmentUpgradeWinow::OnInit() {
  GetChild("btn_equip").SetClick(this, &EquipmentUpgradeWinow::Wear);
  GetChild("btn_upgrade").SetClick(this, &EquipmentUpgradeWinow::Upgrade);
  GetChild("btn_close").SetClick(this, &EquipmentUpgradeWinow::Close);
}

void EquipmentUpgradeWinow::OnAddEvent() {
  EngineNotifications::EquipmentCallback.Add(this, &EquipmentUpgradeWinow::Refresh);
  // Both arguments are ignored: a change of any item redraws the window, since it may alter what
  // the player can afford.
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { Refresh(); });
}

void EquipmentUpgradeWinow::DoShowAnimation() {
  // Without an argument the window keeps the piece that it showed last.
  if (const auto item = Argument<EqupmentItem>()) piece = *item;
  // Sets shownPower to this piece's own value before the window is drawn. Otherwise the next
  // refresh would count from the power of the piece shown before.
  ShowFightPower(EquipmentManager::Instance().GetEquipFightPower(piece.id));
  FairyUIBase::DoShowAnimation();
  // The guide waits for the end of the transition, when the button has come to rest.
  GetTransition("show").Play([this] { CheckGuid(); });
}

void EquipmentUpgradeWinow::Refresh() {
  const EquipmentEntity* const row = EquipmentManager::GetEntity(piece.id);
  // Notifications can arrive while the window is hidden, and the id may have no row in the table.
  // Both leave everything as it is.
  if (!row || !mainUI->IsShown()) return;
  const EquipmentManager& armour = EquipmentManager::Instance();

  ArmourTile::Show(GetChild("btn_item"), piece.id);
  GetChild<ui::Text>("text_name").SetText(EquipmentManager::GetEQName(piece.id));
  GetChild<ui::Text>("text_desc").SetText(EquipmentManager::GetEQDesc(piece.id));
  GetChild<ui::Text>("text_lv_num")
      .SetText(Format("{0}/{1}", armour.GetDataLevel(piece.id), EquipmentManager::GetMaxLevel(piece.id)));
  GetChild<ui::Text>("text_up").SetText(Format("+{0}", row->everCapacity));
  CountUpFightPower();
  ShowSuitBonus();
  ShowAttributes();
  ShowUpgrade();

  ui::Button& wear = GetChild<ui::Button>("btn_equip");
  wear.SetTitle(TranslateText(piece.IsBeWear ? "armory_equiped" : "equip_equipbutton"));
  wear.SetEnabled(!piece.IsBeWear);
}

void EquipmentUpgradeWinow::CountUpFightPower() {
  // A running count would go on writing towards an outdated target, so it ends even when there is
  // nothing new to count. shownPower stays where it had got to: if a count from 120 to 150 is cut
  // off at 135 by a rise to 180, the next one runs from 135 to 180.
  countUp.Kill();
  const int power = EquipmentManager::Instance().GetEquipFightPower(piece.id);
  if (power == shownPower) return;
  // It runs on real time, so a paused or slowed game does not hold it up.
  countUp = Tweens()
                .Value(*this, shownPower, power, kSecondsOfCountUp, [this](int shown) { ShowFightPower(shown); })
                .SetDelay(kSecondsUntilCountUp)
                .SetClock(TimeBase::Real);
}

void EquipmentUpgradeWinow::ShowFightPower(int power) {
  // The count passes through here at every step, which keeps the field equal to the text.
  shownPower = power;
  GetChild<ui::Text>("text_ce_num").SetText(NumConversion(power));
}

void EquipmentUpgradeWinow::ShowSuitBonus() const {
  const EquipmentManager& armour = EquipmentManager::Instance();
  ui::Panel& bonus = GetChild("com_suitbonus");
  // A piece outside any series only has the box hidden. The lines below still run for it, so the
  // manager's calls must cope with such an id.
  bonus.SetVisible(EquipmentManager::CheckEquipSeries(piece.id));
  bonus.GetController("state").SetPage(armour.CheckEquipSuitIsTrue(piece.id) ? 1 : 0);
  bonus.Child<ui::Loader>("gloader_equiptype").SetUrl(EquipmentManager::GetEquipSuitUrl(piece.id));
  bonus.Child<ui::Text>("text_suitnumber")
      .SetText(Format("({0}/{1})", armour.CheckNowhaveSertype(piece.id), EquipmentManager::kPiecesOfSuit));
  bonus.Child<ui::Text>("text_suitdesc").SetText(EquipmentManager::GetSuitEquipDesc(piece.id));
}

void EquipmentUpgradeWinow::ShowAttributes() const {
  const EquipmentManager& armour = EquipmentManager::Instance();
  ui::List& own = GetChild<ui::List>("list_upgrade");
  own.ReturnAllToPool();
  for (const propertyStr& attribute : armour.GetEquiment_Allproperty_List(piece.id)) {
    ui::Panel& line = own.AddRow();
    ArmourTile::ShowLine(line, attribute.type, attribute.nowPrime);
    // At the highest level there is no next value to point to, so the mark of a rise is hidden.
    line.Child("upgrade").SetVisible(!armour.IsMaxLevel(piece.id));
    line.Child<ui::Text>("text_nextnum").SetText(EquipmentManager::PrimeDescGet(attribute.Nextperme, attribute.type));
  }

  ui::List& extras = GetChild<ui::List>("list_extra");
  extras.ReturnAllToPool();
  for (const ExtraPrime& extra : EquipmentManager::GetExtraPrime(piece.id)) {
    ui::Panel& line = extras.AddRow();
    ArmourTile::ShowLine(line, extra.type, extra.value);
    // All extras are listed, reached or not. One that needs level 10 is on page 0 while the piece
    // is at level 9, and on page 1 from level 10.
    line.GetController("state").SetPage(armour.GetDataLevel(piece.id) >= extra.level ? 1 : 0);
    line.Child<ui::Text>("text_lv").SetText(Format(TranslateText("shop_gunlevel"), extra.level));
  }
}

void EquipmentUpgradeWinow::ShowUpgrade() const {
  const EquipmentManager& armour = EquipmentManager::Instance();
  const bool isFull = armour.IsMaxLevel(piece.id);
  GetController("full").SetPage(isFull ? 1 : 0);
  // The lock is independent of the level, so both controllers are set each time.
  GetController("state").SetPage(AreUpgradesLocked() ? 1 : 0);

  ui::Button& upgrade = GetChild<ui::Button>("btn_upgrade");
  upgrade.SetTitle(TranslateText(isFull ? "upgrade_full" : "home_UPGRADES"));
  // Only a full piece makes the button dead. While upgrades are locked it still takes the click,
  // so that Upgrade can tell the player why nothing happens.
  upgrade.SetTouchable(!isFull);

  const EquipPrice price = armour.GetUpgradePrice(piece.id);
  ui::List& costs = GetChild<ui::List>("list_cost");
  costs.ReturnAllToPool();
  AddPriceLine(costs, ItemType::Diamond, price.diamonds);
  AddPriceLine(costs, ItemType::Token, price.tokens);
}

void EquipmentUpgradeWinow::CheckGuid() const {
  if (piece.Guid) GuidManager::Instance().ShowGuidPanel_New(GetChild("btn_equip"));
}

void EquipmentUpgradeWinow::Wear() {
  // Hidden before the window goes, since the guide points at a button of this window.
  GuidManager::Instance().HideGuidPanel_New();
  PlaySound(UISound::Click);
  EquipmentManager::Instance().SetChange(piece.id);
  HideCurPanel();
}

void EquipmentUpgradeWinow::Upgrade() {
  PlaySound(UISound::Click);
  if (AreUpgradesLocked()) return ShowTip(TranslateText("equipup_lockedtip"));

  EquipmentManager& armour = EquipmentManager::Instance();
  ItemManager& items = ItemManager::Instance();
  // Asked for again at the click instead of being kept from the drawing, so it fits the level that
  // the piece has now.
  const EquipPrice price = armour.GetUpgradePrice(piece.id);
  // The level rises only if the payment in both currencies succeeds. On failure the diamonds are
  // checked first: with a price of 20 diamonds and 500 tokens, a player with 10 and 100 is told
  // about diamonds, one with 20 and 100 gets the tip below.
  if (items.CostTwo(ItemType::Diamond, ItemType::Token, price.diamonds, price.tokens, CostType::升级装备)) {
    armour.UpgradeEquipment(piece.id);
    PlaySound(UISound::GunUp);
    WindowEffect::Play(GetChild<ui::Graph>("ggragh_effect"), "particles/UI/UI_bujianshengji");
    GetTransition("upgrade").Play();
  } else if (!items.CanAfford(ItemType::Diamond, price.diamonds)) {
    items.ShowLackItem(price.diamonds, ItemType::Diamond);
  } else {
    ShowTip(TranslateText("equip_codetxt"));
  }
}

void EquipmentUpgradeWinow::Close() {
  PlaySound(UISound::Cancel);
  // Listeners are told while the window is still up, before it is hidden.
  EngineNotifications::RaiseEquipment();
  HideCurPanel();
}
