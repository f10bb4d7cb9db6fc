#pragma once

#include <QtCore/QHash>

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"

namespace velmora {

// The container of the beans, and the event bus, by which features send events to each other.
class Framework {
 public:
  static Framework& getInstance();

  // Throws an MVCError if there is a Framework already.
  Framework();
  ~Framework();

  // Sends the event: calls all its listeners, those with the lowest priority number first, and then returns. If a
  // listener throws an exception, the caller receives it, and the remaining listeners are not called.
  template <class... Carried, class... Given>
  void broadcast(const Event<Carried...>& event, const Given&... given) {
    Event<Carried...>::pack([&](const Args& args) { deliver(event, args); }, given...);
  }

  // Calls the handler each time this event is sent, until the subscription ends. Beans that listen to the event receive
  // it first.
  template <class... Carried, std::invocable<const Carried&...> Handler>
  [[nodiscard]] static Subscription listen(const Event<Carried...>& event, Handler handler) {
    return addListener(event, [handler](const Args& args) {
      [&]<size_t... Index>(std::index_sequence<Index...>) {
        handler(args.at<Carried>(int(Index))...);
      }
      (std::index_sequence_for<Carried...>());
    });
  }

  // Sends an event that is given by its name, with arguments that are packed already.
  void deliver(const QString& type, const Args& args);

  // Returns the controller with this id, which receives the requests of a screen. Creates it if necessary; if `create`
  // is false, returns null instead. Also returns null if the bean with this id is no HandleController. Throws an
  // MVCError if there is no such bean, unless `create` is false.
  std::shared_ptr<HandleController> getControllerById(const QString& id, bool create = true);

  // Returns the bean with this id, and creates it if necessary; null if it is of another type. Throws an MVCError if no
  // configuration has registered it. Do not call this function in a bean: let the configuration store the other bean in
  // a field, by Configuration::Entry::with().
  template <class Bean>
  std::shared_ptr<Bean> bean(const QString& id) {
    return std::dynamic_pointer_cast<Bean>(getBean(id));
  }

  void removeBean(const QString& id);
  void resetForTest() { beans_.clear(); }

 private:
  static Subscription addListener(const QString& type, std::function<void(const Args&)> listener);
  std::shared_ptr<BeanBase> getBean(const QString& id);

  QHash<QString, std::shared_ptr<BeanBase>> beans_;
  QStringList inCreation_;
};

template <class... Carried, class... Given>
void BroadcastBean::broadcast(const Event<Carried...>& event, const Given&... given) {
  framework->broadcast(event, given...);
}

}  // namespace velmora
