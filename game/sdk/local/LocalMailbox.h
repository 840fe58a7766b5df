#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/storage/Json.h"

// The stand-in's mail: what the installation's mail file holds, less what the player has deleted.
class LocalMailbox {
 public:
  static constexpr const char* kFile = "platform/mail.json";

  Json::List Mails();
  void Delete(const std::vector<std::string>& ids);

 private:
  // The menus ask every few seconds, so the file is read once in a run.
  const Json::List& InstalledMails();

  std::optional<Json::List> installedMails;
};
