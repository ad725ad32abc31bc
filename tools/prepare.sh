# Sourced by ./play and ./test: installs what is missing, and what both need.
packages="build-essential cmake ninja-build ccache pkg-config mold
  libsdl2-dev libgles-dev libegl-dev libgl1-mesa-dri libglm-dev libstb-dev libtinygltf-dev
  libfreetype-dev libharfbuzz-dev libfribidi-dev libunibreak-dev libopenal-dev libvorbis-dev
  nlohmann-json3-dev libfmt-dev libspdlog-dev libssl-dev libgtest-dev libgmock-dev libbenchmark-dev"

missing=""
for package in $packages; do
  [ -e "/var/lib/dpkg/info/$package.list" ] || [ -n "$(echo /var/lib/dpkg/info/"$package":*.list | grep -v '\*')" ] ||
    missing="$missing $package"
done
if [ -n "$missing" ]; then
  echo "Installing:$missing"
  as_root="env"
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null || { echo "Run this once as root, or install sudo." >&2; exit 1; }
    as_root="sudo env"
  fi
  $as_root apt-get update -q >/dev/null
  $as_root DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends $missing >/dev/null
fi
jobs=${JOBS:-$(nproc)}

# What was compiled once is taken from the compiler's cache, in another clone too: it refuses files that use a
# precompiled header unless told that neither macros nor dates in it matter.
export CCACHE_SLOPPINESS=pch_defines,time_macros
export CCACHE_BASEDIR=$PWD
export CCACHE_NOHASHDIR=1

# build FOLDER [OPTIONS]: says nothing when nothing has changed.
build() {
  cmake --build "$1" -j "$jobs" "${@:2}" -- --quiet | sed '/no work to do/d'
}

# configure FOLDER [OPTIONS]: makes a build folder that is not there yet.
configure() {
  [ -f "$1/build.ninja" ] && return
  echo "Building in $1. The first time takes a few minutes."
  cmake -S . -B "$1" -G Ninja "${@:2}" >/dev/null
}
