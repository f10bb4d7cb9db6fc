#pragma once

#include "events/ViewEvents.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// Makes a chat picture small and stores it. Create the object with std::make_shared: it then lives until it has
// answered, even if you release it. Each start() is answered by one ImageCompressionEvent:
// - IMAGE_COMPRESSION_COMPLETE, with a Result
// - IS_BUSY if this object is still working on an earlier picture
// - an error, such as DATA_HAS_PROBLEM if the file does not exist
class ImageCompression : public EventDispatcher {
 public:
  struct Result {
    QString url;  // the stored file
    QByteArray byteArray;
    QString md5;
    int imgWidth = 0;
    int imgHeight = 0;
    qint64 oldSize = 0;  // size of the original file in bytes; newSize is that of the stored file
    qint64 newSize = 0;
  };

  // `savePath` must be ResourceDirectory::getDictoryByType(ResourceType::IMAGE), the folder in which chats look for
  // their pictures.
  void start(const QString& file, const QString& savePath, int maxWidth, int maxHeight);
  bool isRunning() const { return isRunning_; }

 private:
  void tell(const char* type, std::any data = {});

  bool isRunning_ = false;
};

}  // namespace velmora
