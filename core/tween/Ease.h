#pragma once
#include <string_view>

namespace VX {

// How far a motion has come at each part of its time, both from 0 to 1.
struct Ease {
    // clang-format off
    enum eEaseType {
        Linear,
        QuadIn, QuadOut, QuadInOut, QuadOutIn,
        CubicIn, CubicOut, CubicInOut, CubicOutIn,
        QuartIn, QuartOut, QuartInOut, QuartOutIn,
        QuintIn, QuintOut, QuintInOut, QuintOutIn,
        ExpoIn, ExpoOut, ExpoInOut, ExpoOutIn,
        CircIn, CircOut, CircInOut, CircOutIn,
        SineIn, SineOut, SineInOut, SineOutIn,
        ElasticIn, ElasticOut, ElasticInOut, ElasticOutIn,
        BounceIn, BounceOut, BounceInOut, BounceOutIn,
        BackIn, BackOut, BackInOut, BackOutIn,
    };
    // clang-format on
    using Function = float (*)(float);

    static Function GetEaseFunc(int ease);          // linear for what is none of them
    static eEaseType Named(std::string_view name);  // "QuadIn", as layouts write it
};

}  // namespace VX
