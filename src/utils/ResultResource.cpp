#include "utils/ResultResource.h"

#include "mvc/ResultCode.h"

namespace velmora {

QString ResultResource::getString(int code) {
  static const QHash<int, QString> words{
      {ResultCode::TIMEOUT, "请求超时，请重试"},
      {ResultCode::FAIL_TRY_CATCH, "程序出现异常，请重试"},
      {ResultCode::FAIL_CLIENT, "您填写的信息有误，请检查"},
      {ResultCode::FAIL_OFFLINE, "您已掉线，正在重新连接，请稍后再试"},
      {ResultCode::FAIL_RECONNECT, "正在重新连接，请稍后再试"},
      {ResultCode::FAIL_LOGIN, "登录失败，请重试"},
      {ResultCode::FAIL_NETWORK, "网络不给力，请重试"},
      {ResultCode::FAIL_SERVER, "服务器繁忙，请稍后再试"},
      {ResultCode::FAIL_SERVER_DATA, "数据获取失败，请重试"},
      {ResultCode::FAIL_OTHER_SERVER, "服务暂时不可用，请稍后再试"},
      {ResultCode::FAIL_OTHER_SERVER_DATA, "服务数据有误，请稍后再试"},
  };
  return words.value(code);
}

}  // namespace velmora
