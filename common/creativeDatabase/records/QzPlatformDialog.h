#pragma once

#include "QzDialogLayer.h"

// A dialog of the whole book, which the player opens by its type, as when it asks for a rating.
class QzPlatformDialog : public Declared<QzPlatformDialog, QzDialogLayer> {
public:
    CBaseEnum type{*this, "qzType", CPlatformDialogTypeEnum};

    QzPlatformDialog() = default;
    QzPlatformDialog(const QzPlatformDialog&) = default;
    QzPlatformDialog& operator=(const QzPlatformDialog&) = default;
    ~QzPlatformDialog() override;

    void onLoadFinished();  // once, when its content is read
    bool loadDialog();
    void unloadDialog();
    void unloadCompleted() override;

    using QzDialogLayer::getComponent;
    WUX::ComponentHandle* getComponent(const std::string& component, const std::string&) override;

    std::string m_pageFile;  // of the page that brought it, if that is read on demand
};
