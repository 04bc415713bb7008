// Brings in pictures and whatever else takes its time, while the game goes on.
//
//     loading = engine().loader.load({.sheets = {"gameEffect/element/element.plist"},
//                                     .progress = [this](double part) { bar->setPercent(100 * part); },
//                                     .finished = [this] { startLevel(); }});
//
// Other threads read and decode; what the main thread has to do itself is done between frames, only so much
// in each that the picture goes on. What can't be loaded is said in the log, and the rest goes on.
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
    // Runs on another thread, and answers what the main thread then does with the result (or nothing).
    using Step = std::function<std::function<void()>()>;

    struct Order {
        std::vector<std::string> sheets;           // or single pictures
        std::vector<Step> steps;                   // anything else, such as skeletons
        std::function<void(double part)> progress; // after each thing; from 0 to 1
        std::function<void()> finished;            // comes once, never inside of `load`
    };

    Loader(const Files& loaderFiles, Pictures& loaderPictures, MainQueue& loaderQueue,
           const Clock& loaderClock);
    ~Loader();
    Loader(const Loader&) = delete;

    // The pictures stay in memory as long as the answer is held. Whoever lets go of it hears nothing more,
    // and what hasn't begun is left out.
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
    std::deque<Result> results; // the first stays until it is taken in
    bool isEnding = false;
    std::vector<std::thread> threads; // started by the first order
};
