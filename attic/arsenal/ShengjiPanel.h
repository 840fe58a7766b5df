#pragma once

#include "game/arsenal/parts/PartOffer.h"
#include "game/arsenal/parts/UpgradeSubject.h"
#include "game/ui/FairyUIBase.h"

class GunView;

// An older form of `PartsPanel`, to which only `LevelTipPanel` leads. It shows a weapon's parts and what their next
// levels cost and do, but its buttons neither pay nor lead anywhere. Its record is a ShengjiPanelItem, or none.
class ShengjiPanel : public FairyUIBase {
 public:
  inline static Ref<ShengjiPanel> Instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override { Refresh(); }
  void OnStep() override;

 private:
  // What is given away, for as long as its part stays selected.
  enum class Gift { None, Muffler, Clip };

  void FollowRoute();
  void CheckGuid();
  void TeachMuffler();

  void Refresh();
  void RenderPart(int index, ui::Panel& row);
  void ShowStats() const;
  void ShowOffer() const;
  void PlayUpgradeEffect();

  void ChoosePart(ComponentCategory part);
  void Select(ComponentCategory part, Gift given = Gift::None);

  UpgradeSubject subject;  // without a weapon only before the first show
  Ref<GunView> view;
  // Kept, because the guide lifts them out of the window.
  Ref<ui::Panel> coinButton;
  Ref<ui::Panel> diamondButton;
  ComponentCategory selectCom = ComponentCategory::none;
  ComponentCategory recommended = ComponentCategory::none;
  Gift gift = Gift::None;
  int waitsRunning = 0;  // as the list shows them
};
