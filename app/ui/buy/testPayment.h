// The desktop's form of a phone's payment service: a sheet that takes no money, and lets whoever tries the
// game out decide how a payment ends. Only the game's own test servers believe it.
#pragma once

class Phone;

void defineTestPayment(Phone& phone);
