#pragma once

#include "localserver/Demo.h"
#include "localserver/car/CarCatalogue.h"
#include "localserver/posts/Posts.h"

namespace localserver {

// A car as its post describes it.
struct CarOnSale {
  QString title;
  QString price, colour, distance, registered;  // "8.6万元", "白色", "4.2万公里", "2019年"
  // Null if a form has sent a brand, series and model that do not belong together.
  const CarCatalogue::Brand* brand = nullptr;
  const CarCatalogue::Series* series = nullptr;
  const CarCatalogue::Model* model = nullptr;
};

// Keeps the cars of the dealers' posts. Gives the demo's dealer four pages of them, some refreshed, pushed or promoted.
class CarStock {
 public:
  static constexpr quint32 CATEGORY = 29, POST_YUAN = 2;

  explicit CarStock(World& world);

  // Returns the car of a post. If neither add() nor describe() was called for the post, the car is read from its text.
  CarOnSale carOf(const Post& post) const;
  // Adds the car as the dealer's newest post. Returns the post's id.
  quint64 add(Person& dealer, const CarOnSale& car);
  // Changes the car of a post. Returns false if the dealer has no such post.
  bool describe(Person& dealer, quint64 post, const CarOnSale& car);
  // How many posts the dealer may still publish without paying.
  quint32& freePosts(const Person& dealer);

 private:
  void fillShowroom(Person& dealer, World& world);

  Posts& posts_;
  std::map<quint64, CarOnSale> cars_;     // by the post's id
  std::map<quint64, quint32> freePosts_;  // by the dealer's id
  quint64 lastId_ = demo::SHOWROOM.first - 1;
};

}  // namespace localserver
