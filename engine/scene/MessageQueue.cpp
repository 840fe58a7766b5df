/*
 * Collects messages under a lock and hands them to the named objects when Deliver is called.
 */
#include "engine/scene/MessageQueue.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"

void MessageQueue::Send(std::string objectName, std::string function, std::string text) {
  const std::scoped_lock guard(lock);
  messages.push_back({std::move(objectName), std::move(function), std::move(text)});
}

void MessageQueue::Deliver() {
  // The whole batch is taken out first, so receivers run without the lock and may send again; what
  // they send waits for the next Deliver.
  for (const Message& message : TakeAll()) {
    SceneObject* const receiver = Objects().FindObject(message.objectName, Inactive::Include);
    if (!receiver || !receiver->Send(message.function, message.text)) {
      Log::Warning("Nobody receives {0} at '{1}'", message.function, message.objectName);
    }
  }
}

std::vector<MessageQueue::Message> MessageQueue::TakeAll() {
  const std::scoped_lock guard(lock);
  return std::exchange(messages, {});
}
