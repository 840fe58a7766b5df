/*
 * Sets up what the tablet shows. Init() gives the screen a material of its own and must come
 * before UpdatePic(), which fills it. DragPadMenuCallback() then brings in the launch card.
 */
#include "game/player/pad/Pad.h"

#include <utility>

#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"

namespace {

constexpr float kCardDelay = 0.2f;

// Relies on the END_ kinds standing behind all START_ kinds in the enum.
bool IsEnd(PadPicType kind) { return kind >= PadPicType::END_MONITOR; }

// How far the display is lit by its surroundings, and not by itself.
float GetPicDiffuse(PadPicType kind) {
  if (IsEnd(kind)) return 0.75f;
  return kind == PadPicType::START_MONITOR ? 1 : 0;
}

}  // namespace

void Pad::Init(Renderer& screen, PicType kind) {
  m_PicType = kind;
  matPic = std::make_shared<Material>("Screen");
  screen.SetMaterial(matPic);
  UpdatePic(kind);
}

void Pad::UpdatePic(PicType kind, std::shared_ptr<Texture> texture) {
  const bool connects = kind == PicType::START_MONITOR;
  const bool launches = !connects && !IsEnd(kind);
  effectConnecting->SetActive(connects);
  effectUavBG->SetActive(launches);
  effectUavContent->SetActive(false);
  matPic->SetColor("_Color", connects ? Color::Black : Color::White);
  // A launch shows the menu whatever is passed in. A connection is tinted black, and an END_ kind
  // shows `texture`.
  matPic->SetTexture("_MainTex", launches ? textureUavBG : std::move(texture));
  matPic->SetFloat("_Diffuse", GetPicDiffuse(kind));
}

void Pad::DragPadMenuCallback() {
  animLauncher->SetInteger("state", 1);
  After(Wait::Seconds(kCardDelay), [this] {
    effectUavIcon->OwnMaterial().SetTexture("_MainTex", GetPadIconTexture());
    effectUavContent->SetActive(true);
  });
}

std::shared_ptr<Texture> Pad::GetPadIconTexture() const {
  // Goes by the kind given to Init(), which UpdatePic() doesn't change.
  switch (m_PicType) {
    case PicType::START_UAV: return textureUav;
    case PicType::START_CAR: return textureCar;
    case PicType::START_GATLING: return textureGatling;
    default: return nullptr;
  }
}
