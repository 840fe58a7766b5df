// The budgets in the campaign's hardest cases. The argument `district` is 1 to 3. Calls and triangles need no pixels:
// GALLIUM_NOOP=true counts them many times faster.
#include <benchmark/benchmark.h>

#include <algorithm>

#include "bench/Measure.h"
#include "bench/MissionOnScreen.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/npc/IBehaviorAble.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

constexpr RenderStats kBudget{.drawCalls = 300, .triangles = 300'000};

struct Staged {
  std::string id;
  int actors = 0;  // people and vehicles, also those who come later
};

// The most crowded comes first.
std::vector<Staged> MissionsIn(const benchmark::State& state) {
  const GameTest game;
  const ConfigManager& tables = ConfigManager::Instance();
  std::vector<Staged> missions;
  for (const MissionEntity& row : tables.lstMissionEntity) {
    if (!tables.GetLevelEntity(row.level)->scene.starts_with(Format("CJ_0{0}", state.range(0)))) continue;
    const SceneObject& level = *MissionsManager::Instance().GetLevelPrefabByName(row.level);
    missions.push_back({row.id, static_cast<int>(level.FindAllBelow<IBehaviorAble>(Inactive::Include).size())});
  }
  std::ranges::stable_sort(missions, std::greater(), &Staged::actors);
  return missions;
}

std::string MostCrowded(benchmark::State& state) {
  const Staged mission = MissionsIn(state).front();
  state.SetLabel(Format("{0}, {1} actors", mission.id, mission.actors));
  return mission.id;
}

// All but drawing. A frame in which somebody begins something new may allocate; the others are `quietFrames`.
void CrowdedFrame(benchmark::State& state) {
  const std::string id = MostCrowded(state);
  GameTest game;
  game.PlayMission(id);
  game.Advance(kSecondsToSettle);
  int quietFrames = 0;
  for (auto _ : state) {
    const AllocationCounter allocations;
    game.Frames();
    quietFrames += allocations.Count() == 0;
  }
  state.counters["quietFrames"] = quietFrames;
  if (!MissionCtrl::IsSniping()) state.SkipWithError("The mission was over too soon");
}
BENCHMARK(CrowdedFrame)->ArgName("district")->DenseRange(1, 3)->Iterations(300)->Unit(benchmark::kMillisecond);

// While a thumb swings the view to and fro, so that the scenery's shadows are drawn anew now and then.
void CrowdedPicture(benchmark::State& state, PictureQualityType quality) {
  constexpr Vec2 kThumb{400, 400};
  constexpr float kPixelsAPicture = 20;
  constexpr float kSwing = 300;
  const std::string id = MostCrowded(state);
  MissionOnScreen mission;
  if (!mission.Start(state, id, quality)) return;
  if (state.range(1) != 0) mission.ZoomIn();

  float dragged = 0;
  Input().FingerDown(0, kThumb);
  MeasurePictures(state, [&] {
    Input().FingerMove(0, kThumb + Vec2{PingPong(dragged += kPixelsAPicture, kSwing), 0});
    mission.Draw();
  });
}
void AtHipAndInScope(benchmark::internal::Benchmark* pictures) {
  pictures->ArgNames({"district", "scope"})->ArgsProduct({{1, 2, 3}, {0, 1}});
  pictures->Iterations(30)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(CrowdedPicture, low, PictureQualityType::Low)->Apply(AtHipAndInScope);
BENCHMARK_CAPTURE(CrowdedPicture, high, PictureQualityType::High)->Apply(AtHipAndInScope);

// The dearest first look of all the district's missions, at high quality. The label names those over the budget.
void FirstLooks(benchmark::State& state) {
  RenderStats most;
  std::string tooDear;
  for (auto _ : state) {
    for (const Staged& staged : MissionsIn(state)) {
      MissionOnScreen mission;
      if (!mission.Start(state, staged.id, PictureQualityType::High)) return;
      mission.Draw();  // with the shadows of the whole district
      mission.Draw();
      const auto [calls, triangles] = Rendering().Stats();
      most = {std::max(most.drawCalls, calls), std::max(most.triangles, triangles)};
      if (calls > kBudget.drawCalls || triangles > kBudget.triangles) {
        tooDear += Format("{0} ({1}, {2}) ", staged.id, calls, triangles);
      }
    }
  }
  state.counters["calls"] = most.drawCalls;
  state.counters["triangles"] = most.triangles;
  state.SetLabel(tooDear);
}
BENCHMARK(FirstLooks)->ArgName("district")->DenseRange(1, 3)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
