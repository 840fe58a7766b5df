/*
 * Declares a home window that remembers one selected skill and splits its drawing into list, row
 * and detail steps, with separate paths for raising a skill and for unlocking an extra one.
 */
#pragma once

#include "game/homebase/HomeWindow.h"
#include "game/progression/home/HomeSkill.h"

struct HomeSkillData;

// Lists the skills, describes the selected one, and raises or buys it.
class SkillPanel : public HomeWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;

 private:
  void Refresh() override;
  void FillList(std::string_view name, bool extra);
  void RenderSkill(const HomeSkillData& skill, ui::Panel& row);
  void RefreshSkillData(const HomeSkillData& skill);
  void UpdateNormalSkill(const HomeSkillData& skill);
  void UpgradeSkill();
  void UnlockExtraSkill();

  // Gives the panel a valid selection before the player has tapped anything.
  HomeSkill selected = HomeSkill::HpUp;
};
