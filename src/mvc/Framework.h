#pragma once

#include <QtCore/QHash>

#include "mvc/BeanBase.h"
#include "runtime/Subscription.h"

namespace velmora {

// The container of the beans and the event bus. Features meet only here.
class Framework {
 public:
  static Framework& getInstance();

  // A second container raises MVCError.
  Framework();
  ~Framework();

  // Calls every listener of the event, lowest priority number first, before it returns. What a handler throws ends the
  // delivery and reaches the caller.
  template <class... Carried, class... Given>
  void broadcast(const Event<Carried...>& event, const Given&... given) {
    Event<Carried...>::pack([&](const Args& args) { deliver(event, args); }, given...);
  }

  // Hears an event for as long as the subscription lives, after the beans.
  template <class... Carried, std::invocable<const Carried&...> Handler>
  [[nodiscard]] static Subscription listen(const Event<Carried...>& event, Handler handler) {
    return addListener(event, [handler](const Args& args) {
      [&]<size_t... Index>(std::index_sequence<Index...>) {
        handler(args.at<Carried>(int(Index))...);
      }
      (std::index_sequence_for<Carried...>());
    });
  }

  // Passes an event on by its name, with arguments that somebody else packed.
  void deliver(const QString& type, const Args& args);

  // The feature controller of that id, or null. Views route their tokens with it.
  std::shared_ptr<HandleController> getControllerById(const QString& id, bool create = true);

  // The bean of that id, made on first need. Entry points and tests ask so; beans are given their collaborators.
  template <class Bean>
  std::shared_ptr<Bean> bean(const QString& id) {
    return std::dynamic_pointer_cast<Bean>(getBean(id));
  }

  void removeBean(const QString& id);
  // Lets go of every bean, so that a test starts afresh.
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
