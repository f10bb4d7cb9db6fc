#pragma once

#include "sql/SqlDatabase.h"

namespace velmora {

// The base of what reads and writes one table: there is one of each for the whole app.
template <class Proxy>
class TableProxy {
 public:
  static Proxy& getInstance() {
    static Proxy instance;
    return instance;
  }
};

}  // namespace velmora
