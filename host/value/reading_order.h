#pragma once

#include <QStringView>
#include <string>

namespace host {

/// Bytes that stand in the order in which people look texts up: signs and digits, Latin letters regardless of case,
/// Chinese by its reading.
std::string reading_key(QStringView text);

}  // namespace host
