/*
 * Prepares reduced forms of the models below art and keeps them in files of their own among the
 * packed data. PackThinnedModels first collects, on one thread, a job for each model whose file is
 * out of date, then lets several threads work through the list. The date of the thinned file is
 * set to that of its model, which is how the next run recognises finished work.
 */
#include "tools/pack/ThinnedModels.h"

#include <atomic>
#include <fstream>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/Log.h"
#include "engine/model/ModelFile.h"
#include "engine/model/ModelMesh.h"
#include "engine/render/MeshLevels.h"
#include "engine/storage/ByteStream.h"
#include "engine/storage/FileStore.h"

namespace fs = std::filesystem;

namespace {

struct Job {
  fs::path model;
  fs::path thinned;
};

// A district's own picture is sifted instead, and its collision shapes are never drawn.
bool IsOfDistrict(const fs::path& model) {
  const std::string stem = model.stem().string();
  return stem.ends_with("_col") || fs::exists(model.parent_path() / (stem + "_col.glb"));
}

// The result holds a 32-bit length and then the bytes for each shape, in the order of file.shapes.
// A shape that no drawn node uses keeps its place with length 0, so the positions still match the
// shapes.
std::string ThinnedFormsOf(const ModelFile& file) {
  std::vector<std::string> forms(file.shapes.size());
  for (const ModelFile::Node& node : file.nodes) {
    // The first drawn node with a shape supplies its form; later nodes with the same shape are
    // passed over.
    if (node.shape == ModelFile::kNone || node.IsCollision() || !forms[node.shape].empty()) continue;
    const std::shared_ptr<Mesh> mesh = BuildMesh(file, node);
    forms[node.shape] = MeshLevels(*mesh).ToBytes(*mesh);
  }
  std::string bytes;
  for (const std::string& form : forms) {
    ByteStream length;
    length.Write<std::uint32_t>(static_cast<std::uint32_t>(form.size()));
    bytes.append(length.Bytes()).append(form);
  }
  return bytes;
}

// The date of the model, and the version, tell whether the forms are still right.
bool IsCurrent(const Job& job) {
  // Taking an error code keeps a missing thinned file from throwing; it then simply counts as out
  // of date.
  std::error_code missing;
  if (fs::last_write_time(job.thinned, missing) != fs::last_write_time(job.model) || missing) return false;
  std::uint32_t version = 0;
  std::ifstream(job.thinned, std::ios::binary).read(reinterpret_cast<char*>(&version), sizeof version);
  return version == MeshLevels::kVersion;
}

// A broken model is logged, by one thread at a time.
std::shared_ptr<ModelFile> Parse(const fs::path& model) {
  static std::mutex oneAtATime;
  // Reading happens before the lock, so threads wait for each other only while parsing.
  const std::string bytes = ReadWholeFile(model).value_or("");
  const std::scoped_lock lock(oneAtATime);
  return ModelFile::Parse(bytes, model);
}

void Thin(const Job& job) {
  const std::shared_ptr<ModelFile> file = Parse(job.model);
  ByteStream version;
  version.Write<std::uint32_t>(MeshLevels::kVersion);
  // The stream is a temporary that closes at the end of this statement. The date must be set after
  // that, or the writing would replace it with the present time.
  std::ofstream(job.thinned, std::ios::binary) << version.Bytes() << (file ? ThinnedFormsOf(*file) : "") << std::flush;
  fs::last_write_time(job.thinned, fs::last_write_time(job.model));
}

}  // namespace

void PackThinnedModels(const fs::path& data, PackedFolder& packed) {
  std::vector<Job> jobs;
  if (!fs::exists(data / "art")) return;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(data / "art")) {
    const fs::path& model = entry.path();
    if (model.extension() != ".glb" || IsOfDistrict(model)) continue;
    const std::string path = ModelFile::ThinnedFormsOf(model.lexically_relative(data).string());
    // The path is claimed before the check, so models that need no new work have theirs claimed
    // too.
    const Job job{model, packed.Claim(path)};
    if (!IsCurrent(job)) jobs.push_back(job);
  }
  // Each next++ hands out an index once, so no two threads thin the same model. The workers are
  // declared after the jobs and the counter and are therefore destroyed first: their destructors
  // join the threads while both still exist.
  std::atomic<std::size_t> next = 0;
  std::vector<std::jthread> workers(std::thread::hardware_concurrency());
  for (std::jthread& worker : workers) {
    worker = std::jthread([&] {
      for (std::size_t job = next++; job < jobs.size(); job = next++) Thin(jobs[job]);
    });
  }
}
