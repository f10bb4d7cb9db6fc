#pragma once

#include <QtCore/QUrl>
#include <QtWidgets/QWidget>

namespace velmora {

// The widget that shows one web page. The real one is a module of its own (src/webengine), which knows nothing of the
// app but headers.
class WebEngine : public QWidget {
 public:
  class Client {
   public:
    virtual void loadFinished(bool succeeded) = 0;
    virtual void addressChanged(const QUrl& address) = 0;
    // What picture() gave last may no longer be what the page shows.
    virtual void pictureAged() = 0;

   protected:
    ~Client() = default;
  };

  // The function that the module exports.
  using Factory = WebEngine* (*)();
  static constexpr char FACTORY[] = "makeWebEngine";

  Client* client = nullptr;

  virtual void load(const QUrl& address) = 0;
  virtual void loadText(const QString& html) = 0;
  // How wide the page finds itself, in its own pixels, whatever the widget's size.
  virtual void setPageWidth(double width) = 0;
  virtual QImage picture() = 0;
};

}  // namespace velmora
