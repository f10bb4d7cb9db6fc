#pragma once

#include "screens/Screen.h"
#include "zp/detail/ResumeDetail.h"

namespace velmora {

class ResumeDownloader;

// Shows the web page of one résumé, and below it the phone number or buttons to contact the job seeker.
class ZPResumeInfoView : public Screen {
 public:
  explicit ZPResumeInfoView(const ZPResumePtr& resume);

 protected:
  // Adds a button to invite a job seeker who has not applied. After the invitation, a button to chat replaces it.
  void offerInvitation(const QString& caption, std::function<void()> invite, std::function<bool()> isInvited);
  virtual void chat();
  void setButtonsStatus();

  const ZPResumePtr resumeVO;

 private:
  void layoutContents(double width, double height) override;
  void addBottomBar();
  void arrangeBar();
  std::shared_ptr<Button> addBarButton(HGroup& row, const Style& style, const QString& caption,
                                       std::function<void()> action);
  void addDownloader();
  void call();
  void askToDelete();

  bool htmlLoaded = false;
  bool hasPageEnded_ = false;  // true once the web page was loaded or has failed to load
  bool isNarrow_ = false;
  std::function<bool()> isInvited_;  // whether the job seeker was invited; null if the screen offers no invitation
  std::shared_ptr<Element> page_;
  std::shared_ptr<Group> bottomBar_;
  // In a narrow window, the phone number stands in numberGroup_, a row of its own above the buttons of phoneGroup.
  std::shared_ptr<HGroup> phoneGroup, strangerGroup_, numberGroup_;
  std::shared_ptr<Button> number_, numberAlone_, inviteButton_, chatBtn, deleteButton;
  std::shared_ptr<ResumeDownloader> downloader_;
};

}  // namespace velmora
