#pragma once

#include <optional>
#include <span>

#include "engine/base/Enum.h"
#include "game/ui/PanelName.h"

// The layers of windows; each is drawn over those before it.
NAMED_ENUM(GComNodeType, FrontInGame, FrontInGameTip, Front1, Front2, Front3, FrontTips, FrontMask, FrontNet,
           FrontLoad);

// The folders of content/windows.
NAMED_ENUM(UIPackageName, Common, Fight, UI, RacingGarage, NewGiftPack, Map, Home, PVP, PVPFight, PVPSettlement,
           PositionUp, Set, StagePrepare, StateWindow, Shop, House);

struct PanelRow {
  PanelName::Id panel;
  std::optional<UIPackageName> package;
  std::optional<GComNodeType> layer;
};

// What content/windows/windows.txt says of all windows.
std::span<const PanelRow> PanelTable();
std::span<const PanelName::Id> ReturnPanels();
std::span<const PanelName::Id> TrackedPages();
