#pragma once

#include "runtime/NativeWidget.h"
#include "screens/web/WebModule.h"

namespace velmora {

// A web page that is placed, hidden and covered like any other element: while it slides, or something lies over it, a
// picture of it stands in by itself. snapshot() gives that picture.
//
//   page_ = add<WebPage>();
//   page_->addEventListener(WebPage::FINISHED, listener(this, &JobView::onPage));
//   page_->load(job.url);
//
// Pages come from http and https, and reach nothing on the device. The page ends, and with it its cookies, when the
// element leaves the stage.
class WebPage : public Element, private WebEngine::Client {
 public:
  // It can be read before its load has ended: a picture or a counter is late, or never comes.
  static constexpr char READABLE[] = "readable";
  // One of the two ends each load, that of a link too, unless another load overtakes it. A server that stays silent
  // gives neither.
  static constexpr char FINISHED[] = "finished";
  static constexpr char FAILED[] = "failed";
  // What was there is gone, and only another load helps.
  static constexpr char LOST[] = "lost";
  static constexpr char ADDRESS_CHANGED[] = "addressChanged";

  // Tests put a stand-in here.
  inline static std::function<std::unique_ptr<WebEngine>()> makeEngine = engineOfWebModule;

  ~WebPage() override { close(); }

  // An address that differs from the present one after its "#" alone does not load the page anew: the page hears of it.
  void load(const QString& address);
  void loadText(const QString& html);
  // Empty for a text.
  const QUrl& address() const { return address_; }
  // Ends the page, and nothing more is heard of it. Another one may be loaded.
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
  std::unique_ptr<WebEngine> unplaced_;   // the engine until it lies in a window,
  std::unique_ptr<NativeWidget> placed_;  // and from then on
  QUrl address_;
  QImage picture_;                // null when a new one is due
  std::weak_ptr<Element> alert_;  // what the page says
  Timer failure_;
  Subscription frames_;
};

}  // namespace velmora
