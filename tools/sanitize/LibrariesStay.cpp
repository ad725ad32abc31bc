#include <dlfcn.h>

/// Libraries stay loaded until the program ends: what a graphics driver leaves behind is found through the driver's own
/// variables, and would count as lost once they are gone.
extern "C" int dlclose(void*) noexcept
{
    return 0;
}
