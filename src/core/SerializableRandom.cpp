#include "core/SerializableRandom.h"

#include "data/DataText.h"

SerializableRandom::SerializableRandom(int32_t Seed) {
  int32_t last = MSEED - (Seed < 0 ? -Seed : Seed), next = 1;
  SeedArray[55] = last;
  for (int32_t i = 1; i < 55; ++i) {
    int32_t& place = SeedArray[21 * i % 55];
    place = next;
    next = last - next;
    if (next < 0) next += MBIG;
    last = place;
  }
  for (int32_t round = 0; round < 4; ++round) {
    for (int32_t i = 1; i < 56; ++i) {
      SeedArray[i] -= SeedArray[1 + (i + 30) % 55];
      if (SeedArray[i] < 0) SeedArray[i] += MBIG;
    }
  }
}

SerializableRandom::SerializableRandom()
    : SerializableRandom(
          static_cast<int32_t>(std::chrono::steady_clock::now().time_since_epoch() / std::chrono::milliseconds(1))) {}

int32_t SerializableRandom::InternalSample() {
  inext = inext % 55 + 1;
  inextp = inextp % 55 + 1;
  int32_t sample = SeedArray[inext] - SeedArray[inextp];
  if (sample < 0) sample += MBIG;
  return SeedArray[inext] = sample;
}

int32_t SerializableRandom::Next(int32_t maxValue) {
  if (maxValue < 0) throw std::out_of_range("ArgumentOutOfRange_MustBePositive:maxValue");
  return static_cast<int32_t>(NextDouble() * maxValue);
}

int32_t SerializableRandom::Next(int32_t minValue, int32_t maxValue) {
  if (maxValue < minValue) throw std::out_of_range("Argument_MinMaxValue:minValue,maxValue");
  int64_t range = int64_t{maxValue} - minValue;
  double part = 0;
  if (range <= MBIG) {
    part = NextDouble();
  } else {  // one sample has too few values
    double sample = InternalSample();
    if (InternalSample() % 2 == 0) sample = -sample;
    part = (sample + 2147483646) / 4294967293;
  }
  return static_cast<int32_t>(minValue + static_cast<int64_t>(part * static_cast<double>(range)));
}

void SerializableRandom::NextBytes(std::span<uint8_t> buffer) {
  for (uint8_t& byte : buffer) byte = static_cast<uint8_t>(InternalSample());
}

void SerializableRandom::WriteXml(XmlElement& to) const {
  to.attributes = {{"inext", std::to_string(inext)},
                   {"inextp", std::to_string(inextp)},
                   {"SeedArray", fmt::format("{}", fmt::join(SeedArray, ","))}};
}

void SerializableRandom::ReadXml(const XmlElement& from) {
  auto* first = from.Attribute("inext");
  auto* second = from.Attribute("inextp");
  auto* seeds = from.Attribute("SeedArray");
  if (!first || !second || !seeds) throw std::invalid_argument("no state of a random generator");
  auto index = [](const std::string& text) {
    int32_t value = ParseNumber<int32_t>(text).value();
    return value >= 0 && value < 56 ? value : throw std::out_of_range(text);
  };
  SerializableRandom read = *this;
  read.inext = index(*first);
  read.inextp = index(*second);
  auto parts = SplitText(*seeds);
  for (size_t i = 0; i < parts.size(); ++i) read.SeedArray.at(i) = ParseNumber<int32_t>(parts[i]).value();
  *this = read;
}
