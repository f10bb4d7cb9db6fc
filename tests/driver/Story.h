#pragma once

#include <gmock/gmock.h>

#include "driver/Driver.h"
#include "driver/eye/Eye.h"
#include "localserver/World.h"

namespace velmora {

// Base of the tests that use the app as a merchant does: they tap, type and read the screen.
//
//   TEST_F(Story, AMessageThatIsRefusedCanBeSentAgain) {
//     logIn(demo::BROKER);
//     server["msg.send"].next().fail();
//     tap("消息");
//     ...
//     EXPECT_EQ(hint(), "发送失败");
//   }
//
// A test also fails if
// - the app has logged an error, such as an exception of an event handler,
// - the server complains about a request,
// - a web call is marked as a change only in the app, by changing(), or only in the server's Terms, by changes(), or
// - the class Eye finds a fault that a merchant would notice, such as a false report of a success.
//
// A failed test describes the last screen, and saves a picture of it.
class Story : public testing::Test, public Driver {
 protected:
  Story() = default;
  explicit Story(const Options& options) : Driver(options) {}

  void TearDown() override {
    server.inspect();
    for (const QString& error : log.errors) ADD_FAILURE() << "the app logged an error: " << error.toStdString();
    for (const QString& complaint : server.calls.complaints)
      ADD_FAILURE() << "the server complains of " << complaint.toStdString();
    QStringList actions = log.lines.filter(QRegularExpression(" changes$"));  // one log line for each changing call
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
