#pragma once

#include "mvc/Outcome.h"
#include "utils/Json.h"

namespace velmora {

// The three keys in which a web server wraps its answers, and which of its codes mean no.
struct Envelope {
  const char* code;
  const char* data;
  const char* message;
  bool (*isRefusal)(const Json& code) = [](const Json& code) { return code != 0; };

  // The data, which may be missing. A refusal is FAIL_OTHER_SERVER with the server's code and words; a page that is no
  // such envelope is FAIL_SERVER.
  Outcome<Json> open(const Json& page) const;
};

inline constexpr Envelope WEB_ENVELOPE{"respCode", "respData", "errMsg"};

}  // namespace velmora
