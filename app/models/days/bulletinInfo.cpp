/*
 * Fetches the notices and keeps the text for the running version, which counts as unread whenever
 * it changes.
 */
#include "app/models/days/bulletinInfo.h"

#include "app/boot/bootloader.h"
#include "app/boot/environment.h"
#include "app/network/httpService.h"
#include "engine/files/xml.h"

#include <utility>

void BulletinInfo::sync() {
    const std::string& address = environment().bulletinUrl;
    // The address is empty when there is no server, and no other kind is accepted.
    if (address.starts_with("http://"))
        httpService::request(address, [](const HttpResponse& response) {
            // The object may be gone when the answer comes, so it is looked up anew.
            if (response.isOk() && BulletinInfo::current())
                bulletinInfo().setDocument(response.text);
        });
}

void BulletinInfo::setDocument(const std::string& document) {
    if (document.empty())
        return;
    auto text = xmlText(document, "bulletin", "versionId", bootloader().getVersion().text());
    // Fetching the same notice again must not make it unread.
    if (text == bulletin)
        return;
    bulletin = std::move(text);
    isRead = false;
}
