#pragma once

// The player's choice of picture quality, as it is saved. None: not chosen yet.
enum class PictureQualityType { None, Low, Mid, High };
