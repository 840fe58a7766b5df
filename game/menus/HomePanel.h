#pragma once

#include <functional>
#include <string_view>

#include "game/ui/FairyUIBase.h"

// The menu over the stage, from which everything outside missions is reached.
class HomePanel : public FairyUIBase {
 public:
  inline static Ref<HomePanel> Instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;

 private:
  // The button takes the player from here to that window: by `open`, if that takes more than showing it.
  void BindExit(std::string_view button, PanelName window, std::function<void()> open = {});
  void ShowPlayer();
  void ShowCampaign();
  void ShowDuePopup();
};
