#pragma once

#include <string>

#include "engine/base/Describe.h"

// The dossier that a surveillance camera shows of a person or a prop.
struct RoleData {
  std::string name;  // a text id, or a drawn name that is shown as it is
  std::string headUrl;
  std::string identity;
  std::string group;
  std::string bankNum;
  int colorType = 0;
  std::string weaponurl;  // filled in by whoever asked for the dossier

  DESCRIBE(RoleData, (), name, headUrl, identity, group, bankNum, colorType, weaponurl)
};
