/*
 * Builds a list of recommended job seekers with a banner above and an invitation bar below, and
 * keeps these in step with the rows. The rows come from the opener or from a request to the model.
 * Whatever changes the rows, their ticks or their invited state ends in showGroups(), which
 * derives banner, bar and select-all box from the list again. Sending hands the ticked rows to the
 * model, whose INVITED event leads back here to a new sort. Banner and bar must be built before
 * the first showGroups(), since it uses their parts.
 */
#include "zp/talent/ZPTalentSelectionListView.h"

#include "events/Reports.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ClosesOnBack.h"
#include "ui/styles/ButtonStyles.h"
#include "zp/Reports.h"
#include "zp/ZPStyles.h"
#include "zp/resumes/Resumes.h"
#include "zp/talent/TalentRows.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

constexpr double LIST_BANNER_HEIGHT = 120, HEADLINE_GAP = 12, HEADLINE_MARGIN = 24, PHONE_SIZE = 72,
                 SELECT_ALL_WIDTH = 220;
// One round through the five entries of RING_PICTURES takes 5 * 250 = 1250 ms.
constexpr qint64 RING_STEP_MS = 250;
constexpr const char* RING_PICTURES[] = {
    "", "resource3_0/zp/talentSelection_tela.png", "resource3_0/zp/talentSelection_telb.png",
    "resource3_0/zp/talentSelection_telc.png", "resource3_0/zp/talentSelection_teld.png"};

constexpr QRgb GUIDE_SHADE = 0x201107;
constexpr double GUIDE_ALPHA = 0.86, GUIDE_GAP = 36, GUIDE_MARGIN = 30;
constexpr QSizeF GUIDE_BUTTON{240, 80};
constexpr Style GUIDE_TITLE{.color = 0xFFFFFF, .size = 44, .fontName = fonts::MEDIUM};
constexpr Style GUIDE_TEXT{
    .color = 0xFFFFFF, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "center"};

// A picture and a text beside it. If the text is too long for one line, it continues in a second one.
class HeadlineGroup : public HGroup {
  void layoutContents(double width, double) override {
    // Relies on the text being the last child, as buildBanner() adds it last. The text gets what
    // the picture and the gap leave: of 600, that is 600 - 72 - 12 = 516. The lower limit of 0
    // prevents a negative width in a very narrow layout.
    setElementSize(*childAt(numChildren() - 1), std::max(0.0, width - PHONE_SIZE - HEADLINE_GAP), NONE);
  }
};

// Whether `one` stands above `other` in the list. Job seekers who were already invited come first: their `ispush` is
// false. Then come higher sort keys. They are compared as texts on purpose: 9 stands above 10.
bool standsAbove(const ZPTalentSelectionVo& one, const ZPTalentSelectionVo& other) {
  const auto rank = [](const ZPTalentSelectionVo& talent) {
    // The name decides between equal sort keys. As the comparison is descending, the greater name
    // comes first.
    return std::tuple(!talent.ispush, QString::number(talent.sortid), talent.name);
  };
  return rank(one) > rank(other);
}

}  // namespace

ZPTalentSelectionListView::ZPTalentSelectionListView(const std::optional<Talents>& given)
    : TalentScreen("推荐求职者", LIST_BANNER_HEIGHT), ismessage_(!given), isLoaded_(given) {
  list->setRenderer<ZPTalentSelectionItemRenderer>(
      OnTalent(bound([this](const ZPTalentPtr& talent) { toggle(talent); })),
      OnTalent(bound([this](const ZPTalentPtr& talent) { talkTo(talent); })));
  buildBanner();
  buildLowerBar();
  placeholder_ = body->add<Placeholder>([this] { load(); });
  placeholder_->setTop(LIST_BANNER_HEIGHT);
  placeholder_->setBottom(0);

  listData->setItems(given.value_or(Talents()));
  showGroups();
  // The model has already changed `ispush` and `sortid` in the shared objects when this event
  // arrives, so sorting the present rows again is enough.
  hear(ZPTalentSelectionListEvent::INVITED, [this] { arrange(); });
  hear(ZPResumeListEvent::GET_DEL_RESUME, [this](const ZPResumePtr& deleted) { forget(*deleted); });
  ZPReport::withKind(ismessage_ ? ReportLogData::SHOW_TALENTSELECTION_WORKBENCH
                                : ReportLogData::SHOW_TALENTSELECTION_JOBPUBLISH);
  // The answer is true until a tap on the guide has been recorded. If the question fails, the
  // guide is left out without a message.
  ask(ZPTalentSelectionListEvent::SHOW_TALENTSELECTION_LAYER, {}, Cover::NONE, [this](bool isDue) {
    if (isDue) showGuide();
  }).orElse([](const Failure&) {});
  if (ismessage_) load();
}

void ZPTalentSelectionListView::buildBanner() {
  const auto headline = banner->add<HeadlineGroup>();
  headline->setSides(HEADLINE_MARGIN);
  headline->setHorizontalAlign(BoxLayout::MIDDLE);
  headline->setVerticalCenter(0);
  headline->setGap(HEADLINE_GAP);
  headline->setVerticalAlign(BoxLayout::MIDDLE);
  doneMark_ = headline->add<BitmapImage>("resource3_0/zp/pushedComplete.png");
  phone_ = headline->add<BitmapImage>();
  phone_->setSize(PHONE_SIZE, PHONE_SIZE);
  Style style = COUNT_STYLE;
  style.wordWrap = true;
  counter->setStyle(style);
  headline->addElement(counter);
  ringing_.repeat(RING_STEP_MS, [this] { ringPhone(); });
}

void ZPTalentSelectionListView::buildLowerBar() {
  lowerBar_ = body->add<SubmitBar>("发送邀请", [this] { sendInvitations(); });
  lowerBar_->submitButton->setStyle(styles::InvitastionButtonStyle);
  lowerBar_->submitButton->setLeft(SELECT_ALL_WIDTH);
  selectAll_ = lowerBar_->add<TickArea>(TickArea::DISC, [this] { toggleAll(); });
  selectAll_->setWidth(SELECT_ALL_WIDTH);
  selectAll_->setPercentHeight(100);
  selectAll_->caption->setText("全选");
}

void ZPTalentSelectionListView::showGuide() {
  struct Guide : Group {
    const ClosesOnBack back{*this};
  };
  // The listener below captures this plain pointer, so that it does not own the layer to which it
  // is attached.
  Group* const layer = add<Guide>().get();
  layer->fillParent();
  layer->setBackgroundAlpha(GUIDE_ALPHA);
  layer->setBackgroundColor(GUIDE_SHADE);
  layer->addEventListener(TouchEvent::CLICK, [this, layer](EventObject&) {
    ask(ZPTalentSelectionListEvent::SET_LAYER_SHOWED).orElse([](const Failure&) {});
    layer->destroy();
  });
  const auto column = layer->add<VGroup>();
  column->setSides(GUIDE_MARGIN);
  column->setVerticalCenter(0);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  column->setGap(GUIDE_GAP);
  column->add<BitmapImage>("resource3_0/zp/feedback_sending.png");
  column->add<Label>(GUIDE_TITLE, "一键邀请求职者");
  column->add<Label>(GUIDE_TEXT, "勾选合适的人，邀请后就能直接和他们聊")->setPercentWidth(100);
  const auto button = column->add<Button>(styles::YellowButton_34, "知道了");
  button->setSize(GUIDE_BUTTON.width(), GUIDE_BUTTON.height());
}

void ZPTalentSelectionListView::ringPhone() {
  // Wraps round at the end of the array: 0, 1, 2, 3, 4, then 0 again. The first call moves to
  // entry 1.
  ringStep_ = (ringStep_ + 1) % std::size(RING_PICTURES);
  phone_->setSource(RING_PICTURES[ringStep_]);
}

void ZPTalentSelectionListView::load() {
  using namespace ZPTalentSelectionListEvent;
  placeholder_->hide();
  ask(GET_TALENTSELECTION_DATA, {}, Cover::BUSY, [this](const Talents& talents) {
    listData->setItems(talents);
    placeholder_->hide();
    // Must be set before arrange(): until then, showGroups() passes nullopt in place of a count,
    // as an unknown number is not the same as 0.
    isLoaded_ = true;
    arrange();
    ZPReport::withKind(ZPReportLogData::SHOW_TANLANTLIST_SSUCESS);
  }).orElse([this](const Failure& failure) {
    // Text from the server takes precedence, and NETWORK_TROUBLE is the fallback. The placeholder
    // was constructed with load() as its callback, which is the way to try again.
    placeholder_->showFailed(textOf(failure, NETWORK_TROUBLE));
    ZPReport::withKind(ZPReportLogData::SHOW_TANLANTLIST_FAIL);
  });
}

void ZPTalentSelectionListView::forget(const ZPResumeVo& deleted) {
  Talents left = listData->toVector();
  // Without a match, the list is left untouched and nothing is redrawn. Removing rows keeps the
  // order of the others, so no sort is needed afterwards.
  if (std::erase_if(left, [&](const ZPTalentPtr& one) { return one->resumeid == deleted.resumeID; }) == 0) return;
  listData->setItems(left);
  showGroups();
}

void ZPTalentSelectionListView::arrange() {
  listData->sort(standsAbove);
  showGroups();
}

// Call this after each change to the rows, to `selected` or to `ispush`, because nothing here is
// updated by itself. A single invited job seeker is enough to switch the banner from the phone and
// the number of candidates to the done mark and the number of invited.
void ZPTalentSelectionListView::showGroups() {
  const bool hasInvited = invited() > 0;
  doneMark_->setShown(hasInvited);
  phone_->setShown(!hasInvited);
  if (hasInvited)
    showInvitedCount();
  else
    showCount(QString(ismessage_ ? "为您优选公司附近" : "为您优选") + "%1位适合的求职者",
              isLoaded_ ? std::optional(listData->count()) : std::nullopt);

  const Talents open = invitable();
  // With nobody left to invite, the bar disappears and the list takes over its height.
  lowerBar_->setVisible(!open.empty());
  list->setBottom(open.empty() ? 0 : SubmitBar::HEIGHT);
  // With three open job seekers and two ticked, the box is unticked; ticking the third one ticks
  // it. For an empty range, all_of() yields true, but then the bar is hidden.
  selectAll_->setTicked(std::ranges::all_of(open, &ZPTalentSelectionVo::selected));
}

Talents ZPTalentSelectionListView::invitable() const {
  // Copies the pointers, not the job seekers. Erasing here leaves the list as it is, while a
  // change made through a returned pointer shows up in the list. toggleAll() depends on that.
  Talents open = listData->toVector();
  std::erase_if(open, [](const ZPTalentPtr& talent) { return !talent->ispush; });
  return open;
}

void ZPTalentSelectionListView::toggle(const ZPTalentPtr& talent) {
  talent->selected = !talent->selected;
  listData->itemUpdated(talent.get());
  showGroups();
}

void ZPTalentSelectionListView::toggleAll() {
  // If two of three are ticked, the box is unticked, so all three become selected. If all three
  // are ticked, all are cleared. The box itself follows in showGroups().
  for (const ZPTalentPtr& talent : invitable()) talent->selected = !selectAll_->ticked();
  redrawRows();
  showGroups();
  ZPReport::withKind(ZPReportLogData::CLICK_SELLECTALL_BUTTON);
}

void ZPTalentSelectionListView::sendInvitations() {
  ZPReport::withKind(ReportLogData::CLICK_SENDINVITATION_BUTTON);
  Talents batch = invitable();
  std::erase_if(batch, [](const ZPTalentPtr& talent) { return !talent->selected; });
  // An empty batch must not reach the model, which reads the first invitee to name the change.
  if (batch.empty()) return showWarning("至少选择一个求职者后才能发送邀请哦！");
  // The callback holds its own copy of the batch, so ticks changed during the request do not alter
  // whom the feedback screen receives. That screen takes the place of the usual success hint.
  ask(ZPTalentSelectionListEvent::PUSH_TALENTSELECTION_DATA, Invitees{batch}, Cover::BUSY, [batch] {
    Framework::getInstance().broadcast(ZPEvent::SHOW_FEEDBACK_LIST_VIEW, batch);
  }).withoutSuccessHint();
}

void ZPTalentSelectionListView::tappedWithoutResume(const ZPTalentPtr& talent) {
  // A false `ispush` means already invited, and then a chat can start even without a resume.
  if (!talent->ispush) return talkTo(talent);
  showWarning("该求职者没有简历。发送邀请后，您可以和此求职者直接交谈哦~");
}

}  // namespace velmora
