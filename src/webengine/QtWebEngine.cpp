#include <QtCore/QCoreApplication>
#include <QtCore/QLoggingCategory>
#include <QtCore/QTimer>
#include <QtGui/QKeyEvent>
#include <QtWebEngineCore/QWebEngineLoadingInfo>
#include <QtWebEngineCore/QWebEngineNewWindowRequest>
#include <QtWebEngineCore/QWebEngineProfile>
#include <QtWebEngineCore/QWebEngineScript>
#include <QtWebEngineCore/QWebEngineScriptCollection>
#include <QtWebEngineCore/QWebEngineSettings>
#include <QtWebEngineWidgets/QWebEngineView>

#include "screens/web/WebEngine.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

// Out of sight the engine does not say when the page changes.
constexpr int PICTURE_LIFE_MS = 250;

// The mouse is a finger: dragging scrolls, where the page has no use for it, and selects nothing.
constexpr char FINGER[] = R"(
  const SLOP = 6;
  let last = null, dragged = false;
  const isField = node => node.closest && node.closest('input, textarea, select, [contenteditable]');
  addEventListener('mousedown', e => {
    dragged = false;
    last = e.defaultPrevented || isField(e.target) ? null : {y: e.clientY, target: e.target};
  });
  addEventListener('mousemove', e => {
    if (!last || !e.buttons || e.defaultPrevented || (!dragged && Math.abs(last.y - e.clientY) < SLOP)) return;
    let box = last.target;
    while (box && !(box.scrollHeight > box.clientHeight && /auto|scroll/.test(getComputedStyle(box).overflowY)))
      box = box.parentElement;
    (box || window).scrollBy(0, last.y - e.clientY);
    last.y = e.clientY;
    dragged = true;
  });
  addEventListener('click', e => { if (dragged && e.detail) { e.preventDefault(); e.stopPropagation(); } }, true);
  addEventListener('selectstart', e => { if (last && !isField(document.activeElement)) e.preventDefault(); });
  addEventListener('dragstart', e => e.preventDefault());
)";

bool isOfTheWeb(const QUrl& address) {
  return !webLink(address.toString(QUrl::FullyEncoded)).isEmpty();
}

// A page that goes nowhere but to the web, opens no window of its own, and writes nothing to our log: an address may
// hold the merchant's cookie.
class ConfinedPage : public QWebEnginePage {
 public:
  explicit ConfinedPage(QWebEngineProfile* profile) : QWebEnginePage(profile) {
    settings()->setUnknownUrlSchemePolicy(QWebEngineSettings::DisallowUnknownUrlSchemes);
    for (const auto feature : {QWebEngineSettings::LocalContentCanAccessFileUrls, QWebEngineSettings::ErrorPageEnabled,
                               QWebEngineSettings::ShowScrollBars, QWebEngineSettings::NavigateOnDropEnabled})
      settings()->setAttribute(feature, false);
    connect(this, &QWebEnginePage::newWindowRequested, this, [this](const QWebEngineNewWindowRequest& request) {
      if (request.isUserInitiated() && isOfTheWeb(request.requestedUrl())) load(request.requestedUrl());
    });
  }

 protected:
  bool acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame) override {
    const bool isOurText = address.scheme() == "data" && type == NavigationTypeTyped;
    return isOfTheWeb(address) || isOurText || (!isMainFrame && address.scheme() == "about");
  }
  QStringList chooseFiles(FileSelectionMode, const QStringList&, const QStringList&) override { return {}; }
  void javaScriptAlert(const QUrl&, const QString&) override {}
  bool javaScriptConfirm(const QUrl&, const QString&) override { return false; }
  bool javaScriptPrompt(const QUrl&, const QString&, const QString&, QString*) override { return false; }
  void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString&, int, const QString&) override {}
};

class QtWebEngine : public WebEngine {
 public:
  QtWebEngine() {
    QWebEngineScript finger;
    finger.setSourceCode(FINGER);
    finger.setWorldId(QWebEngineScript::ApplicationWorld);
    finger.setInjectionPoint(QWebEngineScript::DocumentCreation);
    finger.setRunsOnSubFrames(true);
    page_.scripts().insert(finger);

    view_.installEventFilter(this);
    view_.setPage(&page_);
    view_.setContextMenuPolicy(Qt::NoContextMenu);
    view_.setAcceptDrops(false);
    pictureLife_.setSingleShot(true);
    connect(&pictureLife_, &QTimer::timeout, this, [this] { tell(&Client::pictureAged); });
    connect(&page_, &QWebEnginePage::loadingChanged, this, &QtWebEngine::onLoading);
    connect(&page_, &QWebEnginePage::renderProcessTerminated, this, [this] { tell(&Client::loadFinished, false); });
    connect(&page_, &QWebEnginePage::urlChanged, this, [this](const QUrl& address) {
      zoom();
      if (isOfTheWeb(address)) tell(&Client::addressChanged, address);
    });
  }
  ~QtWebEngine() override { page_.disconnect(this); }

  void load(const QUrl& address) override { page_.load(address); }
  void loadText(const QString& html) override { page_.setHtml(html); }
  void setPageWidth(double width) override {
    pageWidth_ = width;
    zoom();
  }
  QImage picture() override {
    pictureLife_.start(PICTURE_LIFE_MS);
    return view_.grab().toImage();
  }

 protected:
  void resizeEvent(QResizeEvent*) override {
    view_.resize(size());
    zoom();
  }

  // The keys of the device are the window's, whatever a page would like to do with them.
  bool eventFilter(QObject* watched, QEvent* event) override {
    if (watched == &view_ && event->type() == QEvent::ChildAdded)
      static_cast<QChildEvent*>(event)->child()->installEventFilter(this);
    if (event->type() != QEvent::KeyPress || isWindow()) return false;
    const int key = static_cast<QKeyEvent*>(event)->key();
    if (key != Qt::Key_Escape && key != Qt::Key_Back && key != Qt::Key_F1 && key != Qt::Key_Menu) return false;
    QCoreApplication::sendEvent(window(), event);
    return true;
  }

 private:
  template <class Method, class... Args>
  void tell(Method method, const Args&... args) {
    if (client) (client->*method)(args...);
  }
  void onLoading(const QWebEngineLoadingInfo& load) {
    zoom();
    if (load.status() == QWebEngineLoadingInfo::LoadSucceededStatus) tell(&Client::loadFinished, true);
    if (load.status() == QWebEngineLoadingInfo::LoadFailedStatus) tell(&Client::loadFinished, false);
  }
  // The engine forgets it with each new page.
  void zoom() {
    if (pageWidth_ > 0) page_.setZoomFactor(width() / pageWidth_);
  }

  QWebEngineProfile profile_;  // without a name, so that it keeps nothing on the disk
  ConfinedPage page_{&profile_};
  QWebEngineView view_{this};
  QTimer pictureLife_;
  double pageWidth_ = 0;
};

}  // namespace

extern "C" Q_DECL_EXPORT WebEngine* makeWebEngine() {
  // The engine would describe its OpenGL context, and crash where there is none.
  QLoggingCategory::setFilterRules("qt.webenginecontext.info=false");
  return new QtWebEngine;
}

}  // namespace velmora
