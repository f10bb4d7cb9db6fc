#pragma once

#include <QtCore/QString>
#include <vector>

namespace velmora {

struct NumberLocation {
  int startIndex = 0;
  int endIndex = 0;  // one past the last character
};

// Finds what may be phone numbers in a chat text: runs of 5 to 15 digits, "+" and "-".
struct NumberDistinguish {
  static std::vector<NumberLocation> startDistinguish(const QString& text);
};

}  // namespace velmora
