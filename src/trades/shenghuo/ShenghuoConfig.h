#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// Registers the beans of the life-service shop: its desk, appointments, comments and posts.
class ShenghuoConfig : public Configuration {
 public:
  ShenghuoConfig();

 private:
  // Each is defined in the folder of its feature.
  void declareDesk();
  void declareAppointments();
  void declareComments();
  void declarePosts();
};

}  // namespace velmora
