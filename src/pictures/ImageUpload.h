#pragma once

#include "model/Pictures.h"
#include "utils/WebLoader.h"

namespace velmora {

// Sends one picture of the image assistant to the user's own desktop client. Make one for each picture, with
// std::make_shared.
class ImageUpload : public WebLoader {
 public:
  enum Code { SENT = 0, SECURITY = -1, IO = -2, STATUS = -3 };
  using Callback = std::function<void(int code, const std::shared_ptr<ImgAssistantData>& item)>;

  // Answers once.
  void upload(const std::shared_ptr<ImgAssistantData>& item, Callback callback = {});

 private:
  void answered(const HttpReply& reply) override;

  std::shared_ptr<ImgAssistantData> imgData_;
  Callback callback_;
};

}  // namespace velmora
