#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "mvc/BeanBase.h"
#include "mvc/Event.h"

namespace velmora {

// One subscription of a bean: which event, in which order (lower first), and what to call.
struct BusListener {
  static constexpr int DEFAULT_PRIORITY = 99;

  QString type;
  int priority = DEFAULT_PRIORITY;
  QString targetId;  // the id of the bean that listens
  // The bytes of the pointer to the handler; empty if the bean's broadcastHandle() receives the event. A second
  // subscription of the bean to the same event, with the same handler, is ignored.
  std::string handler;
  std::function<void(BeanBase&, const QString& type, const Args&)> call;
};

// The description of one bean: how it is created, which other beans are put into it, and which events it listens to.
struct BeanConfig {
  struct Property {
    QString ref;  // the id of another bean, which `put` stores in a field of this one
    std::function<void(BeanBase&, const std::shared_ptr<BeanBase>&)> put;
  };

  QString pid;
  std::function<std::shared_ptr<BeanBase>()> make;
  QByteArray className;
  std::vector<Property> properties;
  std::vector<BusListener> listeners;
};

// The beans of a module, such as its models and controllers, and the events that they receive. init() registers them
// for the whole process.
//
//   Configuration chat;
//   chat.bean<ChatController>("chatController")
//       .with(&ChatController::model, "chatModel")
//       .on(ChatEvent::SHOW_VIEW, &ChatController::showView)
//       .on(ChatEvent::SHOW_MESSAGE);
//   chat.init();
//
// with() stores another bean in a field of this one. on() without a handler passes the event to the bean's
// broadcastHandle().
class Configuration {
 public:
  template <class Bean>
  class Entry {
   public:
    template <class Class, class Field>
    Entry& with(std::shared_ptr<Field> Class::*field, const QString& ref) {
      static_assert(!std::is_base_of_v<HandleController, Bean> || std::is_same_v<Field, AbstractLogicModel>,
                    "a feature controller holds its models as AbstractLogicModel, and nothing else in public");
      config_.properties.push_back({ref, [field, ref](BeanBase& bean, const std::shared_ptr<BeanBase>& other) {
                                      auto fitting = std::dynamic_pointer_cast<Field>(other);
                                      if (!fitting) wrongType(bean, ref);
                                      static_cast<Bean&>(bean).*field = std::move(fitting);
                                    }});
      return *this;
    }

    template <class... Carried, class Class, class... Taken>
    Entry& on(const Event<Carried...>& event, void (Class::*handler)(Taken...),
              int priority = BusListener::DEFAULT_PRIORITY) {
      static_assert(std::is_invocable_v<decltype(handler), Bean&, const Carried&...>,
                    "the handler does not take what the event carries");
      BusListener listener{event, priority, {}, {}, {}};
      listener.handler.assign(reinterpret_cast<const char*>(&handler), sizeof handler);
      listener.call = [handler](BeanBase& bean, const QString&, const Args& args) {
        // The event may have been sent with another Event constant, which has the same name but carries other
        // arguments. That is an error.
        if (args.count() != int(sizeof...(Carried))) wrongArguments(bean, args);
        [&]<size_t... Index>(std::index_sequence<Index...>) {
          (static_cast<Bean&>(bean).*handler)(args.at<Carried>(int(Index))...);
        }
        (std::index_sequence_for<Carried...>());
      };
      config_.listeners.push_back(std::move(listener));
      return *this;
    }

    Entry& on(const EventName& event, int priority = BusListener::DEFAULT_PRIORITY) {
      static_assert(std::is_base_of_v<BroadcastBean, Bean>, "only broadcast beans have a broadcastHandle");
      config_.listeners.push_back({event, priority, {}, {}, [](BeanBase& bean, const QString& type, const Args& args) {
                                     static_cast<Bean&>(bean).broadcastHandle(type, args);
                                   }});
      return *this;
    }

   private:
    friend class Configuration;
    explicit Entry(BeanConfig& config) : config_(config) {}
    BeanConfig& config_;
  };

  template <class Bean>
  Entry<Bean> bean(const QString& id) {
    entries_.push_back(std::make_shared<BeanConfig>());
    BeanConfig& config = *entries_.back();
    config.pid = id;
    config.make = [] { return std::make_shared<Bean>(); };
    config.className = typeid(Bean).name();
    return Entry<Bean>(config);
  }

  // Registers the beans and their subscriptions. Call it once, before the first broadcast.
  void init();

  const std::vector<std::shared_ptr<BeanConfig>>& entries() const { return entries_; }

  // These functions read what is registered in the whole process.
  static const std::vector<BusListener>* getListeners(const QString& type);
  static std::shared_ptr<const BeanConfig> getConfig(const QString& id);
  static QStringList ids();
  // Forgets all that init() has registered, so that a test starts afresh.
  static void resetForTest();

 private:
  [[noreturn]] static void wrongType(const BeanBase& bean, const QString& ref);
  [[noreturn]] static void wrongArguments(const BeanBase& bean, const Args& args);

  std::vector<std::shared_ptr<BeanConfig>> entries_;
};

}  // namespace velmora
