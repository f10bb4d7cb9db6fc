// Isolates every program into which this file is linked: the tests, the gallery and the benches. Before main() begins,
// it cuts them off from the user's data, and from all servers that they do not start themselves.
#include <QtCore/QTemporaryDir>

#include "model/Settings.h"

namespace velmora {
namespace {

// A port that no user's program can open, so that every connection is refused at once.
constexpr char NOWHERE[] = "127.0.0.1:1";

class Sandbox {
 public:
  Sandbox() {
    if (!home_.isValid()) qFatal("There is no folder to run in: %s", qPrintable(home_.errorString()));
    // Set TMPDIR, too, so that files which a killed child process leaves behind are deleted with this folder.
    for (const char* place : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME", "XDG_RUNTIME_DIR", "TMPDIR"})
      qputenv(place, QFile::encodeName(home_.path()));
    QFile folders(home_.filePath("user-dirs.dirs"));
    if (!folders.open(QIODevice::WriteOnly)) qFatal("%s", qPrintable(folders.errorString()));
    folders.write("XDG_DOCUMENTS_DIR=\"" + QFile::encodeName(home_.filePath("Documents")) + "\"\n");
    qputenv("DBUS_SESSION_BUS_ADDRESS", "disabled:");  // no notifications and no key store of the desktop
    // Without TZ, the C library checks for each date whether the file of the time zone has changed. That slows the
    // tests.
    if (!qEnvironmentVariableIsSet("TZ")) qputenv("TZ", ":/etc/localtime");

    QStringList arguments{"sandbox"};
    for (const Settings::Option& option : SETTINGS) {
      const QString usual = option.fallback, name = QString("--") + option.name;
      if (usual == LOCAL_IM) arguments << name << NOWHERE;
      if (usual.startsWith(LOCAL_WEB)) arguments << name << QString("http://") + NOWHERE;
    }
    if (const auto refusal = Settings::instance().read(arguments)) qFatal("%s", qPrintable(refusal->text));
  }

 private:
  QTemporaryDir home_;
} sandbox;

}  // namespace
}  // namespace velmora

// Suppresses false reports about the font library. The leak checker cannot find the library's data, which is linked by
// offsets in place of pointers.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig.so\n";
}

// Options for the checker of memory errors:
// - intercept_tls_get_addr=0 avoids a crash of the checker in one of a hundred runs. It finds thread-local data all the
//   same.
// - allocator_release_to_os_interval_ms=-1 keeps freed memory in the process. Returning it to the system, and getting
//   it back, would take longer than all checks.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0:allocator_release_to_os_interval_ms=-1";
}
