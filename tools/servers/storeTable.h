// The store that the servers send to the phones: `config/storeConfig.json` of the assets.
#pragma once

#include "messages/client2server.pb.h"

constexpr int NO_LIMIT = 99; // stands for goods that can be bought any number of times

// The rows in their order. When the table has mistakes, throws std::runtime_error with all of them.
const clientToServerMsg::GetStoreInfoResponse& storeTable();
