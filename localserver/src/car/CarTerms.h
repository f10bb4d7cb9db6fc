#pragma once

#include "localserver/calls/Terms.h"

namespace localserver {

Judge hisCar();   // a post of his that offers one
Judge carCity();  // where cars are bought and sold
Judge carArea();  // one of those, or a province: the list of its cities, with a comma behind each
// The product that he has bought for his cars. Who has none names the newest.
std::optional<int> carMembershipOf(const Person& merchant);
Judge carMembership();

}  // namespace localserver
