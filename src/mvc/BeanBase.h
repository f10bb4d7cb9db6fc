#pragma once

#include <QtCore/QHash>

#include "mvc/Event.h"
#include "mvc/HandleToken.h"
#include "runtime/CallbackOwner.h"

namespace velmora {

class Framework;

// An instance that the container makes when it is first needed, fills with its collaborators, and keeps. Collaborators
// stand in public fields, std::shared_ptr each, and are there once onCreated() has returned.
class BeanBase : public CallbackOwner {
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

// The ways in which a function can serve a request.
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

// A bean that serves requests. It names them when it is made:
//
//   serve(GET_DRAFT, [this](PostId id) { return drafts_.value(id); });           // returns the data, or an Outcome
//   serve(CONFIRM_ORDER, [this](OrderId id, auto answer) { call(id, answer); });  // takes an Answer, and answers later
//   serve(CLEAR_DRAFTS, &DraftModel::clear);                                     // a member function does as well
//
// A request that carries Nothing gives its handler no data; one that answers Nothing has succeeded once a handler
// without an Answer returns.
class HandleBean : public BroadcastBean {
 public:
  // Where a token comes in: refused with the filter's code, or served.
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

  // Takes the tokens that no handler serves. A controller passes them on: token->req(model). Elsewhere it is an error,
  // which would else pass for a slow server.
  virtual void req(const HandleTokenPtr& token);
  // ResultCode::SUCCESS lets the token through; any other code is its answer.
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

// What a controller knows of its screen.
class IView {
 public:
  virtual ~IView() = default;
  virtual void push(const QString& type, const Args& args) = 0;
  // Drops the queued requests and those on their way. Not to be taken for destroy(), which takes the screen down and
  // calls this on its way.
  virtual void destory() = 0;
};

// The controller of a feature. It holds its models, as AbstractLogicModel, and the screen that it serves.
class HandleController : public HandleBean {
 public:
  std::weak_ptr<IView> view;

  void broadcastHandle(const QString& type, const Args& args) override { broadcastToView(type, args); }
  // A feature controller sends through the framework, never through itself.
  template <class... Carried, class... Given>
  void broadcast(const Event<Carried...>&, const Given&...) = delete;

 protected:
  void broadcastToView(const QString& type, const Args& args);
  void destory() override;
};

class AbstractHandleController : public HandleController {};

}  // namespace velmora

#include "mvc/Framework.h"
