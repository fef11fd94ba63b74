#pragma once

#include <functional>

#include "QzLayer.h"

// A layer that the back button closes before it does anything else.
class QzDialogLayer : public Declared<QzDialogLayer, QzLayer> {
public:
    // Asks the content to close the dialog. Without one, the back button just unloads it.
    CBaseString onCloseNotification{*this, "qzOnCloseNotification", COnCloseNotification};

    eLayerType layerType() const override { return eLayerTypeDialog; }
    void loadCompleted() override;
    void unloadCompleted() override;

    // The open dialogs, in the order of opening. On top is the one in front of the others; those that left
    // the screen with their page don't count.
    static inline std::vector<stage::Weak<QzDialogLayer>> dialogLayers;
    static QzDialogLayer* topDialogLayer();     // null when none is open
    static QzDialogLayer* popTopDialogLayer();  // likewise; the caller closes it
    static void saveTopDialogNameForAnalytics();
};

// A dialog that code opens, to hear of its end.
class QzUnloadCallbackDialogLayer : public QzDialogLayer {
public:
    explicit QzUnloadCallbackDialogLayer(std::function<void()> unloaded) : m_unloaded(std::move(unloaded)) {}
    void setPaintBlockerCallback(std::function<void()> unloaded) { m_unloaded = std::move(unloaded); }
    void unloadCompleted() override;

private:
    std::function<void()> m_unloaded;
};
