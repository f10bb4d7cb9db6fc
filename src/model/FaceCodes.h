#pragma once

#include <QtCore/QString>
#include <vector>

#include "model/Config.h"

namespace velmora {

// The codes of faces in a text, such as "/hh". A "/" inside a web address begins none.
struct FaceCodes {
  static constexpr int LENGTH = 3;
  struct Place {
    int at;
    const Config::Face* face;
  };

  // In order. The text may come from anyone: the time is linear.
  static std::vector<Place> in(QStringView text);
  // Whether a code right behind the text would be a part of the address at its end.
  static bool wouldJoinLink(QStringView text);
};

}  // namespace velmora
