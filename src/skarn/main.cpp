#include "engine/app/Program.h"
#include "skarn/GameContent.h"

int main(int count, char** arguments)
{
    engine::ProgramSetup setup;
    setup.Title = "Skarn";
    setup.ApplicationId = "com.halvorne.skarn";
    setup.Version = SKARN_VERSION;
    setup.FirstScene = "Start";
    setup.Prepare = &skarn::OpenGameContent;
    return engine::RunProgram({arguments + 1, static_cast<std::size_t>(count - 1)}, setup);
}
