#pragma once

#include <vector>

#include "game/arsenal/parts/PartOffer.h"
#include "game/progression/weapons/UpgradeAdvisor.h"
#include "game/ui/FairyUIBase.h"

class WeaponShowManager;

namespace ui {
class Button;
}

// Where the parts of one weapon are upgraded, in front of GunModePanel. Reached on the way into a mission or after a
// lost one, it marks the parts that the mission needs, buys them all at one tap if the player can pay for them, and
// starts it when none is left. Its record, a ShengjiPanelItem, names that mission; without one it is the one last
// chosen on the map.
class PartsPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;
  void OnStep() override;
  void OnLateFrame() override;

 private:
  // ---- Showing
  void Refresh();
  void Recommend();
  void ShowReadiness();
  void ShowSelection();
  void RenderRow(int index, ui::Panel& row);
  void ShowOffer();
  void ShowWait(const PartOffer& offer);
  void PointAtPayment() const;

  // ---- What the player does
  void ChoosePart(ComponentCategory part);
  void SelectPart(ComponentCategory part);
  void Pay(PartPayment payment);
  Routine UpgradeAll();
  void Install();
  void PlayGrowth();
  void Deliver();
  void Continue();
  void GoBack();

  WeaponData* weaponData = nullptr;  // null only before the first show
  Ref<WeaponShowManager> stage;
  // Kept, because the guide lifts one of them out of the window.
  Ref<ui::Button> moneyButton;
  Ref<ui::Button> diamondButton;
  const MissionEntity* missionEntity = nullptr;
  bool isBoss = false;
  bool prepares = false;  // for that mission: else its demands are only marked on the bars
  ComponentCategory selectCom = ComponentCategory::none;
  std::vector<NeedUpComponent> needUpComponents;
  Ref<SceneObject> celebrated;  // the point of the gun at which the sparks of an upgrade fly
  int waitsRunning = 0;         // as the list shows them
};
