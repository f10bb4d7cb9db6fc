#pragma once

#include "runtime/Clock.h"
#include "screens/web/WebPage.h"

namespace velmora {

// A web engine without a web: each page is one colour, and has loaded a frame after it was asked for.
class StandInWebEngine : public WebEngine {
 public:
  // For the pages from now on.
  static void install() {
    WebPage::makeEngine = [] { return std::make_unique<StandInWebEngine>(); };
  }
  // For those whose loads never end.
  static void installSilent() {
    struct Silent : StandInWebEngine {
      void load(const QUrl& address) override {
        StandInWebEngine::load(address);
        staySilent();
      }
    };
    WebPage::makeEngine = [] { return std::make_unique<Silent>(); };
  }
  inline static QPointer<StandInWebEngine> newest;

  StandInWebEngine() { newest = this; }

  QStringList loaded;  // addresses and texts
  QColor colour{0xE8F0F8};
  double pageWidth = 0;

  // Called before that frame, these make the load end otherwise.
  void fail() { endWith(false); }
  void staySilent() { end_.stop(); }

  // Also what a link in the page does.
  void load(const QUrl& address) override {
    loaded.append(address.toString());
    address_ = address;
    endWith(true);
  }
  void loadText(const QString& html) override {
    loaded.append(html);
    address_.clear();
    endWith(true);
  }
  void setPageWidth(double width) override { pageWidth = width; }
  QImage picture() override {
    QImage picture(1, 1, QImage::Format_RGB32);
    picture.fill(colour);
    return picture;
  }

 private:
  void endWith(bool succeeded) {
    end_.start(Clock::FRAME_MS, [this, succeeded] {
      if (client && !address_.isEmpty()) client->addressChanged(address_);
      if (client) client->loadFinished(succeeded);
    });
  }

  QUrl address_;
  Timer end_;
};

}  // namespace velmora
