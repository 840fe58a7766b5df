#include "game/arsenal/obtained/GetLeadPanel.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/ui/pieces/WindowEffect.h"
#include "game/ui/records/GetLeadPanelBase.h"

void GetLeadPanel::DoShowAnimation() {
  const auto item = Argument<GetLeadPanelBase>();
  if (!item) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();
  PlaySound(UISound::GetRole);
  WindowEffect::Play(GetChild<ui::Graph>("ggraph_effect"), "particles/UI/UI_qiangzhihuode");
  GetTransition("show").Play();

  if (const PlayerRoleEntity* const role = ConfigManager::Instance().GetPlayerRoleEntity(item->id)) {
    GetChild<ui::Text>("text_name").SetTextId(role->name);
    GetChild<ui::Loader>("portrait/gloader_lead").SetUrl(role->rolePhoto);
  }
  // The action comes last, because it may open this popup for the next lead.
  GetChild("btn_skip").SetClick([this, item] {
    PlaySound(UISound::Cancel);
    DestoryCurPanel();
    if (item->closeAction) item->closeAction();
  });
}
