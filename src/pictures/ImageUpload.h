#pragma once

#include "model/Pictures.h"
#include "utils/WebLoader.h"

namespace velmora {

// Uploads one picture of the image assistant, which sends pictures to the user's own computer. The caller must then
// send the desktop client a message about it. Create a new object for each picture, with std::make_shared.
class ImageUpload : public WebLoader {
 public:
  enum Code { SENT = 0, SECURITY = -1, IO = -2, STATUS = -3 };
  using Callback = std::function<void(int code, const std::shared_ptr<ImgAssistantData>& item)>;

  // Sends the picture. `callback` is called once, when the server has answered or the request has failed.
  void upload(const std::shared_ptr<ImgAssistantData>& item, Callback callback = {});

 private:
  void answered(const HttpReply& reply) override;

  std::shared_ptr<ImgAssistantData> imgData_;
  Callback callback_;
};

}  // namespace velmora
