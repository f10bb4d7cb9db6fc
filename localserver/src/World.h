#pragma once

#include <QtCore/QDateTime>
#include <memory>
#include <typeindex>

#include "localserver/calls/Route.h"

namespace localserver {

// The whole other side: the IM server, the web server and every service, for the program and for tests alike.
//
// A service is a class that is made from the world, takes the others that it needs from there, and keeps its own state.
// It joins with one line in its own source file:
//
//   Coupons::Coupons(World& world) { world.get<WebServices>().http.on("/coupons", ...); }
//   const World::Member<Coupons> coupons;
//
// A test reaches it by its type, and a single call by its name:
//
//   world.get<Coupons>().give(merchant, 100);
//   world["/coupons"].next().fail();
class World {
 public:
  struct Options {
    bool bare = false;        // only the services that somebody asks for
    bool lively = false;      // customers write, answer and order by themselves
    bool keepsCalls = true;   // so that tests can read what was asked
    QString keyPart = "vlm";  // the client's share of the IM handshake
  };
  template <class Service>
  struct Member {
    Member() {
      members().push_back([](World& world) { world.get<Service>(); });
    }
  };

  World() : World(Options()) {}
  explicit World(Options options);
  ~World();
  World(const World&) = delete;
  World& operator=(const World&) = delete;

  // Port 0 takes a free one.
  [[nodiscard]] bool listen(const QString& host = "127.0.0.1", quint16 imPort = 0, quint16 webPort = 0);
  const QString& errorText() const { return errorText_; }
  quint16 imPort();
  QString webAddress();

  // Made when it is first asked for. It goes before those that it asked for itself.
  template <class Service>
  Service& get() {
    if (const auto found = byType_.find(typeid(Service)); found != byType_.end())
      return *static_cast<Service*>(found->second);
    if constexpr (std::is_constructible_v<Service, World&>)
      services_.push_back(std::make_shared<Service>(*this));
    else
      services_.push_back(std::make_shared<Service>());
    return *static_cast<Service*>(byType_[typeid(Service)] = services_.back().get());
  }
  Route operator[](const QString& name) { return {calls, name}; }

  const Options options;
  Calls calls;
  // Milliseconds since 1970, for all that it dates and judges. A test gives it the clock of its clients.
  inline static std::function<qint64()> clock = QDateTime::currentMSecsSinceEpoch;
  static QDateTime now() { return QDateTime::fromMSecsSinceEpoch(clock()); }
  // Complains of what a client should have done by now.
  void inspect();

 private:
  static std::vector<void (*)(World&)>& members();

  std::vector<std::shared_ptr<void>> services_;
  std::map<std::type_index, void*> byType_;
  QString errorText_;
};

}  // namespace localserver
