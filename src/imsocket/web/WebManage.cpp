#include "imsocket/web/WebManage.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/line/SocketUtil.h"
#include "imsocket/web/WebUtil.h"

namespace velmora {
namespace {

using namespace proto::web;

constexpr char REMIND[] = "remind";
constexpr char RECOMMEND_POST[] = "recommend_post";

const NotifyTable& notices() {
  static const NotifyTable table{
      {Iweb::REMIND_NOTIFY, Iweb::REMIND_NOTIFY, WebUtil::remind, limits::NOTICE_BYTES},
      {Iweb::RECOMMEND_POST_NOTIFY, Iweb::RECOMMEND_POST_NOTIFY, WebUtil::recommend_post_notify},
  };
  return table;
}

}  // namespace

void WebManage::remind(const WebRemindReq& req, const SocketCallback& callback, Args args) {
  if (!req.detail.isNull()) Control::getInstance().sourceDetail = req.detail;
  auto message = std::make_shared<CWebRemindContent>();
  if (const auto uid = SocketUtil::stringToUint64(req.fromUid)) message->set_from_uid(*uid);
  if (const auto uid = SocketUtil::stringToUint64(req.toUid)) message->set_to_uid(*uid);
  if (const auto time = SocketUtil::stringToUint64(req.time)) message->set_time(*time);
  message->set_remind_type(quint32(req.remindType));
  if (!req.remindData.isNull()) message->set_remind_data(req.remindData.toStdString());
  request(CMD, REMIND, req, message, callback, std::move(args));
}

void WebManage::recommendPost(const WebRecommendPostReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CWebRecommendPostContent>();
  if (const auto uid = SocketUtil::stringToUint64(req.fromUid)) message->set_from_uid(*uid);
  if (const auto uid = SocketUtil::stringToUint64(req.toUid)) message->set_to_uid(*uid);
  if (!req.recommendData.isNull()) message->set_recommend_data(req.recommendData.toStdString());
  message->set_type(req.type);
  request(CMD, RECOMMEND_POST, req, message, callback, std::move(args));
}

bool WebManage::receive(const ReqContextItem& item) {
  handOn(*this, item, {}, notices());
  return true;
}

}  // namespace velmora
