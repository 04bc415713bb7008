#include "app/network/deviceNetwork.h"

#include "app/sdk/bridge.h"
#include "base/log.h"

void DeviceNetwork::registerNetworkStatusHandler() {
    bridge().call("registerNetworkStatusHandler", {},
                  [this, alive = std::weak_ptr(life)](const std::string& text) {
                      if (alive.expired())
                          return;
                      const Json status = parseJson(text).value;
                      type = status["type"].integer();
                      typeName = status["typeName"].text();
                      subtype = status["subtype"].integer();
                      subtypeName = status["subtypeName"].text();
                      logLine("xxx " + text);
                  });
}
