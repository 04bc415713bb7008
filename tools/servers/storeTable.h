// The store as the servers tell it: `config/storeConfig.json` of the assets.
#pragma once

#include "messages/client2server.pb.h"

constexpr int NO_LIMIT = 99; // what a row says whose goods anybody may buy as often as he likes

// Its rows in their order. Throws std::runtime_error, with all that is wrong, for a table with a mistake.
const clientToServerMsg::GetStoreInfoResponse& storeTable();
