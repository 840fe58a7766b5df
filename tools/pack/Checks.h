#pragma once

// Reads all packed content with the game's own loaders, which log every mistake with file and line.
void CheckContent();
