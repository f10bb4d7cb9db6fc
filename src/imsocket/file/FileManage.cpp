#include "imsocket/file/FileManage.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/client/WireText.h"
#include "imsocket/file/FileUtil.h"
#include "imsocket/line/SocketUtil.h"

namespace velmora {
namespace {

constexpr char FILE_SEND[] = "send";

}  // namespace

void FileManage::sendFile(const FileSendReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<proto::file::CFileSendContent>();
  message->set_send_type(quint32(req.sendType));
  if (const auto uid = SocketUtil::stringToUint64(req.fromUid)) message->set_from_uid(*uid);
  if (const auto uid = SocketUtil::stringToUint64(req.toUid)) message->set_to_uid(*uid);
  if (const auto time = SocketUtil::stringToUint64(req.time)) message->set_time(*time);
  if (!req.md5.isNull()) message->set_file_md5(bytesOfHex(req.md5));
  if (!req.name.isNull()) message->set_file_name(req.name.toStdString());
  if (!req.type.isNull()) message->set_file_type(req.type.toStdString());
  message->set_file_size(req.size);
  message->set_from_source_type(quint32(req.fromSourceType));
  request(CMD, FILE_SEND, req, message, callback, std::move(args));
}

bool FileManage::receive(const ReqContextItem& item) {
  static const NotifyTable notices{{FILE_NOTIFY, FILE_NOTIFY, FileUtil::file_send_notify}};
  handOn(*this, item, {}, notices);
  return true;
}

}  // namespace velmora
