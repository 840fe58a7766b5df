#pragma once

#include <string_view>

#include "engine/scene/SceneObject.h"

class NpcController;
struct NpcEquipEntity;

// A piece that a person wears: a hat, a rucksack, a vest. Its child "root" holds all that is seen.
class NpcEquip : public Component {
 public:
  // The `container` of hats, glasses and rucksacks.
  static constexpr int kOnHead = 0, kOnFace = 1, kOnChest = 2, kOnBack = 3;

  void OnCreate() override;

  virtual void Init(NpcController& npc, const NpcEquipEntity& row, std::string_view param);
  // Lets it fall, and says whether it has left its wearer.
  virtual bool Unload();

  // A costume to stand in, as a target dummy, which he can't fall out of: it bursts instead.
  bool EnclosesHim() const;
  // As bandages round his head.
  bool CoversHisFace() const;

  const NpcEquipEntity& Entity() const { return *entity; }
  void SetVisable(bool visible);
  bool IsLostBy(const NpcController& person) const;

 protected:
  Ref<NpcController> npcCtrl;

 private:
  void Fasten(bool worn) const;
  bool IsSeenThrough() const;
  bool IsPinnedOn() const;

  const NpcEquipEntity* entity = nullptr;
  Ref<SceneObject> root;
};

bool IsHat(std::string_view equipId);

// Whether his level gives him a hat.
bool WearsHat(const NpcController& person);
