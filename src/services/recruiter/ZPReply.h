#pragma once

#include <QtCore/QJsonValue>

#include "imsocket/SocketDataAgent.h"

namespace velmora {

// The result of a recruitment command, from its answer; undefined when anything on the way went wrong: the relay, the
// page, or the command itself.
QJsonValue zpResult(const SocketDataAgent& agent);

}  // namespace velmora
