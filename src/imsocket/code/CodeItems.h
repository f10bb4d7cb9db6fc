#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests to the "code" service. A cell is a mobile number, in digits.

struct CodeGenSmsCodeReq : ServerReqBase {
  QString cell;

  void fields(Wire& wire) { wire("cell", cell); }
};

struct CodeCheckSmsCodeReq : ServerReqBase {
  QString code;  // as the user typed it
  QString cell;

  void fields(Wire& wire) { wire("code", code)("cell", cell); }
};

}  // namespace velmora
