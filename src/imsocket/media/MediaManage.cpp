#include "imsocket/line/ReqContextItem.h"
#include "imsocket/media/IMedia.h"
#include "media/Media.pb.h"

namespace velmora {

MediaManage::MediaManage() : IMedia(CMD, {proto::media::CMediaAckResp::descriptor()}, Unreadable::FAILS) {
  notifies<MediaStartNotify>(MEDIA_NOTIFY, "CMediaStartNotify", "start_notify");
  notifies<MediaTerminateNotify>(TERMINATE_NOTIFY, "CMediaTerminateNotify");
  notifies<MediaInfoData>(ACK_NOTIFY, "CMediaAckNotify");
}

bool MediaManage::receive(const ReqContextItem& item) {
  if (!item.callBack || item.subCmd != ack.subCmd || item.response().has_protocol_content())
    return IMedia::receive(item);
  SocketDataAgent agent = agentOf(item);
  // An answer without a body is valid: it names no servers for the users' streams.
  agent.content = MediaInfoData();
  item.callBack(agent);
  return true;
}

}  // namespace velmora
