// Linked into every test program, the gallery and the benches, and in force before their main() begins: they talk to
// no server but those they start themselves, and find nothing of the user's.
#include <QtCore/QTemporaryDir>

#include "model/Settings.h"

namespace velmora {
namespace {

// A port that no user's program can open: every call is refused at once.
constexpr char NOWHERE[] = "127.0.0.1:1";

class Sandbox {
 public:
  Sandbox() {
    if (!home_.isValid()) qFatal("There is no folder to run in: %s", qPrintable(home_.errorString()));
    // With TMPDIR, what a killed child process leaves behind goes with this folder too.
    for (const char* place : {"XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_CACHE_HOME", "XDG_RUNTIME_DIR", "TMPDIR"})
      qputenv(place, QFile::encodeName(home_.path()));
    QFile folders(home_.filePath("user-dirs.dirs"));
    if (!folders.open(QIODevice::WriteOnly)) qFatal("%s", qPrintable(folders.errorString()));
    folders.write("XDG_DOCUMENTS_DIR=\"" + QFile::encodeName(home_.filePath("Documents")) + "\"\n");
    qputenv("DBUS_SESSION_BUS_ADDRESS", "disabled:");  // the desktop's notifications and its key safe
    // Else the C library looks at each date whether the zone's file is another one by now.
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

// The font library links its patterns by offsets, which the leak checker cannot follow: it takes those that Qt keeps
// for a letter that no font has for lost.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig.so\n";
}

// The leak checker takes the data that a plugin keeps for each thread for those of an old C library where they happen
// to begin a page, once in a hundred times, and crashes on them. Without this help it finds them on its own.
// Memory that the system has taken back costs more to touch again than all else that is checked of it: it stays here.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0:allocator_release_to_os_interval_ms=-1";
}
