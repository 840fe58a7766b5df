#pragma once

#include "game/ui/FairyUIBase.h"
#include "game/ui/records/EquipmentWindowItem.h"

// The preview of a suit on a figure, or of one piece as a picture, and where it comes from.
class EquipmentWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;
  void OnLanguageChange() override;

 private:
  void ShowFigure();
  void ShowValues() const;
  void SetList(const EquipmentList& pieces) const;
  void OpenBoxes();
  void Close();

  EquipmentWindowItem shown;
};
