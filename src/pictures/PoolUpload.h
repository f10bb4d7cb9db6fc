#pragma once

#include <any>

#include "utils/WebLoader.h"

namespace velmora {

// Uploads one picture to one of the servers for post pictures. It sends COMPLETE or, after a failure, ERROR or
// IO_ERROR. Create a new object for each picture, with std::make_shared.
class PoolUpload : public WebLoader {
 public:
  static constexpr char COMPLETE[] = "complete";
  static constexpr char IO_ERROR[] = "ioError";

  QString serverPath;  // path of the stored picture on the picture site, without the host; valid after COMPLETE
  std::any data;       // free for the caller's own use

  void upLoadPic(const QByteArray& jpeg);

 protected:
  PoolUpload(const char* folder, const char* size) : folder_(folder), size_(size) {}

 private:
  void answered(const HttpReply& reply) override;

  const char* const folder_;
  const char* const size_;
};

// Uploads the photos of post forms.
class ImageUpload2 : public PoolUpload {
 public:
  ImageUpload2() : PoolUpload("/p1/big/", "0*0") {}
};

// Uploads the picture for a smart promotion: an advertisement for a post, paid per click.
class ImageUpload3 : public PoolUpload {
 public:
  ImageUpload3() : PoolUpload("/bidding/big/", "640*0") {}
};

}  // namespace velmora
