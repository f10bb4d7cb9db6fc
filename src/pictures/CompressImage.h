#pragma once

#include <QtGui/QImage>

#include "model/Pictures.h"

namespace velmora {

// Makes pictures small for the post forms and the image assistant, and stores them. Jobs run one after the other beside
// the event loop, and each answers its own caller, once.
class CompressImage {
 public:
  enum Code { STORED = 0, LOAD_FAILED = -1, STORE_FAILED = -2 };
  // With STORED the picture has its md5, data and img; otherwise it is null, and the text says what went wrong.
  using Callback =
      std::function<void(int code, const std::shared_ptr<ImgAssistantData>& picture, const QString& error)>;

  static CompressImage& getInstance();

  // The folder is the user's: ResourceDirectory::getUserDictoryByType(uid, ResourceType::IMAGE).
  void compress(const QString& file, int maxW, int maxH, const QString& folder, Callback callback);
  void compressForBitmapdata(const QImage& picture, int maxW, int maxH, const QString& folder, Callback callback);
};

}  // namespace velmora
