#pragma once

#include "host/datawindow/definition.h"

/// What stands behind a column in the SELECT of a list, without its alias, which a condition can't use.
QString source_of(const host::definition& list, const QString& column);

/// The SELECT with one more condition; null when it has no place for one.
QString with_condition(const QString& select, const QString& condition);
