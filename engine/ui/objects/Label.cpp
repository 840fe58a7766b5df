/*
 * Passes title and icon on to the children that show them and keeps copies for when there are
 * none. The getters prefer the child's value, so a change made directly on the child is seen too.
 */
#include "engine/ui/objects/Label.h"

#include "engine/ui/objects/Loader.h"
#include "engine/ui/objects/Text.h"

namespace ui {
namespace {

// Follows labels within labels down to the innermost text; null if that one has none.
Text* TitleOf(const Panel& label) {
  const Label* inner = label.Find<Label>("title");
  return inner ? TitleOf(*inner) : label.Find<Text>("title");
}

}  // namespace

const std::string& Label::Title() const {
  const Text* text = TitleOf(*this);
  return text ? text->GetText() : title;
}

void Label::SetTitle(std::string_view text) {
  title = text;
  if (Text* shownTitle = TitleOf(*this)) shownTitle->SetText(text);
}

void Label::SetTitleId(std::string_view id) {
  if (Text* shownTitle = TitleOf(*this)) shownTitle->SetTextId(id);
}

const std::string& Label::Icon() const {
  const Loader* loader = Find<Loader>("icon");
  return loader ? loader->Url() : icon;
}

void Label::SetIcon(std::string_view url) {
  icon = url;
  if (Loader* loader = Find<Loader>("icon")) loader->SetUrl(url);
}

}  // namespace ui
