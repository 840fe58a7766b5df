/*
 * Fills a popup for a newly won weapon, waits for its model, then plays the reveal. The record
 * read in DoShowAnimation is kept in item, because the download callback and both buttons need it
 * later. Equip selects the weapon and then leaves through Close, which runs the record's closing
 * action.
 */
#include "game/arsenal/obtained/GetGunPanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/stage/GunView.h"
#include "game/core/ConstsHelper.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/WeaponUpdate.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/WindowEffect.h"

void GetGunPanel::OnInit() {
  GetChild("btn_install").SetClick(this, &GetGunPanel::Equip);
  GetChild("btn_exit").SetClick(this, &GetGunPanel::Close);
  WindowEffect::Play(GetChild<ui::Graph>("ggraph_effectloop"), "particles/UI/UI_laselizi");
  GetTransition("show").SetHook("showGun", [this] {
    WindowEffect::Play(GetChild<ui::Graph>("ggraph_effectgun"), "particles/UI/UI_qiangzhihuode");
  });
}

void GetGunPanel::DoShowAnimation() {
  item = Argument<GetGunPanelItem>();
  if (!item) return DestoryCurPanel();
  FairyUIBase::DoShowAnimation();

  WeaponManager& weapons = WeaponManager::Instance();
  const std::string& id = item->gunID;
  const bool isEquipped = weapons.curWeaponID == id;
  ui::Button& equip = GetChild<ui::Button>("btn_install");
  // The button is disabled just when the record sets needChange and the weapon is already in use;
  // without needChange it stays usable.
  equip.SetEnabled(!(item->needChange && isEquipped));
  equip.SetTitleId(isEquipped ? "armory_equiped" : "armory_equip");
  GetChild<ui::Text>("text_gunname").SetText(WeaponManager::GetWeaponName(id));
  GetChild<ui::Text>("text_tier")
      .SetText(Format(TranslateText("house_skill_level"), WeaponManager::GetWeaponLevel(id)));

  // The first rifle is equipped now, in case the game ends before the button is pressed.
  const bool mustEquip = !TestNeed::Instance().noGuid && id == ConstsHelper::FIRST_WEAPONID && !isEquipped;
  // Without the exit button, equipping is the one way out. isEquipped was read before the
  // selection below, so the button still offers to equip.
  GetChild("btn_exit").SetVisible(!mustEquip);
  if (mustEquip) weapons.SelectWeapon(id);

  DownloadPage::Of(GetChild("com_download")).Await(Download::OfWeapon(id), [this] { PresentGun(); });
}

void GetGunPanel::PresentGun() {
  PlaySound(UISound::GetGun);
  WeaponShowManager& stage =
      GunView::Of(GetChild<ui::Image>("ggraph_mode")).Show(item->gunID, false, GunPanelType::GetGunPanel, false);
  // The gun starts at no size and grows when the transition reaches "showMode"; the hook must
  // therefore be set before Play.
  stage.SetGunScale(Vec3::Zero);
  ui::Transition& show = GetTransition("show");
  show.SetHook("showMode", [&stage] { stage.GunScaleAni(); });
  show.Play();
}

void GetGunPanel::Equip() {
  WeaponManager::Instance().SelectWeapon(item->gunID);
  Close();
  // Sent after Close, so the closing action has already run when listeners redraw.
  EngineNotifications::RaiseWeaponUpdate();
}

// The action comes last, because it may open this popup for the next weapon.
void GetGunPanel::Close() {
  PlaySound(UISound::Click);
  DestoryCurPanel();
  if (item->closeAction) item->closeAction();
}
