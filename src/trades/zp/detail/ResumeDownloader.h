#pragma once

#include "screens/RequestMixin.h"
#include "zp/detail/ResumeDetail.h"

namespace velmora {

// The dialogs on the way to a résumé's phone number: what it costs, the offer of packages or of a first job, the
// download. It lies unseen over a screen's body, which it covers while the server is asked.
class ResumeDownloader : public Panel {
 public:
  // What differs between the screens that download.
  struct Host {
    QString orderId;  // of the packages bought there
    // Tells the recruiter of a download that has succeeded, in the server's words or its own.
    std::function<void(const ZPResumePtr&, const QString& words)> showDownloadResumeMsg;
    // The usage keys of the dialogs' buttons, where they are reported.
    QString downloadKey = {}, buyKey = {}, cancelKey = {};
  };

  explicit ResumeDownloader(Host host);

  void start(const ZPResumePtr& resume);

 private:
  void onceFreeHere(std::function<void()> show);
  void follow(const ZPResumePtr& resume, const DownloadVerdict& verdict);
  void download(const DownloadOrder& order);
  void sell(const PackageOffer& offer);

  const Host host_;
  // What waits of the last tap: two of them he could not tell apart.
  struct Question : CallbackOwner {
    using CallbackOwner::dropCallbacks;
  } question_;
  std::weak_ptr<Element> sale_;
};

// An alert with these words of the server's; without any, that it has failed.
void sayOfResume(const QString& words);

}  // namespace velmora
