/*
 * Builds a window straight from its package and dresses it from the options. The subject's name is
 * first matched to a file, whose path names the component to create; then come the texts, the
 * controller pages and at last a transition. The language is set before the window exists, so that
 * it and the translated texts are made in that language. The first step that fails ends the work
 * with null.
 */
#include "tools/show/WindowStudio.h"

#include "engine/base/Device.h"
#include "engine/storage/FileStore.h"
#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/OnLanageChange.h"

namespace {

// The first match counts: "windows/Common/TipWindow.xml" gives "Common/TipWindow". An empty result
// means that no file matches, which IsWindow takes for no.
std::string ComponentOf(const std::string& subject) {
  constexpr std::string_view kFolder = "windows/";
  constexpr std::string_view kEnding = ".xml";
  const std::vector<std::string> files = Files().List(kFolder, Format("/{0}{1}", subject, kEnding));
  return files.empty() ? "" : files[0].substr(kFolder.size(), files[0].size() - kFolder.size() - kEnding.size());
}

bool SetLanguage(const std::string& language) {
  // The name is checked before anything changes, so a wrong one leaves the language as it was.
  if (!EnumFromName<SystemLanguage>(language)) {
    Log::Error("There is no language '{0}'", language);
    return false;
  }
  GameManager::Instance().SetLanguage(language);
  EngineNotifications::RaiseOnLanageChange();
  return true;
}

// "state" is the window's own controller, "btn_buy/state" that of a child.
bool TurnPage(ui::Panel& window, std::string_view path, const std::string& page) {
  const size_t slash = path.rfind('/');
  ui::Panel& owner = slash == std::string_view::npos ? window : window.Child(path.substr(0, slash));
  // Without a slash npos + 1 wraps to 0, and the whole path is the controller's name.
  // "btn_buy/state" has its slash at 7, so "state" is looked up in the child "btn_buy".
  ui::Controller& controller = owner.GetController(path.substr(slash + 1));
  const int number = controller.FindPage(page);
  if (number < 0) {
    Log::Error("{0} has no page '{1}'", path, page);
    return false;
  }
  controller.SetPage(number);
  return true;
}

// What the window's class would do.
bool FillIn(ui::Panel& window, const std::string& path, const std::string& value) {
  ui::Object* const object = window.Find(path);
  // A leading '@' makes the rest a key for translation. Just texts and labels use the result; a
  // loader takes the raw value as its URL, a list as its number of items.
  const std::string text = value.starts_with('@') ? Ui().Translate(value.substr(1)) : value;
  if (auto* const field = dynamic_cast<ui::Text*>(object)) {
    field->SetText(text);
  } else if (auto* const loader = dynamic_cast<ui::Loader*>(object)) {
    loader->SetUrl(value);
  } else if (auto* const list = dynamic_cast<ui::List*>(object)) {
    list->SetCount(ParseInt(value));
  } else if (auto* const label = dynamic_cast<ui::Label*>(object)) {
    label->SetTitle(text);
  } else {
    Log::Error("{0} has no text, label, picture or list '{1}'", window.name, path);
    return false;
  }
  return true;
}

}  // namespace

bool IsWindow(const std::string& subject) { return !ComponentOf(subject).empty(); }

ui::Panel* StageWindow(const std::string& subject, const ShowOptions& options) {
  if (!SetLanguage(options.language)) return nullptr;
  ui::Panel& window = Ui().Packages().Create("ui://" + ComponentOf(subject));
  Ui().Root().AddChild(window);
  for (const auto& [path, value] : options.contents) {
    if (!FillIn(window, path, value)) return nullptr;
  }
  for (const auto& [path, page] : options.pages) {
    if (!TurnPage(window, path, page)) return nullptr;
  }
  // With no transition named, the window stays as the pages left it.
  if (options.transition.empty()) return &window;
  ui::Transition& transition = window.GetTransition(options.transition);
  transition.Play();
  return transition ? &window : nullptr;
}
