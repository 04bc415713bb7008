/*
 * Runs all requests on one worker thread. add() puts a transfer into `fresh`; each round of run()
 * takes it over, moves data, ends what is complete or silent, and sleeps until something is due.
 * Progress and results go to the main queue. A transfer with a null handle has ended, and stays in
 * `transfers` only until the next round removes it.
 */
#include "engine/network/transfer.h"

#include "engine/core/mainQueue.h"

#include <curl/curl.h>

#include <algorithm>

namespace {

// The file is written under another name until it is complete, so that half a file is never used.
std::filesystem::path partOf(const Transfer& transfer) {
    return transfer.file.string() + ".part";
}

// The library calls this on the worker thread for each piece of content. An error set here wins
// over the library's own message in end(). With a limit of 100 bytes and 90 received, a piece of
// 20 is refused whole.
size_t receive(const char* data, size_t, size_t length, void* receiver) {
    Transfer& transfer = *static_cast<Transfer*>(receiver);
    std::string& error = transfer.response.error;
    if (transfer.bytes + length > transfer.mostBytes)
        error = "larger than " + std::to_string(transfer.mostBytes) + " bytes";
    else if (!transfer.output)
        transfer.response.text.append(data, length);
    else if (std::fwrite(data, 1, length, transfer.output) != length)
        error = "the file can't be written";
    if (!error.empty())
        return CURL_WRITEFUNC_ERROR;

    // The library reports -1 when the length is unknown, which becomes 0.
    curl_off_t total = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    transfer.total = std::max<curl_off_t>(total, 0);
    transfer.bytes += length;
    transfer.lastByte = SteadyClock::now();
    return length;
}

} // namespace

TransferWorker::TransferWorker(MainQueue& usedQueue)
    : mainQueue(usedQueue),
      multi((curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init())),
      thread([this] { run(); }) {}

TransferWorker::~TransferWorker() {
    // The flag comes before the wake-up, and the join before the cleanup, since the worker uses
    // `multi` until it returns.
    isStopping = true;
    curl_multi_wakeup(multi);
    thread.join();
    curl_multi_cleanup(multi);
    curl_global_cleanup();
}

void TransferWorker::add(std::shared_ptr<Transfer> transfer) {
    {
        const std::lock_guard lock(mutex);
        fresh.push_back(std::move(transfer));
    }
    curl_multi_wakeup(multi);
}

void TransferWorker::run() {
    while (!isStopping) {
        beginFresh();
        int count = 0;
        curl_multi_perform(multi, &count);
        while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
            // Copied first, since the message is no longer valid once end() has removed the
            // handle.
            const CURLcode result = message->data.result;
            const auto ended = std::find_if(transfers.begin(), transfers.end(), [&](const auto& transfer) {
                return transfer->handle == message->easy_handle;
            });
            end(*ended, result == CURLE_OK ? "" : curl_easy_strerror(result));
        }
        // Here end() may be called too. It leaves the vector unchanged, so the loop can go on.
        for (const auto& transfer : transfers)
            watch(transfer);
        curl_multi_poll(multi, nullptr, 0, millisecondsToWait(), nullptr);
    }
    // Nobody is told about these. Their status is still 0, so close() removes the partial files.
    for (const auto& transfer : transfers)
        close(*transfer);
}

void TransferWorker::beginFresh() {
    std::vector<std::shared_ptr<Transfer>> begun;
    {
        const std::lock_guard lock(mutex);
        // Swapping keeps the lock short; add() doesn't wait while files are opened.
        begun.swap(fresh);
    }
    // First, since a cancelled download still holds the file that a fresh one may want.
    for (const auto& transfer : transfers)
        if (transfer->isCancelled)
            close(*transfer);
    std::erase_if(transfers, [](const auto& transfer) { return !transfer->handle; });
    for (const auto& transfer : begun) {
        if (transfer->isCancelled)
            continue;
        begin(*transfer);
        transfers.push_back(transfer);
        if (!transfer->file.empty() && !transfer->output)
            end(transfer, "the file can't be written");
    }
}

void TransferWorker::begin(Transfer& transfer) {
    CURL* handle = transfer.handle = curl_easy_init();
    transfer.lastByte = SteadyClock::now();
    // An earlier partial file is overwritten from its beginning; downloads aren't resumed.
    if (!transfer.file.empty())
        transfer.output = std::fopen(partOf(transfer).c_str(), "wbe");
    curl_easy_setopt(handle, CURLOPT_URL, transfer.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    // The server chooses where a redirect leads, so the limit on protocols must hold there, too.
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // doesn't wait for the look-up of a host name
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &receive);
    // A bare pointer, which stays valid because `transfers` shares ownership until the handle is
    // closed.
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    curl_multi_add_handle(multi, handle);
}

void TransferWorker::end(const std::shared_ptr<Transfer>& transfer, std::string error) {
    HttpResponse& response = transfer->response;
    long status = 0;
    curl_easy_getinfo(transfer->handle, CURLINFO_RESPONSE_CODE, &status);
    // Read before close(), which frees the handle. Up to here the status is 0, so a cancelled
    // transfer never counts as successful.
    response.status = static_cast<int>(status);
    if (response.error.empty())
        response.error = std::move(error);
    close(*transfer);
    // After close(), which can still add an error. A 404 has no error here, so its text is kept.
    if (!response.error.empty())
        response.text.clear();
    // Posted before the end, so the last number of bytes is told first.
    postProgress(transfer);
    mainQueue.post([transfer] { transfer->tellEnd(transfer->response); });
}

void TransferWorker::close(Transfer& transfer) {
    curl_multi_remove_handle(multi, transfer.handle);
    curl_easy_cleanup(transfer.handle);
    transfer.handle = nullptr;
    if (!transfer.output)
        return;
    std::error_code failure;
    // Closing writes out what is still buffered and can fail, for example on a full disk. The file
    // therefore gets its final name only afterwards.
    const bool isWritten = std::fclose(transfer.output) == 0;
    transfer.output = nullptr;
    if (isWritten && transfer.response.isOk())
        std::filesystem::rename(partOf(transfer), transfer.file, failure);
    if (!isWritten || failure)
        transfer.response.error = "the file can't be written";
    if (!transfer.response.isOk())
        std::filesystem::remove(partOf(transfer), failure);
}

void TransferWorker::watch(const std::shared_ptr<Transfer>& transfer) {
    if (!transfer->handle)
        return;
    // Only content renews `lastByte`. The time for connecting and for the server's first answer
    // counts as silence.
    if (SteadyClock::now() - transfer->lastByte >= transfer->mostSilence)
        end(transfer, "the server has fallen silent");
    else
        postProgress(transfer);
}

void TransferWorker::postProgress(const std::shared_ptr<Transfer>& transfer) {
    // At most one notice is queued per transfer. It reads the numbers when it runs, so a slow
    // frame gets the latest ones instead of a backlog.
    if (transfer->toldBytes == transfer->bytes || transfer->isProgressPosted.exchange(true))
        return;
    transfer->toldBytes = transfer->bytes;
    mainQueue.post([transfer] {
        // Cleared before the numbers are read, so that bytes arriving afterwards can be posted
        // anew.
        transfer->isProgressPosted = false;
        transfer->tellProgress(transfer->bytes, transfer->total);
    });
}

int TransferWorker::millisecondsToWait() const {
    // After a second, the thread looks for cancelled requests.
    SteadyClock::duration wait = std::chrono::seconds(1);
    // With a limit of 10 s and the last byte 9.7 s ago, the wait is 300 ms. Rounding up avoids
    // waking just before the deadline; a deadline already past gives 0, never a negative wait.
    for (const auto& transfer : transfers)
        wait = std::min(wait, transfer->lastByte + transfer->mostSilence - SteadyClock::now());
    return static_cast<int>(std::max<int64_t>(std::chrono::ceil<std::chrono::milliseconds>(wait).count(), 0));
}
