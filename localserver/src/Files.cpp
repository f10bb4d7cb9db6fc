#include "localserver/Files.h"

namespace localserver {

QString filesFolder() {
  return LOCALSERVER_FILES;
}

}  // namespace localserver
