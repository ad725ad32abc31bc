#pragma once

#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"

#include <gtest/gtest.h>

namespace engine
{

/// A canvas of 360 x 780 units on a screen with two pixels a unit.
class Stage : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        Screen::Get().SetSize({720, 1560});
        Root = &SceneObject::Create("Canvas", nullptr, std::make_unique<RectTransform>());
        Root->AddComponent<CanvasScaler>();
        Root->AddComponent<Canvas>();
    }
    void TearDown() override { Context::Reset(); }

    /// A rectangle whose upper left corner lies at (x, y), counted from the upper left of its parent.
    static SceneObject& Make(const char* name, SceneObject* parent, Rect area = {0, 0, 100, 100})
    {
        SceneObject& object = SceneObject::Create(name, parent, std::make_unique<RectTransform>());
        RectTransform& rect = AreaOf(object);
        rect.SetAnchors({0, 1}, {0, 1});
        rect.SetPivot({0, 1});
        rect.SetSize(area.Size());
        rect.SetAnchoredPosition({area.x, -area.y});
        return object;
    }
    static RectTransform& AreaOf(const SceneObject& object) { return RectTransform::On(object); }

    /// Units from the upper left of the canvas, as pixels.
    static glm::vec2 At(float x, float y) { return glm::vec2(x, 780 - y) * 2.0f; }
    static void Tap(float x, float y)
    {
        Pointers::Get().Down(0, At(x, y));
        Pointers::Get().Up(0, At(x, y));
    }
    static void Frames(int count, double seconds = 1.0 / 60)
    {
        for (int i = 0; i < count; ++i)
            FrameLoop::Get().Run(seconds);
    }
    /// A finger that goes there in this many frames.
    static void Drag(glm::vec2 from, glm::vec2 to, int frames)
    {
        Pointers::Get().Down(0, from);
        for (int i = 1; i <= frames; ++i)
        {
            Pointers::Get().Move(0, glm::mix(from, to, static_cast<float>(i) / static_cast<float>(frames)));
            Frames(1);
        }
        Pointers::Get().Up(0, to);
    }

    SceneObject* Root = nullptr;
};

} // namespace engine
