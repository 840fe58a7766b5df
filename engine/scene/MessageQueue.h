#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Service.h"

// How the platform replies: a text for a described function of a named object, which may be inactive or gone.
class MessageQueue : public Service<MessageQueue> {
 public:
  // From any thread. Delivered early in the next frame, in the order of sending.
  void Send(std::string objectName, std::string function, std::string text);

  void Deliver();

 private:
  struct Message {
    std::string objectName;
    std::string function;
    std::string text;
  };

  std::vector<Message> TakeAll();

  std::mutex lock;
  std::vector<Message> messages;
};

inline MessageQueue& Messages() { return MessageQueue::Current(); }
