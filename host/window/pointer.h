#pragma once

#include <QCursor>
#include <optional>

namespace host {

/// The mouse pointer that a design names, "HyperLink!" or a file; nothing for the usual one.
std::optional<QCursor> pointer(const QString& name);

}  // namespace host
