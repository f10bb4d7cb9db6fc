#pragma once

#include <QtGui/QImage>

#include "model/Pictures.h"

namespace velmora {

// Makes pictures smaller and stores them, for post forms and the image assistant. It works in the background, on one
// picture after the other. Each callback is called once.
class CompressImage {
 public:
  enum Code { STORED = 0, LOAD_FAILED = -1, STORE_FAILED = -2 };
  // With STORED the picture has its md5, data and img. With the other codes it is null, and error says what went wrong.
  using Callback =
      std::function<void(int code, const std::shared_ptr<ImgAssistantData>& picture, const QString& error)>;

  static CompressImage& getInstance();

  // Pass the folder of the user: ResourceDirectory::getUserDictoryByType(uid, ResourceType::IMAGE).
  void compress(const QString& file, int maxW, int maxH, const QString& folder, Callback callback);
  void compressForBitmapdata(const QImage& picture, int maxW, int maxH, const QString& folder, Callback callback);
};

}  // namespace velmora
