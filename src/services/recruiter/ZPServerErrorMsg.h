#pragma once

#include <QtCore/QString>

namespace velmora {

// Explains to the recruiter why a command has failed. No screen uses it yet.
struct ZPServerErrorMsg {
  // Returns the text for the recruiter after a command has ended with this socket code; empty if that is no error.
  static QString getZPServerErrorMsg(int code);
};

}  // namespace velmora
