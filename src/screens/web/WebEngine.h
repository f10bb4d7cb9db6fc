#pragma once

#include <QtCore/QUrl>
#include <QtWidgets/QWidget>
#include <functional>

namespace velmora {

// The widget that shows one web page. The real one is in a module of its own (src/webengine), which uses nothing of the
// app but headers.
class WebEngine : public QWidget {
 public:
  class Client {
   public:
    // Called when the page can be read, but a part of it is late or never comes. If a page loads fast, this function
    // may not be called at all, but only loadFinished().
    virtual void pageReadable() = 0;
    virtual void loadFinished(bool succeeded) = 0;
    // Called when the process that shows the page has ended. The page is gone then.
    virtual void pageLost() = 0;
    // Called when the page wants to show a text or ask a question. The page waits until `answer` is called; only the
    // first call counts. After a text, `isYes` makes no difference.
    virtual void pageSays(const QString& text, bool isQuestion, std::function<void(bool isYes)> answer) = 0;
    virtual void addressChanged(const QUrl& address) = 0;
    // Called when the page may look different from the last picture().
    virtual void pictureAged() = 0;

   protected:
    ~Client() = default;
  };

  // The type and the name of the function that the engine's module exports to create an engine.
  using Factory = WebEngine* (*)();
  static constexpr char FACTORY[] = "makeWebEngine";

  Client* client = nullptr;

  virtual void load(const QUrl& address) = 0;
  virtual void loadText(const QString& html) = 0;
  // Sets the width for which the page is laid out, in the page's own pixels, whatever the size of the widget.
  virtual void setPageWidth(double width) = 0;
  virtual QImage picture() = 0;
};

}  // namespace velmora
