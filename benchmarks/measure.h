#pragma once

#include "benchmarks/members.h"

void measure_reading(host::data_store& rows);
void measure_memory(host::data_store& rows, const members::model& held);
void measure_searching(host::data_store& rows, members::filter& other);
void measure_sorting(host::data_store& rows, members::filter& other);
void measure_painting(host::transaction& connection, members::model& members);
void measure_start();
/// Counts how often a cashier's work in the windows waits for the server.
void count_trips();
void work_from_afar();
