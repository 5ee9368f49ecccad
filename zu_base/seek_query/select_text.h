#pragma once

#include "host/datawindow/definition.h"

/// What the SELECT of a list reads a column from: a condition knows nothing of the name that it gives it.
QString source_of(const host::definition& list, const QString& column);

/// The SELECT with one more condition; null when it has no place for one.
QString with_condition(const QString& select, const QString& condition);
