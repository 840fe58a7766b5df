#pragma once

#include <memory>

#include "engine/base/Enum.h"
#include "engine/scene/SceneObject.h"

class Animator;
class Material;
class Renderer;
class Texture;

// What the tablet's display shows: the start of a connection, or the last picture of one.
NAMED_ENUM(PadPicType, START_MONITOR, START_UAV, START_CAR, START_GATLING, END_MONITOR, END_UAV, END_CAR, END_GATLING);

// The display of the tablet in the player's hands, "Prefabs/Player/Pad". It hangs on the model's screen: that takes the
// picture, and the effects lie on top of it.
class Pad : public Component {
 public:
  using PicType = PadPicType;

  Ref<SceneObject> effectConnecting;  // for the surveillance cameras
  Ref<SceneObject> effectUavBG;       // for a drone: the menu,
  Ref<SceneObject> effectUavContent;  // and the card that the finger pulls out of it
  Ref<Renderer> effectUavIcon;
  Ref<Animator> animLauncher;
  std::shared_ptr<Texture> textureUavBG;
  std::shared_ptr<Texture> textureUav;
  std::shared_ptr<Texture> textureCar;
  std::shared_ptr<Texture> textureGatling;

  void Init(Renderer& screen, PicType kind);
  // `texture` is the picture of an END_ kind.
  void UpdatePic(PicType kind, std::shared_ptr<Texture> texture = {});
  void DragPadMenuCallback();

 private:
  std::shared_ptr<Texture> GetPadIconTexture() const;

  PicType m_PicType = PicType::START_MONITOR;
  std::shared_ptr<Material> matPic;

  DESCRIBE(Pad, (Component), effectConnecting, effectUavBG, effectUavContent, effectUavIcon, animLauncher, textureUavBG,
           textureUav, textureCar, textureGatling)
};
