#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/core/MissionType.h"
#include "game/data/ISaveAble.h"

struct ExMissionEntity;

struct ExMissionData {
  std::string id;
  bool pass = false;
  bool showani = false;  // its pass has been celebrated

  DESCRIBE(ExMissionData, (), id, pass, showani)
};

// The saved record of `ExMissionMgr`.
struct ExMissionDatas {
  std::vector<ExMissionData> exDatalist;
  bool FreeCarGet = false;

  DESCRIBE(ExMissionDatas, (), exDatalist, FreeCarGet)
};

// The extra missions: rows like "Task_01_09", each of which points at a mission of the campaign or at a track. A row is
// passed when that is, whatever its own flag says. The first one opens racing. `MissionStart::StartGame` starts one.
class ExMissionMgr : public TSingleton<ExMissionMgr>, public SaveAble<ExMissionDatas> {
 public:
  using Row = ExMissionEntity;

  ExMissionDatas Save() const override { return record; }
  void Load(std::optional<ExMissionDatas> stored) override;

  // ---- Progress
  static bool CheckLevelPass(const Row& row);
  static bool CheckTheFirstExIsPass();
  // Whether the row before it is passed; false for the first.
  static bool CheckLevelPassLast(const Row& row);
  // Whether the row that gives a free car is passed.
  static bool CheckTheNineCarGet();
  // The place of the first row that is not passed, or else of the last.
  static int GetNowChapterLevel(std::span<const Row* const> rows);
  // The chapter of that row in the whole table.
  static int GetPlayerNowInChapter();

  // ---- Flags
  void SetLevelPass(const Row& row);
  bool CheckLevlAniShow(const Row& row) const;
  void SetLevelAniPass(const Row& row);
  bool FreeCarGet() const { return record.FreeCarGet; }
  void SaveFreeCarGet();

  // ---- The table. A row that is neither `Main` nor `Racing` has no reward and no title.
  static std::vector<const Row*> GetExChapterList(int chapter);
  // Whether a row points at that level of the campaign.
  static bool CheckMissionIsEXmission(int chapter, int level);
  // Nothing when the row names no type.
  static std::optional<MissionType> GetCurMissionype(const Row& row);
  static int GetEntityReward(const Row& row);
  static std::string GetEntityIcon(const Row& row);
  static std::string GetEXmissionTitle(const Row& row);

 private:
  void SetFlag(const Row& row, bool ExMissionData::*flag);

  ExMissionDatas record;
};
