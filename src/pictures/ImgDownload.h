#pragma once

#include <deque>

#include "model/Pictures.h"
#include "mvc/BeanBase.h"
#include "runtime/Element.h"
#include "runtime/Http.h"

namespace velmora {

// Fetches the pictures of received chat messages when the user asks for them, one after the other, and keeps them as
// files. The answer is the item's url: the file, or the picture for a failure, from where the next tap asks again.
class ImgDownload : public AbstractLogicModel {
 public:
  static constexpr char DEFAULT_IMG[] = "../res/pic_default.png";
  static constexpr char LOADING_IMG[] = "../res/pic_loading.png";
  static constexpr char FAIL_IMG[] = "../res/pic_fail.png";

  void startDownloadImg(const std::shared_ptr<PicUrlItem>& item);

  // Whether the picture has to be fetched. If its file is there already, the item shows it. Without storage it is not
  // fetched, which the user is told on demand.
  bool checkImg(const std::shared_ptr<PicUrlItem>& item, bool showAlert = false);

 private:
  void downloadNext();
  void finish(const QString& url);
  void tellOfNoStorage();

  std::deque<std::shared_ptr<PicUrlItem>> downloadQueue_;  // the first one is on its way
  Subscription call_;
  std::weak_ptr<Element> told_;
};

}  // namespace velmora
