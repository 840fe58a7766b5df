#pragma once

// When a cut-scene plays.
enum class CGType { MissionStart, MissionEnd, ChapterTransition };
