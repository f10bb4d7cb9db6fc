/*
 * Contains the screen that pins a post or changes its pinning, and the screen that shows the
 * present pinning. Each requests its content in the constructor and builds its rows in show() when
 * the answer arrives. The first turns the server's offers into panels, whose orders it passes to
 * the model together with the post. Neither waits for a particular change to finish before it
 * closes: the base class listens for the event that the model broadcasts after every successful
 * one.
 */
#include "businesspay/top/PostTopViews.h"

#include "businesspay/top/TopPanels.h"
#include "events/BusinessPayEvent.h"
#include "events/NewDay.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/alerts/UserActivity.h"
#include "ui/component/RadioButtonGroup.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

using PostTopEvent::UNSTEADY_NETWORK;

constexpr double REFUSAL_SECONDS = 4, MENU_BUTTON_WIDTH = 180, MENU_BUTTON_HEIGHT = 68;
constexpr Style MENU_TEXT{.color = 0x40352D, .size = 32}, MENU_SELECTED_TEXT{.color = 0xFFFFFF, .size = 32};

// Only the outer corners of the row are round. Of three tabs, the first is round on the left and
// the last on the right; a single tab is round on both sides.
constexpr Style menuButton(bool isFirst, bool isLast) {
  return {.normalBackgroundColor = 0xFFFFFF,
          .downBackgroundColor = 0x66452E,
          .ellipseSize = 40,
          .topLeftRound = isFirst,
          .topRightRound = isLast,
          .bottomRightRound = isLast,
          .bottomLeftRound = isFirst,
          .textStyle = &MENU_TEXT,
          .textDownStyle = &MENU_SELECTED_TEXT};
}

struct TabRow : BoxLayout {
  TabRow() : BoxLayout(HORIZONTAL) { gap = 0; }
};

// The tabs for the ways to pin a post, centred. They become narrower if the screen has no room for their full width.
class PostTopMenuButtonGroup : public Group {
 public:
  PostTopMenuButtonGroup(const QStringList& menuData, std::function<void(int)> chosen) {
    setPercentWidth(100);
    const auto tabs = add<RadioButtonGroup>();
    tabs->setLayout(std::make_unique<TabRow>());
    tabs->setHorizontalCenter(0);
    tabs->setSides(pay::MARGIN);
    // The full width is 180 for each tab, so three tabs take at most 540. On a narrower screen
    // they share the space that is left between the margins.
    tabs->setMaxSize(double(menuData.size()) * MENU_BUTTON_WIDTH, MENU_BUTTON_HEIGHT);
    for (int i = 0; i < menuData.size(); ++i) {
      const auto tab = tabs->add<ToggleButton>(menuButton(i == 0, i + 1 == menuData.size()), menuData[i]);
      tab->fillWidth(MENU_BUTTON_HEIGHT);
    }
    // Selected before the listener is added, so `chosen` is not called for it. The caller has to
    // show the first panel itself.
    tabs->setSelectedIndex(0);
    // The listener belongs to the group, so it holds only a reference. A shared pointer to the
    // group would keep the group alive through its own listener.
    tabs->addEventListener(EventObject::CHANGE,
                           [chosen, &tabs = *tabs](EventObject&) { chosen(tabs.selectedIndex()); });
  }
};

}  // namespace

PostTopScreen::PostTopScreen(const QString& title, const Promoted& post) : PromotionScreen(title, post) {
  hear(BusinessPayEvent::TOP_COMMIT, [this](const QString& id) {
    // The event is broadcast for every post, so the id must be compared. Closing waits for a
    // moment when the merchant is not touching the screen, so that a tap does not land on what
    // appears beneath.
    if (id == this->post.id()) onceUserIdle(bound([this] { close(); }));
  });
}

void PostTopScreen::loadFailed(const Failure& failure) {
  // Any other code means that the server has not refused the request, so the screen stays open.
  if (failure.code != ResultCode::FAIL_OTHER_SERVER) return showWarning(UNSTEADY_NETWORK);
  TinyAlertView::instance().showHint(textOf(failure, UNSTEADY_NETWORK), TinyAlertMode::STATE_WARN, REFUSAL_SECONDS);
  leave();
}

// The screen that pins a post

PostTopCreateView::PostTopCreateView(const Promoted& post, CreateTopType mode)
    : PostTopScreen(mode == CreateTopType::CREATE_TOP        ? "置顶"
                    : mode == CreateTopType::CHANGE_PLAN_TOP ? "修改计划"
                                                             : "延长置顶",
                    post),
      createTopType(mode) {
  using namespace PostTopEvent;
  // A refusal closes the screen only for a new pinning, through load(). When a change is refused,
  // ask() just reports the failure.
  const auto shown = [this](const TopOffers& offers) { show(offers); };
  if (mode == CreateTopType::CREATE_TOP)
    load(GET_CREATE_POST_TOP_DATA, shown);
  else
    ask(mode == CreateTopType::CHANGE_PLAN_TOP ? GET_CHANGE_PLAN_POST_TOP_DATA : GET_CHANGE_IMMEDIATE_POST_TOP_DATA,
        post, Cover::BUSY, shown)
        .orSay(UNSTEADY_NETWORK);
  // All panels get the choice along with its purpose, since the immediate and the plan panel take
  // different kinds of coupons.
  hear(CouponEvent::USE_COUPON, [this](const ReqCouponInfoVO& purpose, const CouponChoice& choice) {
    for (const auto& panel : panels_) panel->couponUpdate(purpose, choice);
  });
  // A plan has to start tomorrow or later. If the 10th was chosen and the 10th begins,
  // planChanged() moves the start to the 11th and requests the new total.
  hear(NEW_DAY, [this] {
    if (planPanel_) planPanel_->planChanged();
  });
}

// A new pinning can have up to three panels, a change only the one for its mode. Kinds without
// offers are left out, which the panels rely on, since they select an offer at once.
void PostTopCreateView::show(const TopOffers& offers) {
  const bool isNew = createTopType == CreateTopType::CREATE_TOP;
  if (createTopType != CreateTopType::CHANGE_PLAN_TOP && !offers.rtTop.empty())
    addPanel("立即置顶", std::make_shared<ImmediatePostTopView>(post, offers.rtTop));
  if (createTopType != CreateTopType::CHANGE_IMMEDIATE_TOP && !offers.planTop.empty()) {
    // The panel requests its total while it is being constructed, when planPanel_ is not yet set.
    // askTotal() may therefore use planPanel_ only in its answers.
    planPanel_ = std::make_shared<PlanPostTopView>(post, offers.planTop, !isNew,
                                                   [this](const TopPlan& plan) { askTotal(plan); });
    addPanel("计划置顶", planPanel_);
  }
  if (isNew && !offers.freeTop.empty()) addPanel("免费置顶", std::make_shared<FreePostTopView>(offers.freeTop));

  if (isNew && panels_.empty()) return void(pay::addNote(*column, "这条信息暂时不能置顶"));
  // addPanel() extends labels_ and panels_ together, so the index of a tab is also the index of
  // its panel.
  if (isNew) column->add<PostTopMenuButtonGroup>(labels_, [this](int index) { showPanel(index); });
  for (const auto& panel : panels_) column->addElement(panel);
  showPanel(0);
}

void PostTopCreateView::addPanel(const QString& label, const std::shared_ptr<TopPanel>& panel) {
  labels_ += label;
  panels_.push_back(panel);
  // The panel knows only what was chosen. The post and the mark for a change are added here, and
  // the model refuses the order if that mark does not fit the state of the post.
  panel->sureUploadTop = [this](const CreateTopDataVO& data) {
    ask(PostTopEvent::UPLOAD_POST_TOP_DATA, {post, data, createTopType != CreateTopType::CREATE_TOP}, Cover::BUSY,
        // Close at once, even while the merchant touches the screen: one more tap on the button could pay twice.
        [this] { close(); });
  };
}

void PostTopCreateView::showPanel(int index) {
  // Compares every panel with the chosen one, so exactly one stays visible. Without panels the
  // loop does not run, and panels_[index] is not read.
  for (const auto& panel : panels_) panel->setShown(panel == panels_[index]);
}

void PostTopCreateView::askTotal(const TopPlan& plan) {
  // The screen is not covered meanwhile, so the merchant can go on choosing while the total is on
  // its way.
  ask(PostTopEvent::GET_POST_TOP_MONEY, PlanQuery{post, plan}, Cover::NONE, [this](Money total) {
    planPanel_->updateTopMoney(total);
  }).orElse([this](const Failure& failure) {
    // An empty total tells the panel that the request failed, and its button then serves to retry.
    planPanel_->updateTopMoney(std::nullopt);
    // The total is requested even while another tab is in front. The merchant is not bothered with
    // a failure there.
    if (planPanel_->visible()) showWarning(textOf(failure, UNSTEADY_NETWORK));
  });
}

// The screen that shows how a post is pinned

PostTopStateView::PostTopStateView(const Promoted& post) : PostTopScreen("置顶状态", post) {
  load(PostTopEvent::GET_STATE_POST_TOP_DATA, [this](const TopState& state) { show(state); });
}

void PostTopStateView::show(const TopState& state) {
  const int stateId = post.state.currentstateid;
  // The server's type counts if it is immediate or free; otherwise the state id of the post
  // decides. A missing type, read as -1, on a post with the state PLAN_TOP thus gives a plan.
  const int kind = state.toptype == IMMEDIATE_TOP || state.toptype == FREE_TOP ? state.toptype : stateId;
  VGroup& facts = *addBlock();
  const auto addFact = [&](const QString& caption, const QString& value) {
    facts.add<PostTopOptionItemComponent>(caption)->setContent(value);
  };
  const auto written = [](const char* pattern, qint64 time) {
    return time > 0 ? TimeShift::getTimeByFormat(pattern, time) : "--";
  };
  addFact("置顶方式", kind == PLAN_TOP ? "计划置顶" : kind == FREE_TOP ? "免费置顶" : "立即置顶");
  addFact("置顶范围", state.cateDesc + "页面");
  if (stateId == PLAN_TOP) {
    // The first day of a plan comes from projectTime, whereas other pinnings show startTime.
    addFact("开始日期", written("YYYY-MM-DD", state.projectTime));
    addFact("结束日期", written("YYYY-MM-DD", state.endTime));
    addFact("置顶计划", state.dispDateMsg);
  } else {
    addFact("时间", written("YYYY-MM-DD HH:NN", state.startTime) + '~' + written("YYYY-MM-DD HH:NN", state.endTime));
  }
  // A free pinning matches neither condition, so it can only be cancelled.
  if (kind == PLAN_TOP) offerChange("修改计划", CreateTopType::CHANGE_PLAN_TOP);
  if (kind == IMMEDIATE_TOP) offerChange("延长置顶", CreateTopType::CHANGE_IMMEDIATE_TOP);
  // The server words the question separately for plans. If its text is blank, a general question
  // is used.
  const QString question = (stateId == PLAN_TOP ? state.cancelMsg : state.msg).trimmed();
  addWideButton(pay::addInset(*column), pay::CommitButton, "取消置顶",
                [this, question] { confirmCancel(question.isEmpty() ? "确定要取消置顶吗？" : question); });
}

void PostTopStateView::offerChange(const QString& title, CreateTopType mode) {
  // The mode decides which offers the new screen requests, and marks its order as a change.
  column->add<PostTopOptionItemComponent>(
      title, [this, mode] { replaceWith(std::make_shared<PostTopCreateView>(post, mode)); });
}

void PostTopStateView::confirmCancel(const QString& question) {
  // Nothing is done here on success: the model broadcasts TOP_COMMIT, and the base class closes
  // the screen.
  const auto cancel = [this] { ask(PostTopEvent::DELETE_POST_TOP, post); };
  AlertView::ask(question, bound(cancel));
}

}  // namespace velmora
