#pragma once

#include <any>

#include "utils/WebLoader.h"

namespace velmora {

// Sends one picture to the picture pool, to one of its servers by chance. COMPLETE, ERROR (the server gave no name for
// it) or IO_ERROR follows, once. Make one for each picture, with std::make_shared.
class PoolUpload : public WebLoader {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char IO_ERROR[] = "ioError";

  QString serverPath;  // the stored picture, below the picture site; complete with COMPLETE
  std::any data;       // the caller's, who finds it again when the answer comes

  void upLoadPic(const QByteArray& jpeg);

 protected:
  PoolUpload(const char* folder, const char* size) : folder_(folder), size_(size) {}

 private:
  void answered(const HttpReply& reply) override;

  const char* const folder_;
  const char* const size_;
};

// The photos of post forms.
class ImageUpload2 : public PoolUpload {
 public:
  ImageUpload2() : PoolUpload("/p1/big/", "0*0") {}
};

// The picture of a smart promotion.
class ImageUpload3 : public PoolUpload {
 public:
  ImageUpload3() : PoolUpload("/bidding/big/", "640*0") {}
};

}  // namespace velmora
