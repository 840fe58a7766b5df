/*
 * Turns bundles into bytes and back, and lends an open bundle's files to the file store.
 * `OpenAsync` starts the routine `Open`, which waits for the file, lets `BundleContent::Read`
 * parse it from the offset and builds the bundle. The constructor puts the files into `Files()`,
 * the destructor takes them out. `Read` takes the fields in the order `Write` puts them, so both
 * must change together.
 */
#include "engine/storage/AssetBundle.h"

#include "engine/storage/FileRequest.h"
#include "engine/storage/FileStore.h"

namespace {

// A bundle's file is the mark, the name, and the two maps. A text is its size and its bytes, a map its size and its
// texts in pairs; sizes have 32 bits, lowest byte first.
constexpr std::string_view kMark = "BUNDLE1\n";
constexpr int kSizeBytes = 4;
constexpr int kBitsOfAByte = 8;

using TextMap = std::map<std::string, std::string>;

// 258 becomes the bytes 2, 1, 0, 0: each step shifts eight bits further, and the cast keeps the
// lowest byte.
void Put(std::string& bytes, size_t size) {
  for (int i = 0; i < kSizeBytes; ++i) bytes += static_cast<char>(size >> i * kBitsOfAByte);
}

void Put(std::string& bytes, const std::string& text) {
  Put(bytes, text.size());
  bytes += text;
}

void Put(std::string& bytes, const TextMap& map) {
  Put(bytes, map.size());
  for (const auto& [key, value] : map) {
    Put(bytes, key);
    Put(bytes, value);
  }
}

// Each takes its value off the front of the bytes, and says whether they held all of it.
bool Take(std::string_view& bytes, size_t& size) {
  if (bytes.size() < kSizeBytes) return false;
  size = 0;
  // Through unsigned char, since a plain char from 0x80 up may be negative and would fill the
  // higher bits of the size.
  for (int i = 0; i < kSizeBytes; ++i) size |= size_t{static_cast<unsigned char>(bytes[i])} << i * kBitsOfAByte;
  bytes.remove_prefix(kSizeBytes);
  return true;
}

bool Take(std::string_view& bytes, std::string& text) {
  size_t size = 0;
  if (!Take(bytes, size) || size > bytes.size()) return false;
  text = bytes.substr(0, size);
  bytes.remove_prefix(size);
  return true;
}

bool Take(std::string_view& bytes, TextMap& map) {
  size_t size = 0;
  if (!Take(bytes, size)) return false;
  for (std::string key; size > 0; --size) {
    // The key comes first, as it picks the place for the value. A count larger than the content
    // fails here once the bytes run out.
    if (!Take(bytes, key) || !Take(bytes, map[key])) return false;
  }
  return true;
}

Routine Open(std::shared_ptr<AssetBundle::OpenRequest> request, std::string path, std::int64_t offset) {
  const std::shared_ptr<const FileRequest> file = ReadFileAsync(path);
  co_await Wait::For(file);
  // A failed read leaves the content empty, so no offset passes and the request finishes without a
  // bundle.
  if (offset >= 0 && offset < std::ssize(file->content)) {
    std::optional<BundleContent> content = BundleContent::Read(std::string_view(file->content).substr(offset));
    if (content) request->bundle = std::make_unique<AssetBundle>(std::move(*content));
  }
  request->Finish(request->bundle != nullptr);
}

}  // namespace

std::string BundleContent::Write() const {
  std::string bytes(kMark);
  Put(bytes, name);
  Put(bytes, resourcePaths);
  Put(bytes, files);
  return bytes;
}

std::optional<BundleContent> BundleContent::Read(std::string_view bytes) {
  if (!bytes.starts_with(kMark)) return std::nullopt;
  bytes.remove_prefix(kMark.size());
  BundleContent content;
  if (!Take(bytes, content.name) || !Take(bytes, content.resourcePaths) || !Take(bytes, content.files)) {
    return std::nullopt;
  }
  return content;
}

std::shared_ptr<AssetBundle::OpenRequest> AssetBundle::OpenAsync(std::string path, std::int64_t offset) {
  const auto request = std::make_shared<OpenRequest>();
  Schedule().Start(Files(), Open(request, std::move(path), offset));
  return request;
}

AssetBundle::AssetBundle(BundleContent content)
    : name(std::move(content.name)), resourcePaths(std::move(content.resourcePaths)) {
  for (auto& [path, bytes] : content.files) {
    // Put would replace the file that is there. A skipped path is not noted either, so the
    // destructor leaves it to its owner.
    if (Files().Exists(path)) continue;
    Files().Put(path, std::move(bytes));
    addedFiles.push_back(path);
  }
}

AssetBundle::~AssetBundle() {
  for (const auto& [path, release] : releases) release(path);
  for (const std::string& path : addedFiles) Files().Remove(path);
}
