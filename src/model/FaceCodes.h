#pragma once

#include <QtCore/QString>
#include <vector>

#include "model/Config.h"

namespace velmora {

// Finds the codes of emoticons in a text, such as "/hh". A "/" inside a web address does not begin a code.
struct FaceCodes {
  static constexpr int LENGTH = 3;
  struct Place {
    int at;
    const Config::Face* face;
  };

  // Returns the codes in the order of the text. Runs in linear time, so that a long text from a stranger cannot block
  // the app.
  static std::vector<Place> in(QStringView text);
  // Whether an emoticon's code would become part of a web address if it were appended to the text.
  static bool wouldJoinLink(QStringView text);
};

}  // namespace velmora
