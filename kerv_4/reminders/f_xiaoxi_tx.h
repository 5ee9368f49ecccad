#pragma once

/// Counts what needs the shop's attention today into the tiles of the home page. When that fails the tiles show no
/// number.
void f_xiaoxi_tx();
