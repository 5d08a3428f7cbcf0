#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

// Does the parts of a job on several cores, whoever asks for it being one of the workers. The others sleep between
// jobs.
class Workers {
public:
    using Part = std::function<void(size_t part)>;
    Workers();
    ~Workers();
    void Do(size_t parts, const Part& work);  // until all are done

    // This thread's processor time in seconds, jobs counted as if all cores had been free to do their share.
    static double Busy();

private:
    void Work();
    bool DoNext(std::unique_lock<std::mutex>& lock);

    std::mutex mMutex;
    std::condition_variable mBegins, mEnds;
    const Part* mPart = nullptr;
    size_t mParts = 0, mNext = 0, mDone = 0;
    double mWorked = 0;  // seconds of processor time, by all
    bool mStops = false;
    std::vector<std::thread> mThreads;  // last: they use all of these
};

}  // namespace engine
