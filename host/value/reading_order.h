#pragma once

#include <QStringView>
#include <string>

namespace host {

/// Bytes that sort texts as people look them up: punctuation and digits, Latin letters regardless of case, Chinese by
/// its pronunciation.
std::string reading_key(QStringView text);

}  // namespace host
