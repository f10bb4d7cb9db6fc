/*
 * Tests how the desktop window is sized and raised, and how a later start on a data folder meets
 * the instance that already holds it. A claim ends in ALONE, HANDED_OVER or NO_ANSWER, and the
 * tests bring these about with threads, planted files and changed permissions. The holder answers
 * from the event loop of the test's own thread, so a later start that should be heard runs in
 * another thread while this one waits with waitFor.
 */
#include <gmock/gmock.h>
#include <sys/stat.h>

#include "platform/desktop/DesktopWindow.h"
#include "platform/desktop/SingleInstance.h"
#include "test_support/Support.h"

namespace velmora {
namespace {

using namespace std::literals;

TEST(DesktopWindowTest, OpensNoLargerThanItsDesktopAndComesBackWhenCalledFor) {
  QWidget window;
  window.resize(500, 5000);
  // Both heights, 5000 and 4000, are cut to the height of the room, while the widths 500 and 300
  // fit and stay.
  DesktopWindow::open(window, {300, 4000});
  EXPECT_EQ(window.size(), QSize(500, DesktopWindow::room().height()));
  EXPECT_EQ(window.minimumSize(), QSize(300, DesktopWindow::room().height()));

  // A window that was maximized before it was minimized must come back maximized, so raise may
  // clear only the minimized flag.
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
  // The claim holds for one folder, so a start on another folder is alone as well.
  EXPECT_EQ(SingleInstance(other.path()).claim({}, 1min), SingleInstance::ALONE);

  // The second list has quotes, a space and 100,000 characters of three UTF-8 bytes each. That is
  // about 300 KB, which may reach the reader in several pieces.
  const std::vector<QStringList> starts = {{}, {R"({"from": "mipush"})", QString(100'000, u'房')}};
  for (const QStringList& arguments : starts) {
    const std::unique_ptr<QThread> later(QThread::create([&] {
      // The detour through ".." names the same folder in another spelling, and must still lead to
      // the first instance.
      EXPECT_EQ(SingleInstance(folder.filePath("data/../data")).claim(arguments, 1min), SingleInstance::HANDED_OVER);
    }));
    later->start();
    EXPECT_TRUE(waitFor([&] { return later->isFinished(); }));
    later->wait();
  }
  EXPECT_EQ(heard, starts);

  // The first instance does not get to run its event loop here, as if it hung.
  EXPECT_EQ(SingleInstance(folder.filePath("data")).claim({}, 100ms), SingleInstance::NO_ANSWER);
  // Destroying the holder frees the folder, so the next claim is alone again.
  first = nullptr;
  EXPECT_EQ(SingleInstance(folder.filePath("data")).claim({}, 1min), SingleInstance::ALONE);
}

TEST(SingleInstanceTest, StartsOnAFolderThatWasCopiedFromAnotherComputerAfterACrash) {
  const QTemporaryDir folder;
  QFile lock(folder.filePath(SingleInstance::LOCK_FILE));
  ASSERT_TRUE(lock.open(QIODevice::WriteOnly));
  // These lines name process 1, the application and a host, in the layout of a QLockFile. A
  // process 1 runs on every Unix system, so its number alone would make the lock look alive.
  lock.write("1\nvelmora\nanother-computer\n\n\n");
  lock.close();
  EXPECT_EQ(SingleInstance(folder.path()).claim({}, 2s), SingleInstance::ALONE);
}

TEST(SingleInstanceTest, IsHeldUpByNoPipeInThePlaceOfAFile) {
  const QTemporaryDir folder;
  // Opening a pipe blocks until somebody opens its other end, so a claim that simply opened one of
  // these names would hang.
  for (const char* name :
       {"running.lock", "running.lock.rmlock", "QUELT-journal", "QUELT.rescued-journal", "1001", "another"})
    ASSERT_EQ(mkfifo(folder.filePath(name).toUtf8().constData(), 0600), 0);
  EXPECT_EQ(SingleInstance(folder.path()).claim({}, 2s), SingleInstance::ALONE);
  // QDir::System lists pipes. Only the one with a name that the app does not use is left.
  EXPECT_EQ(QDir(folder.path()).entryList(QDir::System), QStringList("another"));
}

TEST(SingleInstanceTest, IsHeldUpByNoLinkOrFolderInThePlaceOfTheLock) {
  const QTemporaryDir folder;
  // The link points to nothing: a check that follows it finds no file, although the name is taken.
  ASSERT_TRUE(QFile::link("nowhere", folder.filePath("running.lock")));
  EXPECT_EQ(SingleInstance(folder.path()).claim({}, 2s), SingleInstance::ALONE);
  ASSERT_TRUE(QDir(folder.path()).mkpath("running.lock/his"));
  SingleInstance first(folder.path());
  ASSERT_EQ(first.claim({}, 2s), SingleInstance::ALONE);
  EXPECT_EQ(SingleInstance(folder.path()).claim({}, 100ms), SingleInstance::NO_ANSWER) << "the lock holds";
  // The folder must survive with its content, under whatever name it has by then, so the name is
  // taken from the listing.
  const QStringList folders = QDir(folder.path()).entryList(QDir::Dirs | QDir::NoDotAndDotDot);
  ASSERT_EQ(folders.size(), 1);
  EXPECT_TRUE(QFile::exists(folder.filePath(folders[0] + "/his")));
}

// A second start of the app finds the first one through a socket. Without XDG_RUNTIME_DIR, the socket must be in a
// folder of the user: in a folder for all users, somebody else could create it first.
TEST(SingleInstanceTest, MeetsTheOtherStartInNoFolderThatIsShared) {
  const QTemporaryDir folder;
  const QByteArray runtime = qgetenv("XDG_RUNTIME_DIR");
  SingleInstance first(folder.path());
  ASSERT_EQ(first.claim({}, 1min), SingleInstance::ALONE);
  // The environment belongs to the whole process, so the variable goes only after the first claim,
  // and comes back only after the thread has ended.
  qunsetenv("XDG_RUNTIME_DIR");
  const std::unique_ptr<QThread> later(
      QThread::create([&] { EXPECT_EQ(SingleInstance(folder.path()).claim({}, 2s), SingleInstance::HANDED_OVER); }));
  later->start();
  EXPECT_TRUE(waitFor([&] { return later->isFinished(); }));
  later->wait();
  qputenv("XDG_RUNTIME_DIR", runtime);
}

TEST(SingleInstanceTest, TheDataFolderIsForItsUserAlone) {
  const QTemporaryDir folder;
  const auto isOpen = [&](const char* name) {
    // Constructing the instance is enough to set the permissions; no claim is made here.
    const SingleInstance instance(folder.filePath(name));
    return QFileInfo(folder.filePath(name)).permissions().testAnyFlags(QFile::ReadGroup | QFile::ReadOther);
  };
  // The hexadecimal digits stand for owner, user, group and others: 7 is read, write and execute,
  // 5 is read and execute.
  constexpr auto USUAL = QFile::Permissions(0x7755);
  for (const char* name : {"used", "shared", "foreign"}) {
    ASSERT_TRUE(QDir(folder.path()).mkdir(name));
    ASSERT_TRUE(QFile::setPermissions(folder.filePath(name), name == "shared"s ? USUAL | QFile::WriteOther : USUAL));
  }
  // The file QUELT marks a folder as one that the app has used. "foreign" gets none, so its
  // permissions must stay as they are.
  for (const char* name : {"used/QUELT", "shared/QUELT"})
    ASSERT_TRUE(QFile(folder.filePath(name)).open(QIODevice::WriteOnly));
  EXPECT_FALSE(isOpen("new"));
  EXPECT_FALSE(isOpen("used")) << "by an earlier version, which left it open";
  EXPECT_TRUE(isOpen("shared")) << "like /tmp";
  EXPECT_TRUE(isOpen("foreign")) << "it holds other things";
}

}  // namespace
}  // namespace velmora
