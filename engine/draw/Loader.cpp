/*
 * Three threads turn the contents of picture files into bitmaps or textures. Ask queues a request,
 * a thread in Work takes it and has Load do it, and the result waits in a second queue until Take
 * fetches it, in the order of finishing, not of asking. One mutex guards both queues, the count of
 * busy threads and the flag that ends them. A failure to read or decode comes back as a result
 * too, with its text.
 */
#include "engine/draw/Loader.h"

#include <SDL2/SDL_image.h>

#include <cstring>
#include <exception>
#include <stdexcept>

namespace engine {
namespace {

void MakeGrey(Bitmap& bitmap) {
    for (size_t i = 0; i < bitmap.data.size(); i += 4) {
        uint8_t* pixel = &bitmap.data[i];
        // The weights add up to 256, so the shift by 8 divides by their sum: white stays 255 * 256
        // >> 8 = 255.
        pixel[0] = pixel[1] = pixel[2] = uint8_t((pixel[0] * 77 + pixel[1] * 150 + pixel[2] * 29) >> 8);
    }
}

// Each pixel is the mean of four, weighed by their alpha: what is transparent has no colour.
Bitmap Halve(const Bitmap& bitmap) {
    // An odd last row or column is dropped, 5 becoming 2. A side of 1 stays 1, and the clamping
    // below then reads its one pixel twice.
    Bitmap half(std::max(bitmap.width / 2, 1), std::max(bitmap.height / 2, 1));
    for (int y = 0; y < half.height; ++y)
        for (int x = 0; x < half.width; ++x) {
            int sum[3] = {0, 0, 0}, alpha = 0;
            for (int i = 0; i < 4; ++i) {
                const uint8_t* from =
                    bitmap.At(std::min(x * 2 + i % 2, bitmap.width - 1), std::min(y * 2 + i / 2, bitmap.height - 1));
                for (int c = 0; c < 3; ++c) sum[c] += from[c] * from[3];
                alpha += from[3];
            }
            uint8_t* to = half.At(x, y);
            // One opaque red pixel among three clear ones keeps its red, 255 * 255 / 255 = 255,
            // while its alpha falls to 255 / 4 = 63.
            for (int c = 0; c < 3; ++c) to[c] = uint8_t(alpha ? sum[c] / alpha : 0);
            to[3] = uint8_t(alpha / 4);
        }
    return half;
}

Bitmap Decode(const std::string& file, bool grey, int halved) {
    SDL_Surface* read = IMG_Load_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1);
    SDL_Surface* surface = read ? SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0) : nullptr;
    SDL_FreeSurface(read);
    if (!surface) throw std::runtime_error(SDL_GetError());
    Bitmap bitmap(surface->w, surface->h);
    // Row by row, as the pitch of a surface may be more than four bytes for each pixel.
    for (int y = 0; y < surface->h; ++y)
        std::memcpy(bitmap.At(0, y), static_cast<const char*>(surface->pixels) + y * surface->pitch,
                    size_t(surface->w) * 4);
    SDL_FreeSurface(surface);
    for (; halved > 0; --halved) bitmap = Halve(bitmap);
    if (grey) MakeGrey(bitmap);
    return bitmap;
}

}  // namespace

Loader::Loader(Surface& surface) : mSurface(surface) {
    IMG_Init(IMG_INIT_PNG);  // else each thread would, all at once
    for (int i = 0; i < 3; ++i) mThreads.emplace_back([this] { Work(); });
}

Loader::~Loader() {
    {
        const std::lock_guard lock(mMutex);
        mEnds = true;
    }
    mChanged.notify_all();
    for (auto& thread : mThreads) thread.join();
}

void Loader::Ask(const Pixels& pixels, Read read) {
    {
        const std::lock_guard lock(mMutex);
        mAsked.emplace_back(&pixels, std::move(read));
    }
    mChanged.notify_all();
}

bool Loader::Take(Loaded& loaded) {
    const std::lock_guard lock(mMutex);
    if (mLoaded.empty()) return false;
    loaded = std::move(mLoaded.front());
    mLoaded.pop_front();
    return true;
}

void Loader::Wait() {
    std::unique_lock lock(mMutex);
    // Work takes a request off the queue and counts it as working under one lock, so none under
    // way is overlooked here.
    mChanged.wait(lock, [this] { return mAsked.empty() && mWorking == 0; });
}

void Loader::Work() {
    std::unique_lock lock(mMutex);
    for (;;) {
        mChanged.wait(lock, [this] { return mEnds || !mAsked.empty(); });
        // Asked before the queue is looked at: requests not yet begun are dropped at the end.
        if (mEnds) return SDL_TLSCleanup();  // of what it remembers of this thread's failures
        const auto [pixels, read] = std::move(mAsked.front());
        mAsked.pop_front();
        ++mWorking;
        // Decoding goes on without the lock, else the threads would work one after another and Ask
        // and Take would wait for them.
        lock.unlock();
        Loaded loaded = Load(*pixels, read);
        lock.lock();
        mLoaded.push_back(std::move(loaded));
        --mWorking;
        mChanged.notify_all();
    }
}

Loader::Loaded Loader::Load(const Pixels& pixels, const Read& read) const {
    Loaded loaded{&pixels, nullptr, {}, {}};
    try {
        loaded.bitmap = Decode(read(), pixels.grey, pixels.halved);
        // The bitmap is left in the result, for the thread that draws to make the texture.
        if (!mSurface.MakesOnAnyThread()) return loaded;
        loaded.texture = mSurface.Make(loaded.bitmap);
        loaded.bitmap = {};
    } catch (const std::exception& failure) {
        loaded.fault = failure.what();
    }
    return loaded;
}

}  // namespace engine
