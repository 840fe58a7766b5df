#include "engine/audio/MasterBus.h"

#include <gmock/gmock.h>

#include <vector>

#include "engine/base/Math.h"

namespace {

constexpr size_t kSecond = 44100;

// A tone whose samples fall on either side of its peaks: these are 3 dB higher than any sample.
std::vector<float> Tone(float peak, size_t moments) {
  std::vector<float> samples(2 * moments);
  for (size_t i = 0; i < samples.size(); ++i) {
    samples[i] = peak * std::sin(kPi / 4 + kPi / 2 * static_cast<float>(i / 2 % 4));
  }
  return samples;
}

float Loudest(std::span<const float> samples) {
  const auto [lowest, highest] = std::ranges::minmax(samples);
  return std::max(-lowest, highest);
}

TEST(MasterBusTest, HoldsPeaksAlsoBetweenTheSamplesAndLetsGoAfterwards) {
  MasterBus bus;
  std::vector<float> soft = Tone(0.1f, kSecond);
  bus.Process(soft);
  const float usual = std::abs(soft.back());
  EXPECT_GT(usual, 0.07f);

  const float highestSample = MasterBus::kHighestPeak * std::sqrt(0.5f);
  for (const size_t moments : {kSecond / 1000, kSecond / 7, kSecond}) {
    std::vector<float> sound = Tone(3, moments);
    const std::vector<float> after = Tone(0.1f, kSecond);
    sound.insert(sound.end(), after.begin(), after.end());
    bus.Process(sound);
    EXPECT_LE(Loudest(sound), 1.001f * MasterBus::kHighestPeak);
    // Where the tone is steady, its samples stay as far below its peaks as they were.
    if (moments > kSecond / 10) {
      EXPECT_NEAR(Loudest(std::span(sound).subspan(moments, 100)), highestSample, 0.01f);
    }
    EXPECT_NEAR(std::abs(sound.back()), usual, 0.01f * usual);
  }
}

// What sounds before a blast is turned down in even steps: a single sample at the old volume is a click.
TEST(MasterBusTest, StepsBackBeforeABlastWithoutAClick) {
  std::vector<float> sound(2000, 0.3f);
  sound.resize(4000, 3);
  MasterBus().Process(sound);
  const auto blast = std::ranges::find_if(sound, [](float sample) { return sample > 0.5f; });
  const float usual = *std::prev(blast, 400);
  EXPECT_LT(*std::prev(blast), 0.3f * usual);
  for (auto sample = std::prev(blast, 400); sample + 2 < blast; ++sample) {
    EXPECT_LE(sample[2], 1.001f * sample[0]) << blast - sample << " samples before the blast";
  }
}

}  // namespace
