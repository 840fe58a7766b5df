#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"
#include "game/mission/photo/PhotoFailType.h"

// A subject: an object, in the moment to which its `Photo` gives that id.
struct PhotoElement {
  Ref<SceneObject> obj;
  int id = 0;

  bool operator==(const PhotoElement&) const = default;

  DESCRIBE(PhotoElement, (), obj, id)
};

// A photo mission is won with pictures of so many of these subjects.
struct PhotoPassElement {
  int targetPhotoNum = 1;
  std::vector<PhotoElement> photoElementList;

  DESCRIBE(PhotoPassElement, (), targetPhotoNum, photoElementList)
};

// It is lost by any one of its fail elements.
struct PhotoFailElement {
  PhotoFailType type = PhotoFailType::关卡超时;
  std::vector<Ref<SceneObject>> Targets;  // for the kinds that are about certain people

  DESCRIBE(PhotoFailElement, (), type, Targets)
};
