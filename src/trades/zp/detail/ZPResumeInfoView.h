#pragma once

#include "screens/Screen.h"
#include "zp/detail/ResumeDetail.h"

namespace velmora {

class ResumeDownloader;

// One résumé: the server's page of it, and below that its phone number or the ways to reach its writer.
class ZPResumeInfoView : public Screen {
 public:
  explicit ZPResumeInfoView(const ZPResumePtr& resume);

 protected:
  // For the résumé of a stranger, who can be invited and, once he is, written to.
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
  bool hasPageEnded_ = false;  // it may have failed
  bool isNarrow_ = false;
  std::function<bool()> isInvited_;  // null unless an invitation is offered
  std::shared_ptr<Element> page_;
  std::shared_ptr<Group> bottomBar_;
  std::shared_ptr<HGroup> phoneGroup, strangerGroup_, numberGroup_;  // the last one lies above the first
  std::shared_ptr<Button> number_, numberAlone_, inviteButton_, chatBtn, deleteButton;
  std::shared_ptr<ResumeDownloader> downloader_;
};

}  // namespace velmora
