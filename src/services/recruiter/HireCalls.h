#pragma once

#include "services/calls/LineCalls.h"
#include "services/calls/Parameter.h"
#include "services/recruiter/ZPInterfaceConfig.h"

namespace velmora {

// The two error codes with which the recruitment server can answer any command.
namespace ZPServerResultCode {
enum : int { SYSTEM_ERROR = -1, BUSS_ERROR = -2 };
}

inline constexpr Envelope HIRE_ENVELOPE{"resultcode", "result", "resultmsg"};
// For the commands of the job list: only SYSTEM_ERROR and BUSS_ERROR are refusals; other codes, or none, mean success.
inline constexpr Envelope LENIENT_HIRE_ENVELOPE{
    HIRE_ENVELOPE.code, HIRE_ENVELOPE.data, HIRE_ENVELOPE.message, [](const Json& code) {
      return code == ZPServerResultCode::SYSTEM_ERROR || code == ZPServerResultCode::BUSS_ERROR;
    }};

// Wraps a reader for commands that may send an error code together with valid data. Such data are read, and the code is
// ignored. If there are no data, an error code is a failure, as usual. Pass the result to Call::readPage().
template <class Read>
auto whateverTheCode(Read reader) {
  return [reader = std::move(reader)](const Json& page) {
    using Answer = Made<std::decay_t<std::invoke_result_t<const Read&, const Json&>>>;
    const Json data = page[HIRE_ENVELOPE.data];
    const bool isEmpty = data.items().isEmpty() && data.value().toObject().isEmpty();
    const bool counts = !isEmpty || (data.hasValue() && page[HIRE_ENVELOPE.code].isMissing());
    const Outcome<Json> opened = counts ? Outcome(data) : HIRE_ENVELOPE.open(page);
    return opened ? Answer::outcome(reader(*opened)) : opened.failure();
  };
}

// Sends commands to the recruitment web server. The IM server relays them. If a command changes something, call
// changing() on the returned Call, before you send it: otherwise it may be sent twice.
//
//   hire_.command(ZPInterfaceConfig::GET_JOB_LIST, {{"uid", uid}, {"p", page}}).read(jobsOf, answer);
class HireCalls : public LineCalls {
 public:
  Call command(const QString& name, const Parameters& parameters = {}, Cookie cookie = Cookie::REFRESHING);
};

}  // namespace velmora
