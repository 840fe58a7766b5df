#pragma once

#include <utility>
#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/npc/actions/AnimElement.h"
#include "game/player/cameras/Framing.h"

class NpcController;

namespace Keepsake {
struct View;
}

// On whom a mission gives the last word: in the last picture he stands behind the dead, and cheers, takes a photograph
// or sweeps up. One doesn't see him come, as such a picture begins with a cut. He throws a `signal:lastWord` there, for
// whatever bursts or rains down about him.
//
// A thing can have it, too, like a sign, with its front to the lens. The level may leave it inactive until then.
class LastWord : public Component {
 public:
  AnimElement animElement;  // whatever he did before is over

  bool IsThing() const;
  // Whether there is anybody who could come.
  static bool IsAwaited();
  // Who finds no place where one sees all of him stays where he is, unless another hides him there by half. Who is to
  // sit does so on his own seat, if that is in the picture.
  static bool Give(const NpcController& dead, const Keepsake::View& view);
  // Of all who have come, where they are.
  static std::vector<Framing::Ball> Places();

  void OnFrame() override;

  bool NeedsSeat() const;

 private:
  // Where nobody else has come before.
  bool Come(const NpcController& dead, const Keepsake::View& view, std::vector<Framing::Ball>& taken);
  void Begin();
  void Show();

  bool hasBegun = false;
  AnimPlayback playback;

  DESCRIBE(LastWord, (Component), animElement)
};

// As long as it lives, nobody who is to have the last word is in the way of another, of the dead or of the camera. It
// must not last until the next frame.
class GuestsAside {
 public:
  GuestsAside();
  ~GuestsAside();
  GuestsAside(const GuestsAside&) = delete;
  GuestsAside& operator=(const GuestsAside&) = delete;

  // Where he is now.
  void LetStay(const LastWord& guest);

 private:
  std::vector<std::pair<LastWord*, Vec3>> places;
};
