#pragma once

#include <QtCore/QString>

namespace velmora {

// No screen uses it yet.
struct ZPServerErrorMsg {
  // Words for the recruiter when a command failed on the line, by the socket's code; empty for a code that is no error.
  static QString getZPServerErrorMsg(int code);
};

}  // namespace velmora
