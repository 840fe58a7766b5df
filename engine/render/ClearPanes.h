#pragma once

// Whether panes as clear as those of a railing stop a ray.
enum class ClearPanes { Stop, Pass };
