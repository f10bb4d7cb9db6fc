/*
 * Shows a résumé's web page above a bar of buttons that depends on whether the phone number is
 * known and how the loading has ended. The screen rarely uses answers directly: the model writes
 * them into the shared resumeVO and broadcasts, and the handlers here call setButtonsStatus(),
 * which derives the whole bar from that state. Subclasses add the invite and chat buttons through
 * offerInvitation(). Downloads are left to a ResumeDownloader, which opens its own dialogs.
 */
#include "zp/detail/ZPResumeInfoView.h"

#include "events/Reports.h"
#include "platform/PlatformManager.h"
#include "screens/web/PageFrame.h"
#include "ui/alerts/AlertView.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/SmsManager.h"
#include "zp/Reports.h"
#include "zp/detail/ResumeDownloader.h"
#include "zp/stream/Stream.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

constexpr double BAR_HEIGHT = 98, BAR_MARGIN = 20, BAR_BUTTON_HEIGHT = 74, PHONE_BUTTON_WIDTH = 170;
// The padding is (98 - 74) / 2 = 12, which centres a row of buttons in a bar of normal height.
constexpr double BAR_PADDING = (BAR_HEIGHT - BAR_BUTTON_HEIGHT) / 2, WIDTH_FOR_ALL = 700;
constexpr QRgb BAR_GROUND = 0xEDE8E2;
constexpr Style NUMBER_TEXT{.color = 0x40352D, .size = 36, .fontName = fonts::MEDIUM};
// Both backgrounds match the bar, so the number looks like plain text although a tap on it makes a
// call.
constexpr Style NUMBER{
    .normalBackgroundColor = BAR_GROUND, .downBackgroundColor = BAR_GROUND, .textStyle = &NUMBER_TEXT};

}  // namespace

ZPResumeInfoView::ZPResumeInfoView(const ZPResumePtr& resume) : Screen("简历详情"), resumeVO(resume) {
  const auto page = body->add<PageFrame>();
  page_ = page;
  page->onEnd = [this](bool hasCome) {
    htmlLoaded = hasCome;
    // Also set when loading has failed, so that a known number can still be called without the
    // page.
    hasPageEnded_ = true;
    setButtonsStatus();
  };
  addBottomBar();
  addDownloader();
  deleteButton = addAction("删除", [this] { askToDelete(); });
  // Must come after the bar, the downloader and the delete button exist, as it changes their
  // visibility. The page is loaded only afterwards, because onEnd makes the same call.
  setButtonsStatus();
  page->load(resume->url);

  hear(ZPResumeListEvent::PHONE_KNOWN, [this](auto&) { setButtonsStatus(); });
  hear(ZPResumeListEvent::GET_DEL_RESUME, [this](const ZPResumePtr& deleted) {
    if (deleted == resumeVO) close();
  });
  const bool havePhone = !resume->Phone.isEmpty();
  ZPReport::withKindField(havePhone ? ReportLogData::ZP_SHOW_RESUME_INFO : ReportLogData::ZP_SHOW_RESUME_INFO_NO_PHONE);
  // With a known number there is nothing to ask. Otherwise the number arrives through PHONE_KNOWN
  // and not through this reply, which handles only failures.
  if (havePhone) return;
  ask(ZPResumeEvent::GET_PHONE_EVENT, resume).orElse([](const Failure&) {
    AlertView::say(ZPResumeEvent::SERVER_FAILED);
  });
}

void ZPResumeInfoView::addBottomBar() {
  bottomBar_ = body->add<Group>();
  bottomBar_->setBackgroundColor(BAR_GROUND);
  bottomBar_->setPercentWidth(100);
  bottomBar_->setBottom(0);
  // Phone and stranger rows lie in the same place, and setButtonsStatus() shows just one of them.
  for (auto* const row : {&phoneGroup, &strangerGroup_, &numberGroup_}) {
    *row = bottomBar_->add<HGroup>();
    (*row)->setLeft(BAR_MARGIN);
    (*row)->setRight(BAR_MARGIN);
    (*row)->setBottom(BAR_PADDING);
    (*row)->setGap(BAR_MARGIN);
  }

  // This row sits one button height above the others, at 12 + 74 = 86 from the bottom.
  numberGroup_->setBottom(BAR_PADDING + BAR_BUTTON_HEIGHT);
  numberAlone_ = addBarButton(*numberGroup_, NUMBER, {}, [this] { call(); });
  number_ = addBarButton(*phoneGroup, NUMBER, {}, [this] { call(); });
  addBarButton(*phoneGroup, styles::WhiteButton_34_icon, "发短信", [this] {
    // The number is read at the tap, since it is often still unknown when the button is created.
    PlatformManager::instance().systemManager().sendSMS(SmsManager::recipient(resumeVO->Phone), "");
  })->setWidth(PHONE_BUTTON_WIDTH);
  addBarButton(*phoneGroup, styles::YellowButton_34, "打电话", [this] { call(); })->setWidth(PHONE_BUTTON_WIDTH);

  addBarButton(*strangerGroup_, styles::YellowButton_34, "查看联系方式", [this] {
    downloader_->start(resumeVO);
    ZPReport::withKind(ReportLogData::ZP_GET_PHONE);
  });
}

void ZPResumeInfoView::layoutContents(double width, double height) {
  // Rearranges only when the width crosses 700: going from 720 to 690 does, going on to 680 does
  // not. It comes before the base layout, so that the same pass uses the new sizes.
  if (const bool isNarrow = width < WIDTH_FOR_ALL; std::exchange(isNarrow_, isNarrow) != isNarrow) arrangeBar();
  Screen::layoutContents(width, height);
}

// Gives the phone number a line of its own in a narrow window, where the buttons beside it would leave too little room.
void ZPResumeInfoView::arrangeBar() {
  const bool isAlone = isNarrow_ && !resumeVO->Phone.isEmpty();
  // The bar grows from 98 to 172 when the number has its own line.
  const double height = BAR_HEIGHT + (isAlone ? BAR_BUTTON_HEIGHT : 0);
  numberGroup_->setVisible(isAlone);
  number_->setShown(!isAlone);
  // Children 1 and 2 are the message and call buttons, and child 0 is the number. This relies on
  // the order in which addBottomBar() adds them.
  for (const int at : {1, 2}) {
    Element& button = *phoneGroup->childAt(at);
    isAlone ? button.setPercentWidth(100) : button.setWidth(PHONE_BUTTON_WIDTH);
  }
  bottomBar_->setHeight(height);
  // The page ends where the bar begins, so the taller bar does not cover its last lines.
  page_->setBottom(height);
}

std::shared_ptr<Button> ZPResumeInfoView::addBarButton(HGroup& row, const Style& style, const QString& caption,
                                                       std::function<void()> action) {
  const auto button = row.add<Button>(style, caption);
  button->fixLabelLength = true;
  button->fillWidth(BAR_BUTTON_HEIGHT);
  button->addEventListener(TouchEvent::CLICK, [action = std::move(action)](EventObject&) { action(); });
  return button;
}

void ZPResumeInfoView::addDownloader() {
  downloader_ = body->add<ResumeDownloader>(ResumeDownloader::Host{
      .orderId = RechargeMoneyVO::ZP_BUY_RESUME_PACKAGE_id_zpresumeinfoview,
      .showDownloadResumeMsg = [](const ZPResumePtr&,
                                  const QString& words) { AlertView::say(words.isEmpty() ? "简历下载成功!" : words); },
      .downloadKey = ZPReportLogData::RESUMEINFO_DOWNLOADBTN_CLICK,
      .buyKey = ZPReportLogData::RESUMEINFO_BUYBTN_CLICK,
      .cancelKey = ZPReportLogData::RESUMEINFO_BUYBTNCANCEL_CLICK});
}

void ZPResumeInfoView::offerInvitation(const QString& caption, std::function<void()> invite,
                                       std::function<bool()> isInvited) {
  // Setting isInvited_ makes setButtonsStatus() use the two buttons below, so both must exist
  // before its next call.
  isInvited_ = std::move(isInvited);
  inviteButton_ = addBarButton(*strangerGroup_, styles::YellowButton_34, caption, std::move(invite));
  chatBtn = addBarButton(*strangerGroup_, styles::YellowButton_34, "在线沟通", [this] { chat(); });
  hear(ZPTalentSelectionListEvent::INVITED, [this] { setButtonsStatus(); });
  setButtonsStatus();
}

void ZPResumeInfoView::setButtonsStatus() {
  const bool havePhone = !resumeVO->Phone.isEmpty();
  // While the page is loading the bar is hidden. After a failed load it appears only if there is a
  // number to call.
  bottomBar_->setVisible(htmlLoaded || (hasPageEnded_ && havePhone));
  phoneGroup->setVisible(havePhone);
  for (const auto& number : {number_, numberAlone_}) number->setText(resumeVO->Phone);
  arrangeBar();
  strangerGroup_->setVisible(!havePhone);
  deleteButton->setVisible(htmlLoaded);
  // Without an offered invitation, inviteButton_ and chatBtn were never created.
  if (!isInvited_) return;
  inviteButton_->setShown(!isInvited_());
  chatBtn->setShown(isInvited_());
}

void ZPResumeInfoView::call() {
  ask(ZPResumeEvent::RESUME_INFO_PHONE_BUTTON_CLICK_EVENT, resumeVO->Phone);
}

void ZPResumeInfoView::chat() {
  Framework::getInstance().broadcast(ZPMessageEvent::TO_CHAT_VIEW_FROM_RESUME,
                                     ZPChatVO{resumeVO->ruserId, {}, isInvited_()});
}

void ZPResumeInfoView::askToDelete() {
  // A deletion during a running download would compete with it, since both write the phone and
  // type of the same résumé.
  if (downloader_->busy()) return;
  AlertView::ask("您确定删除此简历吗？", bound([this] {
                   // No success hint is needed: GET_DEL_RESUME closes this screen.
                   ask(ZPResumeEvent::DELETE_RESUME_EVENT, resumeVO).withoutSuccessHint().withFailureAlert();
                 }));
}

}  // namespace velmora
