/*
 * Sets up one page with a real engine and actions manager and makes them reachable through the
 * static pointers of CQZActionsInterfaces. A test first writes pictures and adds objects, then
 * calls show() to turn the page's data into a scene with sprites, and then sends touches, which
 * the engine passes to the manager. The fixture is itself the content controller and the engine's
 * page, so both find the same scene through it. The static pointers are shared by the whole
 * process, so only one such fixture can be in use at a time.
 */
#pragma once

#include "CActionsManager.h"
#include "CEngineIf.h"
#include "CQZActionsInterfaces.h"
#include "Director.h"
#include "Drawn.h"
#include "NoBook.h"
#include "NotificationCenter.h"
#include "StructFactories.h"
#include "TestFolders.h"
#include "Units.h"

// A page that is built in code and shown by the engine, with an actions manager that hears its touches.
//
//     QzObject& ball = add("regularSprite", "ball.png", {50, 50});
//     show();
//     tap(32, 24);
struct EnginePage : Drawn, NoBook, IPage {
    // The Drawn base draws its first frame before the members below exist; the engine and manager
    // are wired up only in this body.
    explicit EnginePage(float width = 64, float height = 48) : Drawn(width, height) {
        using Interfaces = CQZActionsInterfaces;
        Interfaces::ms_pContentController = this;
        Interfaces::ms_pGraphicInteface = &engine;
        Interfaces::ms_pExecutor = &manager;
        Interfaces::ms_pOperatorCalculator = &manager;
        Qz2Engine::setBaseResolution(stage::Director::get().winSize());
        engine.setTouchObserver(&manager);
        engine.setPageInterface(this);
        manager.setPage(this);
        engine.newPageScene();
    }
    // This body runs before the members are destroyed, so the static pointers are cleared while
    // the engine and manager still live.
    ~EnginePage() override {
        using Interfaces = CQZActionsInterfaces;
        Interfaces::ms_pContentController = nullptr;
        Interfaces::ms_pGraphicInteface = nullptr;
        Interfaces::ms_pExecutor = nullptr;
        Interfaces::ms_pOperatorCalculator = nullptr;
        // The constructor doesn't set this pointer or the next, but one set during the run must
        // not reach the following test.
        Interfaces::ms_pTouchPointProvider = nullptr;
        Interfaces::ms_pImageReplacer = nullptr;
        WUX::NotificationCenter::sharedNotificationCenter().removeObserver(this);
    }

    void listen(const std::string& name) {
        WUX::NotificationCenter::sharedNotificationCenter().addObserver(
            name, this, [this](const std::string& posted, WUX::NotificationData*) { note(posted); });
    }

    // A picture in one colour; the rows of the upper half are lighter.
    void picture(const std::string& name, int width, int height, stage::Color4 color) const {
        stage::Image image(width, height);
        // With an odd height the middle row takes the colour: of 5 rows, 0 and 1 are white. The
        // white rows keep the colour's alpha.
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                image.setPixel(x, y, y < height / 2 ? stage::Color4{255, 255, 255, color.a} : color);
        image.save(folders / ("content/" + name));
    }
    using Drawn::picture;

    QzLayer& addLayer(Layers& layers, const std::string& name) {
        QzLayer& added = *layers.emplace_back(std::make_shared<QzLayer>());
        added.name.setString(name);
        return added;
    }
    QzObject& add(const char* type, const std::string& image, stage::Point percent) {
        auto object = CCreativeStructObjectsFactory::instance().create(CObjectsTypeEnumData.resolve(type));
        object->image.setStringList(image);
        object->basePosition.setPos({percent.x, percent.y});
        return *layer.add(std::move(object));
    }

    // Builds the page, and puts it on the stage.
    void show() {
        // The scene given to the director below is the active one, so it must be created and
        // activated first.
        engine.createNextScene(&page);
        engine.activateNextScene();
        layer.m_tag = engine.newLayer(&layer, nullptr, -1, false);
        int z = 0;
        // Sprites get z from 1 upwards in the order of adding, so later objects lie in front. An
        // object added after show() gets no sprite from it.
        for (const auto& object : layer.m_childObjects) engine.newSprite(&layer, object.get(), ++z, false);
        stage::Director::get().replaceScene(engine.getActiveScene());
        frame();
    }

    QzScene* getScene() const override { return &page; }
    QzScenes* getScenes() const override { return &book; }
    QzScene* getCurrentScene() const override { return &page; }
    int getSceneIndex() const override { return 0; }

    TestFolders folders;
    // Mutable because the const getters hand out plain pointers to it. The order of these members
    // matters: page refers into book, layer into page, and manager is given engine.
    mutable QzScenes book;
    QzScene& page = book.add(std::make_unique<QzScene>());
    QzLayer& layer = addLayer(page.m_layers, "meadow");
    CEngineIf engine;
    CActionsManager manager{engine, nullptr};
};
