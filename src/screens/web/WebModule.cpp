#include "screens/web/WebModule.h"

#include <unistd.h>

#include <QtCore/QCoreApplication>
#include <QtCore/QLibrary>

#include "runtime/DLogger.h"

namespace velmora {
namespace {

WebEngine::Factory loadWebModule() {
  // Paint web pages without the graphics card. Otherwise, the app's window would close and open again when the first
  // web page appears.
  qputenv("QT_QUICK_BACKEND", "software");
  qputenv("QTWEBENGINE_CHROMIUM_FLAGS", qgetenv("QTWEBENGINE_CHROMIUM_FLAGS") + " --disable-gpu");
  // The engine's sandbox does not work for root: the engine would end the process.
  if (geteuid() == 0) qputenv("QTWEBENGINE_DISABLE_SANDBOX", "1");

  QLibrary module(QCoreApplication::applicationDirPath() + "/velmora-webengine");
  const QFunctionPointer factory = module.resolve(WebEngine::FACTORY);
  if (!factory) DLogger::log("no web pages: " + module.errorString(), DLogger::ERROR);
  return reinterpret_cast<WebEngine::Factory>(factory);
}

}  // namespace

std::unique_ptr<WebEngine> engineOfWebModule() {
  static const WebEngine::Factory make = loadWebModule();
  return std::unique_ptr<WebEngine>(make ? make() : nullptr);
}

}  // namespace velmora
