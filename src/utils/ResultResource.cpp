#include "utils/ResultResource.h"

#include "mvc/ResultCode.h"

namespace velmora {

QString ResultResource::getString(int code) {
  switch (code) {
    case ResultCode::TIMEOUT:
      return "请求超时，请重试";
    case ResultCode::FAIL_TRY_CATCH:
      return "程序出现异常，请重试";
    case ResultCode::FAIL_CLIENT:
      return "您填写的信息有误，请检查";
    case ResultCode::FAIL_OFFLINE:
      return "您已掉线，正在重新连接，请稍后再试";
    case ResultCode::FAIL_RECONNECT:
      return "正在重新连接，请稍后再试";
    case ResultCode::FAIL_LOGIN:
      return "登录失败，请重试";
    case ResultCode::FAIL_NETWORK:
      return "网络不给力，请重试";
    case ResultCode::FAIL_SERVER:
      return "服务器繁忙，请稍后再试";
    case ResultCode::FAIL_SERVER_DATA:
      return "数据获取失败，请重试";
    case ResultCode::FAIL_OTHER_SERVER:
      return "服务暂时不可用，请稍后再试";
    case ResultCode::FAIL_OTHER_SERVER_DATA:
      return "服务数据有误，请稍后再试";
    default:
      return {};
  }
}

}  // namespace velmora
