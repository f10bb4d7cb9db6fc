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

#include "runtime/Limits.h"
#include "screens/web/WebEngine.h"
#include "utils/WebLink.h"

namespace velmora {
namespace {

// How long a picture of the web page is used before a new one is taken. The hidden web engine does not report changes
// of the page.
constexpr int PICTURE_LIFE_MS = 250;

// Makes the mouse work like a finger: dragging scrolls the page and selects no text. If the page handles the drag
// itself, nothing is scrolled.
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

// The time from a page's first content until the page counts as readable, even if a picture or a counter is still
// missing.
constexpr int READABLE_MS = 500;
constexpr char SAYS_READABLE[] = "velmora: readable";
constexpr char READABLE[] = R"(
  new PerformanceObserver((seen, observer) => {
    if (!seen.getEntriesByName('first-contentful-paint').length) return;
    observer.disconnect();
    console.info('velmora: readable');
  }).observe({type: 'paint', buffered: true});
)";

QWebEngineScript script(const char* source, bool isForFrames) {
  QWebEngineScript made;
  made.setSourceCode(source);
  made.setWorldId(QWebEngineScript::ApplicationWorld);
  made.setInjectionPoint(QWebEngineScript::DocumentCreation);
  made.setRunsOnSubFrames(isForFrames);
  return made;
}

bool isOfTheWeb(const QUrl& address) {
  return !webLink(address.toString(QUrl::FullyEncoded)).isEmpty();
}

// Keeps a closed page and its `windows` (a Windows record) for a moment, since a function that the page has called may
// still be running. The Windows record owns the profile, which must outlive the page.
// Uses deleteLater() because it also works when the app ends, while other delayed calls are dropped then.
struct Kept : QObject {
  Kept(std::shared_ptr<void> windows, std::shared_ptr<void> page) : windows(std::move(windows)), page(std::move(page)) {
    deleteLater();
  }
  const std::shared_ptr<void> windows, page;
};

// A page that opens only web addresses and the app's own texts. It writes nothing to the app's log, since an address
// may contain the merchant's cookie.
class ConfinedPage : public QWebEnginePage {
 public:
  using Say = std::function<void(const QString& text, bool isQuestion, std::function<void(bool)> answer)>;

  // `holder` owns this page. While the page waits for the merchant's answer to a question, it keeps `holder` alive: the
  // merchant may close the web screen meanwhile.
  ConfinedPage(QWebEngineProfile* profile, std::weak_ptr<void> holder)
      : QWebEnginePage(profile), holder_(std::move(holder)) {
    settings()->setUnknownUrlSchemePolicy(QWebEngineSettings::DisallowUnknownUrlSchemes);
    for (const auto feature : {QWebEngineSettings::LocalContentCanAccessFileUrls, QWebEngineSettings::ErrorPageEnabled,
                               QWebEngineSettings::ShowScrollBars, QWebEngineSettings::NavigateOnDropEnabled})
      settings()->setAttribute(feature, false);
    // Use the app's own font, so that digits look the same in the app and on web pages.
    for (const auto font : {QWebEngineSettings::StandardFont, QWebEngineSettings::SansSerifFont})
      settings()->setFontFamily(font, "Noto Sans CJK SC");
  }

  Say say;
  std::function<void()> onReadable;
  void touched() { alerts_ = 0; }
  // Call it when the page is no longer shown. Ends the wait for the merchant's answer to the page's alert or question.
  void giveUp() {
    say = nullptr;
    if (waiting_) waiting_->quit();
  }

 protected:
  bool acceptNavigationRequest(const QUrl& address, NavigationType type, bool isMainFrame) override {
    const bool isOurText = address.scheme() == "data" && type == NavigationTypeTyped;
    return isOfTheWeb(address) || isOurText || (!isMainFrame && address.scheme() == "about");
  }
  QStringList chooseFiles(FileSelectionMode, const QStringList&, const QStringList&) override { return {}; }
  void javaScriptAlert(const QUrl&, const QString& text) override { hear(text, false); }
  bool javaScriptConfirm(const QUrl&, const QString& question) override { return hear(question, true); }
  bool javaScriptPrompt(const QUrl&, const QString&, const QString&, QString*) override { return false; }
  void javaScriptConsoleMessage(JavaScriptConsoleMessageLevel, const QString& text, int, const QString&) override {
    if (text == SAYS_READABLE && onReadable) onReadable();
  }

 private:
  // Shows an alert or a question of the page, and waits for the merchant's answer. Returns true only for a yes: if the
  // merchant leaves the page without an answer, returns false.
  bool hear(const QString& text, bool isQuestion) {
    if (!say || waiting_ || alerts_ == limits::PAGE_ALERTS) return false;
    ++alerts_;
    const std::shared_ptr<void> kept = holder_.lock();
    const auto waiting = waiting_ = std::make_shared<QEventLoop>();
    const auto answer = std::make_shared<std::optional<bool>>();
    say(text, isQuestion, [waiting, answer](bool isYes) {
      if (!*answer) *answer = isYes;
      waiting->quit();
    });
    if (!*answer) waiting->exec();
    waiting_.reset();
    new Kept(kept, nullptr);
    return answer->value_or(false);
  }

  const std::weak_ptr<void> holder_;
  int alerts_ = 0;  // number of alerts and questions since the merchant last touched the page
  std::shared_ptr<QEventLoop> waiting_;
};

// A page and the windows that it has opened, each displayed above the one before. The pages are destroyed before their
// profile.
struct Windows {
  QWebEngineProfile profile;  // without a name, so that it keeps nothing on the disk
  std::vector<std::unique_ptr<ConfinedPage>> pages;
};

class QtWebEngine : public WebEngine {
 public:
  QtWebEngine() {
    windows_->profile.scripts()->insert({script(FINGER, true), script(READABLE, false)});
    view_.installEventFilter(this);
    show(addPage());
    view_.setContextMenuPolicy(Qt::NoContextMenu);
    view_.setAcceptDrops(false);
    pictureLife_.setSingleShot(true);
    connect(&pictureLife_, &QTimer::timeout, this, [this] { tell(&Client::pictureAged); });
    untilReadable_.setSingleShot(true);
    connect(&untilReadable_, &QTimer::timeout, this, [this] {
      isReadable_ = true;
      tell(&Client::pageReadable);
    });
  }
  ~QtWebEngine() override { hide(page()); }

  void load(const QUrl& address) override { page().load(address); }
  void loadText(const QString& html) override { page().setHtml(html); }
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

  // Passes the device's back and menu keys to the window, whatever the page would do with them.
  bool eventFilter(QObject* watched, QEvent* event) override {
    if (watched == &view_ && event->type() == QEvent::ChildAdded)
      static_cast<QChildEvent*>(event)->child()->installEventFilter(this);
    for (const auto touch : {QEvent::MouseButtonPress, QEvent::TouchBegin, QEvent::KeyPress})
      if (event->type() == touch) page().touched();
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
  ConfinedPage& page() { return *windows_->pages.back(); }
  ConfinedPage& addPage() {
    return *windows_->pages.emplace_back(std::make_unique<ConfinedPage>(&windows_->profile, windows_));
  }
  void show(ConfinedPage& page) {
    page.say = [this](const QString& text, bool isQuestion, const std::function<void(bool)>& answer) {
      client ? client->pageSays(text, isQuestion, answer) : answer(false);
    };
    page.onReadable = [this] { untilReadable_.start(READABLE_MS); };
    connect(&page, &QWebEnginePage::loadingChanged, this, &QtWebEngine::onLoading);
    connect(&page, &QWebEnginePage::renderProcessTerminated, this, [this] { tell(&Client::pageLost); });
    connect(&page, &QWebEnginePage::newWindowRequested, this, &QtWebEngine::openWindow);
    connect(&page, &QWebEnginePage::windowCloseRequested, this, &QtWebEngine::closeWindow);
    connect(&page, &QWebEnginePage::urlChanged, this, [this](const QUrl& address) {
      zoom();
      if (isOfTheWeb(address)) tell(&Client::addressChanged, address);
    });
    view_.setPage(&page);
    zoom();
  }
  void hide(ConfinedPage& page) {
    page.disconnect(this);
    page.onReadable = nullptr;
    page.giveUp();
  }
  // Shows a window that the page opens after a tap, above the page; ignores all other windows. The window may have no
  // address yet: the page can fill it later, for example with the answer to a form.
  void openWindow(QWebEngineNewWindowRequest& request) {
    const QUrl address = request.requestedUrl();
    const bool isToBeFilled = address.isEmpty() || address.scheme() == "about";
    if (!request.isUserInitiated() || !(isToBeFilled || isOfTheWeb(address))) return;
    hide(page());
    ConfinedPage& opened = addPage();
    request.openIn(&opened);
    show(opened);
  }
  void closeWindow() {
    if (windows_->pages.size() == 1) return;
    hide(page());
    new Kept(windows_, std::shared_ptr(std::move(windows_->pages.back())));
    windows_->pages.pop_back();
    show(page());
  }

  void onLoading(const QWebEngineLoadingInfo& load) {
    zoom();
    untilReadable_.stop();
    if (load.status() == QWebEngineLoadingInfo::LoadStartedStatus) isReadable_ = false;
    if (load.status() == QWebEngineLoadingInfo::LoadSucceededStatus) tell(&Client::loadFinished, true);
    // A page whose end is missing counts as loaded if it can already be read.
    if (load.status() == QWebEngineLoadingInfo::LoadFailedStatus) tell(&Client::loadFinished, isReadable_);
  }
  // Sets the zoom factor, which the engine forgets with each new page.
  void zoom() {
    if (pageWidth_ > 0) page().setZoomFactor(width() / pageWidth_);
  }

  const std::shared_ptr<Windows> windows_ = std::make_shared<Windows>();
  QWebEngineView view_{this};
  QTimer pictureLife_, untilReadable_;
  double pageWidth_ = 0;
  bool isReadable_ = false;
};

}  // namespace

extern "C" Q_DECL_EXPORT WebEngine* makeWebEngine() {
  // The engine would describe its OpenGL context in this part of the log, and crash if it has no such context. So
  // switch this part off.
  QLoggingCategory::setFilterRules("qt.webenginecontext.info=false");
  return new QtWebEngine;
}

}  // namespace velmora
