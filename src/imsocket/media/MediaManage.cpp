#include "imsocket/media/MediaManage.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/client/WireText.h"
#include "imsocket/line/SocketUtil.h"
#include "imsocket/media/MediaUtil.h"

namespace velmora {
namespace {

using namespace proto::media;

constexpr char START[] = "start";
constexpr char TERMINATE[] = "terminate";
constexpr char ACK[] = "ack";

// What the server sends by itself, where the event has another name.
constexpr char START_NOTIFY[] = "start_notify";

const NotifyTable& notices() {
  static const NotifyTable table{
      {START_NOTIFY, IMedia::MEDIA_NOTIFY, MediaUtil::start_notify},
      {IMedia::TERMINATE_NOTIFY, IMedia::TERMINATE_NOTIFY, MediaUtil::terminate_notify},
      {IMedia::ACK_NOTIFY, IMedia::ACK_NOTIFY, MediaUtil::ack_notify},
  };
  return table;
}

}  // namespace

void MediaManage::start(const MediaStartReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CMediaStartReq>();
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_to_uid(*uid);
  message->set_media_type(quint32(req.mediaType));
  request(CMD, START, req, message, callback, std::move(args));
}

void MediaManage::terminate(const MediaTerminateReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CMediaTerminateReq>();
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_to_uid(*uid);
  message->set_media_type(quint32(req.mediaType));
  request(CMD, TERMINATE, req, message, callback, std::move(args));
}

void MediaManage::ack(const MediaAckReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CMediaAckReq>();
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_to_uid(*uid);
  message->set_ack_code(req.ackCode);
  if (!req.session.isNull()) message->set_session(bytesOfHex(req.session));
  request(CMD, ACK, req, message, callback, std::move(args));
}

bool MediaManage::receive(const ReqContextItem& item) {
  static const ReplyTable replies{{ACK, MediaUtil::ack}};
  if (!item.callBack || item.subCmd != ACK || item.response().has_protocol_content()) {
    handOn(*this, item, replies, notices());
    return true;
  }
  // Without a body, there are no servers.
  SocketDataAgent agent = agentOf(item);
  if (item.response().type() == proto::PACK_TYPE_RESP) agent.content = MediaInfoData();
  item.callBack(agent);
  return true;
}

}  // namespace velmora
