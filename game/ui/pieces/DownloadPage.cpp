/*
 * Holds a window's content back until its bundles are there. Await either finishes at once or
 * requests the download and shows the page; OnFrame then polls until the bundles are ready. Finish
 * hides the page and runs the callback. A filled `isReady` is what marks a download as running.
 */
#include "game/ui/pieces/DownloadPage.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/GameUtil.h"
#include "game/data/BundlesManager.h"

Download Download::OfWeapon(const std::string& weaponId) {
  // Each function keeps its own copy of the id, since they are called long after this returns.
  return {[weaponId] { return BundlesManager::Instance().CheckWeaponReady(weaponId); },
          [weaponId] { BundlesManager::Instance().RequestWeapon(weaponId); },
          [weaponId] { return BundlesManager::Instance().GetWeaponDownloadState(weaponId); }};
}

Download Download::OfArmour() {
  return {[] { return BundlesManager::Instance().CheckAllEquipReady(); },
          [] { BundlesManager::Instance().RequestAllEquip(); },
          [] { return BundlesManager::Instance().GetAllEquipDownloadState(); }};
}

DownloadPage& DownloadPage::Of(ui::Panel& page) {
  DownloadPage& driver = page.Host().FindOrAdd<DownloadPage>();
  driver.page = &page;
  return driver;
}

void DownloadPage::Await(Download needed, std::function<void()> onReady) {
  download = std::move(needed);
  whenReady = std::move(onReady);
  if (download.isReady()) return Finish();

  download.request();
  // The button holds a copy of the request, because Finish empties `download`.
  page->Child("btn_redownload").SetClick([request = download.request] {
    AudioManager::Instance().PlaySound(UISound::Click);
    request();
  });
  ShowProgress();
  page->SetVisible(true);
}

void DownloadPage::OnFrame() {
  if (!IsDownloading()) return;
  if (download.isReady()) return Finish();
  ShowProgress();
}

void DownloadPage::Finish() {
  // Both members are emptied before the callback runs, so that it can call Await again without its
  // new download being wiped.
  download = {};
  page->SetVisible(false);
  if (const std::function<void()> then = std::exchange(whenReady, {})) then();
}

void DownloadPage::ShowProgress() const {
  const BundleDownloadState state = download.state();
  ui::ProgressBar& bar = page->Child<ui::ProgressBar>("bar");
  bar.SetValue(static_cast<float>(state.FProgress()));
  bar.SetTitle(GameUtil::FormatBytes(state.availableSize, state.totalSize));
}
