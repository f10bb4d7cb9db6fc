#pragma once

#include "events/ViewEvents.h"
#include "runtime/EventDispatcher.h"

namespace velmora {

// Makes a chat picture small and stores it. Every start() is answered by one ImageCompressionEvent: IS_BUSY while an
// earlier job runs, DATA_HAS_PROBLEM without a file, a failure, or IMAGE_COMPRESSION_COMPLETE with a Result. It stays
// until it has answered; several at work answer in the order in which they were started.
class ImageCompression : public EventDispatcher {
 public:
  struct Result {
    QString url;  // the stored file
    QByteArray byteArray;
    QString md5;
    int imgWidth = 0;
    int imgHeight = 0;
    qint64 oldSize = 0;  // bytes of the file that was given, and of the one that was stored
    qint64 newSize = 0;
  };

  // The folder is the shared one: ResourceDirectory::getDictoryByType(ResourceType::IMAGE).
  void start(const QString& file, const QString& savePath, int maxWidth, int maxHeight);
  bool isRunning() const { return isRunning_; }

 private:
  void tell(const char* type, std::any data = {});

  bool isRunning_ = false;
};

}  // namespace velmora
