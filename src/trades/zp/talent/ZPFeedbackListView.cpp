#include "zp/talent/ZPFeedbackListView.h"

#include "events/Reports.h"
#include "ui/styles/LabelStyles.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"
#include "zp/parts/SubmitBar.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

constexpr double FEEDBACK_BANNER_HEIGHT = 250, SIGNS_TOP = 32, SIGNS_GAP = 20, COUNTER_TOP = 130, CAPTION_TOP = 186;
constexpr QSizeF RUNNING_LINE{220, 24};
constexpr qint64 TICK_MS = 350, SUMMING_UP_MS = 500;
constexpr const char* LINE_PICTURES[] = {"resource3_0/zp/feedback_line_first.png",
                                         "resource3_0/zp/feedback_line_second.png",
                                         "resource3_0/zp/feedback_line_third.png", ""};
constexpr Style PUBLISH_COUNT_STYLE{.color = 0x99928D, .size = 30, .fontName = fonts::LIGHT};

}  // namespace

ZPFeedbackListView::ZPFeedbackListView(Occasion occasion, const std::optional<Talents>& given)
    : TalentScreen(occasion == INVITATIONS ? "邀请求职者" : "发布成功", FEEDBACK_BANNER_HEIGHT),
      isPublish_(occasion != INVITATIONS) {
  list->setRenderer<ZPFeedbackItemRenderer>(count_, OnTalent(bound([this](const ZPTalentPtr& talent) {
                                              talkTo(talent);
                                              ZPReport::withKind(ReportLogData::CLICK_TALK_BUTTON);
                                            })));
  buildBanner();
  if (occasion == BATCH_PUBLISH) offerSearch();
  for (const ZPTalentPtr& talent : given.value_or(Talents())) talent->ispush = false;
  listData->setItems(given.value_or(Talents()));
  showProgress();
  if (!given) load();
}

void ZPFeedbackListView::buildBanner() {
  const auto centre = [](Element& part, double top) {
    part.setHorizontalCenter(0);
    part.setTop(top);
  };
  running_ = banner->add<HGroup>();
  running_->setGap(SIGNS_GAP);
  running_->setVerticalAlign(BoxLayout::MIDDLE);
  running_->add<BitmapImage>("resource3_0/zp/feedback_sending.png");
  feedbackline = running_->add<BitmapImage>();
  feedbackline->setSize(RUNNING_LINE.width(), RUNNING_LINE.height());
  running_->add<BitmapImage>("resource3_0/zp/feedback_seekers.png");
  centre(*running_, SIGNS_TOP);
  feedbacktelcomplete = banner->add<BitmapImage>("resource3_0/zp/feedback_sent.png");
  feedbacktelcomplete->setVisible(false);
  centre(*feedbacktelcomplete, SIGNS_TOP);

  banner->addElement(counter);
  if (isPublish_) counter->setStyle(PUBLISH_COUNT_STYLE);
  centre(*counter, COUNTER_TOP);
  invalitelabel = banner->add<Label>(styles::GrayLabel_26, isPublish_ ? "" : "邀请发送中…");
  centre(*invalitelabel, CAPTION_TOP);
}

void ZPFeedbackListView::offerSearch() {
  ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_TALANT_VIEW);
  list->setBottom(SubmitBar::HEIGHT);
  body->add<SubmitBar>("查看更多求职者", [] {
    ZPReport::withKind(ZPReportLogData::BATCHPUBLISH_TALANT_MOREBTN_CLICK);
    Framework::getInstance().broadcast(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT);
  });
}

void ZPFeedbackListView::load() {
  using namespace ZPTalentSelectionListEvent;
  completeHandler();
  ask(GET_TALENTSELECTION_DATA, {}, Cover::LOADING, [this](const Talents& talents) {
    listData->setItems(talents);
    showInvitedCount();
  }).orSay(NETWORK_TROUBLE);
}

void ZPFeedbackListView::creationComplete() {
  TalentScreen::creationComplete();
  if (!count_->timeComplete) ticker_.repeat(TICK_MS, [this] { tick(); });
}

void ZPFeedbackListView::showProgress() {
  showCount(isPublish_ ? "正在向%1位求职者发送邀请！" : "已发送给%1位求职者！", count_->currentIndex);
  feedbackline->setSource(LINE_PICTURES[size_t(count_->currentIndex) % std::size(LINE_PICTURES)]);
}

void ZPFeedbackListView::tick() {
  listData->itemUpdated(listData->value(count_->currentIndex++).get());
  showProgress();
  if (count_->currentIndex >= listData->count()) completeHandler();
}

void ZPFeedbackListView::completeHandler() {
  count_->timeComplete = true;
  redrawRows();
  running_->setVisible(false);
  feedbacktelcomplete->setVisible(true);
  invalitelabel->setVisible(false);
  if (!isPublish_) showInvitedCount();
  ticker_.start(SUMMING_UP_MS, [this] {
    counter->setStyle(COUNT_STYLE);
    showInvitedCount();
  });
}

}  // namespace velmora
