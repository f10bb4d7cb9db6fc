#pragma once

#include "ui/component/Group.h"
#include "ui/component/RequestQueue.h"

namespace velmora {

// The base of screens and panels that send requests to a controller (controllerId). push() receives the events that the
// controller passes on.
class RequestGroup : public Group, public IView {
 public:
  static constexpr int TIMEOUT_MS = 15'000;  // for requests that set no time-out themselves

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
  // Sends a request to the controller, unless another one of the same type still waits for its answer. result() and
  // then `reply` get the answer, or ResultCode::TIMEOUT if none comes in time. The data of a ReadRequest may still
  // arrive after a time-out: both are then called again.
  //
  // When another screen opens, the requests of the covered View are cancelled, but not those of its parts. They may
  // never be sent, and neither function is called.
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

// A part of a screen that sends requests of its own. They go to the screen's controller, unless setControllerId() sets
// another one.
class HandleGroup : public RequestGroup {
 protected:
  void addedToStage() override;
};

// A full screen. Open it with ViewNavigator::pushView(). It sends:
// - CREATION_COMPLETE when it has slid in for the first time
// - TOGGLE_CURRENT_VIEW each time it has become the current screen
class View : public RequestGroup {
 public:
  static constexpr char TOGGLE_CURRENT_VIEW[] = "toggle_current_view";
  static constexpr char PAUSE_CURRNET_VIEW[] = "PAUSE_CURRNET_VIEW";
  static constexpr int BACK_KEY_PRIORITY = 10;

  View();

  // The screen has slid in once, or was opened without a motion. CREATION_COMPLETE is sent one frame later.
  bool viewCreated = false;

  // Sets whether a swipe to the side can open the side menu while this screen is current.
  void setCanShowMainMenu(bool can);
  // Whether the screen has slid in and is not moving. If you show a screen as a part of another one, call
  // setEffectPlayOver(true) first: it never slides in, and would otherwise not send CREATION_COMPLETE.
  bool effectPlayOver() const { return effectPlayOver_; }
  void setEffectPlayOver(bool over);

  // Returns a question to ask before the user goes back, for example because typed text would be lost. Returns an empty
  // text if there is nothing to ask.
  virtual QString leaveQuestion() const { return {}; }
  // Stores typed text that must not be lost. Called when the screen or the app may close without asking the
  // leaveQuestion(), for example when the app goes to the background. Also called every few seconds while the user is
  // active, so it must be quick. Returns false if the disk is full.
  virtual bool keepUnsaved() { return true; }

  // The view stack calls these at the start and the end of each motion that moves this screen. If the screen has been
  // closed, it is destroyed at the end, without a call of effectComplete().
  virtual void effectStart();
  virtual void effectComplete();

  void destroy() override;

 protected:
  // If true, this screen receives the back key while it is current, and must close itself.
  void setListeningBACKKey(bool listening);
  virtual void systemBackMenuClickHandler(KeyEvent& event);
  // While on, the screen is drawn from a bitmap and ignores touches.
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
