#pragma once

#include "localserver/Demo.h"
#include "localserver/car/CarCatalogue.h"
#include "localserver/posts/Posts.h"

namespace localserver {

// What a post says of its car.
struct CarOnSale {
  QString title;
  QString price, colour, distance, registered;  // "8.6万元", "白色", "4.2万公里", "2019年"
  // Null where nobody has chosen one from the catalogue.
  const CarCatalogue::Brand* brand = nullptr;
  const CarCatalogue::Series* series = nullptr;
  const CarCatalogue::Model* model = nullptr;
};

// The cars of the dealers' posts. It gives the demo dealer four pages of them, some refreshed, pushed or promoted.
class CarStock {
 public:
  static constexpr quint32 CATEGORY = 29, POST_YUAN = 2;

  explicit CarStock(World& world);

  // Of a post that was never described here, it is what its text tells.
  CarOnSale carOf(const Post& post) const;
  // It becomes his newest post. Gives its id.
  quint64 add(Person& dealer, const CarOnSale& car);
  // False for a post that is not his.
  bool describe(Person& dealer, quint64 post, const CarOnSale& car);
  // How many he may still publish without paying.
  quint32& freePosts(const Person& dealer);

 private:
  void fillShowroom(Person& dealer, World& world);

  Posts& posts_;
  std::map<quint64, CarOnSale> cars_;     // by post
  std::map<quint64, quint32> freePosts_;  // by dealer
  quint64 lastId_ = demo::SHOWROOM.first - 1;
};

}  // namespace localserver
