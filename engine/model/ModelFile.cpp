/*
 * Reads a binary glTF model into the engine's own `ModelFile`. `Parse` lets tinygltf decode the
 * bytes, then copies meshes, nodes, skins and clips, in an order that keeps the file's indices
 * valid. On the way everything is mirrored in x, so points, rotations, matrices and the corner
 * order of triangles must change together. A broken rule throws through `Require`, and `Parse`
 * turns that into a logged error and a null result. `Load` adds the thinned forms from a second
 * file afterwards.
 */
#include "engine/model/ModelFile.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <cstring>
#include <limits>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

namespace {

constexpr int kCornersOfTriangle = 3;
constexpr int kMatrixSize = 4;

void Require(bool holds, const char* fault) {
  if (!holds) throw std::runtime_error(fault);
}

template <class List>
bool IsIndexOf(const List& list, int index) {
  return index >= 0 && static_cast<size_t>(index) < list.size();
}

// For indices that come from the file: one that is negative or too large throws instead of reading
// past the list. The result refers into the list, which must outlive it.
template <class List>
const auto& At(const List& list, int index) {
  Require(IsIndexOf(list, index), "an index points outside its list");
  return list[index];
}

// glTF's axes are right-handed; changing the sign of x makes them left-handed.
Vec3 TurnedOver(Vec3 point) { return {-point.x, point.y, point.z}; }

// A mirror in x keeps turns about the x axis and reverses those about y and z: 30 degrees about y
// become -30.
Vec4 TurnedOverRotation(Vec4 turn) { return {turn.x, -turn.y, -turn.z, turn.w}; }

// The numbers behind one accessor, whatever type they are stored in.
class Table {
 public:
  // Checks the accessor against its buffer once, so that `Cell` needn't check rows. It keeps a
  // reference to the accessor and a pointer into the buffer, so the model must outlive the table.
  Table(const tinygltf::Model& model, int index) : accessor(At(model.accessors, index)) {
    Require(!accessor.sparse.isSparse, "sparse accessors are not supported");
    const tinygltf::BufferView& view = At(model.bufferViews, accessor.bufferView);
    const std::vector<unsigned char>& bytes = At(model.buffers, view.buffer).data;
    columns = tinygltf::GetNumComponentsInType(accessor.type);
    cellBytes = tinygltf::GetComponentSizeInBytes(accessor.componentType);
    // The way from one row to the next, which is longer than a row where several attributes are
    // interleaved.
    rowBytes = accessor.ByteStride(view);
    Require(columns > 0 && cellBytes > 0 && rowBytes > 0 && Rows() > 0, "an accessor is empty or of no known type");
    // Each is tested by itself first, or a huge offset could wrap the sum below round to a small
    // number and pass.
    Require(std::max({view.byteOffset, accessor.byteOffset, Rows()}) <= bytes.size(), "an accessor is too long");
    const size_t start = view.byteOffset + accessor.byteOffset;
    // The last row needs room for its own cells but not for a full stride: 3 rows of 12 bytes, 24
    // bytes apart, take 2 * 24 + 12 = 60 bytes.
    Require(start + (Rows() - 1) * rowBytes + columns * cellBytes <= bytes.size(), "an accessor is too long");
    first = bytes.data() + start;
  }

  size_t Rows() const { return accessor.count; }

  double Cell(size_t row, int column, double absent = 0) const {
    // Lets `Row` read accessors of fewer than four columns.
    if (column >= columns) return absent;
    const unsigned char* cell = first + row * rowBytes + column * cellBytes;
    switch (accessor.componentType) {
      case TINYGLTF_COMPONENT_TYPE_FLOAT: return Read<float>(cell);
      case TINYGLTF_COMPONENT_TYPE_BYTE: return Read<int8_t>(cell);
      case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return Read<uint8_t>(cell);
      case TINYGLTF_COMPONENT_TYPE_SHORT: return Read<int16_t>(cell);
      case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return Read<uint16_t>(cell);
      default: return Read<uint32_t>(cell);
    }
  }

  // A colour without alpha is opaque.
  Vec4 Row(size_t row) const {
    // A texture coordinate (0.5, 0.25) comes out as (0.5, 0.25, 0, 1).
    return {static_cast<float>(Cell(row, 0)), static_cast<float>(Cell(row, 1)), static_cast<float>(Cell(row, 2)),
            static_cast<float>(Cell(row, 3, 1))};
  }

  template <class Convert>
  auto Map(Convert convert) const {
    std::vector<decltype(convert(Vec4{}))> values;
    values.reserve(Rows());
    for (size_t row = 0; row < Rows(); ++row) values.push_back(convert(Row(row)));
    return values;
  }

 private:
  template <class Stored>
  double Read(const unsigned char* cell) const {
    Stored value;
    // Copied, since a cell's address needn't be aligned for its type.
    std::memcpy(&value, cell, sizeof value);
    const bool isFraction = std::is_integral_v<Stored> && accessor.normalized;
    // Normalized integers are divided by their type's largest value: an unsigned byte of 51
    // becomes 0.2. Others keep their number, as joint indices must.
    return isFraction ? value * (1.0 / std::numeric_limits<Stored>::max()) : value;
  }

  const tinygltf::Accessor& accessor;
  const unsigned char* first = nullptr;
  int columns = 0;
  int cellBytes = 0;
  int rowBytes = 0;
};

Vec4 Unchanged(Vec4 row) { return row; }
Vec2 ToVec2(Vec4 row) { return {row.x, row.y}; }
Vec3 ToPoint(Vec4 row) { return TurnedOver({row.x, row.y, row.z}); }

std::array<uint8_t, 4> ToJoints(Vec4 row) {
  const auto joint = [](float number) { return static_cast<uint8_t>(ToInt(number)); };
  return {joint(row.x), joint(row.y), joint(row.z), joint(row.w)};
}

// Fewer than three numbers count as none, and `absent` is taken whole. With just three, only w
// comes from `absent`.
Vec4 ToVec4(const std::vector<double>& numbers, Vec4 absent) {
  if (numbers.size() < 3) return absent;
  return {static_cast<float>(numbers[0]), static_cast<float>(numbers[1]), static_cast<float>(numbers[2]),
          numbers.size() > 3 ? static_cast<float>(numbers[3]) : absent.w};
}

// Null when the value is no object or lacks the member.
const tinygltf::Value& Member(const tinygltf::Value& value, const std::string& name) {
  // Static, because a reference to it is returned. An absent value has no members or elements
  // either, so the readers below need no test: `IsTrue` gives false, `NumberOf` gives 0 and a list
  // has length 0.
  static const tinygltf::Value kAbsent;
  return value.Has(name) ? value.Get(name) : kAbsent;
}

bool IsTrue(const tinygltf::Value& value) { return value.IsBool() && value.Get<bool>(); }

float NumberOf(const tinygltf::Value& value) {
  return value.IsNumber() ? static_cast<float>(value.GetNumberAsDouble()) : 0;
}

std::vector<uint32_t> ReadTriangles(const tinygltf::Model& model, int accessor, size_t vertexCount) {
  std::vector<uint32_t> indices;
  if (accessor == ModelFile::kNone) {
    // Without indices, each three vertices in a row are a triangle.
    for (uint32_t vertex = 0; vertex < vertexCount; ++vertex) indices.push_back(vertex);
  } else {
    const Table table(model, accessor);
    indices.reserve(table.Rows());
    for (size_t row = 0; row < table.Rows(); ++row) {
      const double vertex = table.Cell(row, 0);
      // Compared as a double, before the cast could hide a number that is out of range.
      Require(vertex >= 0 && vertex < static_cast<double>(vertexCount), "a triangle names a vertex that isn't there");
      indices.push_back(static_cast<uint32_t>(vertex));
    }
  }
  // The loop below relies on this too, as it touches two corners beyond `corner`.
  Require(indices.size() % kCornersOfTriangle == 0, "a triangle lacks a corner");
  for (size_t corner = 0; corner < indices.size(); corner += kCornersOfTriangle) {
    // Mirroring turns each triangle's front to the back; swapping two corners turns it round
    // again. Corners 0, 1, 2 become 0, 2, 1.
    std::swap(indices[corner + 1], indices[corner + 2]);
  }
  return indices;
}

ModelFile::Part ReadPart(const tinygltf::Model& model, const tinygltf::Primitive& primitive) {
  Require(primitive.mode == TINYGLTF_MODE_TRIANGLES, "only lists of triangles are supported");
  Require(primitive.attributes.contains("POSITION"), "a mesh has no positions");
  ModelFile::Part part;
  // Read first, because the number of positions is what all other lists and the indices are
  // measured against.
  part.positions = Table(model, primitive.attributes.at("POSITION")).Map(ToPoint);

  const auto read = [&](const char* attribute, auto& values, auto convert) {
    // The list stays empty when the mesh lacks the attribute. A list that isn't empty has one
    // entry per position.
    if (!primitive.attributes.contains(attribute)) return;
    values = Table(model, primitive.attributes.at(attribute)).Map(convert);
    Require(values.size() == part.positions.size(), "the lists of a mesh differ in length");
  };
  // Normals are mirrored like the positions, or light would fall from the wrong side.
  read("NORMAL", part.normals, ToPoint);
  read("TEXCOORD_0", part.uvs, ToVec2);
  read("COLOR_0", part.colors, Unchanged);
  read("COLOR_1", part.lampLight, Unchanged);
  read("JOINTS_0", part.joints, ToJoints);
  read("WEIGHTS_0", part.weights, Unchanged);
  part.indices = ReadTriangles(model, primitive.indices, part.positions.size());

  if (primitive.material != ModelFile::kNone) {
    const tinygltf::Material& material = At(model.materials, primitive.material);
    part.material = material.name;
    part.tint = ToVec4(material.pbrMetallicRoughness.baseColorFactor, part.tint);
  }
  return part;
}

ModelFile::Node ReadNode(const tinygltf::Model& model, const tinygltf::Node& source) {
  // The node keeps three separate values, and nothing here takes a matrix apart.
  Require(source.matrix.empty(), "nodes must be placed by translation, rotation and scale, not by a matrix");
  // Mesh and skin are kept as bare indices, so they are checked here. Children are checked in
  // `LinkNodes`.
  Require(source.mesh == ModelFile::kNone || IsIndexOf(model.meshes, source.mesh), "a node's mesh isn't there");
  Require(source.skin == ModelFile::kNone || IsIndexOf(model.skins, source.skin), "a node's skin isn't there");
  const Vec4 turn = TurnedOverRotation(ToVec4(source.rotation, {0, 0, 0, 1}));
  // Scale needs no change: mirrored on both sides, its signs cancel out.
  const Vec4 scale = ToVec4(source.scale, {1, 1, 1, 1});
  return {.name = source.name,
          .position = ToPoint(ToVec4(source.translation, {0, 0, 0, 0})),
          .rotation = {turn.x, turn.y, turn.z, turn.w},
          .scale = {scale.x, scale.y, scale.z},
          .children = source.children,
          .shape = source.mesh,
          .skin = source.skin,
          .hidden = IsTrue(Member(source.extras, "hidden"))};
}

// Derives each node's parent and the list of roots from the children. It needs all nodes to be in
// the list, since a child may stand before or after its parent.
void LinkNodes(ModelFile& file) {
  const int count = static_cast<int>(file.nodes.size());
  for (int parent = 0; parent < count; ++parent) {
    for (int child : file.nodes[parent].children) {
      // Also refuses a child that one parent lists twice.
      Require(At(file.nodes, child).parent == ModelFile::kNone, "a node has two parents");
      file.nodes[child].parent = parent;
    }
  }
  for (int node = 0; node < count; ++node) {
    int depth = 0;
    for (int above = file.nodes[node].parent; above != ModelFile::kNone; above = file.nodes[above].parent) {
      // Among `count` nodes the longest chain has `count - 1` ancestors, so a walk that takes more
      // goes in a circle. With 3 nodes a depth of 2 passes and 3 throws.
      Require(++depth < count, "a node is its own ancestor");
    }
    if (depth == 0) file.roots.push_back(node);
  }
}

ModelFile::Skin ReadSkin(const tinygltf::Model& model, const tinygltf::Skin& source) {
  ModelFile::Skin skin{.joints = source.joints, .inverseBindPoses = std::vector<Mat4>(source.joints.size())};
  for (int joint : skin.joints) Require(IsIndexOf(model.nodes, joint), "a skin's joint isn't there");
  // Without matrices in the file each bind pose stays a default `Mat4`.
  if (source.inverseBindMatrices == ModelFile::kNone) return skin;

  const Table table(model, source.inverseBindMatrices);
  // More matrices than joints are allowed; the surplus isn't read.
  Require(table.Rows() >= skin.joints.size(), "a joint has no bind pose");
  for (size_t joint = 0; joint < skin.joints.size(); ++joint) {
    // Mirrored in x on both sides: what lies in either the first row or the first column changes its sign.
    for (int column = 0; column < kMatrixSize; ++column) {
      std::array<float, kMatrixSize> cells{};
      for (int row = 0; row < kMatrixSize; ++row) {
        // glTF stores matrices column by column: row 0 of column 3, the shift in x, is cell 12.
        const auto cell = static_cast<float>(table.Cell(joint, column * kMatrixSize + row));
        // Cell 12 lies in the first row but not in the first column and changes its sign. Cell 0
        // lies in both, so it would change twice and stays.
        cells[row] = (row == 0) != (column == 0) ? -cell : cell;
      }
      skin.inverseBindPoses[joint].columns[column] = {cells[0], cells[1], cells[2], cells[3]};
    }
  }
  return skin;
}

ModelFile::Channel ReadChannel(const tinygltf::Model& model, const tinygltf::AnimationChannel& source,
                               const tinygltf::AnimationSampler& sampler) {
  // `channel.node` is a bare index into the nodes, so it must be valid before it is kept.
  Require(IsIndexOf(model.nodes, source.target_node), "a clip moves a node that isn't there");
  ModelFile::Channel channel;
  channel.node = source.target_node;
  channel.times = Table(model, sampler.input).Map([](Vec4 row) { return row.x; });
  const Table values(model, sampler.output);
  if (source.target_path == "rotation") {
    channel.target = ModelFile::Channel::Target::Rotation;
    channel.values = values.Map(TurnedOverRotation);
  } else if (source.target_path == "scale") {
    channel.target = ModelFile::Channel::Target::Scale;
    channel.values = values.Map(Unchanged);
  } else {
    Require(source.target_path == "translation", "clips may only move, turn and scale nodes");
    // Mirrored like a node's position. `target` keeps its initial value in this branch.
    channel.values = values.Map([](Vec4 row) { return Vec4{-row.x, row.y, row.z, 0}; });
  }
  // A glTF cubic spline stores three values for each key, so 2 keys come with 6 values and are
  // refused here.
  Require(channel.values.size() == channel.times.size(), "clips must be sampled, not made of splines");
  // Two keys may share one time.
  Require(std::is_sorted(channel.times.begin(), channel.times.end()), "a clip's keys are out of order");
  return channel;
}

ModelFile::Animation ReadAnimation(const tinygltf::Model& model, const tinygltf::Animation& source) {
  ModelFile::Animation animation;
  animation.name = source.name;
  for (const tinygltf::AnimationChannel& channel : source.channels) {
    animation.channels.push_back(ReadChannel(model, channel, At(source.samplers, channel.sampler)));
  }
  // Loop, ground speed and events are the model's own extras. A clip without them doesn't loop,
  // has speed 0 and calls nothing.
  animation.loop = IsTrue(Member(source.extras, "loop"));
  animation.groundSpeed = NumberOf(Member(source.extras, "groundSpeed"));

  const tinygltf::Value& events = Member(source.extras, "events");
  for (int i = 0; i < static_cast<int>(events.ArrayLen()); ++i) {
    const tinygltf::Value& event = events.Get(i);
    // Tested before the name is fetched below. An event without `at` happens at 0.
    Require(Member(event, "call").IsString(), "a clip's event names no function");
    ModelFile::Call& call = animation.calls.emplace_back();
    call.at = NumberOf(Member(event, "at"));
    call.function = event.Get("call").Get<std::string>();
    // Without an index the call keeps its initial one.
    if (event.Has("index")) call.index = RoundToInt(NumberOf(event.Get("index")));
  }
  return animation;
}

// Materials take their pictures from the game's resources, never from the model file.
bool SkipImage(tinygltf::Image*, int, std::string*, std::string*, int, int, const unsigned char*, int, void*) {
  // Reports success, because a false would make tinygltf fail the whole model.
  return true;
}

tinygltf::Model Decode(std::string_view bytes) {
  tinygltf::TinyGLTF reader;
  // Must be set before loading, which calls it for the embedded pictures.
  reader.SetImageLoader(SkipImage, nullptr);
  tinygltf::Model model;
  std::string error;
  std::string warning;
  const auto* first = reinterpret_cast<const unsigned char*>(bytes.data());
  if (!reader.LoadBinaryFromMemory(&model, &error, &warning, first, static_cast<unsigned>(bytes.size()))) {
    throw std::runtime_error(error);
  }
  return model;
}

// After the version come, for each shape in the order of the meshes, a 4-byte length and that many
// bytes. Lengths of 10, 0 and 7 give the first and the third of three shapes a thinned form.
void ReadThinnedForms(ModelFile& file, std::string_view bytes) {
  bytes.remove_prefix(std::min(bytes.size(), sizeof(std::uint32_t)));  // the version, which only the pack asks for
  for (ModelFile::Shape& shape : file.shapes) {
    std::uint32_t length = 0;
    // Data that is absent or ends early is no error: the remaining shapes just have no thinned
    // form.
    if (bytes.size() < sizeof length) return;
    std::memcpy(&length, bytes.data(), sizeof length);
    bytes.remove_prefix(sizeof length);
    if (length > bytes.size()) return;
    if (length > 0) shape.thinned = std::make_shared<std::string>(bytes.substr(0, length));
    bytes.remove_prefix(length);
  }
}

}  // namespace

std::shared_ptr<ModelFile> ModelFile::Load(const std::string& file) {
  const std::optional<std::string> bytes = Files().Read(file);
  if (!bytes) {
    Log::Error("{0}: no such model", file);
    return nullptr;
  }
  std::shared_ptr<ModelFile> model = Parse(*bytes, file);
  // A missing second file reads as empty text, and the model is used without thinned forms.
  if (model) ReadThinnedForms(*model, Files().Read(ThinnedFormsOf(file)).value_or(""));
  return model;
}

std::shared_ptr<ModelFile> ModelFile::Parse(std::string_view bytes, const std::string& name) {
  try {
    // Must live until all parts are read, since each `Table` points into its buffers. The finished
    // file holds copies.
    const tinygltf::Model model = Decode(bytes);
    auto file = std::make_shared<ModelFile>();
    // One shape for each mesh, even one without parts, so that a node's mesh index is also its
    // shape's index.
    for (const tinygltf::Mesh& mesh : model.meshes) {
      Shape& shape = file->shapes.emplace_back();
      for (const tinygltf::Primitive& primitive : mesh.primitives) shape.parts.push_back(ReadPart(model, primitive));
    }
    for (const tinygltf::Node& node : model.nodes) file->nodes.push_back(ReadNode(model, node));
    LinkNodes(*file);
    for (const tinygltf::Skin& skin : model.skins) file->skins.push_back(ReadSkin(model, skin));
    for (const tinygltf::Animation& clip : model.animations) file->animations.push_back(ReadAnimation(model, clip));
    return file;
  } catch (const std::exception& fault) {
    // Any fault drops the half-built file: the caller gets a whole model or null.
    Log::Error("{0}: {1}", name, fault.what());
    return nullptr;
  }
}

int ModelFile::FindNode(std::string_view name) const {
  // The first of several nodes with the same name wins.
  const auto found = std::find_if(nodes.begin(), nodes.end(), [name](const Node& node) { return node.name == name; });
  return found == nodes.end() ? kNone : static_cast<int>(found - nodes.begin());
}
