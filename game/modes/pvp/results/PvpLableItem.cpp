/*
 * Fills a score table from the standings, one camp after the other. ShowStandings and ShowResult
 * differ in the change page that they hand down: ShowSide writes a camp's kills and sizes its
 * list, and ShowLine fills each row. Nothing is kept between calls, so the same table can be
 * filled again at will.
 */
#include "game/modes/pvp/results/PvpLableItem.h"

#include "engine/ui/Ui.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/PlayerLook.h"

namespace PvpLableItem {
namespace {

// The pages of "side" and "change".
enum Side { kOwn, kOther, kSelf };
// The values go to SetPage as they are, so their order must follow that of the pages.
enum Change { kOpen, kGain, kLoss };

Side SideOf(PvpCamp camp) { return camp == PvpCamp::Allied ? kOwn : kOther; }

void ShowLine(ui::Panel& line, int index, const PvpPlayerRecord& record, Change change) {
  // The order of the records decides the place. Only the first row of a winning camp gets the
  // crown, which then replaces its number.
  const bool isCrowned = index == 0 && change == kGain;
  line.GetController("side").SetPage(record.isSelf ? kSelf : SideOf(record.camp));
  line.GetController("change").SetPage(change);
  line.Child<ui::Object>("gloader_first").SetVisible(isCrowned);
  line.Child<ui::Text>("text_place").SetText(isCrowned ? "" : ToText(index + 1));
  line.Child<ui::Loader>("Gloader_country").SetUrl(PlayerLook::Flag(record.player.country));
  line.Child<ui::Text>("text_name").SetText(record.player.nickname);
  line.Child<ui::Loader>("Gloader_weapon").SetUrl(WeaponManager::GetWeaponIcon(record.player.weapon));
  line.Child<ui::Text>("text_kill").SetText(Format("{0}/{1}", record.killNum, record.dieNum));
  line.Child<ui::Text>("text_score").SetText(ToText(record.player.score));
  // The winners' change gets its plus here, so 12 reads (+12). A negative number brings its own
  // sign: -8 reads (-8).
  line.Child<ui::Text>("text_change").SetText(Format(change == kGain ? "(+{0})" : "({0})", record.scoreChange));
}

void ShowSide(ui::Panel& table, const PvpStandings& standings, PvpCamp camp, Change change) {
  const bool isOwn = camp == PvpCamp::Allied;
  table.Child<ui::Text>(isOwn ? "text_blue" : "text_red").SetText(ToText(standings.Kills(camp)));
  ui::Panel& side = table.Child(isOwn ? "com_own" : "com_other");
  side.GetController("side").SetPage(SideOf(camp));
  const std::vector<PvpPlayerRecord>& records = standings.Of(camp);
  ui::List& lines = side.Child<ui::List>("list_info");
  lines.SetCount(static_cast<int>(records.size()));
  for (int index = 0; index < lines.Count(); ++index) ShowLine(lines.Row(index), index, records[index], change);
}

}  // namespace

void ShowStandings(ui::Panel& table, const PvpStandings& standings) {
  for (const PvpCamp camp : {PvpCamp::Allied, PvpCamp::Enemy}) ShowSide(table, standings, camp, kOpen);
}

void ShowResult(ui::Panel& table, const PvpStandings& standings) {
  const int lead = standings.Kills(PvpCamp::Allied) - standings.Kills(PvpCamp::Enemy);
  // At 5 kills to 3 the lead is 2, so the allied side takes kGain and the enemy kLoss. At 4 to 4
  // neither test holds and both take kLoss.
  ShowSide(table, standings, PvpCamp::Allied, lead > 0 ? kGain : kLoss);
  ShowSide(table, standings, PvpCamp::Enemy, lead < 0 ? kGain : kLoss);
}

}  // namespace PvpLableItem
