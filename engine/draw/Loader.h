#pragma once
#include <condition_variable>
#include <deque>
#include <mutex>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "engine/draw/Pixels.h"

namespace engine {

// Makes bitmaps of picture files, on threads of its own: no frame waits for one.
class Loader {
public:
    Loader();
    ~Loader();

    void Ask(const Pixels& pixels, std::string file);     // with its content
    bool Take(std::pair<const Pixels*, Bitmap>& loaded);  // false: none is ready
    void Wait();                                          // until all are

    static Bitmap Decode(const std::string& file, bool grey, int halved);  // empty when it is no picture

private:
    void Work();

    std::mutex mMutex;
    std::condition_variable mChanged;
    std::deque<std::pair<const Pixels*, std::string>> mAsked;
    std::deque<std::pair<const Pixels*, Bitmap>> mLoaded;
    int mWorking = 0;  // threads
    bool mEnds = false;
    std::vector<std::thread> mThreads;  // last: they use all of these
};

}  // namespace engine
