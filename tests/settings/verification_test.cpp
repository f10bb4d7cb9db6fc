/*
 * Checks that an operation which waits for a code sent by SMS is run again once the merchant has
 * entered the code. The fixture puts a screen with recording handlers on the navigator, notes the
 * refused operation in VerificationCodeManager and broadcasts the event that opens the
 * verification view. Submitting a code leads back to that screen, whose handler reads the code
 * from the same manager. The last test leaves the screens out and asks the local server directly.
 */
#include "SettingsStory.h"
#include "events/VerificationEvent.h"
#include "imsocket/IMSocket.h"
#include "imsocket/vip/IVip.h"
#include "localserver/posts/ClickPromotions.h"
#include "model/UserInfo.h"
#include "model/VerificationCodeManager.h"
#include "screens/Screen.h"
#include "services/calls/LineCalls.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

using namespace VerificationEvent;

// Records which handler ran together with the code the manager held at that moment, such as
// "upload:42".
struct GuardedScreen : Screen, IClickPromotionForm, IClickPromotionState {
  void uploadJingZhunHandler() override { note("upload"); }
  void deleteJingZhun() override { note("delete"); }
  void stopClickHandler() override { note("toggle"); }
  void note(const QString& action) { actions += action + ':' + VerificationCodeManager::getInstance().smsCode; }
  QStringList actions;
};

class Verification : public SettingsStory {
 protected:
  void SetUp() override {
    logIn(demo::DEALER);
    ViewNavigator::instance().pushView(promotion);
    rest();
  }
  void refuse(const char* operation) {
    // Both values must be in place before the broadcast, which opens the view for them.
    codes.userAccountIsSafe = false;
    codes.userOperateType = operation;
    Framework::getInstance().broadcast(SHOW_VERIFICATION_VIEW);
  }
  void submit(const QString& code) {
    type("请输入验证码", code);
    tap("提交");
  }

  VerificationCodeManager& codes = VerificationCodeManager::getInstance();
  const std::shared_ptr<GuardedScreen> promotion = std::make_shared<GuardedScreen>();
};

TEST_F(Verification, RunsTheOperationThatWaitedLastAgain) {
  for (const char* operation : {VERIFICATION_JINGZHUN, VERIFICATION_DEL_JINGZHUN, VERIFICATION_STOP_JINGZHUN,
                                VERIFICATION_BEGIN_JINGZHUN, ""}) {
    // This operation is replaced by the next refusal, so a "delete" in a round other than its own
    // would show that the older one had run.
    refuse(VERIFICATION_DEL_JINGZHUN);
    refuse(operation);
    // Submits an empty field: the view must stay open, since the code is typed into it next. The
    // blank before 42 must be gone when the handler reads the code.
    tap("提交");
    submit(" 42");
    EXPECT_EQ(screen(), "GuardedScreen");
  }
  // Five rounds give four actions, because the last names no operation to run. Stopping and
  // beginning share one handler, hence "toggle" twice.
  EXPECT_EQ(promotion->actions, QStringList({"upload:42", "delete:42", "toggle:42", "toggle:42"}));
}

TEST_F(Verification, CanBeLeftOfflineAndItsCodeEndsWithTheMerchant) {
  refuse(VERIFICATION_JINGZHUN);
  submit("1234");
  refuse(VERIFICATION_JINGZHUN);
  see("手机验证");
  UserInfo::isOnline = false;
  tap("返回");
  EXPECT_EQ(screen(), "GuardedScreen");
  EXPECT_EQ(codes.smsCode, "1234");

  logIn(demo::OTHER);
  EXPECT_TRUE(codes.userAccountIsSafe);
  EXPECT_EQ(codes.smsCode + codes.userOperateType, "");
}

TEST_F(Verification, TheLocalServerSendsACodeWheneverNoneWaits) {
  server.get<localserver::ClickPromotions>().asksForCode = true;
  const auto sent = [this] { return QString::fromStdString(server.get<localserver::SmsCodes>().sentTo(13800001003)); };
  const auto promotes = [this](const QString& code) {
    std::optional<bool> isTaken;
    LineCalls line;
    line.ask<Nothing>(IMSocket::vip(), &IVip::submitToCpc,
                      SubmitToCpcReq{{}, demo::HATCHBACK, 50, 1000, {{3, {}, 100}}, code},
                      [&](const Outcome<Nothing>& outcome) { isTaken = bool(outcome); });
    waitUntil([&] { return isTaken.has_value(); });
    return *isTaken;
  };
  EXPECT_FALSE(promotes("used up"));
  // The first attempt made the server send this code. The wrong one that follows must not cause
  // another to be sent, or this one would no longer be accepted.
  const QString code = sent();
  EXPECT_FALSE(promotes("wrong"));
  EXPECT_TRUE(promotes(code));
}

}  // namespace
}  // namespace velmora
