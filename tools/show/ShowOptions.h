#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Math.h"

// From where a thing is looked at, in degrees: yaw 0 is its front and 90 its right, pitch 90 is from above.
struct Side {
  float yaw = 0;
  float pitch = 0;
};

struct ShowOptions {
  static const std::string_view kUsage;

  // None, with the reason in the log, when they make no sense.
  static std::optional<ShowOptions> Parse(std::span<const std::string_view> arguments);

  std::vector<std::string> subjects;
  std::string output = "show.png";
  int width = 0;  // 0: as suits the subjects
  int height = 0;
  int columns = 0;  // 0: a row for each subject

  std::vector<Side> sides;     // empty: as suits the subject
  std::vector<float> moments;  // empty: as suits the subject
  float zoom = 1;
  float fieldOfView = 30;
  std::optional<Vec3> from;
  std::optional<Vec3> towards;
  std::string scene;
  std::vector<std::string> followed;  // objects of a mission
  std::optional<float> metres;        // that the view of one is high
  Vec2 shift{0, 1};                   // from its foot to the middle of that view: right and up, in metres
  std::optional<std::pair<std::string, float>> missed;  // an object of a mission, and when
  bool survey = false;
  std::string sky;
  bool floor = false;
  bool portrait = false;

  std::string clip;
  std::string controller;
  std::vector<std::pair<std::string, float>> parameters;

  std::string language = "English";
  std::vector<std::pair<std::string, std::string>> pages;     // of controllers, by their paths
  std::vector<std::pair<std::string, std::string>> contents;  // of texts, pictures and lists, by their paths
  std::string transition;
};
