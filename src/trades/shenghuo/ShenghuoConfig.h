#pragma once

#include "mvc/Configuration.h"

namespace velmora {

// The document of the life-service shop: its desk, appointments, comments and posts.
class ShenghuoConfig : public Configuration {
 public:
  ShenghuoConfig();

 private:
  // Each stands in the folder of its feature.
  void declareDesk();
  void declareAppointments();
  void declareComments();
  void declarePosts();
};

}  // namespace velmora
