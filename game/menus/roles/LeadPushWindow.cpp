/*
 * Offers one lead for sale. The id settled on showing feeds the card, the price and the purchase,
 * and both ways out wait for the closing transition before they change panels: a purchase leads
 * back to the choice of leads, a refusal to the home screen.
 */
#include "game/menus/roles/LeadPushWindow.h"

#include "engine/ui/Ui.h"
#include "game/menus/roles/RoleOffer.h"
#include "game/menus/roles/leadPushWindowBase.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/ui/panels/ChooseLeadPanel.h"
#include "game/ui/panels/HomePanel.h"

void LeadPushWindow::OnInit() {
  GetChild("label_leadpush/btn_diomand").SetClick(this, &LeadPushWindow::Buy);
  GetChild("btn_quit").SetClick(this, &LeadPushWindow::Decline);
}

void LeadPushWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto offer = Argument<leadPushWindowBase>();
  // Kept as a copy, so a later change of the selected player doesn't alter what Buy pays for.
  roleId = offer ? offer->id : PlayerRoleMgr::Instance().selectPlayerId;
  RoleOffer::Describe(GetChild("label_leadpush"), roleId);
  RoleOffer::ShowPrice(GetChild("label_leadpush/btn_diomand"), roleId);
  GetTransition("show").Play();
}

void LeadPushWindow::Buy() {
  PlaySound(UISound::Click);
  PreviewMgr::Instance().SelectPlayerRole(roleId);
  // The purchase may end after the window is gone, so the callback holds a Ref and tests it first.
  RoleOffer::Buy(roleId, [window = Ref(this)] {
    if (window) window->ReturnToChoice();
  });
}

void LeadPushWindow::ReturnToChoice() {
  GetTransition("close").Play([this] {
    HideCurPanel();
    ShowPanel(PanelName::ChooseLeadPanel);
  });
}

void LeadPushWindow::Decline() {
  PlaySound(UISound::Cancel);
  PreviewMgr::Instance().ResetRoleState();
  GetTransition("close").Play([this] {
    HideCurPanel();
    HidePanel(PanelName::ChooseLeadPanel);
    ShowPanel(PanelName::HomePanel);
  });
}
