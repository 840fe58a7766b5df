/*
 * Checks one rule of a surveillance task against the level as it is authored, and reports at the
 * rule's element what stands in its way. The rule as a whole comes first, then each target by
 * itself. For a target the tests form a chain, so that it gets one complaint of these at most, and
 * its size is looked at only after it has come through all the others.
 */
#include "game/mission/surveillance/MonitorCheck.h"

#include <algorithm>

#include "engine/storage/XmlFile.h"
#include "game/data/ConfigManager.h"
#include "game/mission/MainController.h"
#include "game/mission/Viewpoint.h"
#include "game/mission/surveillance/Monitor.h"
#include "game/npc/NpcController.h"
#include "game/npc/props/PropBase.h"

namespace {

// As it is authored: asking the object for it would draw a dossier.
const MonitorTargetInfo* AuthoredInfoOf(const SceneObject& target) {
  if (const NpcController* const person = target.Find<NpcController>()) return &person->monitorInfo;
  if (const PropBase* const prop = target.Find<PropBase>()) return &prop->monitorInfo;
  return nullptr;
}

Viewpoint NearestCamera(const MainController& campaign, const SceneObject& target) {
  const auto distance = [&](const Ref<Monitor>& one) { return Distance(one->Object().Position(), target.Position()); };
  // Goes by the straight distance, whatever stands between. The list must have a camera in it,
  // since `std::ranges::min` is undefined for an empty range.
  return Viewpoint::OfMonitor(std::ranges::min(campaign.monitorList, {}, distance)->Object().Position());
}

}  // namespace

void CheckMonitorRule(const XmlElement& element, const MonitorPassElement& rule, const MainController& campaign) {
  const bool hacks = rule.type == MonitorPassType::骇入目标;
  if (rule.Targets.empty()) element.Report("this rule needs Targets");
  // Both are needed: a level in monitor mode whose launch button isn't visible gets this complaint
  // too.
  if (hacks && !(campaign.CheckMonitorMode() && campaign.monitorLaunchBtnVisable)) {
    element.Report("only the cameras of a monitorList can hack, and only with their button");
  }

  for (const Ref<SceneObject>& target : rule.Targets) {
    // An empty entry has no name to report.
    if (!target) continue;
    // Null for a target that is neither a person nor a prop, so the chain tests it before it reads
    // the id, and the id before it asks the table.
    const MonitorTargetInfo* const info = AuthoredInfoOf(*target);
    if (hacks && !target->Find<PropBase>()) {
      element.Report("{0} is no prop", target->name);
    } else if (!info || info->id.empty()) {
      element.Report("no camera can lock {0} without the id of a <monitorInfo>", target->name);
    } else if (!ConfigManager::Instance().GetRoleEntity(info->id)) {
      element.Report("the table Role has no row '{0}' for {1}", info->id, target->name);
    } else if (campaign.CheckMonitorMode()) {
      NearestCamera(campaign, *target).CheckSize(element, *target);
    }
  }
}
