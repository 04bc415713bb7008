// Loads pictures, and anything else that takes time, while the game goes on.
//
//     loading = engine().loader.load({.sheets = {"gameEffect/element/element.plist"},
//                                     .progress = [this](double part) { bar->setPercent(100 * part); },
//                                     .finished = [this] { startLevel(); }});
//
// Other threads read and decode the files. What must be done on the main thread is spread over several
// frames, so that animations don't stutter. Whatever can't be loaded is logged, and the rest is loaded all
// the same.
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class Clock;
class Files;
class MainQueue;
class Pictures;

class Loader {
public:
    // Runs on another thread. Returns what the main thread must do with the result, or null.
    using Step = std::function<std::function<void()>()>;

    struct Order {
        std::vector<std::string> sheets; // single pictures are possible, too
        std::vector<Step> steps;         // anything else, such as skeletons
        // Called after each thing that was loaded, with a number from 0 to 1.
        std::function<void(double part)> progress;
        std::function<void()> finished; // called once, but never before `load` has returned
    };

    Loader(const Files& loaderFiles, Pictures& loaderPictures, MainQueue& loaderQueue,
           const Clock& loaderClock);
    ~Loader();
    Loader(const Loader&) = delete;

    // The pictures stay in memory as long as the returned object exists. If it is destroyed earlier, there
    // are no more calls, and loading stops.
    [[nodiscard]] std::shared_ptr<void> load(Order order);

private:
    struct Batch;
    struct Job {
        std::weak_ptr<Batch> batch;
        Step step;
    };

    struct Result {
        std::weak_ptr<Batch> batch;
        std::function<void()> rest; // for the main thread
    };

    Step sheetStep(const std::string& name, const std::shared_ptr<Batch>& batch);
    void deliver(Result result);
    void takeIn();
    void work();

    const Files& files;
    Pictures& pictures;
    MainQueue& mainQueue;
    const Clock& clock;

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<Job> jobs;
    std::deque<Result> results; // the first one stays in the list until it was handled
    bool isEnding = false;
    std::vector<std::thread> threads; // started with the first order
};
