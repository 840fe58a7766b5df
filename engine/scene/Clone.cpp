/*
 * Copies an object tree in two passes. The first builds the objects with blank components and
 * notes which copy stands for which original; the second fills the components' described fields,
 * choosing for each field by the kind of its type. Clone does this outside the world, so that
 * hooks wait until Objects().Insert takes the finished tree in. Components of unregistered classes
 * are logged and left out.
 */
#include "engine/scene/Clone.h"

#include <stdexcept>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/World.h"

namespace {

// First the whole tree with blank components, then their fields: by then every reference has something to point at.
class TreeCopier {
 public:
  TreeCopier(const SceneObject& original, SceneObject& target) {
    CopyStructure(original, target);
    for (const auto& [type, from, to] : components) CopyRecord(*type, from, to);
  }

  // Null for what is not in the tree.
  Tracked* CopyOf(const Tracked* original) const {
    const auto found = copies.find(original);
    return found == copies.end() ? nullptr : found->second;
  }

 private:
  struct Pair {
    const RecordType* type;
    const void* from;
    void* to;
  };

  void CopyStructure(const SceneObject& from, SceneObject& to) {
    copies[&from] = &to;
    to.name = from.name;
    to.tag = from.tag;
    to.layer = from.layer;
    // Wakes nothing while the target is outside an active tree. The components added below are
    // still blank, and their hooks must not run before the second pass.
    to.SetActive(from.IsActive());
    to.SetLocalPose(from.LocalPosition(), from.LocalRotation());
    to.SetLocalScale(from.LocalScale());
    for (const Component& component : from.Components()) {
      if (const ClassRegistry::Entry* const entry = FindClass(typeid(component))) {
        Component& copy = entry->addTo(to);
        copies[&component] = &copy;
        // The cast to void gives the start of the whole object, which need not be where its
        // Component part begins. The record type describes the whole class, so its fields are
        // found from there.
        components.push_back({entry->type, dynamic_cast<const void*>(&component), dynamic_cast<void*>(&copy)});
      }
    }
    for (const SceneObject& child : from.Children()) CopyStructure(child, to.AddChild({}));
  }

  static const ClassRegistry::Entry* FindClass(const std::type_info& id) {
    const ClassRegistry::Entry* const entry = Classes().Find(id);
    if (!entry) Log::ErrorOnce("{0} can't be cloned: it is not registered", ClassName(id));
    return entry;
  }

  void Copy(const Type& type, const void* from, void* to) const {
    switch (type.kind) {
      case Type::Kind::Plain: return type.As<PlainType>().Assign(from, to);
      case Type::Kind::Asset: return type.As<AssetType>().Assign(from, to);
      case Type::Kind::Optional: return CopyOptional(type.As<OptionalType>(), from, to);
      case Type::Kind::List: return CopyList(type.As<ListType>(), from, to);
      case Type::Kind::Map: return CopyMap(type.As<MapType>(), from, to);
      case Type::Kind::Record: return CopyRecord(type.As<RecordType>(), from, to);
      case Type::Kind::Shared: return CopyShared(type.As<SharedType>(), from, to);
      case Type::Kind::Reference: return CopyReference(type.As<ReferenceType>(), from, to);
    }
  }

  void CopyOptional(const OptionalType& type, const void* from, void* to) const {
    type.Reset(to);
    if (const void* const value = type.Get(from)) Copy(type.Element(), value, type.Emplace(to));
  }

  void CopyList(const ListType& type, const void* from, void* to) const {
    const std::size_t count = type.Count(from);
    // Sized first, so that each element of the copy exists before At is asked for it.
    type.Reset(to, count);
    for (std::size_t i = 0; i < count; ++i) Copy(type.Element(), type.At(from, i), type.At(to, i));
  }

  void CopyMap(const MapType& type, const void* from, void* to) const {
    type.Clear(to);
    for (std::size_t i = 0; i < type.Count(from); ++i) {
      if (void* const value = type.Add(to, type.KeyAt(from, i))) Copy(type.Element(), type.ValueAt(from, i), value);
    }
  }

  void CopyRecord(const RecordType& type, const void* from, void* to) const {
    for (const RecordType::Field& field : type.fields) Copy(field.type(), field.In(from), field.In(to));
  }

  void CopyShared(const SharedType& type, const void* from, void* to) const {
    type.Reset(to);
    const SharedType::Target original = type.Get(from);
    if (!original.record) return;
    const RecordType* actual = &type.Element();
    // The record may be of another class than the declared one, and copying it as the declared
    // type would lose its own fields. Only such a record needs registration; without it the copy's
    // field stays empty.
    if (*original.id != actual->id) {
      const ClassRegistry::Entry* const entry = FindClass(*original.id);
      if (!entry) return;
      actual = entry->type;
    }
    // Made anew for each field: two fields that share one record in the original get one each.
    if (void* const record = type.Emplace(to, *actual)) CopyRecord(*actual, original.record, record);
  }

  void CopyReference(const ReferenceType& type, const void* from, void* to) const {
    Tracked* const target = type.Get(from);
    // Null and targets outside the tree aren't in the map, so the copy points where the original
    // does. The same goes for a component of the tree that was left out as unregistered.
    Tracked* const copy = CopyOf(target);
    type.Point(to, copy ? copy : target);
  }

  std::unordered_map<const Tracked*, Tracked*> copies;
  std::vector<Pair> components;
};

}  // namespace

SceneObject& Clone(const SceneObject& original, SceneObject* parent) {
  return Objects().Insert(CopyTree(original), parent);
}

SceneObject& Clone(const SceneObject& original, SceneObject* parent, Vec3 position, Quat rotation) {
  std::unique_ptr<SceneObject> copy = CopyTree(original);
  copy->SetLocalPose(position, rotation);
  return Objects().Insert(std::move(copy), parent);
}

std::unique_ptr<SceneObject> CopyTree(const SceneObject& original) {
  auto copy = std::make_unique<SceneObject>();
  CopyTreeInto(original, *copy);
  return copy;
}

void CopyTreeInto(const SceneObject& original, SceneObject& target) { TreeCopier(original, target); }

Component& CloneObjectOf(const Component& original, SceneObject* parent) {
  auto tree = std::make_unique<SceneObject>();
  // The copier is gone after this line, but the copy belongs to the tree, and handing the tree to
  // the world doesn't change the component's address.
  Tracked* const copy = TreeCopier(original.Object(), *tree).CopyOf(&original);
  // Thrown before Insert, so the world hasn't been touched.
  if (!copy) throw std::logic_error("a component that is not registered was cloned");
  Objects().Insert(std::move(tree), parent);
  return static_cast<Component&>(*copy);
}
