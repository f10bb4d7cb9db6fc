#include "imsocket/hire/HireManager.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/hire/HireUtil.h"

namespace velmora {
namespace {

using namespace proto::hire;

constexpr char HTTP_REQUEST[] = "http_request";
constexpr char GETRESUMEFREECOUNT[] = "getresumefreecount";
constexpr char GETRESUMEFREE[] = "getresumefree";

const ReplyTable& replies() {
  static const ReplyTable table{
      {HTTP_REQUEST, HireUtil::httpRequest},
      {GETRESUMEFREECOUNT, HireUtil::getResumeFreeCount},
      {GETRESUMEFREE, HireUtil::getResumeFree},
  };
  return table;
}

}  // namespace

void HireManager::hireHttpRequestReq(const HireHttpRequestReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CHireHttpRequestReq>();
  if (!req.cmd.isNull()) message->set_cmd(req.cmd.toStdString());
  message->set_method(req.method);
  if (!req.cookie.isNull()) message->set_cookie(req.cookie.toStdString());
  for (const QString& parameter : req.postparam) message->add_postparam(parameter.toStdString());
  request(CMD, HTTP_REQUEST, req, message, callback, std::move(args));
}

void HireManager::getResumeFreeCount(const HireGetResumeFreeCountReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GETRESUMEFREECOUNT, req, std::make_shared<CHireGetResumeFreeCountReq>(), callback, std::move(args));
}

void HireManager::getResumeFree(const HireGetResumeFreeReq& req, const SocketCallback& callback, Args args) {
  request(CMD, GETRESUMEFREE, req, std::make_shared<CHireGetResumeFreeReq>(), callback, std::move(args));
}

bool HireManager::receive(const ReqContextItem& item) {
  return answer(item, replies());
}

}  // namespace velmora
