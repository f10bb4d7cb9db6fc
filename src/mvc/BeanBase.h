#pragma once

#include "mvc/Event.h"
#include "mvc/HandleToken.h"
#include "runtime/Owner.h"

namespace velmora {

class Framework;

// An instance that the container makes when it is first needed, fills with its collaborators, and keeps. Collaborators
// stand in public fields, std::shared_ptr each, and are there once onCreated() has returned.
class BeanBase : public Owner {
 public:
  virtual ~BeanBase() = default;

  QString beanPid;
  Framework* framework = nullptr;

  // Called once, right after the bean was made and before its collaborators are put in.
  virtual void onCreated() {}

 protected:
  // Leaves the container; the next need makes a new instance.
  virtual void destory();
};

// A data model or manager.
class AbstractModel : public BeanBase {};

// A bean that sends and receives broadcasts.
class BroadcastBean : public BeanBase {
 public:
  // Receives what the bean subscribed to without naming a handler.
  virtual void broadcastHandle(const QString& type, const Args& args);
  template <class... Carried, class... Given>
  void broadcast(const Event<Carried...>& event, const Given&... given);
};

// The controller of a screen of the application shell.
class AbstractController : public BroadcastBean {};

// A bean that serves request tokens.
class HandleBean : public BroadcastBean {
 public:
  // Where a token comes in: refused with the filter's code, or served.
  void reqHandler(const HandleTokenPtr& token);

 protected:
  // Serve the token: pass it on (token->req(model)), answer it (token->result(code, data)), or end it without an
  // answer (token->destory()).
  virtual void req(const HandleTokenPtr&) {}
  // ResultCode::SUCCESS lets the token through; any other code is its answer.
  virtual int reqFilter(const HandleTokenPtr&) { return ResultCode::SUCCESS; }
};

class AbstractLogicModel : public HandleBean {};

// What a controller knows of its screen.
class IView {
 public:
  virtual ~IView() = default;
  virtual void push(const QString& type, const Args& args) = 0;
  // Drops the queued requests and those on their way.
  virtual void destory() = 0;
};

// The controller of a feature. It holds its models, as AbstractLogicModel, and the screen that it serves.
class HandleController : public HandleBean {
 public:
  std::weak_ptr<IView> view;

  void broadcastHandle(const QString& type, const Args& args) override { broadcastToView(type, args); }
  // A feature controller sends through the framework, never through itself: this one does nothing.
  template <class... Carried, class... Given>
  void broadcast(const Event<Carried...>&, const Given&...) {}

 protected:
  void broadcastToView(const QString& type, const Args& args);
  void destory() override;
};

class AbstractHandleController : public HandleController {};

}  // namespace velmora

#include "mvc/Framework.h"
