#pragma once

#include "localserver/calls/Terms.h"

namespace localserver {

Judge hisCar();   // a post of his that offers one
Judge carCity();  // where cars are bought and sold

}  // namespace localserver
