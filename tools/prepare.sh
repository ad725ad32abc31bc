# Sourced by ./play and ./test: installs what is missing, and what both need.
packages="build-essential cmake ninja-build ccache pkg-config mold
  libsdl2-dev libgles-dev libegl-dev libgl1-mesa-dri libglm-dev libstb-dev libtinygltf-dev
  libfreetype-dev libharfbuzz-dev libfribidi-dev libunibreak-dev libopenal-dev libvorbis-dev
  nlohmann-json3-dev libfmt-dev libspdlog-dev libssl-dev libgtest-dev libgmock-dev libbenchmark-dev"
jobs=${JOBS:-$(nproc)}

# What was compiled once is taken from the compiler's cache, in another clone too: it refuses files that use a
# precompiled header unless told that neither macros nor dates in it matter.
export CCACHE_SLOPPINESS=pch_defines,time_macros
export CCACHE_BASEDIR=$PWD
export CCACHE_NOHASHDIR=1

# One line that updates itself; where nobody watches a terminal, a new one now and then.
tell() {
  if [ -t 1 ]; then
    printf '\r\e[K%s' "$1"
  elif [ "$SECONDS" -ge "${told_until:-0}" ]; then
    echo "$1"
    told_until=$((SECONDS + 15))
  fi
}
told() { [ ! -t 1 ] || printf '\r\e[K'; }

missing_packages() {
  for package in $packages; do
    [ -e "/var/lib/dpkg/info/$package.list" ] || compgen -G "/var/lib/dpkg/info/$package:*.list" >/dev/null ||
      printf '%s ' "$package"
  done
}

install_packages() {
  local missing=$1 as_root="env"
  if [ "$(id -u)" != 0 ]; then
    as_root="sudo env"
    if ! command -v sudo >/dev/null || ! sudo true; then
      printf '%s\n\n    %s\n' "Some packages are missing. Let root install them once, then start this again:" \
        "apt-get update && apt-get install --no-install-recommends $missing" >&2
      return 1
    fi
  fi
  tell "Looking for packages"
  $as_root apt-get update -q >/dev/null || return 1
  $as_root DEBIAN_FRONTEND=noninteractive sh -c "exec 3>&1 >/dev/null
    apt-get install -y -q --no-install-recommends -o APT::Status-Fd=3 $missing" |
    while IFS=: read -r kind _ percent _; do
      case $kind in
        dlstatus) tell "Downloading packages: ${percent%%.*} %" ;;
        pmstatus) tell "Installing packages: ${percent%%.*} %" ;;
      esac
    done || return 1
  told
}

missing=$(missing_packages)
if [ -n "$missing" ]; then
  trap 'echo; exit 130' INT
  install_packages "$missing" || exit 1
  [ -z "$(missing_packages)" ] || { echo "Some packages could not be installed: $(missing_packages)" >&2; exit 1; }
  trap - INT
fi

if [ -e build ] && [ ! -w build ]; then
  echo "The folder build belongs to somebody else, perhaps since a start as root. As root: chown -R $(id -un) build" >&2
  exit 1
fi

# build FOLDER [OPTIONS]: says nothing when nothing has changed.
build() {
  NINJA_STATUS='@%f %t ' cmake --build "$1" -j "$jobs" "${@:2}" 2>&1 |
    while IFS= read -r line; do
      case $line in
        @*) read -r done all _ <<<"${line#@}" && tell "Building: $done of $all" ;;
        *'no work to do'*) ;;
        *) told && printf '%s\n' "$line" ;;
      esac
    done || return 1
  told
}

# configure FOLDER [OPTIONS]: makes a build folder that is not there yet, or that was made for another place.
configure() {
  if [ -f "$1/CMakeCache.txt" ] && ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$1/CMakeCache.txt"; then
    rm -r "$1"
  fi
  [ ! -f "$1/build.ninja" ] || return 0
  tell "Preparing $1"
  cmake -S . -B "$1" -G Ninja "${@:2}" >/dev/null
}
