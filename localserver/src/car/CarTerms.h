#pragma once

#include "localserver/calls/Terms.h"

namespace localserver {

Judge hisCar();   // a merchant's own post that offers a car
Judge carCity();  // a city that Province::all() contains
Judge carArea();  // a city as in carCity(), or the cities of a province, such as "102,1057,"
// carMembershipOf() returns the type of the merchant's membership for cars; nullopt if there is none. carMembership()
// accepts only this type. For a merchant without one, it accepts only the type of the membership's newest version, 2.1.
std::optional<int> carMembershipOf(const Person& merchant);
Judge carMembership();

}  // namespace localserver
