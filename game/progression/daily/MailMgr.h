#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/daily/Mail.h"

struct MailData {
  std::string id;
  bool confirm = false;  // its rewards are claimed
  bool click = false;    // its row has lost its red point

  DESCRIBE(MailData, (), id, confirm, click)
};

// The saved record of `MailMgr`.
struct MailDatas {
  std::vector<MailData> mailDataList;

  DESCRIBE(MailDatas, (), mailDataList)
};

// Mail lives on the platform's server; this keeps which letters were claimed. While the menus are up it raises
// `MailsAlert` every ten seconds. Callbacks run on a later frame, or never: they must hold their objects by `Ref`.
class MailMgr : public TSingleton<MailMgr>, public SaveAble<MailDatas> {
 public:
  using ListCallback = std::function<void(const std::vector<Mail>&)>;

  void OnFrame() override;
  MailDatas Save() const override { return record; }
  void Load(std::optional<MailDatas> stored) override;

  // For the window that shows the list: a second request before the reply takes the place of the first.
  void GetMail(ListCallback onList);
  // Tells whether a listed letter is unclaimed. Every asker is answered, and none disturbs `GetMail`.
  void CheckMailsAlert(std::function<void(bool)> onAnswer);
  bool CheckMailsAlert(const std::vector<Mail>& mails) const;

  bool CheckMailConfirm(const std::string& id) const;
  // True once the letter's red point is gone.
  bool CheckHaveRedPoint(const std::string& id) const;
  // Has the letter deleted, and marks it as claimed whatever the platform answers. `onClaimed` runs in the frame of
  // the mark, and only for the first claim of a letter: it is the place to grant.
  void SetMailConfirm(const std::string& id, std::function<void()> onClaimed);
  // The same for a letter that is only put away: its gift is lost, and its red point gone.
  void SetMailClick(const std::string& id, std::function<void()> onDone);

 private:
  static void RequestList(ListCallback onList);
  void DeleteAndMark(const std::string& id, bool MailData::*flag, std::function<void()> onMarked);
  // False if it was marked already.
  bool Mark(const std::string& id, bool MailData::*flag);

  MailDatas record;
  ListCallback callback;  // of `GetMail`
  float alertTimer = 0;

  DESCRIBE(MailMgr, (Component))
};
