#include "text/Gb2312.h"

#include <algorithm>
#include <iterator>

namespace velmora {
namespace {

struct Row {
  quint16 character, code;
};

constexpr Row TABLE[] = {
#include "Gb2312Table.inc"
};

}  // namespace

quint16 gb2312Code(char16_t character) {
  const Row* const found = std::lower_bound(std::begin(TABLE), std::end(TABLE), character,
                                            [](const Row& row, char16_t wanted) { return row.character < wanted; });
  return found != std::end(TABLE) && found->character == character ? found->code : 0;
}

}  // namespace velmora
