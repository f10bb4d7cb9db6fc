#pragma once

#include <map>
#include <string>

#include "localserver/World.h"

namespace localserver {

// Serves verification by SMS, as the "code" service. Sends no real SMS, but prints each code if World::Options::lively
// is set.
class SmsCodes {
 public:
  explicit SmsCodes(World& world);

  void send(quint64 mobile);
  // Returns the last code that was sent to this number; empty if there is none, or it was used.
  std::string sentTo(quint64 mobile) const { return sent_.contains(mobile) ? sent_.at(mobile) : ""; }
  // Whether a code was ever sent to this number.
  bool wasAsked(quint64 mobile) const { return sent_.contains(mobile); }
  // Whether the code is right. A right code is valid only once.
  bool redeem(quint64 mobile, const std::string& code);

 private:
  const bool printed_;
  std::map<quint64, std::string> sent_;
};

}  // namespace localserver
