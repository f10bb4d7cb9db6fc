#include "imsocket/file/FileUtil.h"
#include "imsocket/file/IFile.h"

namespace velmora {

FileManage::FileManage() : IFile(CMD, {proto::file::CFileSendContent::descriptor()}, Unreadable::FAILS) {
  notifies<FileSendNotify>(FILE_NOTIFY, "CFileSendContent");
}

}  // namespace velmora
