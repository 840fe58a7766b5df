/*
 * Ties a surveillance monitor to the mode of its drone. Each mode change arrives by the drone's
 * event and sets the HUD panel, the monitor and the night vision together, so that the three
 * agree. The night vision is a light for people plus an effect of the lens, and both go on and off
 * in one place.
 */
#include "game/mission/drone/UavMonitor.h"

#include "engine/render/Light.h"
#include "game/core/ConstsHelper.h"
#include "game/core/Layers.h"
#include "game/mission/surveillance/CameraUavMonitor.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/player/pad/UavBase.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/MonitorPanel.h"

void UavMonitor::OnCreate() {
  curUav->ModeChanged.Add(this, &UavMonitor::ModeChangedCallback);
  MonitorMgr::MonitorCameraFovChanged.Add(this, [this](float value) { MonitorCameraFovChangedCallback(value); });
}

void UavMonitor::OnStart() {
  Monitor::OnStart();
  cameraMonitor->SetFieldOfView(ConstsHelper::FOVDefault_Monitor);
  // Made before the next line, which puts it out until the mode changes. Without night vision
  // m_Light stays null.
  if (applyNightVision) CreateLight();
  ShowNightVision(false);
  curUav->Carry(Object());
}

bool UavMonitor::CheckCtrlAble() const { return curUav->Mode() == UavMode::Monitor; }

void UavMonitor::ModeChangedCallback(UavMode mode) {
  const bool isOpen = mode == UavMode::Monitor;
  if (isOpen) {
    FairyUIManager::Instance().ShowPanelNew(PanelName::MonitorPanel);
  } else {
    FairyUIManager::Instance().HidePanelNew(PanelName::MonitorPanel);
  }
  Switch(isOpen);
  ShowNightVision(isOpen && applyNightVision);
}

void UavMonitor::CreateLight() {
  constexpr float kIntensity = 5;
  m_Light = &cameraMonitor->Object().AddChild("light_UAVMonitor").Add<Light>();
  m_Light->intensity = kIntensity;
  m_Light->cullingMask = LayerMask::Of({Layer_Npc});
}

void UavMonitor::ShowNightVision(bool show) {
  if (m_Light) m_Light->SetEnabled(show);
  // A camera of another class gets no effect.
  if (CameraUavMonitor* const lens = cameraMonitor.As<CameraUavMonitor>()) lens->HandlePostEffectNightVision(show);
}
