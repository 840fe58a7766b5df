#pragma once

#include <string>

#include "game/ui/FairyUIBase.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/PartsPanel.h"

// What the windows of a lost mission share: the ways on from there.
class FailureWindow : public FairyUIBase {
 public:
  void OnInit() override;
  // Sounds the loss, and sets `needPower`.
  void DoShowAnimation() override;

 protected:
  // Why the present campaign mission was lost, and what helps. Both are empty in the other modes.
  static std::string ReasonTextId();
  static std::string TipTextId();
  // The player is kept on his way until the first missions are passed; the workshops come one later.
  static bool MayLeave();
  static bool MayVisitWorkshops();
  static bool IsPhotoMission();

  virtual int RetryPrice() const = 0;
  // When the retry can't be paid. Here: the stamina window, which goes on with the retry.
  virtual void OfferStamina();

  // For a window with "btn_retry", "btn_exit", "btn_weapon" and "btn_upgrade".
  void BindWaysOn();
  void PresentWaysOn();

  void Retry();
  void Exit();
  void OpenGunList() { Visit(PanelName::GunPanel); }
  void OpenUpgrades() { Visit(PanelName::PartsPanel); }

  int needPower = 1;

 private:
  void Visit(PanelName::Id workshop);
  void LeaveFor(PanelName::Id panel);
};
