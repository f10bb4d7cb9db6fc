#include "car/promotion/ClickPromotionScreen.h"

#include "events/VerificationEvent.h"
#include "imsocket/SocketErrorCode.h"
#include "model/VerificationCodeManager.h"

namespace velmora {
namespace {

constexpr double PAGE_GAP = 20, PAGE_END = 30;

}  // namespace

ClickPromotionScreen::ClickPromotionScreen(const QString& title, const MemberPost& post)
    : ColumnScreen(title), ids_{.postID = post.id, .title = post.title} {
  closingMotion = MotionType::NONE;
  column->setGap(PAGE_GAP);
  column->setPaddingTop(PAGE_GAP);
  column->setPaddingBottom(PAGE_END);
  initJingZhun();
  // Read the promotion again after a change for which this screen does not wait: another screen has sent it, or its
  // answer came late. Do not read it while this screen is busy: the change may be its own, and then the screen closes.
  hear(JingZhunEvent::UPLOAD_JING_ZHUN, [this](const Edited<ClickPromotionTerms>& wanted, Nothing) {
    // If the content is shown, do not cover it: the dealer may be typing.
    if (wanted.edited().ids.postID == ids_.postID && !busy())
      initJingZhun(pendingRequests().hidesContent() ? Cover::LOADING : Cover::NONE);
  });
}

void ClickPromotionScreen::initJingZhun(Cover cover) {
  ask(JingZhunEvent::INIT_JING_ZHUN, ids_.postID, cover, [this](const CpcEntry& entry) {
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

}  // namespace velmora
