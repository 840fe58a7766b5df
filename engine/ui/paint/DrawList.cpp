#include "engine/ui/paint/DrawList.h"

#include <algorithm>

namespace ui {
namespace {

float Area(const Rect& rect) { return rect.width * rect.height; }

// Neighbours such as the letters of a line become one rectangle, which keeps the search for overlaps short.
void Cover(std::vector<Rect>& covered, const Rect& bounds) {
  constexpr float kMostWaste = 1.5f;
  if (!covered.empty()) {
    Rect& last = covered.back();
    const Rect both = Rect::Between(Min(last.Min(), bounds.Min()), Max(last.Max(), bounds.Max()));
    if (Area(both) <= kMostWaste * (Area(last) + Area(bounds))) {
      last = both;
      return;
    }
  }
  covered.push_back(bounds);
}

}  // namespace

void DrawList::Clear() {
  for (Batch& batch : batches) {
    batch.texture.reset();
    batch.vertices.clear();
    batch.indices.clear();
    batch.covered.clear();
  }
  used = 0;
}

void DrawList::Add(Pigment pigment, const std::shared_ptr<Texture>& texture, std::span<const Vertex> polygon,
                   const Rect& bounds) {
  Batch& batch = BatchFor(pigment, texture, bounds);
  const auto first = static_cast<uint32_t>(batch.vertices.size());
  batch.vertices.insert(batch.vertices.end(), polygon.begin(), polygon.end());
  for (uint32_t i = 2; i < polygon.size(); ++i) {
    batch.indices.insert(batch.indices.end(), {first, first + i - 1, first + i});
  }
  Cover(batch.covered, bounds);
}

void DrawList::AddObject(Ref<SceneObject> object, const Transform& toPixels, const Rect& clip, float alpha) {
  Batch& batch = Append(Pigment::Object);
  batch.object = object;
  batch.toPixels = toPixels;
  batch.clip = clip;
  batch.alpha = alpha;
  batch.covered.push_back(clip);
}

// The earliest that will do: that leaves the later ones for what will be drawn on top, so that controls which stand
// side by side share the same few batches.
DrawList::Batch& DrawList::BatchFor(Pigment pigment, const std::shared_ptr<Texture>& texture, const Rect& bounds) {
  Batch* earliest = nullptr;
  for (size_t i = used; i-- > 0;) {
    Batch& batch = batches[i];
    if (batch.pigment == pigment && batch.texture == texture) earliest = &batch;
    if (std::ranges::any_of(batch.covered, [&](const Rect& rect) { return Overlap(rect, bounds); })) break;
  }
  if (earliest) return *earliest;
  Batch& batch = Append(pigment);
  batch.texture = texture;
  return batch;
}

DrawList::Batch& DrawList::Append(Pigment pigment) {
  if (used == batches.size()) batches.emplace_back();
  batches[used].pigment = pigment;
  return batches[used++];
}

}  // namespace ui
