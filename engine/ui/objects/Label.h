#pragma once

#include "engine/ui/objects/Panel.h"

namespace ui {

// A panel whose children "title" (a text or another label) and "icon" (a loader) are set from outside.
// Without such a child it only keeps the value.
class Label : public Panel {
 public:
  const std::string& Title() const;
  void SetTitle(std::string_view text);
  void SetTitleId(std::string_view id);  // follows the language
  const std::string& Icon() const;
  void SetIcon(std::string_view url);

 private:
  std::string title;
  std::string icon;
};

}  // namespace ui
