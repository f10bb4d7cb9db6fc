#pragma once

#include "driver/Roads.h"

namespace velmora {

// Opens screens on a bad connection, and finds the texts that never appear.
class BadLineTraveller : public Traveller {
 public:
  using Traveller::Traveller;

  // Opens the screen at the end of a road (the taps that lead there), once on a bad connection and once on a good one.
  // Returns the texts that are missing on the bad connection, even after a minute. If the screen has not opened there,
  // also returns its class name.
  QStringList missingTexts(const QString& road, const std::function<void()>& spoil);

 private:
  QStringList open(const QStringList& taps, const std::function<void()>& spoil);
};

}  // namespace velmora
