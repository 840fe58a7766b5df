/*
 * Counts frames and turns them into a reading whenever the interval has passed. The label doubles
 * as the state: without one, a frame creates it and starts the first interval, and later frames
 * count towards the next reading. Switching off disposes of the label, so the next showing starts
 * afresh.
 */
#include "game/core/FPSPrinter.h"

#include "engine/base/Clock.h"
#include "engine/base/Device.h"
#include "engine/render/RenderWorld.h"
#include "engine/ui/objects/Text.h"
#include "game/core/AboveWindows.h"

namespace {

constexpr float kSmoothFps = 30;
constexpr float kBearableFps = 15;
constexpr int kMegabyteShift = 20;
constexpr float kUsualDpi = 96;  // at one pixel to a unit of the windows; displays don't tell their own

}  // namespace

void FPSPrinter::OnFrame() {
  if (!m_showFPS) return OnDisable();
  const double now = Time().RealTime();
  if (!label) {
    label = &MakeAboveWindows<ui::Text>("FPSPrinter");
    label->SetLook({.face = ui::Typeface::TextBold, .size = 17, .fit = ui::TextFit::Overflow, .outline = 2});
    label->SetPosition({30, 10});
  } else {
    // The frame that made the label isn't counted, as it only marks where the interval begins.
    ++m_frames;
    if (now <= m_lastInterval + m_upInterval) return;
    // At 25 frames a second the third frame is the first past 0.1 s: 3 / 0.12 = 25.
    Print(static_cast<float>(m_frames / (now - m_lastInterval)));
  }
  m_frames = 0;
  m_lastInterval = now;
}

void FPSPrinter::OnDisable() {
  if (label) label->Dispose();
}

void FPSPrinter::Print(float fps) const {
  const Device& device = Device::Current();
  // Both limits are exclusive: exactly 30 shows yellow, exactly 15 red.
  label->SetColor(fps > kSmoothFps ? Color::White : fps > kBearableFps ? Color{1, 0.92f, 0.02f} : Color{1, 0, 0});
  label->SetText(
      Format("FPS:{0:f2}   |   QSetting:{1}\n显存:{2}   |    内存: {3}\nCPU核数:{4}   |   总内存:{5}\n保留内存:{6}   | "
             "  DPI:{7}",
             fps, Rendering().QualityLevel(), device.graphicsMemoryMb, device.SystemMemoryMb(), device.ProcessorCount(),
             device.AllocatedBytes() >> kMegabyteShift, device.ReservedBytes() >> kMegabyteShift,
             RoundToInt(kUsualDpi * Ui().PixelsPerUnit())));
}
