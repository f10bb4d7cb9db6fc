#pragma once

#include "services/calls/LineCalls.h"
#include "services/calls/Parameter.h"
#include "services/recruiter/ZPInterfaceConfig.h"

namespace velmora {

// The two failures that the recruitment server has for every command.
namespace ZPServerResultCode {
enum : int { SYSTEM_ERROR = -1, BUSS_ERROR = -2 };
}

inline constexpr Envelope HIRE_ENVELOPE{"resultcode", "result", "resultmsg"};
// For the commands of the job list, where every other code, or none, is a success.
inline constexpr Envelope LENIENT_HIRE_ENVELOPE{
    HIRE_ENVELOPE.code, HIRE_ENVELOPE.data, HIRE_ENVELOPE.message, [](const Json& code) {
      return code == ZPServerResultCode::SYSTEM_ERROR || code == ZPServerResultCode::BUSS_ERROR;
    }};

// For readPage(): a list or figures count whatever the code beside them, if there is one. It tells why nothing came.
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

// Commands of the recruitment web server, which the IM server runs for the recruiter.
//
//   hire_.command(ZPInterfaceConfig::GET_JOB_LIST, {{"uid", uid}, {"p", page}}).read(jobsOf, answer);
class HireCalls : public LineCalls {
 public:
  Call command(const QString& name, const Parameters& parameters = {}, Cookie cookie = Cookie::REFRESHING);
};

}  // namespace velmora
