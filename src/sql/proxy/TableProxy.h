#pragma once

#include "sql/SqlDatabase.h"

namespace velmora {

// Base of the classes that read and write one table each. Each class has a single instance in the app.
template <class Proxy>
class TableProxy {
 public:
  static Proxy& getInstance() {
    static Proxy instance;
    return instance;
  }
};

}  // namespace velmora
