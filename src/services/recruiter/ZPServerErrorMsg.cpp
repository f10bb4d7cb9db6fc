#include "services/recruiter/ZPServerErrorMsg.h"

#include "imsocket/SocketErrorCode.h"

namespace velmora {

QString ZPServerErrorMsg::getZPServerErrorMsg(int code) {
  switch (code) {
    case SocketErrorCode::FAILURE:
      return "网络不稳定，请稍后重试";
    case SocketErrorCode::SEND_DATA_TIMEOUT:
      return "数据处理超时，请稍后重试";
    case SocketErrorCode::SOCKET_UNCAUGHTERROR:
      return "数据处理发生未知异常，请稍后重试";
    case SocketErrorCode::SOCKET_CLOSE:
      return "本机与服务器已断开连接，请退出AAP后重新登录";
    case SocketErrorCode::SOCKET_SECURITYERROR:
      return "安全沙箱错误，未检测到APP运行所需的环境。请与Orvane技术客服联系";
  }
  if (code >= RespErrorCodes::SERVER_ERROR) return "服务器返回未知错误，请与Orvane客服或销售代表联系";
  if (code >= RespErrorCodes::CLIENT_ERROR)
    return "请求数据异常，请重试。如果多次出现此提示，请与Orvane客服或销售代表联系";
  return {};
}

}  // namespace velmora
