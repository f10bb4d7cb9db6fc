#pragma once

#include <QtCore/QHash>

#include "mvc/Event.h"
#include "mvc/HandleToken.h"
#include "runtime/CallbackOwner.h"

namespace velmora {

class Framework;

// An object that the container (Framework) creates when it is first needed, and keeps, such as a model. Other beans
// that it uses are its public std::shared_ptr fields. The container sets these fields after onCreated(): until then,
// they are null.
class BeanBase : public CallbackOwner {
 public:
  virtual ~BeanBase() = default;

  QString beanPid;
  Framework* framework = nullptr;

  // Called once, right after the bean was created. Its fields for other beans are still null then.
  virtual void onCreated() {}

 protected:
  // Removes this bean from the container, which creates a new one when it is needed again.
  virtual void destory();
};

class AbstractModel : public BeanBase {};

// A bean that sends and receives broadcasts.
class BroadcastBean : public BeanBase {
 public:
  // Receives the events for which this bean's configuration names no handler.
  virtual void broadcastHandle(const QString& type, const Args& args);
  template <class... Carried, class... Given>
  void broadcast(const Event<Carried...>& event, const Given&... given);
};

// A controller to which screens send no requests. For one that receives requests, use HandleController.
class AbstractController : public BroadcastBean {};

// These concepts check the handlers that are passed to HandleBean::serve(). There are two kinds:
// - AnswersLater: the handler has an Answer parameter, and calls it now or later.
// - Settles: the handler returns the answer.
template <class Handler, class Answered, class... Data>
concept AnswersLater = std::invocable < const Handler&,
        const Data&..., const Answer<Answered>
& > ;
template <class Result, class Answered>
concept Settles =
    (std::is_void_v<Result> && std::is_same_v<Answered, Nothing>) || std::is_same_v<Result, Outcome<Answered>> ||
    std::is_same_v<Result, Failure> || Fits<Result, Answered>;
template <class Handler, class Answered, class... Data>
concept Answers =
    AnswersLater<Handler, Answered, Data...> || Settles<std::invoke_result_t<const Handler&, const Data&...>, Answered>;
template <class Handler, class Asked, class Answered>
concept Handles = (std::is_same_v<Asked, Nothing> && Answers<Handler, Answered>) ||
                  (!std::is_same_v<Asked, Nothing> && Answers<Handler, Answered, Asked>);

// A bean that answers requests, such as a model. Its constructor registers a handler for each request:
//
//   serve(GET_DRAFT, [this](PostId id) { return drafts_.value(id); });        // returns the data, or an Outcome
//   serve(GET_ORDER, [this](OrderId id, auto answer) { call(id, answer); });  // takes an Answer, and answers later
//   serve(CLEAR_DRAFTS, &DraftModel::clear);                                  // a member function works, too
//
// If a request carries Nothing, its handler has no data parameter. A void handler without an Answer parameter reports a
// success when it returns.
class HandleBean : public BroadcastBean {
 public:
  // Calls the handler that serve() has registered for the request, or req() if there is none. If reqFilter() returns
  // another code than SUCCESS, only answers the request with that code.
  void reqHandler(const HandleTokenPtr& token);

 protected:
  template <class Asked, class Answered, Handles<Asked, Answered> Handler>
  void serve(const Request<Asked, Answered>& request, Handler handler) {
    handlers_[request] = [request, handler](const HandleTokenPtr& token) {
      const Answer<Answered> answer(request, token);
      if constexpr (std::is_same_v<Asked, Nothing>)
        handle(handler, answer);
      else
        handle(handler, answer, token->carried(request));
    };
  }
  template <class Asked, class Answered, class Class, class Result, class... Taken>
  void serve(const Request<Asked, Answered>& request, Result (Class::*handler)(Taken...)) {
    serve(request, [self = static_cast<Class*>(this), handler](Taken... taken) { return (self->*handler)(taken...); });
  }

  // Called for requests that no handler serves. A controller overrides this function, to pass them on to its model:
  // token->req(model). By default, throws an MVCError, which is logged. Without it, the mistake would look like a slow
  // server.
  virtual void req(const HandleTokenPtr& token);
  // Returns ResultCode::SUCCESS to let the token through. Any other code becomes its answer.
  virtual int reqFilter(const HandleTokenPtr&) { return ResultCode::SUCCESS; }

 private:
  template <class Handler, class Answered, class... Data>
  static void handle(const Handler& handler, const Answer<Answered>& answer, const Data&... data) {
    if constexpr (AnswersLater<Handler, Answered, Data...>) {
      handler(data..., answer);
    } else if constexpr (std::is_void_v<decltype(handler(data...))>) {
      handler(data...);
      answer(Nothing{});
    } else {
      answer(handler(data...));
    }
  }

  QHash<QString, std::function<void(const HandleTokenPtr&)>> handlers_;
};

class AbstractLogicModel : public HandleBean {};

// The interface through which a controller reaches its screen.
class IView {
 public:
  virtual ~IView() = default;
  virtual void push(const QString& type, const Args& args) = 0;
  // Cancels the requests that are queued or under way. Unlike destroy(), does not remove the screen.
  virtual void destory() = 0;
};

// The controller of a feature. Holds its models in fields of the type std::shared_ptr<AbstractLogicModel>. `view` is
// the last screen that ScreenController::show() has opened; it may be closed or replaced by now.
class HandleController : public HandleBean {
 public:
  std::weak_ptr<IView> view;

  void broadcastHandle(const QString& type, const Args& args) override { broadcastToView(type, args); }
  // Hides BroadcastBean::broadcast(): a feature controller sends its events with Framework::broadcast().
  template <class... Carried, class... Given>
  void broadcast(const Event<Carried...>&, const Given&...) = delete;

 protected:
  void broadcastToView(const QString& type, const Args& args);
  void destory() override;
};

class AbstractHandleController : public HandleController {};

}  // namespace velmora

#include "mvc/Framework.h"
