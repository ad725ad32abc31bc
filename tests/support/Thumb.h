#pragma once

#include "engine/app/FrameLoop.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/Button.h"

#include <algorithm>
#include <vector>

/// One thumb on the screen, and an eye for what it can reach.
class Thumb
{
public:
    static void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            engine::FrameLoop::Get().Run(1 / 60.0);
    }

    static void Tap(glm::vec2 point)
    {
        engine::Input::Get().TouchDown(0, point);
        Frames(1);
        engine::Input::Get().TouchLifted(0, point);
        Frames(1);
    }
    static void Swipe(glm::vec2 from, glm::vec2 to)
    {
        engine::Input::Get().TouchDown(0, from);
        for (int step = 1; step <= 8; ++step)
        {
            Frames(1);
            engine::Input::Get().TouchMoved(0, glm::mix(from, to, static_cast<float>(step) / 8));
        }
        engine::Input::Get().TouchLifted(0, to);
        Frames(1);
    }
    static void PressBack()
    {
        engine::Input::Get().KeyDown(engine::Key::Back);
        engine::Input::Get().KeyUp(engine::Key::Back);
        Frames(1);
    }

    static glm::vec2 MiddleOf(const engine::SceneObject& object)
    {
        const auto corners = engine::RectTransform::On(object).WorldCorners();
        return ToScreen(object, (corners[0] + corners[2]) / 2.0f);
    }
    /// Where it hangs: a hand's finger tip.
    static glm::vec2 PlaceOf(const engine::SceneObject& object)
    {
        return ToScreen(object, object.GetTransform().Position());
    }

    /// Seen, on the screen, with nothing over it, and it would react.
    static bool Reaches(const engine::Button& button)
    {
        const engine::SceneObject& object = button.GetSceneObject();
        if (!button.IsActiveAndEnabled() || !button.IsInteractable())
            return false;
        const glm::vec2 middle = MiddleOf(object);
        const glm::vec2 screen = engine::Screen::Get().Size();
        if (middle.x < 0 || middle.y < 0 || middle.x > screen.x || middle.y > screen.y)
            return false;
        const engine::Graphic* met = engine::Pointers::Get().GraphicAt(middle);
        return met && met->GetSceneObject().IsWithin(object) && engine::CanvasGroup::On(object).Alpha > 0.3f;
    }
    static std::vector<engine::Button*> ReachedButtons()
    {
        std::vector<engine::Button*> buttons = engine::Scenes::Get().FindAll<engine::Button>();
        std::erase_if(buttons, [](const engine::Button* button) { return !Reaches(*button); });
        return buttons;
    }
    /// Nothing happens where the thumb can't reach it.
    static bool Tap(const engine::Ref<engine::Button>& button)
    {
        if (!button || !Reaches(*button))
            return false;
        Tap(MiddleOf(button->GetSceneObject()));
        return true;
    }

private:
    static glm::vec2 ToScreen(const engine::SceneObject& object, const glm::vec3& point)
    {
        const auto* camera = object.GetComponentInParents<engine::Canvas>()->Root().WorldCamera().Get();
        return camera ? camera->WorldToScreen(point) : point;
    }
};
