/*
 * Reads effects from a tab-separated table and builds them as trees of particle systems. `Load`
 * turns each line into a row with its stream, pictures and layer, the layer being an index into
 * `kBlends`, and sorts the rows by layer. `Build` then makes an object for each row of the wanted
 * effect in that order, and `AddSystem` combines the row's stream with what its blend prescribes.
 * Faults in the table throw while a line is read and are caught there, so they cost that line
 * only.
 */
#include "engine/effects/EffectTable.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/render/Light.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/ResourceCache.h"

namespace {

// One line of the table. What is missing or unreadable throws.
class Cells {
 public:
  // Keeps views only: the text of both lines must outlive this object.
  Cells(std::string_view heading, std::string_view line)
      : columns(SplitViews(heading, '\t')), cells(SplitViews(line, '\t')) {}

  std::string_view operator[](std::string_view column) const {
    // An unknown column gives an index past the end, so one check catches it along with a line
    // that is too short.
    const size_t index = std::ranges::find(columns, column) - columns.begin();
    if (index >= std::min(columns.size(), cells.size())) throw std::runtime_error(Format("'{0}' is missing", column));
    return cells[index];
  }

  // Several numbers are parted by bars or commas.
  template <class T>
  T As(std::string_view column) const {
    // "1|2" and "1,2" both become "1 2" before parsing, so a comma can't serve as a decimal point.
    const std::optional<T> value = TryParse<T>(Replace(Replace((*this)[column], "|", " "), ",", " "));
    if (!value) Refuse(column);
    return *value;
  }

  template <NamedEnum E>
  E As(std::string_view column) const {
    for (E value : EnumValues<E>()) {
      // Only the name is lowered, so the table must write these values in lower case.
      if (ToLower(NameOf(value)) == (*this)[column]) return value;
    }
    Refuse(column);
  }

  // Marked as not returning, which lets the `As` for enums end without a value.
  [[noreturn]] void Refuse(std::string_view column) const {
    throw std::runtime_error(Format("{0} can't be '{1}'", column, (*this)[column]));
  }

 private:
  std::vector<std::string_view> columns;
  std::vector<std::string_view> cells;
};

// One unreadable cell throws and gives up the whole stream. Two words stand beside the numbers:
// "out" as aim becomes the zero vector, and "none" as turn leaves it unset.
ParticleStream StreamOf(const Cells& cells) {
  return {.start = cells.As<float>("start"),
          .burst = cells.As<int>("burst"),
          .rate = cells.As<float>("rate"),
          .emit = cells.As<float>("emit"),
          .life = cells.As<Vec2>("life"),
          .grow = cells.As<float>("grow"),
          .shape = cells.As<ParticleShape>("shape"),
          .reach = cells.As<float>("reach"),
          .aim = cells["aim"] == "out" ? Vec3::Zero : cells.As<Vec3>("aim"),
          .spread = cells.As<float>("spread"),
          .speed = cells.As<Vec2>("speed"),
          .drag = cells.As<float>("drag"),
          .fall = cells.As<float>("fall"),
          .follows = cells.As<bool>("follows"),
          .upright = cells.As<bool>("upright"),
          .trail = cells.As<int>("trail"),
          .size = cells.As<Vec3>("size"),
          .turn = cells["turn"] == "none" ? std::nullopt : std::optional(cells.As<float>("turn")),
          .lean = cells.As<float>("lean"),
          .facing = cells.As<ParticleFacing>("facing"),
          .stretch = cells.As<float>("stretch"),
          .color = cells.As<ColorRamp>("colour"),
          .floor = cells.As<ParticleFloor>("floor")};
}

constexpr float kSmallestCloud = 2.2f;  // metres
constexpr float kWidestSpark = 0.025f;  // heights of the picture: before the lens it would be a beam
constexpr std::string_view kPainted = "mix";

// What the column "blend" chooses.
struct Blend {
  std::string_view name;
  std::string_view shader;  // none for a light
  float roomAboutLens = 0;  // in the sizes of a cloud, which would be a veil there
  bool lit = false;         // only of what is painted
  float mostOfView = kInfinity;
  std::optional<Ink> ink = std::nullopt;  // none where the shader draws beyond that of the picture
};

constexpr Ink kSoft = ParticleSystem::kSoftInk;

// Later ones are drawn over earlier ones: a fire shines through its smoke.
constexpr Blend kBlends[] = {
    {.name = "glare", .shader = "Particle", .ink = kSoft},
    {.name = "water", .shader = "Stirred"},
    {.name = "stain", .shader = "Stain"},
    {.name = "smoke", .shader = "Smoke", .roomAboutLens = 1.3f, .ink = Ink{.faintest = 0.04f}},
    {.name = "column", .shader = "Column", .ink = Ink{.picturesAside = 6, .faintest = 0.02f, .sway = 0.02f}},
    {.name = "cloud",
     .shader = "Fireball",
     .mostOfView = 1.1f,
     .ink = Ink{.picturesAside = 6, .faintest = 0.2f, .sway = 0.03f}},
    {.name = "sequence",
     .shader = "Blaze",
     .roomAboutLens = 0.35f,
     .ink = Ink{.picturesAside = 6, .faintest = 0.2f, .sway = 0.015f}},
    {.name = "fire", .shader = "Fire"},
    {.name = "gush", .shader = "Gush", .ink = kSoft},
    {.name = kPainted, .shader = "LitParticle", .lit = true, .ink = kSoft},
    {.name = "glass", .shader = "Shard"},
    {.name = "wet", .shader = "Drop"},
    {.name = kPainted, .shader = "Particle", .ink = kSoft},
    {.name = "add", .shader = "Additive", .ink = kSoft},
    {.name = "point light"}};

// "mix" is in the list twice and the column "lit" decides between them: layer 9 if lit, otherwise
// 12. For other blends that column isn't read at all.
int LayerOf(const Cells& cells) {
  const std::string_view name = cells["blend"];
  const bool lit = name == kPainted && cells.As<bool>("lit");
  const auto* const found =
      std::ranges::find_if(kBlends, [&](const Blend& blend) { return blend.name == name && blend.lit == lit; });
  if (found == std::end(kBlends)) cells.Refuse("blend");
  return static_cast<int>(found - kBlends);
}

// Objects already on the path are reused, so "blast/smoke" and "blast/dust" share one "blast".
SceneObject& MakePath(SceneObject& root, std::string_view path) {
  SceneObject* object = &root;
  for (const std::string& name : Split(path, '/')) {
    SceneObject* const existing = object->Child(name);
    object = existing ? existing : &object->AddChild(name);
  }
  return *object;
}

}  // namespace

std::shared_ptr<EffectTable> EffectTable::Load(const std::string& file) {
  const std::optional<std::string> text = Files().Read(file);
  if (!text) return nullptr;
  // Pictures lie beside the table. Without a slash npos + 1 wraps to 0, and the folder is empty.
  const std::string folder = file.substr(0, file.rfind('/') + 1);
  const std::vector<std::string_view> lines = Lines(*text);

  auto table = std::make_shared<EffectTable>();
  for (size_t line = 1; line < lines.size(); ++line) {  // after the heading
    try {
      const Cells cells(lines.front(), lines[line]);
      // Effect and stream are copied into strings, because the cells point into `text`, which ends
      // with this function.
      Row row{std::string(cells["effect"]), std::string(cells["stream"]), {}, LayerOf(cells), StreamOf(cells)};
      // A light has no shader, so its texture isn't read. Its empty `pictures` is what tells
      // `AddSystem` to make a light.
      if (!kBlends[row.layer].shader.empty()) {
        for (const std::string_view name : SplitViews(cells["texture"], '|')) {
          row.pictures.push_back(Format("{0}{1}.png", folder, name));
        }
      }
      table->rows.push_back(std::move(row));
    } catch (const std::runtime_error& fault) {
      // Counted from 1 with the heading as the first line, as an editor shows it.
      Log::Error("content/{0}:{1}: {2}", file, line + 1, fault.what());
    }
  }
  // Stable, so rows of one layer keep the table's order. `Build` relies on this sorting to create
  // the systems in the order of their layers.
  std::ranges::stable_sort(table->rows, {}, &Row::layer);
  return table;
}

std::unique_ptr<SceneObject> EffectTable::Build(std::string_view effect) const {
  auto root = std::make_unique<SceneObject>(std::string(effect));
  for (const Row& row : rows) {
    if (row.effect != effect) continue;
    // The first row makes the effect's main object, later plain names go under it, and names with
    // a slash start at the root. Rows "flash", "smoke" and "debris/dust" become flash, flash/smoke
    // and debris/dust. As the rows are sorted, the first is the one with the lowest layer, not the
    // one highest up in the table.
    const bool hangsOnRoot = root->ChildCount() == 0 || Contains(row.name, "/");
    AddSystem(row, hangsOnRoot ? MakePath(*root, row.name) : root->Child(0)->AddChild(row.name));
  }
  // Null when no row has that effect's name.
  return root->ChildCount() > 0 ? std::move(root) : nullptr;
}

float EffectTable::ShareOfLargest(const Row& row) const {
  if (row.stream.size.y <= 0) return 1;
  float largest = row.stream.size.y;
  for (const Row& other : rows) {
    if (other.effect == row.effect && other.layer == row.layer) largest = std::max(largest, other.stream.size.y);
  }
  return row.stream.size.y / largest;
}

void EffectTable::AddSystem(const Row& row, SceneObject& object) const {
  ParticleSystem& system = object.Add<ParticleSystem>();
  system.stream = row.stream;
  const Blend& blend = kBlends[row.layer];
  system.shader = blend.shader;
  // Some belong right there: a muzzle's flash, or what the last bullet drives out. A cloud would be a veil.
  const float largest = std::max(row.stream.size.y, row.stream.size.z);
  // Flying particles of unlit "mix" or "add" count as sparks and get a fixed limit instead of
  // their blend's.
  const bool isSpark =
      row.stream.facing == ParticleFacing::Flight && !blend.lit && (blend.name == kPainted || blend.name == "add");
  system.mostOfView = isSpark ? kWidestSpark : blend.mostOfView * ShareOfLargest(row);
  // A smoke of 3 metres keeps 3.9 metres free about the lens. At 2.2 metres or less, nothing is
  // kept free.
  system.roomAboutLens = largest > kSmallestCloud ? largest * blend.roomAboutLens : 0;
  if (row.pictures.empty()) {
    Light& light = object.AddChild("Light").Add<Light>();
    light.kind = LightKind::Point;
    // Built switched off, on a child of its own, and handed to the system.
    light.SetEnabled(false);
    system.light = &light;
  } else {
    system.isTrimmed = blend.ink.has_value();
    const auto load = [&blend](const std::string& file) {
      std::shared_ptr<Texture> picture = Resources().Load<Texture>(file);
      // Trimmed with the same ink for all pictures of the row. A picture that didn't load is
      // passed on as null.
      if (picture && blend.ink) picture->TrimTo(*blend.ink);
      return picture;
    };
    system.picture = load(row.pictures.front());
    for (size_t other = 1; other < row.pictures.size(); ++other) {
      system.otherPictures.push_back(load(row.pictures[other]));
    }
  }
}
