#pragma once

#include "engine/scene/SceneObject.h"

class Camera;
class ScriptedPlayer;

// Holds the pictures after a win to what it was about. It knows whose death or arrival, or which prop, was the last
// that the running mission asked for.
class LastPicture : public Tracked {
 public:
  LastPicture();

  // From the win until its result is due. Throws when he is out of the picture as the slow motion ends, or when a
  // player wouldn't know him in the last one.
  void Check(ScriptedPlayer& player, bool withPictures) const;

 private:
  void NoteIfAskedFor(SceneObject& doer);
  void Note(SceneObject& doer);
  void Look(ScriptedPlayer& player, std::string_view moment, bool withPictures) const;

  Ref<SceneObject> subject;
  Vec3 placeOfDeed;
  bool isBuried = false;  // under what fell on him
};
