/*
 * Extends the résumé screen with an invitation for two kinds of job seeker: those found by a
 * search and those recommended by the site. Each constructor passes offerInvitation() a caption,
 * an action and a test that tells whether the person is already invited, which decides between the
 * invite and chat buttons. For a found résumé the server's receipt is shown, and can lead to
 * publishing a job first.
 */
#include "zp/detail/StrangerViews.h"

#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "zp/Reports.h"
#include "zp/detail/ResumeDownloader.h"
#include "zp/talent/Talents.h"

namespace velmora {

FoundResumeView::FoundResumeView(const ZPResumePtr& resume) : ZPResumeInfoView(resume) {
  ZPReport::withKind(ZPReportLogData::RESUMEINVADITE_DETAIL_SHOW);
  // The test reads the shared résumé each time it is called, so it notices when the model sets
  // isVelmoraPushed after an invitation.
  offerInvitation(
      "邀请投递", [this] { invite(); }, [resume] { return resume->isVelmoraPushed; });
}

void FoundResumeView::invite() {
  ask(ZPBatchEvent::CHECK_PUBLISH_JOB_DATA, InvitationToApply{resumeVO}, Cover::BUSY,
      std::bind_front(&FoundResumeView::showReceipt, this))
      .withoutSuccessHint()
      .withFailureAlert();
  ZPReport::withKind(ZPReportLogData::RESUMEINVADITE_BUTTON_CLICK);
}

void FoundResumeView::showReceipt(const InvitationReceipt& receipt) {
  const bool isSent = receipt.code == InvitationReceipt::SENT;
  ZPReport::withKind(isSent ? ZPReportLogData::RESUMEINVADITE_SUCESS_SHOW : ZPReportLogData::RESUMEINVADITE_FAIL_SHOW);
  if (receipt.code == InvitationReceipt::NEEDS_A_JOB) return offerToPublish(receipt.content);
  // A receipt with a title is shown as "title ! " with the content on the next line. A refusal
  // without a title shows the content alone, so that no stray exclamation mark appears.
  sayOfResume(isSent || !receipt.title.isEmpty() ? receipt.title + " ! \n" + receipt.content : receipt.content);
}

void FoundResumeView::offerToPublish(const QString& text) {
  const auto cancel = [] { ZPReport::withKind(ZPReportLogData::RESUMEINVADITE_CANCEL_CLICK); };
  const auto publish = [this] {
    gate_->check(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_WORKBENCH_SKIP).orElse([](const Failure& failure) {
      AlertView::say(textOf(failure, PublishGate::NO_ANSWER));
    });
    ZPReport::withKind(ZPReportLogData::RESUMEINVADITE_PUBLISH_CLICK);
  };
  // Only the publish callback is bound to this view, because it uses gate_. The cancel callback
  // captures nothing.
  AlertView::ask(text, {{"取消", {cancel}}, {"发布", {bound(publish)}}});
}

void FoundResumeView::chat() {
  ZPResumeInfoView::chat();
  ZPReport::withKind(ZPReportLogData::RESUMEINVADITE_CHAT_CLICK);
}

TalentResumeView::TalentResumeView(const ZPTalentPtr& talent)
    : ZPResumeInfoView(talent->TalentSelectionVoToResumeVo()), dataTalent(talent) {
  // The flag is negated: ispush is true as long as the job seeker can still be invited.
  offerInvitation(
      "发送邀请", [this] { invite(); }, [talent] { return !talent->ispush; });
}

void TalentResumeView::invite() {
  // The change takes a list of talents, so the one shown here is sent as a list of one.
  ask(ZPTalentSelectionListEvent::PUSH_TALENTSELECTION_DATA, Invitees{{dataTalent}}, Cover::BUSY,
      [] { AlertView::say("已发送邀请！"); })
      .withoutSuccessHint()
      .withFailureAlert();
  ZPReport::withKind(ZPReportLogData::CLICK_RESUME_INVITATION_BUTTON);
}

}  // namespace velmora
