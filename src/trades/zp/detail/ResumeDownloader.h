#pragma once

#include "screens/RequestMixin.h"
#include "zp/detail/ResumeDetail.h"

namespace velmora {

// Downloads a résumé to get its phone number. Shows the dialogs that this needs, for example to confirm the price or to
// buy a package. Add it to a screen's body after the content: it is invisible, but its busy cover blocks taps during a
// request.
class ResumeDownloader : public Panel {
 public:
  // The differences between the screens that use the downloader.
  struct Host {
    QString orderId;  // the beginning of the order numbers for packages bought on this screen
    // Tells the recruiter that a download has succeeded. Called only if this screen is still in front. `words` is the
    // server's message, which may be empty.
    std::function<void(const ZPResumePtr&, const QString& words)> showDownloadResumeMsg;
    // Keys of the usage reports for taps on the dialogs' buttons. An empty key is not reported.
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
  // Owns the callback that opens the dialog for a tapped résumé. It is called as soon as the recruiter is not busy. If
  // they tap another résumé before that, the callback is dropped, so that only one dialog opens.
  struct Question : CallbackOwner {
    using CallbackOwner::dropCallbacks;
  } question_;
  std::weak_ptr<Element> sale_;
};

// Shows an alert with the server's words or, if they are blank, a message that the server has failed.
void sayOfResume(const QString& words);

}  // namespace velmora
