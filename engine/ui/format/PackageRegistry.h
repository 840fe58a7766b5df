#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/ui/objects/Panel.h"

namespace ui {

struct Blueprint;

// The components of content/windows, by package. A file is read when it is first needed and kept until its package is
// removed. What has been made of it, pictures included, doesn't depend on the package and stays as it is.
class PackageRegistry {
 public:
  using Factory = std::unique_ptr<Object> (*)();
  using AddressBook = std::map<std::string, std::string, std::less<>>;
  enum class Load { OnDemand, All };

  // `path` is a package's name, with or without folders before it. Adding one again changes nothing.
  void Add(std::string_view path, Load load = Load::OnDemand);
  bool Has(std::string_view path) const;
  void Remove(std::string_view path);
  void UnloadAssets(std::string_view path);  // it stays added
  void ReloadAssets(std::string_view path);

  // A new object, named like its component, on no parent yet. Its package need not have been added.
  // An absent one if there is no such component.
  Panel& Create(std::string_view package, std::string_view component);
  // "ui://PACKAGE/NAME", or an address of addresses.tsv.
  Panel& Create(std::string_view url);
  bool IsComponent(std::string_view url);
  std::shared_ptr<const Blueprint> FindBlueprint(std::string_view url);  // logs what it doesn't find

  // Elements with class="NAME" become objects of T, which must derive from their element's class.
  template <class T>
  void Bind(std::string className) {
    classes[std::move(className)] = []() -> std::unique_ptr<Object> { return std::make_unique<T>(); };
  }
  Factory FindClass(std::string_view className) const;

  std::vector<std::string> AllComponents() const;  // each as "PACKAGE/NAME"
  const AddressBook& Addresses();                  // the fixed ones, with their components
  // A shared element or transition, a file of `package`, or "PACKAGE/NAME". Null if there is none.
  std::shared_ptr<const Blueprint> FindSkin(std::string_view name, std::string_view package);
  std::vector<std::string> AllSkins();

 private:
  using Blueprints = std::map<std::string, std::shared_ptr<const Blueprint>, std::less<>>;

  std::string ComponentOf(std::string_view url);
  std::shared_ptr<const Blueprint> Component(const std::string& path);
  std::shared_ptr<const Blueprint> Expanded(const std::string& key, Blueprint source, std::string_view package);
  const Blueprints& SkinSources();

  std::set<std::string, std::less<>> added;
  std::map<std::string, Factory, std::less<>> classes;
  std::optional<AddressBook> addresses;
  std::optional<Blueprints> skinSources;
  Blueprints blueprints;             // skins by name, components by "PACKAGE/NAME"
  std::set<std::string> beingRead;   // to catch a skin that contains itself
  std::set<std::string> beingBuilt;  // and a component that loads itself
};

}  // namespace ui
