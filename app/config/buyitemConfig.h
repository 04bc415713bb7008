// The payment points: the number under which each thing on sale appears in the reports of purchases. A thing
// sold at a large discount has a separate number for that.
#pragma once

#include "app/boot/readAssets.h"
#include "base/current.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct PaymentPoint {
    int id = 0;
    std::string codename;
    std::string name;
};

class BuyitemConfig final : public Current<BuyitemConfig> {
public:
    int idEnum(std::string_view codename) const; // 0 for an unknown codename
    const PaymentPoint* getById(int id) const;   // or null
    const std::vector<PaymentPoint>& getList() const { return points; }

private:
    void read();

    std::vector<PaymentPoint> points;
    Connection reading = readAssets([this] { read(); });
};
inline BuyitemConfig& buyitemConfig() {
    return BuyitemConfig::alive();
}
