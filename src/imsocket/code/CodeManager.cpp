#include "code/Code.pb.h"
#include "imsocket/code/ICode.h"

namespace velmora {

CodeManager::CodeManager() : ICode(CMD, {proto::code::CCodeGenSmsCodeReq::descriptor()}) {}

}  // namespace velmora
