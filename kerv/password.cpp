/*
 * Digests a password with the installation's salt in front, so digests stored under another salt
 * no longer match.
 */
#include "kerv/password.h"

#include "host/system/digest.h"
#include "host/system/settings.h"

QString password_digest(const QString& password) {
    return host::md5(host::installation().digest_salt + password);
}

bool is_password(const QString& entered, const QString& digest) {
    return host::same_digest(digest, password_digest(entered));
}
