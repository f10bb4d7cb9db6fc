/*
 * Builds the stage from the settings and brings the app up in a set order. start() shows the
 * launch view, connects the modules, registers them and only then lets creationComplete() send the
 * first broadcast. From then on, unsaved input is stored when the app becomes inactive, and by a
 * timer while it runs.
 */
#include "app/velmora_for_android.h"

#include "app/ModuleWiring.h"
#include "app/Modules.h"
#include "imsocket/ClientType.h"
#include "model/Config.h"
#include "platform/Invocation.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "runtime/Device.h"
#include "runtime/TextField.h"
#include "runtime/UserInput.h"
#include "shell/ShellEvents.h"
#include "shell/launch/IMLaunch.h"
#include "shell/sidemenu/MainVerticalTab.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

// The time between two calls of keepNewInput(), and so about the most input that a sudden end can
// cost.
constexpr int KEEP_MS = 5000;

}  // namespace

velmora_for_android::velmora_for_android() {
  preinitialize();
}

velmora_for_android::~velmora_for_android() {
  // The global stage is cleared only if it is still this object's, so that a stage set by another
  // one is kept.
  if (ApplicationInfo::stage() == stage_.get()) ApplicationInfo::setStage(nullptr);
}

void velmora_for_android::preinitialize() {
  const Settings& settings = Settings::instance();
  Device::instance().screenDPI = settings.dpi;
  ApplicationInfo::initialization();
  const QSize size = settings.screenSize();
  // Rounding up keeps the stage from ending short of the screen's edge: a width of 411.4 becomes
  // 412.
  stage_ = std::make_shared<Stage>(std::ceil(fromPixels(size.width())), std::ceil(fromPixels(size.height())));
}

void velmora_for_android::start() {
  const auto launch = stage_->add<IMLaunch>();
  // The listener is added before applicationReady() is called below, so that COMPLETE cannot be
  // missed.
  launch->addEventListener(EventObject::COMPLETE, listener(this, &velmora_for_android::onLaunched));
  // Comes before the modules are registered, so that they find the function slots filled.
  wiring_ = wireModules();
  registerModules();
  creationComplete();
  launch->applicationReady();
}

void velmora_for_android::onLaunched(EventObject& event) {
  static_cast<IMLaunch*>(event.target())->removeFromParent();
}

void velmora_for_android::creationComplete() {
  ApplicationInfo::setStage(stage_.get());
  Config::clientType = ClientType::CLIENT_TYPE_MOBILE;
  // Any other value of `phone` counts as Android.
  const bool isIos = Settings::instance().phone == PlatformConstant::TYPE_IOS;
  PlatformManager::instance().regMainApp(stage_, isIos ? PlatformConstant::TYPE_IOS : PlatformConstant::TYPE_ANDROID);
  // Only the first server in the list is used, and only in debug mode. Without an entry, the
  // configured address stays.
  if (Config::debug && !Settings::instance().debugImServer.empty()) {
    Config::serverIp = Settings::instance().debugImServer.front().host;
    Config::serverPort = Settings::instance().debugImServer.front().port;
  }
  MainVerticalTab::create();
  navigator = ViewNavigator::create();
  // One listener on the stage serves the text fields, so the limit is read from the field that
  // sent the event.
  stage_->addEventListener(TextField::CUT, [](EventObject& event) {
    const int most = static_cast<TextField*>(event.target())->rules().maxChars;
    showWarning(QString("最多%1个字符，多出的没有填入").arg(most));
  });
  stage_->addEventListener(Stage::ACTIVATE, listener(this, &velmora_for_android::onActivate));
  stage_->addEventListener(Stage::DEACTIVATE, listener(this, &velmora_for_android::onDeactivate));
  keeping_.repeat(KEEP_MS, [this] { keepNewInput(); });
  if (const auto& arguments = Settings::instance().launchArguments; !arguments.empty()) Invocation::tell(arguments);
  // Needs the modules registered by start(); before that, nothing would take the event.
  Framework::getInstance().broadcast(IMEvent::SHOW_GUIDE_VIEW);
  menuKey_ = std::make_unique<MenuExitSheet>(*stage_);
}

// Stores unsaved input at once, since the system may end an inactive app without notice.
void velmora_for_android::onDeactivate(EventObject&) {
  navigator->appIsActivate = false;
  ViewNavigator::instance().keepUnsaved();
}

// Stores unsaved input if the user has done something since the last call. The app can also end without notice while it
// is active, for example when the battery is empty.
void velmora_for_android::keepNewInput() {
  const int actions = userActionCount();
  // Compares with the old count and stores the new one in a single step. If the count goes from 12
  // to 15, input is stored once, and the next call at 15 does nothing.
  if (std::exchange(keptActions_, actions) != actions) ViewNavigator::instance().keepUnsaved();
}

}  // namespace velmora
