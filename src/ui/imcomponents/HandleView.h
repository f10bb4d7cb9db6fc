#pragma once

#include <QtCore/QProperty>

#include "ui/component/RequestQueue.h"
#include "ui/component/ViewNavigator.h"
#include "ui/imcomponents/IMGroup.h"

namespace velmora {

// The base of the screens that are built from the older kit. They do not go on the view stack: show them within another
// container or as a pop-up. No screen uses it yet.
class ViewBase : public IMGroup {
 public:
  ViewBase();

  int level = 2;
  bool showPathMenu = false;
  QProperty<bool> showExit{true};
  QProperty<bool> isActive{false};
  bool isInit = false;

  // Sends one of the main screen's menu actions: "设置", "更换账号" or "退出".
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

// Such a screen with requests to the controller named by controllerId. A failed answer shows a hint before it comes to
// result(). The requests end when the screen leaves the stage. No screen uses it yet.
class HandleView : public ViewBase, public IView {
 public:
  static constexpr int TIMEOUT_MS = 10'000;  // of a request that has none of its own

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
