// Stands in for a phone's payment service on a desktop: a sheet on which a developer chooses how a payment
// ends. It takes no money, and only the game's test servers accept it.
#pragma once

class Phone;

void defineTestPayment(Phone& phone);
