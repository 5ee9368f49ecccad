#pragma once

#include <QString>

/// The digest under which a password is stored, of employees and members alike.
QString password_digest(const QString& password);
/// Whether what was entered is the password with this digest. An empty entry is that of a member whose company gives
/// new members none: the digest of nothing is stored.
bool is_password(const QString& entered, const QString& digest);
