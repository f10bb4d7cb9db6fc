#pragma once

#include <QtCore/QDateTime>
#include <memory>
#include <typeindex>

#include "localserver/calls/Route.h"

namespace localserver {

// The whole local server: the IM server, the web server and every service. The localserver program and the tests use
// it.
//
// A service is a class with its own state. Its constructor gets the other services that it needs from the world. One
// line in its source file adds it to every world:
//
//   Coupons::Coupons(World& world) { world.get<WebServices>().http.on("/coupons", ...); }
//   const World::Member<Coupons> coupons;
//
// A test gets a service by its type, and a call by its name:
//
//   world.get<Coupons>().give(merchant, 100);
//   world["/coupons"].next().fail();
class World {
 public:
  struct Options {
    bool bare = false;        // creates a service only when get() asks for it
    bool lively = false;      // simulates customers who write, answer and order
    bool keepsCalls = true;   // records the calls, so that tests can read them
    QString keyPart = "vlm";  // what a client must send as its part of the IM handshake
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

  // Starts both servers. Port 0 stands for any free port. Returns false if a port cannot be used; errorText() says why.
  [[nodiscard]] bool listen(const QString& host = "127.0.0.1", quint16 imPort = 0, quint16 webPort = 0);
  const QString& errorText() const { return errorText_; }
  quint16 imPort();
  QString webAddress();

  // Returns the service, and creates it at the first call. Services are destroyed in the reverse order of their
  // creation. So a destructor may use the services that the constructor got with get().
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
  // The server's clock, in milliseconds since 1970, for dates and most time limits. Tests set it to their clients'
  // clock.
  inline static std::function<qint64()> clock = QDateTime::currentMSecsSinceEpoch;
  static QDateTime now() { return QDateTime::fromMSecsSinceEpoch(clock()); }
  // Records a complaint about everything that a client should have done by now but has not, such as a keep-alive.
  void inspect();

 private:
  static std::vector<void (*)(World&)>& members();

  std::vector<std::shared_ptr<void>> services_;
  std::map<std::type_index, void*> byType_;
  QString errorText_;
};

}  // namespace localserver
