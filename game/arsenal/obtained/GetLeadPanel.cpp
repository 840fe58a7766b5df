/*
 * Fills a popup for a newly won lead from its record: sound, effect, name and bonus first, then
 * the figure in a studio opened for this window. The skip button holds the record in its callback,
 * which keeps the closing action alive after DoShowAnimation has returned.
 */
#include "game/arsenal/obtained/GetLeadPanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/RoleShow.h"
#include "game/data/ConfigManager.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/ui/pieces/WindowEffect.h"
#include "game/ui/records/GetLeadPanelBase.h"

void GetLeadPanel::DoShowAnimation() {
  const auto item = Argument<GetLeadPanelBase>();
  if (!item) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();
  PlaySound(UISound::GetRole);
  WindowEffect::Play(GetChild<ui::Graph>("ggraph_effect"), "particles/UI/UI_qiangzhihuode");
  GetTransition("show").Play();

  GetChild<ui::Text>("text_name").SetText(PlayerRoleMgr::GetRoleName(item->id));
  GetChild<ui::Text>("text_buff").SetText(PlayerRoleMgr::GetRoleBuffTranslate(item->id));
  ShowLead(ConfigManager::Instance().GetPlayerRoleEntity(item->id));
  // The action comes last, because it may open this popup for the next lead.
  GetChild("btn_skip").SetClick([this, item] {
    PlaySound(UISound::Cancel);
    DestoryCurPanel();
    if (item->closeAction) item->closeAction();
  });
}

void GetLeadPanel::ShowLead(const PlayerRoleEntity* role) {
  RoleShow* const studio = RoleShow::Open(Object());
  // Without a studio the popup still works, with its texts and button but no figure.
  if (!studio) return;
  studio->InitRole(role);
  // InitRole can leave no current role, so the cheer is skipped in that case.
  if (studio->curRole) studio->curRole->Win(PlayerNv::Cheer::AllTasks);
  studio->ShowIn(GetChild<ui::Image>("ggragh_lead"));
}
