#include "imsocket/file/FileUtil.h"

#include "imsocket/client/WireText.h"

namespace velmora {

FileSendNotify FileUtil::file_send_notify(const proto::file::CFileSendContent& message) {
  FileSendNotify item;
  item.name = textOf(message.has_file_name(), message.file_name());
  item.md5 = hexOf(message.has_file_md5(), message.file_md5());
  item.time = idOf(message.has_time(), message.time());
  item.size = message.file_size();
  item.type = textOf(message.has_file_type(), message.file_type());
  item.fromUid = idOf(message.has_from_uid(), message.from_uid());
  item.fromSourceType = int(message.from_source_type());
  item.toUid = idOf(message.has_to_uid(), message.to_uid());
  item.sendType = int(message.send_type());
  return item;
}

}  // namespace velmora
