#pragma once

#include <memory>
#include <string>

#include "engine/base/Request.h"

struct FileRequest : Request {
  std::string content;
};

// Reads a whole file in the next frame. The place is a path or a "file://" URL: an absolute one is a file of the
// device, any other one of the packed files.
std::shared_ptr<const FileRequest> ReadFileAsync(std::string place);
