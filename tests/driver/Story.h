#pragma once

#include <gmock/gmock.h>

#include "driver/Driver.h"
#include "driver/eye/Eye.h"
#include "localserver/World.h"

namespace velmora {

// A test that tells what a merchant does and sees:
//
//   TEST_F(Story, AMessageThatIsRefusedCanBeSentAgain) {
//     logIn(demo::BROKER);
//     server["msg.send"].next().fail();
//     tap("消息");
//     ...
//     EXPECT_EQ(hint(), "发送失败");
//   }
//
// One that fails says what was on the screen at its end, and saves a picture of it. What a handler threw fails it
// too, and so does a request that no server would take, or what the merchant's Eye finds meanwhile.
class Story : public testing::Test, public Driver {
 protected:
  Story() = default;
  explicit Story(const Options& options) : Driver(options) {}

  void TearDown() override {
    server.inspect();
    for (const QString& error : log.errors) ADD_FAILURE() << "the app logged an error: " << error.toStdString();
    for (const QString& complaint : server.calls.complaints)
      ADD_FAILURE() << "the server complains of " << complaint.toStdString();
    QStringList actions = log.lines.filter(QRegularExpression(" changes$"));  // each speaks for one call
    for (const localserver::Call& call : server.calls.asked()) {
      const bool isWebCall = !call.method.isEmpty() || !call.carrier.isEmpty();
      const bool isSentOnce = isWebCall && actions.removeOne(QString(call.name).remove("hire.") + " changes");
      if (isWebCall && isSentOnce != server.calls.isChange(call))
        ADD_FAILURE() << call.name.toStdString()
                      << (isSentOnce ? " is changing(), and its Terms lack changes()"
                                     : " changes() by its Terms, and is not changing()");
    }
    for (const QString& wrong : eye.takeFindings()) ADD_FAILURE() << "the merchant finds: " << wrong.toStdString();
    if (!HasFailure()) return;
    const QString name = testing::UnitTest::GetInstance()->current_test_info()->name();
    const QString file = QDir::current().absoluteFilePath(QString(name).replace('/', '-') + ".png");
    savePicture(file);
    std::printf("At the end, %s\nSee %s\n", qUtf8Printable(describe()), qUtf8Printable(file));
  }

  Eye eye{*this};
};

}  // namespace velmora
