#include <gmock/gmock.h>

#include "platform/desktop/DesktopWindow.h"
#include "platform/desktop/SingleInstance.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

using namespace std::chrono_literals;

TEST(DesktopWindowTest, OpensNoLargerThanItsDesktopAndComesBackWhenCalledFor) {
  QWidget window;
  window.resize(500, 5000);
  DesktopWindow::open(window, {300, 4000});
  EXPECT_EQ(window.size(), QSize(500, DesktopWindow::room().height()));
  EXPECT_EQ(window.minimumSize(), QSize(300, DesktopWindow::room().height()));

  window.setWindowState(Qt::WindowMaximized | Qt::WindowMinimized);
  DesktopWindow::raise();
  EXPECT_EQ(window.windowState(), Qt::WindowMaximized);
}

TEST(SingleInstanceTest, ALaterStartOnTheSameFolderHandsOverItsArguments) {
  const QTemporaryDir folder, other;
  auto first = std::make_unique<SingleInstance>(folder.filePath("data"));
  std::vector<QStringList> heard;
  first->onStart = [&](const QStringList& arguments) { heard.push_back(arguments); };
  ASSERT_EQ(first->claim({}, 1min), SingleInstance::ALONE);
  EXPECT_EQ(SingleInstance(other.path()).claim({}, 1min), SingleInstance::ALONE);

  const std::vector<QStringList> starts = {{}, {R"({"from": "mipush"})", QString(100'000, u'房')}};
  for (const QStringList& arguments : starts) {
    const std::unique_ptr<QThread> later(QThread::create([&] {
      EXPECT_EQ(SingleInstance(folder.filePath("data/../data")).claim(arguments, 1min), SingleInstance::HANDED_OVER);
    }));
    later->start();
    EXPECT_TRUE(waitFor([&] { return later->isFinished(); }));
    later->wait();
  }
  EXPECT_EQ(heard, starts);

  // The first one does not get its turn here, as if it hung.
  EXPECT_EQ(SingleInstance(folder.filePath("data")).claim({}, 100ms), SingleInstance::NO_ANSWER);
  first = nullptr;
  EXPECT_EQ(SingleInstance(folder.filePath("data")).claim({}, 1min), SingleInstance::ALONE);
}

}  // namespace
}  // namespace velmora
