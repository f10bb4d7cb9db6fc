#pragma once

#include "runtime/NativeWidget.h"
#include "screens/web/WebModule.h"

namespace velmora {

// A web page that can be placed, hidden and covered like any other element. While it slides or is covered, a picture of
// the page takes its place.
//
//   page_ = add<WebPage>();
//   page_->addEventListener(WebPage::FINISHED, listener(this, &JobView::onPage));
//   page_->load(job.url);
//
// Only http and https addresses are loaded, and the page has no access to the device. When this element leaves the
// stage, the page is closed and its cookies are deleted.
class WebPage : public Element, private WebEngine::Client {
 public:
  // Sent when the page can be read, but a part of it, such as a picture, is late or never comes. A page that loads fast
  // may send only FINISHED, so listen to both.
  static constexpr char READABLE[] = "readable";
  // One of these two events is sent when a page has been loaded or has failed, also after a tap on a link. Neither is
  // sent if another load replaces this one. Neither is sent while the server does not answer: this class has no
  // time-out, but PageFrame has one.
  static constexpr char FINISHED[] = "finished";
  static constexpr char FAILED[] = "failed";
  // Sent when the page has crashed. It must be loaded again.
  static constexpr char LOST[] = "lost";
  static constexpr char ADDRESS_CHANGED[] = "addressChanged";

  // Creates the engine. Tests replace this function.
  inline static std::function<std::unique_ptr<WebEngine>()> makeEngine = engineOfWebModule;

  ~WebPage() override { close(); }

  // If `address` differs from the current one only in the part after the "#", the page is not loaded again, but only
  // told its new address.
  void load(const QString& address);
  void loadText(const QString& html);
  // Returns the current address; empty for a page from loadText().
  const QUrl& address() const { return address_; }
  // Closes the page. It sends no more events. Another page can be loaded afterwards.
  void close();

 protected:
  void updateDisplayList(double width, double height) override;
  void paint(QPainter& painter) override;
  bool paintsAt(const QPointF& local) const override { return area().contains(local); }
  void removedFromStage() override { close(); }

 private:
  void pageReadable() override;
  void loadFinished(bool succeeded) override;
  void pageLost() override;
  void pageSays(const QString& text, bool isQuestion, std::function<void(bool)> answer) override;
  void addressChanged(const QUrl& address) override;
  void pictureAged() override;

  QRectF area() const { return {0, 0, width(), height()}; }
  bool isLive() const { return placed_ && placed_->seen(); }
  bool startEngine();
  void fail();

  QPointer<WebEngine> engine_;
  std::unique_ptr<WebEngine> unplaced_;   // owns the engine until it is in a window
  std::unique_ptr<NativeWidget> placed_;  // owns the engine once it is in a window
  QUrl address_;
  QImage picture_;                // null if it must be taken anew
  std::weak_ptr<Element> alert_;  // the open alert of the page
  Timer failure_;
  Subscription frames_;
};

}  // namespace velmora
