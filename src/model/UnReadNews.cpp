/*
 * Creates the shared counters at the first call; later calls return the same object.
 */
#include "model/UnReadNews.h"

namespace velmora {

UnReadNews& UnReadNews::getInstance() {
  static UnReadNews instance;
  return instance;
}

}  // namespace velmora
