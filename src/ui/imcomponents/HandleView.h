#pragma once

#include <QtCore/QProperty>

#include "ui/component/RequestQueue.h"
#include "ui/component/ViewNavigator.h"
#include "ui/imcomponents/IMGroup.h"

namespace velmora {

// The base of screens that are made of the older kit of widgets (ui/imcomponents; the newer kit is ui/component). The
// app has no such screen. ViewNavigator cannot show one: put it into a container, or show it as a pop-up.
class ViewBase : public IMGroup {
 public:
  ViewBase();

  int level = 2;
  bool showPathMenu = false;
  QProperty<bool> showExit{true};
  QProperty<bool> isActive{false};
  bool isInit = false;

  // Sends an IMMenuEvent for an entry of the main screen's menu: "设置", "更换账号" or "退出". Any other label is sent
  // as an empty text.
  void click_Menu(const QString& label);
  void longPress(const std::any& data);
  void active() { isActive = true; }
  void deactive() { isActive = false; }

 protected:
  void creationComplete() override;

  ViewNavigator* navigator = nullptr;

 private:
  void onKey(EventObject&);
};

// A screen in the older kit of widgets that sends requests to a controller (controllerId). The answer goes to result().
// If the request fails, the user also sees a hint. No screen uses it yet.
class HandleView : public ViewBase, public IView {
 public:
  static constexpr int TIMEOUT_MS = 10'000;  // for requests that set no time-out themselves

  HandleView();

  const QString& controllerId() const { return requests_.controllerId; }
  void setControllerId(const QString& id) { requests_.controllerId = id; }
  HandleTokenPtr getTokenByEventType(const QString& type) const { return requests_.getTokenByEventType(type); }

  void push(const QString& /*type*/, const Args& /*args*/) override {}
  void destory() override { requests_.cancel(); }

 protected:
  template <class Asked, class Answered, Fits<Asked> Given = Asked>
  void req(const Request<Asked, Answered>& request, const Given& data = {}, const ReplyTo<Answered>& reply = {}) {
    requests_.req<Asked>(request, data, reply, TIMEOUT_MS);
  }
  virtual void result(const HandleTokenPtr& /*token*/) {}
  virtual void progress(const HandleTokenPtr& /*token*/) {}
  void removedFromStage() override { destory(); }

 private:
  void answered(const HandleTokenPtr& token);

  RequestQueue requests_;
};

}  // namespace velmora
