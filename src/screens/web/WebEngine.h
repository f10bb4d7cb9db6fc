#pragma once

#include <QtCore/QUrl>
#include <QtWidgets/QWidget>
#include <functional>

namespace velmora {

// The widget that shows one web page. The real one is a module of its own (src/webengine), which knows nothing of the
// app but headers.
class WebEngine : public QWidget {
 public:
  class Client {
   public:
    // The page can be read, while something that belongs to it is late, or never comes.
    virtual void pageReadable() = 0;
    virtual void loadFinished(bool succeeded) = 0;
    // The process that showed it has ended, and the page with it.
    virtual void pageLost() = 0;
    // The page waits for the answer, of which the first counts. What is no question has only one.
    virtual void pageSays(const QString& text, bool isQuestion, std::function<void(bool isYes)> answer) = 0;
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
