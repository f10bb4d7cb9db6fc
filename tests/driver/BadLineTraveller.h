#pragma once

#include "driver/Roads.h"

namespace velmora {

// Opens screens over a bad line, and finds what they lack for good.
class BadLineTraveller : public Traveller {
 public:
  using Traveller::Traveller;

  // The line goes bad before the last tap of the road, and a minute later the screen is read. Gives the texts that it
  // shows on a good line alone, and the screen itself if it has not come.
  QStringList missingTexts(const QString& road, const std::function<void()>& spoil);

 private:
  QStringList open(const QStringList& taps, const std::function<void()>& spoil);
};

}  // namespace velmora
