#pragma once

#include "tests/support/cut_proxy.h"

/// A cashier of the demonstration's first shop is signed in, over a connection that the test may cut. Whatever windows
/// the test has opened in the frame are closed in the end.
class till {
public:
    till();
    ~till();
    till(const till&) = delete;
    till& operator=(const till&) = delete;

    /// Connects again, encrypted or not. `patience` is how many seconds the till waits for an answer; 0 = as long as in
    /// a shop.
    void connect(bool encrypted, int patience = 0);

    cut_proxy line;  ///< the connection to the server
};
