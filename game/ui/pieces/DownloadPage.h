#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"
#include "game/data/BundleState.h"

namespace ui {
class Panel;
}

// A group of bundles that a window needs before it can show a model.
struct Download {
  static Download OfWeapon(const std::string& weaponId);
  static Download OfArmour();

  std::function<bool()> isReady;
  std::function<void()> request;
  std::function<BundleDownloadState()> state;
};

// Stands in a model's place while that is downloaded, with the progress and a button to try again. The skin is
// `download_page`; it shows and hides itself.
class DownloadPage : public Component {
 public:
  static DownloadPage& Of(ui::Panel& page);

  // Runs `onReady` at once if nothing is missing. What was awaited before is forgotten.
  void Await(Download needed, std::function<void()> onReady);
  bool IsDownloading() const { return static_cast<bool>(download.isReady); }

  void OnFrame() override;

 private:
  void Finish();
  void ShowProgress() const;

  Ref<ui::Panel> page;
  Download download;
  std::function<void()> whenReady;
};
