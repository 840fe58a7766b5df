#pragma once

#include <functional>
#include <string>

// Receives the platform's answer to one request: on a later frame, in real time, at most once, perhaps never. It runs
// even when whoever asked is gone, so it must hold its objects by `Ref`.
using ReplyCallback = std::function<void(const std::string& reply)>;
