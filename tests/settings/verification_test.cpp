#include "SettingsStory.h"
#include "events/VerificationEvent.h"
#include "model/UserInfo.h"
#include "model/VerificationCodeManager.h"
#include "screens/Screen.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

using namespace VerificationEvent;

struct GuardedScreen : Screen, IJingZhunForm, IJingZhunState {
  void uploadJingZhunHandler() override { note("upload"); }
  void deleteJingZhun() override { note("delete"); }
  void stopClickHandler() override { note("toggle"); }
  void note(const QString& deed) { deeds += deed + ':' + VerificationCodeManager::getInstance().smsCode; }
  QStringList deeds;
};

class Verification : public SettingsStory {
 protected:
  void SetUp() override {
    logIn(demo::DEALER);
    ViewNavigator::instance().pushView(promotion);
    rest();
  }
  void refuse(const char* operation) {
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
    refuse(VERIFICATION_DEL_JINGZHUN);
    refuse(operation);
    tap("提交");
    submit(" 42");
    EXPECT_EQ(screen(), "GuardedScreen");
  }
  EXPECT_EQ(promotion->deeds, QStringList({"upload: 42", "delete: 42", "toggle: 42", "toggle: 42"}));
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

}  // namespace
}  // namespace velmora
