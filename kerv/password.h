#pragma once

#include <QString>

/// The digest under which a password is stored, of employees and members alike. Compare with host::same_digest.
QString password_digest(const QString& password);
