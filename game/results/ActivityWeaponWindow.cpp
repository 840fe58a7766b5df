/*
 * Shows the offer of a lent weapon and carries out the player's answer. DoShowAnimation() takes
 * the record, writes the texts and puts the weapon on the stage; the two buttons then lead to
 * Accept() or Refuse(). Accept() goes on to Lend(), at once if the loan is free, otherwise from
 * the callback of the video. For the agent the loan is a card paid for with health, and his fight
 * starts when the window has closed; elsewhere the card is selected and equipped in the current
 * mission.
 */
#include "game/results/ActivityWeaponWindow.h"

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/stage/GunView.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/notifications/CardUsed.h"
#include "game/progression/CardMgr.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/results/MissionExit.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/ActivityRandomWindow.h"
#include "game/ui/pieces/WindowEffect.h"

namespace {

constexpr float kDeposit = 0.2f;  // of the health that an agent has left
constexpr float kLoanGunScale = 0.85f;
constexpr Vec3 kSwayFrom{-8, 90, 0};
constexpr Vec3 kSwayTo{-8, 130, 0};
constexpr float kSwaySeconds = 13;

// With 80 health left the deposit is 16, and the window shows "80 → 64". It is worked out anew at
// each call, so the loan takes its share of the health held at that moment.
float DepositOfAgent() { return kDeposit * AgentMgr::Instance().playerCurHp; }

// After that of the player's own weapon.
std::string DamageOf(const WeaponTrial& trial) {
  // The text is empty if no data can be made for the lent weapon, so an unknown id leaves the
  // damage line blank.
  const WeaponManager& weapons = WeaponManager::Instance();
  const auto lent = weapons.InitWeaponData(ToText(trial.id), trial.level);
  return lent ? Format("{0:F0} → {1:F0}", weapons.GetCurWeaponProperty().damage, lent->weaponProperty->damage) : "";
}

}  // namespace

void ActivityWeaponWindow::OnInit() {
  GetChild("btn_ads").SetClick(this, &ActivityWeaponWindow::Accept);
  GetChild("btn_quit").SetClick(this, &ActivityWeaponWindow::Refuse);
}

// The other methods use `item` and its weaponTrial without a check, so a missing record or trial
// closes the window here, before anything is written.
void ActivityWeaponWindow::DoShowAnimation() {
  item = Argument<ActivityWeaponWindowItem>();
  if (!item || !item->weaponTrial) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();
  WriteOffer();
  CreateRPG();
  GetTransition("show").Play();
}

void ActivityWeaponWindow::WriteOffer() const {
  const bool isAgent = item->missionType == MissionType::Agent;
  // A replenishment is told apart for the agent alone; in the other modes the flag changes
  // nothing.
  const bool again = isAgent && item->isReplenish;
  const auto write = [this](std::string_view name, const std::string& text) { GetChild<ui::Text>(name).SetText(text); };

  GetController("mode").SetPage(static_cast<int>(item->missionType));
  GetController("video").SetPage(!item->isFree);
  // The button to refuse is hidden in one case: a free loan in a main mission, which can only be
  // accepted.
  GetChild("btn_quit").SetVisible(!item->isFree || item->missionType != MissionType::Main);
  GetChild<ui::Button>("btn_ads").SetTitleId(again ? "adweapon2_batton" : "adweapon_rpgtrial");
  if (isAgent) GetChild<ui::Button>("btn_quit").SetTitleId("adweapon_card");
  write("text_title", TranslateText(again ? "adweapon2_noammo1" : "adweapon_title1"));
  write("text_title_1", TranslateText(again ? "adweapon2_noammo2" : "adweapon_title2"));
  write("text_damage", DamageOf(*item->weaponTrial));
  const float health = AgentMgr::Instance().playerCurHp;
  write("text_health", Format("{0:F0} → {1:F0}", health, health - DepositOfAgent()));
  write("text_round", Format(TranslateText("adweapon_rounds"), item->weaponTrial->rooms));

  const std::string weapon = WeaponManager::GetWeaponName(ToText(item->weaponTrial->id));
  const std::string about = TranslateText(again ? "adweapon2_desc1" : isAgent ? "adweapon_price" : "adweapon_rpgclass");
  write("text_weapon", again ? TranslateText("adweapon2_desc2") : weapon);
  // A description that equals the weapon's name is left blank, because "text_weapon" normally
  // shows that name already.
  write("text_desc", about == weapon ? "" : about);
}

void ActivityWeaponWindow::CreateRPG() const {
  WindowEffect::Play(GetChild<ui::Graph>("com_gun/graph_effect"), "particles/UI/UI_HJT");
  const WeaponTrial& trial = *item->weaponTrial;
  WeaponShowManager& stage = GunView::Of(GetChild<ui::Image>("com_gun/graph_weapon"))
                                 .Show(ToText(trial.id), false, GunPanelType::Trial, false);
  // The loan scale multiplies the stage's own weaponScale, so Show() has to come first: it returns
  // the stage.
  stage.SetGunScale(stage.weaponScale * kLoanGunScale);
  // The gun turns from 90 to 130 degrees in 13 seconds and back in another 13, without end. The
  // real-time clock keeps it independent of the game's time.
  Tweens()
      .Value(stage, kSwayFrom, kSwayTo, kSwaySeconds, [&stage](Vec3 angles) { stage.targetEulerAngles = angles; })
      .SetEase(Ease::InOutSine)
      .SetClock(TimeBase::Real)
      .SetLoops(Tween::kEndless, LoopKind::Yoyo);
}

void ActivityWeaponWindow::Accept() {
  PlaySound(UISound::Click);
  if (item->isFree) return Lend();
  if (item->missionType == MissionType::Main) return;
  const bool isAgent = item->missionType == MissionType::Agent;
  const int position = isAgent ? AdPosition::kAgentWeaponTrial : AdPosition::kTowerWeaponTrial;
  // The window may be gone by the time the video is over, so the callback holds a Ref and tests it
  // before lending.
  QZSDKManager::Instance().ShowAdAndVideo(position, [window = Ref(this)] {
    if (window) window->Lend();
  });
}

// The agent's card is collected before the deposit is taken from his health, and OnClose() then
// starts his fight. In the other modes the window closes first; without a current mission nothing
// is selected or equipped, and no notification is raised.
void ActivityWeaponWindow::Lend() {
  if (item->missionType == MissionType::Agent) {
    AgentMgr& run = AgentMgr::Instance();
    run.CollectCard(item->weaponTrial);
    if (run.player) run.player->AddHp(-DepositOfAgent());
    return OnClose();
  }
  DestoryCurPanel();
  MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  CardMgr::Instance().SelectCard(item->weaponTrial);
  CardMgr::Instance().EquipCard(*mission);
  EngineNotifications::RaiseCardUsed();
}

// Tower defence just closes the window, without the transition. For the agent the refused card is
// taken out of his list before the card window opens; in the remaining modes the notification that
// a card was used is raised although none was, once the window has closed.
void ActivityWeaponWindow::Refuse() {
  PlaySound(UISound::Cancel);
  if (item->missionType == MissionType::Tower) return DestoryCurPanel();
  const bool isAgent = item->missionType == MissionType::Agent;
  if (isAgent) std::erase(AgentMgr::Instance().AgentCardList, item->weaponTrial);
  GetTransition("close").Play([this, isAgent] {
    DestoryCurPanel();
    // An agent who keeps his own gun takes a card instead.
    if (isAgent) return ShowPanel(PanelName::ActivityRandomWindow);
    EngineNotifications::RaiseCardUsed();
  });
}

// The fight starts from the end of the transition, after the panel has been closed.
void ActivityWeaponWindow::OnClose() {
  GetTransition("close").Play([this] {
    DestoryCurPanel();
    MissionExit::StartWithCards();
  });
}
