// The payment points: under which number each thing that is sold appears in the reports of purchases. What is
// sold at a large discount has a number of its own.
#pragma once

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
    BuyitemConfig();

    int idEnum(std::string_view codename) const; // 0 when there is none
    const PaymentPoint* getById(int id) const;   // or null
    const std::vector<PaymentPoint>& getList() const { return points; }

private:
    std::vector<PaymentPoint> points;
};
inline BuyitemConfig& buyitemConfig() {
    return BuyitemConfig::alive();
}
