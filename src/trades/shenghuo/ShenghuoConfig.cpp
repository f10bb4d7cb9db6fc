/*
 * Registers the beans of all four features as it is constructed.
 */
#include "shenghuo/ShenghuoConfig.h"

namespace velmora {

ShenghuoConfig::ShenghuoConfig() {
  declareDesk();
  declareAppointments();
  declareComments();
  declarePosts();
}

}  // namespace velmora
