#pragma once

#include <deque>

#include "model/Pictures.h"
#include "mvc/BeanBase.h"
#include "runtime/Element.h"
#include "runtime/Http.h"

namespace velmora {

// Downloads the pictures of received chat messages when the user taps them, and stores them as files. The `url` of the
// PicUrlItem then becomes the path of the file. After a failure it is FAIL_IMG, and the next tap tries again.
class ImgDownload : public AbstractLogicModel {
 public:
  static constexpr char DEFAULT_IMG[] = "../res/pic_default.png";
  static constexpr char LOADING_IMG[] = "../res/pic_loading.png";
  static constexpr char FAIL_IMG[] = "../res/pic_fail.png";

  void startDownloadImg(const std::shared_ptr<PicUrlItem>& item);

  // Whether to download the picture. If it is stored already, returns false and sets the item's url to its file. Also
  // returns false if the device has no storage: with `showAlert`, the user is told so, and the url becomes FAIL_IMG.
  bool checkImg(const std::shared_ptr<PicUrlItem>& item, bool showAlert = false);

 private:
  void downloadNext();
  void finish(const QString& url);
  void tellOfNoStorage();

  std::deque<std::shared_ptr<PicUrlItem>> downloadQueue_;  // the first one is being downloaded
  Subscription call_;
  std::weak_ptr<Element> told_;
};

}  // namespace velmora
