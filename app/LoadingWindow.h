#pragma once
#include "engine/widgets/Text.h"
#include "ui/screens/MainWindowBase.h"
#include "ui/widgets/ProgressBar.h"

namespace VX {

// The bar and the line of text that show while the game starts. Whoever writes there may find that it
// hasn't loaded, or has gone.
class LoadingWindow : public WindowBase {
public:
    using WindowBase::WindowBase;

    static void ShowWndAsync();
    static void OnUpdate(float value, const std::string& text = {});  // how full the bar is; no text: the old one
    static void Reset() { OnUpdate(0); }
    static float FillAmount();                        // 1 without a window
    static inline engine::Callback<bool> onEndValue;  // with true, once, when the bar is full
    static void Close();

    void OnEnable() override { m_loadBar.progressBar->SetProgressBarValue(0); }

private:
    static inline engine::Ref<LoadingWindow> instance;

    engine::Bound<> m_LoadBarGo{*this, "LoadBarGo"};
    engine::Bound<ProgressBar> m_loadBar{*this, "loadBar"};
    engine::Bound<engine::Text> m_loadingText{*this, "loadingText"};
};

}  // namespace VX
