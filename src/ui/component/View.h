#pragma once

#include "ui/component/Group.h"
#include "ui/component/RequestQueue.h"

namespace velmora {

// What a screen and a panel have in common: requests to the controller named by controllerId, and the broadcasts that
// it passes on.
class RequestGroup : public Group, public IView {
 public:
  static constexpr int TIMEOUT_MS = 15'000;  // of a request that has none of its own

  const QString& controllerId() const { return requests_.controllerId; }
  void setControllerId(const QString& id) { requests_.controllerId = id; }
  HandleTokenPtr getTokenByEventType(const QString& type) const { return requests_.getTokenByEventType(type); }

  void push(const QString& /*type*/, const Args& /*args*/) override {}
  void destory() override { requests_.cancel(); }
  void destroy() override {
    Group::destroy();
    destory();
  }

 protected:
  RequestGroup();
  // Sends a request. Its answer comes once, to result() and then to the reply: the model's, or ResultCode::TIMEOUT.
  template <class Asked, class Answered, Fits<Asked> Given = Asked>
  void req(const Request<Asked, Answered>& request, const Given& data = {}, const ReplyTo<Answered>& reply = {}) {
    requests_.req<Asked>(request, data, reply, TIMEOUT_MS);
  }
  virtual void result(const HandleTokenPtr& /*token*/) {}
  virtual void progress(const HandleTokenPtr& /*token*/) {}
  RequestQueue& requests() { return requests_; }

 private:
  RequestQueue requests_;
};

// A panel within a screen that sends requests of its own: to that screen's controller, unless it names another.
class HandleGroup : public RequestGroup {
 protected:
  void addedToStage() override;
};

// A full screen. Push it on the ViewNavigator; it sees "complete" when it is ready to come in, CREATION_COMPLETE once
// it has come in, and TOGGLE_CURRENT_VIEW each time it becomes the current one.
class View : public RequestGroup {
 public:
  static constexpr char TOGGLE_CURRENT_VIEW[] = "toggle_current_view";
  static constexpr char PAUSE_CURRNET_VIEW[] = "PAUSE_CURRNET_VIEW";
  static constexpr int BACK_KEY_PRIORITY = 10;

  View();

  bool viewCreated = false;  // the creation-complete after the first motion is on its way

  // While this screen is current, a stroke to the side may open the side menu.
  void setCanShowMainMenu(bool can);
  // A screen that is shown within another, and never slides in, sets this before it is added.
  bool effectPlayOver() const { return effectPlayOver_; }
  void setEffectPlayOver(bool over);

  // What he is asked before he goes back from something that he has typed here, and neither saved nor sent.
  virtual QString leaveQuestion() const { return {}; }
  // By every other way out nobody asks him: what can be kept is kept. False on a full disk.
  virtual bool keepUnsaved() { return true; }

  // The view stack calls these at the start and the end of each motion that moves this screen.
  virtual void effectStart();
  virtual void effectComplete();

  void destroy() override;

 protected:
  // While this screen is current it takes the back key, and must close itself.
  void setListeningBACKKey(bool listening);
  virtual void systemBackMenuClickHandler(KeyEvent& event);
  // Drawn from a bitmap, and deaf to touches.
  void freeze(bool on);
  void creationComplete() override;
  bool isCurrent() const;

 private:
  void updateBackKey();
  void listenBackKey(bool on);
  void onKey(KeyEvent& event) { systemBackMenuClickHandler(event); }
  void checkPlace(EventObject&);

  bool effectPlayOver_ = false, canShowMainMenu_ = false, listeningBACKKey_ = false;
};

}  // namespace velmora
