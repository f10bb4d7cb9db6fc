#pragma once

#include <functional>

#include "screens/UnsavedText.h"
#include "zp/jobs/JobRecords.h"

namespace velmora {

// A salary as lists show it: by the month, unless it is open or unknown.
QString monthlySalary(const QString& salstring);

// The small screens on which one value of a recruiter's form is chosen or written. Each answers once and closes, and
// does not answer when it is left. Its opener gives a function that is bound() to it.
namespace ZPCommonPickers {

using OnOption = std::function<void(const ZPJobListItemVO&)>;

void showListView(const QString& title, const JobOptions& options, const OnOption& chosen);
void showSalaries(const JobOptions& levels, const OnOption& chosen);
// The text comes back as it was typed. A new one stands there again under its name.
void showInputView(const QString& title, const QString& text, const std::function<void(const QString&)>& confirmed,
                   const std::optional<UnsavedText>& name = {});

}  // namespace ZPCommonPickers

}  // namespace velmora
