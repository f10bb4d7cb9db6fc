#pragma once

#include "mvc/HandleToken.h"

namespace velmora {

// The thirteen steps of the loading after a login, one request to the controller "loginDataController" after the other.
// A step that fails is tried three times more, and then ends the row. The main screen has one and starts it at its
// creation and after each reconnection; screens that open meanwhile do not disturb it.
class PostLoginLoad : public Owner {
 public:
  static constexpr char CONTROLLER[] = "loginDataController";
  static constexpr int TRIES = 3;
  static constexpr int TIMEOUT_MS = 15'000;

  ~PostLoginLoad() { stop(); }
  void start();
  void stop();

 private:
  void request();
  void next(bool done);

  size_t step_ = 0;
  int try_ = 0;
  HandleTokenPtr token_;
};

}  // namespace velmora
