#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Text;
}

// A read-out of frames, memory and processor above all windows. While it is off it costs nothing.
class FPSPrinter : public Component {
 public:
  inline static Ref<FPSPrinter> Instance;

  bool m_showFPS = false;
  float m_upInterval = 0.1f;  // real seconds between two readings

  void OnCreate() override { Instance = this; }
  void OnFrame() override;
  void OnDisable() override;

  void ShowFPS(bool show) { m_showFPS = show; }

 private:
  void Print(float fps) const;

  Ref<ui::Text> label;
  double m_lastInterval = 0;
  int m_frames = 0;

  DESCRIBE(FPSPrinter, (Component), m_showFPS, m_upInterval, ShowFPS)
};
