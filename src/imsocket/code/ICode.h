#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/code/CodeItems.h"

namespace velmora {

// The "code" service: verification by SMS. No screen uses it yet.
class ICode : public Service {
 public:
  Operation<CodeGenSmsCodeReq> genSmsCode{this, "gen_sms_code", "CCodeGenSmsCodeReq"};
  Operation<CodeCheckSmsCodeReq> checkSmsCode{this, "check_sms_code", "CCodeCheckSmsCodeReq"};

 protected:
  using Service::Service;
};

class CodeManager : public ICode {
 public:
  static constexpr char CMD[] = "code";

  CodeManager();
};

}  // namespace velmora
