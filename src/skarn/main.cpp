#include "engine/base/Log.h"

int main()
{
    engine::LogInfo("Skarn");
    return 0;
}
