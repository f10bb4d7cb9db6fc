#pragma once

#include <map>
#include <string>

#include "localserver/World.h"

namespace localserver {

// The "code" service: verification by SMS. No phone gets these, so a lively server prints them.
class SmsCodes {
 public:
  explicit SmsCodes(World& world);

  void send(quint64 mobile);
  // Empty when none waits.
  std::string sentTo(quint64 mobile) const { return sent_.contains(mobile) ? sent_.at(mobile) : ""; }
  // Whether one ever went there.
  bool wasAsked(quint64 mobile) const { return sent_.contains(mobile); }
  // A code is good once.
  bool redeem(quint64 mobile, const std::string& code);

 private:
  const bool printed_;
  std::map<quint64, std::string> sent_;
};

}  // namespace localserver
