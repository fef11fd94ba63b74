#pragma once

#include "QzScene.h"

// A picture that the child drags, and turns and scales by the ring around it. Dropped outside the page's
// active area or inside its killing zone, it is removed.
//
// In transformation mode its own groups don't play. They are kept for saving and for copies, which begin
// outside that mode.
class QzTransformableObject : public Declared<QzTransformableObject, QzObject>, public SelectableObject {
public:
    QzTransformableObject() { type.setEnum("transformable"); }
    QzTransformableObject(const QzTransformableObject& other) : Declared(), SelectableObject() {
        *this = other;
    }
    QzTransformableObject& operator=(const QzTransformableObject& other);
    const stage::Watched* watched() const { return static_cast<const QzObject*>(this); }

    // Before it is shown. It becomes the selected object of its scene. With `groups`, these are kept in the
    // place of its own.
    void initTranformationMode(QzScene& scene, const OwnedRecords<QzActionsGroup>& groups = {});

    void unselect() override;
    bool requiresPreciseTouch() const override { return true; }
    void AddMembersToXml(TiXmlElement& element) const override;
    void AddResourcesToList(FileList& files) const override { image.AddResourcesToList(files); }

private:
    class TransformationController;
    TransformationController* controller() const;  // null outside transformation mode
    void select();
    void onDragStart();
    void onDragEnd();

    OwnedRecords<QzActionsGroup> m_savedActionGroups;
};

// Raises an object that is shown above all others of its type in its layer.
void pumpUpTransformableZOrder(QzObject& object);
