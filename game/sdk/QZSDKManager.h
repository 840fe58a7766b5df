#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/progression/CostType.h"
#include "game/progression/ItemType.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/LogTypes.h"
#include "game/sdk/RemoteValues.h"
#include "game/ui/PanelName.h"

struct MissionEntity;
struct NewShopEntity;
struct ShopEntity;

// The game's bridge to the platform: remote values (its inherited fields), advertisements, the step of buying, the
// rewards of mails, and logs. It must be created before the clock starts, so that the values of a parameter list are
// in place when the clock announces the time.
class QZSDKManager : public TSingleton<QZSDKManager>, public RemoteValues {
 public:
  using Callback = std::function<void()>;

  void OnCreate() override;
  void OnStart() override;

  std::string UID() const;
  void InitLogStatus() const;
  void InitPowerMsg() const;
  void OpenStorePage() const;

  // A position below 0 (see `AdPosition`) plays a rewarded video, and `success` runs if it was watched to the end. A
  // request during a video is ignored. A position above 0 shows an interstitial and runs nothing. Never call it during
  // a PVP match: a platform's advertisement pauses the application, which costs score there.
  void ShowAdAndVideo(int position, Callback success = {});
  // The interstitial after a main mission; nothing for other missions or for null.
  void ShowAdLevel(const MissionEntity* mission);

  // Takes the row's price: a video, diamonds or nothing. Granting the row's code is left to `success`. When diamonds
  // are short, `failure` runs and the shortage window opens. Rows priced in coins are not sold here.
  void BuyShopEntity(const NewShopEntity& row, Callback success, Callback failure = {});
  // The same, and the purchase is recorded before `success` runs. A row that is sold once is not sold again.
  void BuyShopEntity(const ShopEntity& row, Callback success, Callback failure = {});
  static void SaveBuyCount(const ShopEntity& row);

  // Grants a mail's rewards, "x_<MailReward row>_<count>" each, and shows them. Bad entries are logged and skipped.
  void GiveReward(const std::vector<std::string>& rewards);

  // Game logs: sent and forgotten.
  void GainLogNew(ItemType type, int count);
  void UseLogNew(ItemType type, int count, CostType reason);
  void StageLogNew(std::string_view id, std::string_view result, std::string_view role, std::string_view arms,
                   std::string_view scanner);
  // Sent once for each id in the life of the installation.
  void GuideLogNew(std::string_view id);
  // Sent only while `GameController::useFirebaseLog` is on.
  void SendStreamEvent(StreamEventType type, std::string_view parameter = {}, bool newUserEvent = false);

  // Call points that this edition reports to nobody.
  void ClickLog(PageType, ButtonType) {}
  void ShowPageLog(PageType) {}
  void GuideLog(GuideStep) {}
  void HomeLog(PanelName::Id, int /*highestLevel*/, bool /*weaponFits*/, int /*diamonds*/, int /*coins*/,
               int /*stamina*/) {}
  void WeaponLog(std::string_view /*weapon*/, WeaponLogKind, int /*diamonds*/, int /*coins*/, int /*tokens*/) {}
  void LevelLog(int /*level*/, bool /*result*/, const auto&... /*details*/) {}

 private:
  void OnGotParameters();
  void PlayVideo(int position, Callback success);
  void Charge(const std::string& rowId, const std::string& priceType, float price, Callback success, Callback failure);

  bool videoRunning = false;

  DESCRIBE(QZSDKManager, (Component))
};
