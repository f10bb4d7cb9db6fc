#include "car/promotion/ClickPromotionScreen.h"

#include "events/VerificationEvent.h"
#include "imsocket/SocketErrorCode.h"
#include "model/VerificationCodeManager.h"
#include "runtime/Scroller.h"

namespace velmora {
namespace {

constexpr QRgb PAGE_GROUND = 0xF5F2F0;
constexpr double PAGE_GAP = 20, PAGE_MARGIN = 30, PAGE_BUTTON_HEIGHT = 88;

}  // namespace

ClickPromotionScreen::ClickPromotionScreen(const QString& title, const MemberPost& post)
    : Screen(title), ids_{.postID = post.id, .title = post.title} {
  closingMotion = MotionType::NONE;
  body->setBackgroundColor(PAGE_GROUND);
  page_->setGap(PAGE_GAP);
  page_->setPaddingTop(PAGE_GAP);
  page_->setPaddingBottom(PAGE_MARGIN);
  const auto scroller = body->add<Scroller>();
  scroller->setPercentWidth(100);
  scroller->setPercentHeight(100);
  scroller->setViewport(page_);
  initJingZhun();
  // The late success of a change that nobody waits for.
  hear(JingZhunEvent::CLICK_PROMOTION_UPLOADED, [this](const ClickPromotionTerms& terms) {
    if (terms.ids.postID != ids_.postID) return;
    taken(terms);
    if (!busy()) initJingZhun();
  });
}

void ClickPromotionScreen::initJingZhun() {
  ask(JingZhunEvent::INIT_JING_ZHUN, ids_.postID, Cover::LOADING, [this](const CpcEntry& entry) {
    ids_.subscribe_id = entry.subscribe_id;
    ids_.creative_id = entry.creative_id;
    show(entry);
  });
}

void ClickPromotionScreen::offersVerification(const Failure& failure, const char* operation) {
  if (failure.serverCode != RespErrorCodes::PB_RESP_SMS_CODE) return;
  VerificationCodeManager::getInstance().userOperateType = operation;
  Framework::getInstance().broadcast(VerificationEvent::SHOW_VERIFICATION_VIEW);
}

std::shared_ptr<VGroup> ClickPromotionScreen::addBlock() {
  const auto block = page_->add<VGroup>();
  block->setPercentWidth(100);
  block->setGap(0);
  block->setBackgroundColor(0xFFFFFF);
  return block;
}

std::shared_ptr<HGroup> ClickPromotionScreen::addInset(std::shared_ptr<HGroup> inset) {
  page_->addElement(inset);
  inset->setPercentWidth(100);
  inset->setPaddingLeft(PAGE_MARGIN);
  inset->setPaddingRight(PAGE_MARGIN);
  inset->setVerticalAlign(BoxLayout::MIDDLE);
  return inset;
}

std::shared_ptr<Button> ClickPromotionScreen::addButton(const Style& style, const QString& caption,
                                                        std::function<void()> action) {
  const auto button = addInset()->add<Button>(style, caption);
  button->setPercentWidth(100);
  button->setHeight(PAGE_BUTTON_HEIGHT);
  button->addEventListener(TouchEvent::CLICK, [action = std::move(action)](EventObject&) { action(); });
  return button;
}

}  // namespace velmora
