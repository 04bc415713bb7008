/*
 * Starts transfers and reports their progress and end to the caller. Each request is split in two:
 * a Listener with the callbacks, owned by the caller's Connection or by the detached list, and a
 * Transfer that the worker shares. The transfer refers to the listener only weakly, so letting go
 * of the listener cancels the transfer and silences its callbacks.
 */
#include "engine/network/http.h"

#include "engine/core/mainQueue.h"
#include "engine/files/files.h"
#include "engine/network/transfer.h"

// The part of a transfer that belongs to the caller. It only exists on the main thread, with everything that
// its callbacks have captured.
struct Http::Listener {
    Completion completion;
    std::function<void(uint64_t, uint64_t)> onProgress;
    std::shared_ptr<Transfer> transfer;

    // Needs a transfer, which start sets before it hands out the listener.
    ~Listener() { transfer->isCancelled = true; }
};

Http::Http(Files& usedFiles, MainQueue& usedQueue) : files(usedFiles), mainQueue(usedQueue) {}

Http::~Http() = default;

Connection Http::get(HttpRequest request, Completion completion) {
    return Connection(start(std::move(request), std::move(completion)));
}

void Http::getDetached(HttpRequest request, Completion completion) {
    // A listener whose completion was taken out has finished. It stays in the list until the next
    // detached request clears it away.
    std::erase_if(detached, [](const auto& listener) { return !listener->completion; });
    // An empty completion would look finished, so the next detached request would drop the
    // listener and cancel its transfer.
    if (!completion)
        completion = [](const HttpResponse&) {};
    detached.push_back(start(std::move(request), std::move(completion)));
}

std::shared_ptr<Http::Listener> Http::start(HttpRequest request, Completion completion) {
    const auto transfer = std::make_shared<Transfer>();
    const auto listener = std::make_shared<Listener>();
    listener->completion = std::move(completion);
    listener->onProgress = std::move(request.onProgress);
    listener->transfer = transfer;

    transfer->url = std::move(request.url);
    transfer->file = std::move(request.file);
    transfer->mostSilence =
        std::chrono::duration_cast<SteadyClock::duration>(std::chrono::duration<double>(request.mostSilence));
    transfer->mostBytes = request.mostBytes;
    // The worker thread calls these. It must not own the listener, which has to be destroyed on the main
    // thread.
    const std::weak_ptr<Listener> heard = listener;
    transfer->tellProgress = [heard](uint64_t bytes, uint64_t total) {
        if (const auto held = heard.lock(); held && held->onProgress)
            held->onProgress(bytes, total);
    };
    transfer->tellEnd = [heard](const HttpResponse& response) {
        // The lock keeps the listener alive during the call, even if the callback lets go of its
        // owner. The completion is emptied first, so the listener already counts as finished while
        // the callback runs.
        if (const auto held = heard.lock())
            std::exchange(held->completion, nullptr)(response);
    };

    if (!transfer->file.empty() &&
        !(files.mayChange(transfer->file) && files.makeFolder(transfer->file.parent_path()))) {
        transfer->response.error = "the file can't be written";
        // Posted rather than called here, so this failure is reported through the queue like a
        // later event.
        mainQueue.post([transfer] { transfer->tellEnd(transfer->response); });
        return listener;
    }
    // The worker is created by the first transfer that gets this far.
    if (!worker)
        worker = std::make_unique<TransferWorker>(mainQueue);
    worker->add(transfer);
    return listener;
}
