#include "settings/verification/PhoneVerificationView.h"

#include "events/VerificationEvent.h"
#include "model/VerificationCodeManager.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr int msgSendTime = 180;  // in seconds: how soon the code arrives, as the screen tells the merchant

// Repeats the operation that needed the SMS code. Does nothing if the operation's screen has been closed.
void runAgain(const QString& operation) {
  using namespace VerificationEvent;
  const auto form = ViewNavigator::instance().getViewByClass<IClickPromotionForm>();
  const auto state = ViewNavigator::instance().getViewByClass<IClickPromotionState>();
  if (form && operation == VERIFICATION_JINGZHUN) form->uploadJingZhunHandler();
  if (state && operation == VERIFICATION_DEL_JINGZHUN) state->deleteJingZhun();
  if (state && (operation == VERIFICATION_STOP_JINGZHUN || operation == VERIFICATION_BEGIN_JINGZHUN))
    state->stopClickHandler();
}

}  // namespace

PhoneVerificationView::PhoneVerificationView() : SettingsScreen("手机验证") {
  addInset<Label>(styles::GrayLabel_28_wrap,
                  QString("为了您的账户安全，验证码已通过短信发送到您绑定的手机，将在%1秒内送达。").arg(msgSendTime));
  textInput_Verification = addNumberField(*addSection(), "短信验证码", "请输入验证码");
  addButton(styles::YellowButton_34, "提交", [this] { submit(); });
}

void PhoneVerificationView::submit() {
  if (textInput_Verification->text().isEmpty()) return;
  VerificationCodeManager& codes = VerificationCodeManager::getInstance();
  codes.smsCode = textInput_Verification->text();
  close();
  runAgain(QString(codes.userOperateType));
}

}  // namespace velmora
