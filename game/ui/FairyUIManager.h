#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/ui/ActionItemBase.h"
#include "game/ui/PanelName.h"
#include "game/ui/Routes.h"

struct GetRewardWindowItem;
struct MissionEntity;

enum class HideMode { Keep, Destroy };

// Records which windows are asked for, and with which arguments.
class FairyUIManager : public TSingleton<FairyUIManager> {
 public:
  PanelName curPage = PanelName::StartPanel;
  const MissionEntity* curmissionEntity = nullptr;  // on the campaign map
  TiaoZhuanType tiaoZhuanType = TiaoZhuanType::None;

  void ShowPanelNew(PanelName panel, std::shared_ptr<ActionItemBase> record = nullptr);
  void HidePanelNew(PanelName panel, const std::function<void()>& action = {}, HideMode mode = HideMode::Keep);
  void ShowGetRewardWindow(const std::shared_ptr<GetRewardWindowItem>& item);
  bool PanelIsShow(PanelName panel) const { return requests.ValueOr(panel, {}).shown; }
  int TimesShown(PanelName panel) const { return requests.ValueOr(panel, {}).count; }
  template <class Record>
  std::shared_ptr<Record> LastRecord(PanelName panel) const {
    return std::dynamic_pointer_cast<Record>(requests.ValueOr(panel, {}).record);
  }

  static std::string GetLanguageStr(std::string_view id);
  static void SetNewChapterTip();

 private:
  struct Request {
    int count = 0;
    bool shown = false;
    std::shared_ptr<ActionItemBase> record;
  };

  OrderedMap<PanelName, Request> requests;
};
