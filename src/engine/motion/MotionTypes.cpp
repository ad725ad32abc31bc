/*
 * Gives the enums and classes of motion the names by which content refers to them. The enums come
 * first, then the classes.
 */
#include "engine/motion/MotionTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/TransformTweens.h"

namespace engine
{

void RegisterMotionTypes(TypeRegistry& types)
{
    // Written out by hand, so a value added to Ease needs its pair here too. The order here is
    // free, but that of the enum is not: Evaluate finds the curve by counting from InSine in
    // groups of three. InOutCubic is 8 after it, so 8 / 3 + 1 gives Cubic and 8 % 3 the InOut
    // form.
    types.AddEnum<Ease>("Ease", {{"Default", Ease::Default},       {"Linear", Ease::Linear},
                                 {"InSine", Ease::InSine},         {"OutSine", Ease::OutSine},
                                 {"InOutSine", Ease::InOutSine},   {"InQuad", Ease::InQuad},
                                 {"OutQuad", Ease::OutQuad},       {"InOutQuad", Ease::InOutQuad},
                                 {"InCubic", Ease::InCubic},       {"OutCubic", Ease::OutCubic},
                                 {"InOutCubic", Ease::InOutCubic}, {"InQuart", Ease::InQuart},
                                 {"OutQuart", Ease::OutQuart},     {"InOutQuart", Ease::InOutQuart},
                                 {"InQuint", Ease::InQuint},       {"OutQuint", Ease::OutQuint},
                                 {"InOutQuint", Ease::InOutQuint}, {"InExpo", Ease::InExpo},
                                 {"OutExpo", Ease::OutExpo},       {"InOutExpo", Ease::InOutExpo},
                                 {"InCirc", Ease::InCirc},         {"OutCirc", Ease::OutCirc},
                                 {"InOutCirc", Ease::InOutCirc},   {"InElastic", Ease::InElastic},
                                 {"OutElastic", Ease::OutElastic}, {"InOutElastic", Ease::InOutElastic},
                                 {"InBack", Ease::InBack},         {"OutBack", Ease::OutBack},
                                 {"InOutBack", Ease::InOutBack},   {"InBounce", Ease::InBounce},
                                 {"OutBounce", Ease::OutBounce},   {"InOutBounce", Ease::InOutBounce}});
    types.AddEnum<LoopMode>("LoopMode", {{"Restart", LoopMode::Restart}, {"Yoyo", LoopMode::Yoyo}});
    types.AddEnum<RotateMode>("RotateMode", {{"Shortest", RotateMode::Shortest}, {"FullTurns", RotateMode::FullTurns}});
    // ClipPlayer describes a field of this type under the same name.
    types.AddEnum<WrapMode>(
        "WrapMode", {{"Default", WrapMode::Default}, {"Loop", WrapMode::Loop}, {"PingPong", WrapMode::PingPong}});

    types.Add<AnimationClip>("AnimationClip");
    types.Add<AnimatorController>("AnimatorController");
    // Abstract for content, though it has no pure virtual method: its own hooks do nothing, so
    // only derived classes are of use.
    types.AddAbstract<StateBehaviour>("StateBehaviour");
    types.Add<Animator>("Animator");
    types.Add<ClipPlayer>("ClipPlayer");
}

} // namespace engine
