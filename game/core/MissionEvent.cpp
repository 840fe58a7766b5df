/*
 * Matches thrown events against patterns: parameters {"1"} fit {"1", "2"}, an empty list fits
 * anything, and a longer one fails.
 */
#include "game/core/MissionEvent.h"

#include <algorithm>

bool MissionEvent::VerifyTo(const MissionEvent& thrown) const {
  const bool senderFits = sender.IsEmpty() || sender == thrown.sender;
  return eventType == thrown.eventType && senderFits &&
         std::ranges::mismatch(parameters, thrown.parameters).in1 == parameters.end();
}
