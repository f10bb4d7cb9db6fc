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

// What a page still lacks this long after it has painted something, a picture or a counter, does not hold it up.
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

// Keeps a page that is telling us something until it is done, and its profile for longer. So does the end of the app,
// which drops all other calls that wait.
struct Kept : QObject {
  Kept(std::shared_ptr<void> windows, std::shared_ptr<void> page) : windows(std::move(windows)), page(std::move(page)) {
    deleteLater();
  }
  const std::shared_ptr<void> windows, page;
};

// A page that goes nowhere but to the web, and writes nothing to our log: an address may hold the merchant's cookie.
class ConfinedPage : public QWebEnginePage {
 public:
  using Say = std::function<void(const QString& text, bool isQuestion, std::function<void(bool)> answer)>;

  // What holds the pages stays while one of them waits for an answer.
  ConfinedPage(QWebEngineProfile* profile, std::weak_ptr<void> holder)
      : QWebEnginePage(profile), holder_(std::move(holder)) {
    settings()->setUnknownUrlSchemePolicy(QWebEngineSettings::DisallowUnknownUrlSchemes);
    for (const auto feature : {QWebEngineSettings::LocalContentCanAccessFileUrls, QWebEngineSettings::ErrorPageEnabled,
                               QWebEngineSettings::ShowScrollBars, QWebEngineSettings::NavigateOnDropEnabled})
      settings()->setAttribute(feature, false);
    // The app's own, so that figures look alike on both sides.
    for (const auto font : {QWebEngineSettings::StandardFont, QWebEngineSettings::SansSerifFont})
      settings()->setFontFamily(font, "Noto Sans CJK SC");
  }

  Say say;
  std::function<void()> onReadable;
  void touched() { alerts_ = 0; }
  // Nobody is there to answer any more.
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
  // The script stands still until this returns. He may leave the page meanwhile.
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
  int alerts_ = 0;  // since he has touched the page
  std::shared_ptr<QEventLoop> waiting_;
};

// A page and the windows that it has opened, each above the former. They end before their profile.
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

  // The keys of the device are the window's, whatever a page would like to do with them.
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
  // It lies over the page that has asked for it, and takes what a form sends there.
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
    // What can be read stays, though its end is missing.
    if (load.status() == QWebEngineLoadingInfo::LoadFailedStatus) tell(&Client::loadFinished, isReadable_);
  }
  // The engine forgets it with each new page.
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
  // The engine would describe its OpenGL context, and crash where there is none.
  QLoggingCategory::setFilterRules("qt.webenginecontext.info=false");
  return new QtWebEngine;
}

}  // namespace velmora
