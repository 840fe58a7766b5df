/*
 * Reads the command line of the picture tool into ShowOptions. Parse sorts the arguments into
 * subjects, bare switches and options with a value, and passes the latter to ReadOption, which
 * picks the reader and the range check by the option's name. Lists are split at commas and each
 * item goes to the ReadItem overload for its type. A single value that doesn't fit makes the whole
 * result empty, so callers never see options that were read halfway.
 */
#include "tools/show/ShowOptions.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"

const std::string_view ShowOptions::kUsage = R"(Draws content into a picture, without a display.

  show SUBJECT... [OPTION]...
  show - < ORDERS     many pictures, each ordered by a line of subjects and options with tabs between them: the game
                      starts only once

A subject is a template, a model or effect of content/resources.tsv, a model's file, a scene, a mission, a
cut-scene's id, or a window:
  show Prefabs/NpcModel/abel --clip 201 --at 0,0.2,0.4 --side left --floor
  show art/weapons/moor.glb --controller animators/Gun --set state=5 --at 0.5,1.5
  show particles/Scene/blast_drum --at 0.05,0.3,1 --sky Night
  show street --from "0 30 -60" --towards "0 0 0"
  show CJ_02_Sunny --from "60 30 -20" --towards "0 0 0" --size 1280x720 --survey
  show Main_01_05 --at 2,10,20 --on Fenwick,Cook --fov 8
  show Main_01_05 --on Fenwick --side -30:5 --metres 3
  show 1008 --scene CJ_01_Night --at 1,3,5,7,9,11 --size 640x360 --columns 3
  show VisionLowWindow --language ChineseSimplified --page state=forced --size 1024x768

  --out FILE         the picture (show.png)
  --size WxH         of each view in it (640x480; windows 1280x720)
  --columns N        views in a row (one row for each subject)
  --at SECONDS,...   the moments to show (0; windows 1)
  --side SIDE,...    front, back, left, right, top, or YAW:PITCH
  --zoom FACTOR      nearer than the distance at which all of it fits
  --from "X Y Z"     where the camera stands; a scene is otherwise seen by its own cameras
  --towards "X Y Z"  what the camera looks at
  --fov DEGREES      its vertical field of view (30)
  --on NAME,...      a view of each of these objects of a mission, which runs as if the player did nothing
  --metres NUMBER    how much of the world such a view is high, in place of --fov. With --side it isn't taken from
                     the player's nest, but from as near as --fov asks for, and lit as a photographer would
  --shift "X Y"      where its middle lies, in metres to the right of the object's foot and above it ("0 1")
  --miss NAME=SECOND a bullet that strikes the ground beside that object then
  --survey           writes on a scene's or mission's picture where in the world its points lie: X Y Z
  --scene NAME       where a cut-scene plays that has no scene of its own
  --sky NAME         Sunny, Dusk, Night: sky and light of content/art/city
  --floor            a floor at height 0
  --portrait         people have the light and the look of the leads in the menus; with --clip and --set RoleID=1
                     also that lead's face
  --clip NAME        one of the model's own clips, or of the people's
  --controller PATH  animators/Person
  --set NAME=NUMBER,...  parameters of the animator

A window is shown as its file describes it, without its class:
  --language NAME    English, ChineseSimplified, Japanese ...
  --page PATH=PAGE,...   pages of its controllers: mode=1,btn_buy/state=sold
  --fill PATH=VALUE,...  texts, titles, pictures, numbers of rows: title=@tip009_title,icon=icons/gps,list=5
  --play NAME        one of its transitions
)";

namespace {

// The limit for width and height of a single view, in pixels, not for the picture put together
// from them.
constexpr int kLargestView = 8192;
// Each name stands for yaw and pitch in degrees. The four level sides look down by 5 degrees, and
// the top stays one degree short of straight down.
constexpr std::pair<std::string_view, Side> kNamedSides[] = {
    {"front", {0, 5}}, {"right", {90, 5}}, {"back", {180, 5}}, {"left", {270, 5}}, {"top", {180, 89}}};

// The text must split into exactly two parts that both fit their types: "640x480" with 'x' gives
// 640 and 480, while "640" alone fails. The first target may already be changed when the second
// part fails, which is harmless as Parse then drops the options.
template <class First, class Second>
bool ReadPair(std::string_view text, char separator, First& first, Second& second) {
  const std::vector<std::string_view> halves = SplitViews(text, separator);
  return halves.size() == 2 && FromText(halves[0], first) && FromText(halves[1], second);
}

// Moments count from the start of the show, so negative ones are refused.
bool ReadItem(std::string_view text, float& moment) { return FromText(text, moment) && moment >= 0; }

bool ReadItem(std::string_view text, std::string& name) { return FromText(text, name); }

// Serves NAME=NUMBER as well as PATH=TEXT; the type of the pair's second half decides which.
// "state=5" becomes the pair of "state" and 5.
template <class Value>
bool ReadItem(std::string_view text, std::pair<std::string, Value>& parameter) {
  return ReadPair(text, '=', parameter.first, parameter.second);
}

// Names are tried first, then YAW:PITCH in degrees, so "left" gives 270 and 5, and "-30:5" gives
// -30 and 5.
bool ReadItem(std::string_view text, Side& side) {
  for (const auto& [name, named] : kNamedSides) {
    if (name != text) continue;
    side = named;
    return true;
  }
  return ReadPair(text, ':', side.yaw, side.pitch);
}

// The list is cleared first, so an option given twice replaces its earlier values instead of
// adding to them. Reading stops at the first item that doesn't fit. The ReadItem overloads have to
// stand above this template, since those for plain and standard types would not be found if they
// were declared later.
template <class Item>
bool ReadList(std::string_view text, std::vector<Item>& list) {
  list.clear();
  return std::ranges::all_of(SplitViews(text, ','), [&](auto item) { return ReadItem(item, list.emplace_back()); });
}

// False means either an unknown name or an unfit value; Parse has one message for both.
bool ReadOption(std::string_view name, std::string_view value, ShowOptions& options) {
  if (name == "--out") return FromText(value, options.output);
  // Both sides must lie from 1 to 8192. The smaller one is held against the lower bound and the
  // larger one against the upper, so two comparisons cover both.
  if (name == "--size") {
    return ReadPair(value, 'x', options.width, options.height) && std::min(options.width, options.height) > 0 &&
           std::max(options.width, options.height) <= kLargestView;
  }
  if (name == "--columns") return FromText(value, options.columns) && options.columns > 0;
  // Moments must not go back, because the studio only ever runs the game forwards between them.
  // Equal ones pass: "0,0.2,0.2" is fine, "1,0.5" is refused.
  if (name == "--at") return ReadList(value, options.moments) && std::ranges::is_sorted(options.moments);
  if (name == "--side") return ReadList(value, options.sides);
  if (name == "--zoom") return FromText(value, options.zoom) && options.zoom > 0;
  // emplace() makes a value for the reader to write into, so the optional is filled even if
  // reading fails. That goes unnoticed only because a failure discards all options.
  if (name == "--from") return FromText(value, options.from.emplace());
  if (name == "--towards") return FromText(value, options.towards.emplace());
  if (name == "--fov") return FromText(value, options.fieldOfView) && options.fieldOfView > 0;
  if (name == "--on") return ReadList(value, options.followed);
  if (name == "--metres") return FromText(value, options.metres.emplace()) && options.metres > 0;
  if (name == "--shift") return FromText(value, options.shift);
  if (name == "--miss") return ReadItem(value, options.missed.emplace());
  if (name == "--scene") return FromText(value, options.scene);
  if (name == "--sky") return FromText(value, options.sky);
  if (name == "--clip") return FromText(value, options.clip);
  if (name == "--controller") return FromText(value, options.controller);
  if (name == "--set") return ReadList(value, options.parameters);
  if (name == "--language") return FromText(value, options.language);
  if (name == "--page") return ReadList(value, options.pages);
  // Commas separate the entries before '=' is looked for, so a text filled in this way cannot
  // contain a comma itself.
  if (name == "--fill") return ReadList(value, options.contents);
  if (name == "--play") return FromText(value, options.transition);
  return false;
}

}  // namespace

std::optional<ShowOptions> ShowOptions::Parse(std::span<const std::string_view> arguments) {
  ShowOptions options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const std::string_view argument = arguments[i];
    // This holds for arguments in the place of an option only. A value has been consumed together
    // with its option by then, so it may begin with dashes.
    if (!argument.starts_with("--")) {
      options.subjects.emplace_back(argument);
    } else if (argument == "--floor") {
      // The switches are matched before the last branch, which would take the next argument as
      // their value.
      options.floor = true;
    } else if (argument == "--portrait") {
      options.portrait = true;
    } else if (argument == "--survey") {
      // The index moves on to the value first. If the option was the last argument, the test stops
      // there and ReadOption isn't called, so nothing is read past the end.
      options.survey = true;
    } else if (++i == arguments.size() || !ReadOption(argument, arguments[i], options)) {
      Log::Error("{0} is unknown, or its value doesn't fit", argument);
      return std::nullopt;
    }
  }
  return options.subjects.empty() ? std::nullopt : std::optional(options);
}
