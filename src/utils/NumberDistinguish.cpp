#include "utils/NumberDistinguish.h"

namespace velmora {

std::vector<NumberLocation> NumberDistinguish::startDistinguish(const QString& text) {
  constexpr int SHORTEST = 5, LONGEST = 15;
  std::vector<NumberLocation> found;
  int start = 0;
  for (int i = 0; i <= int(text.size()); ++i) {
    const char16_t unit = i < text.size() ? text[i].unicode() : u' ';
    if ((unit >= u'0' && unit <= u'9') || unit == u'+' || unit == u'-') continue;
    if (i - start >= SHORTEST && i - start <= LONGEST) found.push_back({start, i});
    start = i + 1;
  }
  return found;
}

}  // namespace velmora
