/*
 * Lists the normal and the extra skills, shows the selected one on a card and sells its next level
 * or its unlocking. Refresh draws everything from HomeManager; the panel itself keeps only the
 * selection, which a tap on a row changes before it redraws. Each redraw also ties the purchase
 * button anew, to suit the selected skill. A purchase takes the payment first and raises the skill
 * only if that succeeds.
 */
#include "game/homebase/SkillPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/HomeSkillUnlockAction.h"
#include "game/core/notifications/ItemChanged.h"
#include "game/data/rows/HomeSkillEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/panels/HousePanel.h"

namespace {

enum LevelUpPage { kLocked, kForSale, kAtMaximum };
// Which of its two prices "btn_skillup" shows.
enum PricesPage { kBoth, kFirstOnly, kSecondOnly };

void ShowSkillPrices(ui::Panel& button, const std::array<HomeManager::SkillPrice, 2>& prices) {
  // Counts from 1, since the children are named "text_number1" and "text_number2".
  for (int place = 1; const auto& [currency, amount] : prices) {
    button.Child<ui::Text>(Format("text_number{0}", place)).SetText(FairyUIBase::NumConversion(amount));
    button.Child<ui::Loader>(Format("gloader_icon{0}", place)).SetUrl(ItemManager::GetItemURL(NameOf(currency)));
    button.GetController(Format("tooDear{0}", place))
        .SetPage(amount > 0 && !ItemManager::Instance().CanAfford(currency, amount) ? 1 : 0);
    ++place;
  }
  // An amount of 0 means that this price isn't asked: 50 and 0 give kFirstOnly, 0 and 50 give
  // kSecondOnly, 50 and 20 give kBoth.
  button.GetController("up").SetPage(prices[0].amount == 0 ? kSecondOnly : prices[1].amount == 0 ? kFirstOnly : kBoth);
}

}  // namespace

void SkillPanel::OnInit() {
  OnTap(GetChild("btn_back"), UISound::Cancel, [this] { GoTo(PanelName::HousePanel); });
}

void SkillPanel::OnAddEvent() {
  EngineNotifications::HomeSkillUnlockAction.Add(this, [this] { RefreshIfShown(); });
  // What is held decides whether a price is marked as too dear, so a change of items needs a
  // redraw too.
  EngineNotifications::ItemChanged.Add(this, [this](ItemType, int) { RefreshIfShown(); });
}

void SkillPanel::DoShowAnimation() {
  // Set before the base class shows the panel, so that it opens on this skill and not on the last
  // selection.
  selected = HomeSkill::HpUp;
  HomeWindow::DoShowAnimation();
}

void SkillPanel::Refresh() {
  FillList("list_skill", false);
  FillList("list_extraskill", true);
  GetChild<ui::Text>("com_allskill/text_extraskill").SetVisible(!HomeManager::Instance().GetSkillList(true).empty());
  const HomeSkillData skill = HomeManager::Instance().GetSkillData(selected);
  RefreshSkillData(skill);
  UpdateNormalSkill(skill);
}

void SkillPanel::FillList(std::string_view name, bool extra) {
  const std::vector<HomeSkillData> skills = HomeManager::Instance().GetSkillList(extra);
  ui::List& list = GetChild("com_allskill").Child<ui::List>(name);
  // The renderer holds its own copy of the skills, because the list can call it after this method
  // has returned.
  list.SetRenderer([this, skills](int index, ui::Panel& row) { RenderSkill(skills[index], row); });
  list.SetCount(std::ssize(skills));
}

void SkillPanel::RenderSkill(const HomeSkillData& skill, ui::Panel& row) {
  row.Child<ui::Text>("text_level").SetText(ToText(skill.level));
  row.Child<ui::Text>("text_name").SetText(HomeManager::GetSkillName(skill.skillName));
  row.Child<ui::Loader>("gloader_icon").SetUrl(HomeManager::GetSkillEntityByid(skill.id)->skillUrl);
  row.GetController("lockType").SetPage(skill.unlock ? 1 : 0);
  row.As<ui::Button>().SetSelected(skill.skillName == selected);
  // The name is copied, since the tap comes long after the reference to the skill has ended.
  OnTap(row, UISound::Click, [this, name = skill.skillName] {
    selected = name;
    Refresh();
  });
}

void SkillPanel::RefreshSkillData(const HomeSkillData& skill) {
  const HomeSkillEntity* const row = HomeManager::GetSkillEntityByid(skill.id);
  if (!row) return;
  const HomeManager& home = HomeManager::Instance();
  // An extra skill is done as soon as it is unlocked, a normal one only at its highest level.
  // While locked, an extra skill is for sale and a normal one shows as kLocked.
  const bool isDone = skill.unlock && (row->extra || home.SkillLevelisMax(selected));
  GetController("levelUp").SetPage(isDone ? kAtMaximum : skill.unlock || row->extra ? kForSale : kLocked);
  GetController("extraSkillState").SetPage(row->extra ? 1 : 0);

  ui::Panel& card = GetChild("com_skilldesc");
  card.Child<ui::Loader>("gloader_desc").SetUrl(row->skillUrl);
  card.Child<ui::Text>("text_skillname").SetText(HomeManager::GetSkillName(selected));
  card.Child<ui::Text>("text_level").SetText(Format(TranslateText("house_skill_level"), skill.level));
  card.Child<ui::Text>("text_desc").SetText(Format(TranslateText(row->desc), home.GetCurLevelData(selected)));
  card.Child<ui::Text>("text_unlock")
      .SetText(Format(TranslateText("house_skill_locked"), HomeManager::GetUnlockLevel(selected).value_or(0)));
  card.GetController("skill").SetPage(skill.unlock ? 1 : 0);
}

void SkillPanel::UpdateNormalSkill(const HomeSkillData& skill) {
  ui::Panel& button = GetChild("btn_skillup");
  // Drops the handler of the skill selected before. For an extra skill that is already unlocked no
  // new one follows, and the old purchase would otherwise stay on the button.
  button.SetClick([] {});
  if (HomeManager::CheckSkillIsExtra(skill.id)) {
    if (skill.unlock) return;
    // The empty second price counts as 0, so the button shows only the first.
    ShowSkillPrices(button, {HomeManager::GetUnlockPrice(selected), {}});
    OnTap(button, UISound::Click, [this] { UnlockExtraSkill(); });
  } else if (const auto prices = HomeManager::Instance().GetNormalSkillPrice(selected)) {
    ShowSkillPrices(button, *prices);
    OnTap(button, UISound::Click, [this] { UpgradeSkill(); });
  }
}

void SkillPanel::UpgradeSkill() {
  // The value is there because UpdateNormalSkill ties this method to the button only when the
  // skill has prices.
  const auto [first, second] = HomeManager::Instance().GetNormalSkillPrice(selected).value();
  if (!ItemManager::Instance().CostTwo(first.currency, second.currency, first.amount, second.amount,
                                       CostType::升级家园技能)) {
    return ShowTip(TranslateText("升级货币不足"));
  }
  HomeManager::Instance().UpgradeLevel(selected);
  // Drawn after the level has risen; a redraw set off by the payment itself would still show the
  // old one.
  Refresh();
  GetTransition("raised").Play();
}

// Unlike UpgradeSkill, this doesn't redraw the panel itself and leaves that to the notifications
// tied in OnAddEvent.
void SkillPanel::UnlockExtraSkill() {
  const auto [currency, amount] = HomeManager::GetUnlockPrice(selected);
  if (!ItemManager::Instance().Cost(currency, amount, CostType::None)) return ShowTip(TranslateText("技能升级"));
  HomeManager::Instance().UnlockSkill(selected);
  GetTransition("raised").Play();
}
