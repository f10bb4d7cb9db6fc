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
// For the lists of the job pickers and the commands of the job list, where every other code, or none, is a success.
inline constexpr Envelope LENIENT_HIRE_ENVELOPE{
    HIRE_ENVELOPE.code, HIRE_ENVELOPE.data, HIRE_ENVELOPE.message, [](const Json& code) {
      return code == ZPServerResultCode::SYSTEM_ERROR || code == ZPServerResultCode::BUSS_ERROR;
    }};

// Commands of the recruitment web server, which the IM server runs for the recruiter. None is sent twice.
//
//   hire_.command(ZPInterfaceConfig::GET_JOB_LIST, {{"uid", uid}, {"p", page}}).read(jobsOf, answer);
class HireCalls : public LineCalls {
 public:
  Call command(const QString& name, const Parameters& parameters = {}, Cookie cookie = Cookie::REFRESHING);
};

}  // namespace velmora
