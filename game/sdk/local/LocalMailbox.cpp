/*
 * Shows the mails of an installed file minus those whose ids are stored as deleted. The file
 * itself stays unchanged; a deletion rewrites the stored id list, and the next call of `Mails`
 * filters by it.
 */
#include "game/sdk/local/LocalMailbox.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/sdk/local/InstalledJson.h"

namespace {

constexpr const char* kDeletedKey = "SDK_DeletedMails";

std::vector<std::string> DeletedIds() { return Split(UPlayerUtils::GetString(kDeletedKey), '|'); }

bool IsAmong(const Json& mail, const std::vector<std::string>& ids) {
  return std::ranges::find(ids, mail["id"].AsText()) != ids.end();
}

// Such a mail could be claimed again and again.
bool CannotBeDeleted(const Json& mail) { return mail["id"].AsText().empty() || Contains(mail["id"].AsText(), "|"); }

}  // namespace

Json::List LocalMailbox::Mails() {
  Json::List mails = InstalledMails();
  std::erase_if(mails, [deleted = DeletedIds()](const Json& mail) { return IsAmong(mail, deleted); });
  return mails;
}

void LocalMailbox::Delete(const std::vector<std::string>& ids) {
  const std::vector<std::string> deletedBefore = DeletedIds();
  std::vector<std::string> deleted;
  // The list is rebuilt from the mails in the file, so ids that no longer occur there drop out and
  // the stored text can't grow without end.
  for (const Json& mail : InstalledMails()) {
    if (IsAmong(mail, ids) || IsAmong(mail, deletedBefore)) deleted.push_back(mail["id"].AsText());
  }
  UPlayerUtils::Save(kDeletedKey, Join(deleted, "|"));
}

const Json::List& LocalMailbox::InstalledMails() {
  if (!installedMails) {
    // A missing file leaves an empty list rather than no list, so it isn't read again either.
    installedMails = ReadInstalledJson(kFile)["data"].AsList();
    if (std::erase_if(*installedMails, CannotBeDeleted) > 0) {
      Log::Warning("{0}: mails whose id is no text, is empty or holds \"|\" are left out", kFile);
    }
  }
  return *installedMails;
}
