#pragma once

#include "runtime/Clock.h"
#include "screens/web/WebPage.h"

namespace velmora {

// A web engine that loads nothing from the web. Each page has a single colour, and is loaded one frame after the
// request.
class StandInWebEngine : public WebEngine {
 public:
  // All web pages that are created from now on use this engine.
  static void install() {
    WebPage::makeEngine = [] { return std::make_unique<StandInWebEngine>(); };
  }
  // Like install(), but load() never finishes.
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

  QStringList loaded;  // addresses and HTML texts, oldest first
  QColor colour{0xE8F0F8};
  double pageWidth = 0;

  // Call these right after a load has begun: then it fails, or never ends.
  void fail() { endWith(false); }
  void staySilent() { end_.stop(); }

  // Call it also to simulate a tap on a link in the page.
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
