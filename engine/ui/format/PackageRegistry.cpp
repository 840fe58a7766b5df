/*
 * Finds, reads and caches blueprints and builds components from them. A url is turned into a
 * PACKAGE/NAME path and the path into a file, whose tree has its skins laid on before it enters
 * the cache. That step asks here for further skins, so reading is recursive; two sets of names in
 * progress break the circles that reading and building can run into. The address table and the
 * sources of skins are loaded once, at first use.
 */
#include "engine/ui/format/PackageRegistry.h"

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"
#include "engine/ui/format/Builder.h"
#include "engine/ui/format/Skins.h"
#include "engine/ui/stage/Stage.h"

namespace ui {
namespace {

constexpr std::string_view kFolder = "windows/";
constexpr std::string_view kSkinsFolder = "windows/skins/";
constexpr std::string_view kEnding = ".xml";
constexpr std::string_view kScheme = "ui://";
constexpr const char* kAddressesFile = "windows/addresses.tsv";

// "ui/bag" gives "bag". Without a slash rfind gives npos, and npos + 1 wraps to 0, which takes the
// whole text.
std::string PackageOf(std::string_view path) { return std::string(path.substr(path.rfind('/') + 1)); }

std::string FileOf(std::string_view component) { return Format("{0}{1}{2}", kFolder, component, kEnding); }

}  // namespace

void PackageRegistry::Add(std::string_view path, Load load) {
  added.insert(PackageOf(path));
  if (load == Load::All) ReloadAssets(path);
}

bool PackageRegistry::Has(std::string_view path) const { return added.contains(PackageOf(path)); }

void PackageRegistry::Remove(std::string_view path) {
  added.erase(PackageOf(path));
  UnloadAssets(path);
}

void PackageRegistry::UnloadAssets(std::string_view path) {
  // The slash keeps "bag" from also matching "bag2/Main". Shared skins have no slash in their key,
  // so they survive.
  const std::string prefix = PackageOf(path) + "/";
  std::erase_if(blueprints, [&](const auto& entry) { return entry.first.starts_with(prefix); });
}

void PackageRegistry::ReloadAssets(std::string_view path) {
  const std::string prefix = PackageOf(path) + "/";
  // What is still in the cache is returned as it is, so a file is read again only after
  // UnloadAssets.
  for (const std::string& component : AllComponents()) {
    if (component.starts_with(prefix)) Component(component);
  }
}

Panel& PackageRegistry::Create(std::string_view package, std::string_view component) {
  return Create(Format("{0}{1}/{2}", kScheme, PackageOf(package), component));
}

Panel& PackageRegistry::Create(std::string_view url) {
  const std::string path = ComponentOf(url);
  const std::shared_ptr<const Blueprint> blueprint = Component(path);
  if (!blueprint) return StandIn<Panel>(Ui().Root(), url);
  if (!beingBuilt.insert(path).second) {
    blueprint->source.Report("this component shows itself");
    return StandIn<Panel>(Ui().Root(), url);
  }
  Panel& made = Build(blueprint, nullptr, path.substr(path.find('/') + 1));
  beingBuilt.erase(path);
  return made;
}

bool PackageRegistry::IsComponent(std::string_view url) {
  const std::string path = ComponentOf(url);
  // Nothing is read here, so a file with broken XML counts as a component too.
  return !path.empty() && (blueprints.contains(path) || Files().Exists(FileOf(path)));
}

std::shared_ptr<const Blueprint> PackageRegistry::FindBlueprint(std::string_view url) {
  std::shared_ptr<const Blueprint> blueprint = Component(ComponentOf(url));
  if (!blueprint) Log::ErrorOnce("There is no component \"{0}\"", url);
  return blueprint;
}

PackageRegistry::Factory PackageRegistry::FindClass(std::string_view className) const {
  const auto found = classes.find(className);
  return found == classes.end() ? nullptr : found->second;
}

std::vector<std::string> PackageRegistry::AllComponents() const {
  std::vector<std::string> components;
  for (const std::string& file : Files().List(kFolder, kEnding)) {
    if (file.starts_with(kSkinsFolder)) continue;
    // "windows/bag/Main.xml" has 20 characters; without the 8 of the folder and the 4 of the
    // ending, "bag/Main" is left.
    components.push_back(file.substr(kFolder.size(), file.size() - kFolder.size() - kEnding.size()));
  }
  return components;
}

const PackageRegistry::AddressBook& PackageRegistry::Addresses() {
  if (addresses) return *addresses;
  // Set before reading, so an absent file leaves an empty table and isn't asked for again.
  addresses.emplace();
  const std::string text = Files().Read(kAddressesFile).value_or("");
  int number = 0;
  for (const std::string_view line : Lines(text)) {
    ++number;
    const std::vector<std::string_view> cells = Words(line);
    if (cells.empty() || line.starts_with('#')) continue;
    if (cells.size() != 2 || !cells[0].starts_with(kScheme) || !Files().Exists(FileOf(cells[1]))) {
      Log::Error("content/{0}:{1}: a line has an address and the PACKAGE/NAME of a file", kAddressesFile, number);
    } else if (!addresses->emplace(cells[0], cells[1]).second) {
      Log::Error("content/{0}:{1}: this address is given twice", kAddressesFile, number);
    }
  }
  return *addresses;
}

// A fixed address wins over reading the url as a path. Text without the scheme, or without a slash
// after it, gives an empty path, which Component answers with null.
std::string PackageRegistry::ComponentOf(std::string_view url) {
  if (!url.starts_with(kScheme)) return {};
  if (const auto fixed = Addresses().find(url); fixed != Addresses().end()) return fixed->second;
  url.remove_prefix(kScheme.size());
  return Contains(url, "/") ? std::string(url) : std::string();
}

// A file that can't be read isn't remembered, so the next call tries again.
std::shared_ptr<const Blueprint> PackageRegistry::Component(const std::string& path) {
  if (const auto known = blueprints.find(path); known != blueprints.end()) return known->second;
  if (path.empty()) return nullptr;
  std::optional<Blueprint> source = Blueprint::Read(FileOf(path));
  return source ? Expanded(path, std::move(*source), path.substr(0, path.find('/'))) : nullptr;
}

std::shared_ptr<const Blueprint> PackageRegistry::Expanded(const std::string& key, Blueprint source,
                                                           std::string_view package) {
  // Laying on skins can lead back to the same key, as when skin A uses B and B uses A. The inner
  // call then gives null and the outer one goes on without that skin.
  if (!beingRead.insert(key).second) {
    source.source.Report("\"{0}\" is made of itself", key);
    return nullptr;
  }
  auto blueprint = std::make_shared<const Blueprint>(ApplySkins(std::move(source), *this, package));
  beingRead.erase(key);
  return blueprints[key] = blueprint;
}

// Cached keys without a slash belong to shared skins, so a shared one hides a file of the package
// with the same name.
std::shared_ptr<const Blueprint> PackageRegistry::FindSkin(std::string_view name, std::string_view package) {
  if (Contains(name, "/")) return Component(std::string(name));
  if (const auto known = blueprints.find(name); known != blueprints.end()) return known->second;
  const auto shared = SkinSources().find(name);
  // The source is copied, since expanding changes the tree. It gets no package, so a shared skin
  // reaches a package's files only by their full path.
  if (shared != SkinSources().end()) return Expanded(shared->first, *shared->second, {});
  return package.empty() ? nullptr : Component(Format("{0}/{1}", package, name));
}

std::vector<std::string> PackageRegistry::AllSkins() {
  std::vector<std::string> names;
  for (const auto& [name, source] : SkinSources()) names.push_back(name);
  return names;
}

// Keeps the skins unexpanded until FindSkin asks for them, so they may use one another whatever
// the order of the files.
const PackageRegistry::Blueprints& PackageRegistry::SkinSources() {
  if (skinSources) return *skinSources;
  skinSources.emplace();
  for (const std::string& path : Files().List(kSkinsFolder, kEnding)) {
    std::optional<Blueprint> file = Blueprint::Read(path);
    if (!file) continue;
    if (file->tag != "skins") file->source.Report("the root of a file of skins is <skins>");
    for (const Blueprint& skin : file->children) {
      const std::string_view name = skin.ValueOf("name");
      if (Contains(name, "/")) {
        skin.source.Report("\"{0}\" would name a component: a skin's name has no slash", name);
      } else if (name.empty() || !skinSources->emplace(name, std::make_shared<Blueprint>(skin)).second) {
        // Of two skins with the same name the first stays.
        skin.source.Report("a skin needs a name of its own");
      }
    }
  }
  return *skinSources;
}

}  // namespace ui
