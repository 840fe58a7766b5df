/*
 * Shows a lost mission with the reason or a tip typed out, and the ways on from it. What the
 * player may do decides which buttons appear: while leaving isn't allowed, the guide hand takes
 * the place of the quit button. Advice follows when the show ends.
 */
#include "attic/results/FailedWindow.h"

#include "attic/results/UpgradeAdvice.h"
#include "engine/ui/Ui.h"
#include "game/core/GameMode.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr float kTypingSeconds = 0.5f;

}  // namespace

void FailedWindow::OnInit() {
  FailureWindow::OnInit();
  GetChild("btn_restart").SetClick([this] { Retry(); });
  GetChild("btn_quit").SetClick([this] { Exit(); });
  GetChild("btn_shengji").SetClick([this] { OpenUpgrades(); });
}

void FailedWindow::DoShowAnimation() {
  FailureWindow::DoShowAnimation();
  ++FairyUIManager::Instance().IoslockMissionTime;
  GetChild("btn_shengji").SetVisible(MayVisitWorkshops() && !IsPhotoMission());
  GetChild("btn_quit").SetVisible(MayLeave());
  GetChild("Guide_Hand").SetVisible(!MayLeave());
  // A needPower of 1 reads "-1".
  GetChild<ui::Label>("btn_restart").SetTitle(Format("-{0}", needPower));

  const std::string textId = TakeFailureTextId();
  FairyUIManager::ShowDotext(textId.empty() ? textId : TranslateText(textId), kTypingSeconds,
                             GetChild<ui::Text>("text_failure"));
  GetTransition("show").Play([] { UpgradeAdvice::Give(UpgradeAdvice::FreeClip::Offer); });
}

// More than a lookup: the first loss of a campaign mission is also recorded here, so a second call
// would return the tip instead of the reason.
std::string FailedWindow::TakeFailureTextId() {
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  if (!mission) return TipTextId();
  // Photo missions give their reason each time and leave the play count alone.
  if (IsPhotoMission()) return ReasonTextId();

  MissionsManager& missions = MissionsManager::Instance();
  const std::string& id = mission->id;
  if (missions.GetLevelPlayCount(id) > 0) return TipTextId();
  missions.SetLevelPlayCount(id);
  // An empty clip is told by what helps.
  const std::string reason = ReasonTextId();
  return reason == "fail_no_bullets" ? TipTextId() : reason;
}
