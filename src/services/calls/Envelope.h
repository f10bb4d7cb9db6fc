#pragma once

#include "mvc/Outcome.h"
#include "utils/Json.h"

namespace velmora {

// The format of a web server's answers, such as {"respCode": 0, "respData": {…}, "errMsg": ""}. `code`, `data` and
// `message` are the keys in that object. isRefusal() tells whether a code means that the server has refused.
struct Envelope {
  const char* code;
  const char* data;
  const char* message;
  bool (*isRefusal)(const Json& code) = [](const Json& code) { return code != 0; };

  // Returns the data of an answer; a missing value (Json::isMissing()) if the answer has none. Returns a failure with
  // one of these codes in the following cases:
  // - FAIL_OTHER_SERVER, with the server's code and text: the server has refused.
  // - FAIL_SERVER: `page` is no JSON object, or its code is missing and isRefusal() counts that as a refusal.
  Outcome<Json> open(const Json& page) const;
};

inline constexpr Envelope WEB_ENVELOPE{"respCode", "respData", "errMsg"};

}  // namespace velmora
