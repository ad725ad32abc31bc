# Sourced by ./play and ./test: installs what is missing, and what both need.
packages="build-essential cmake ninja-build ccache pkg-config mold
  libsdl2-dev libgles-dev libegl-dev libgl1-mesa-dri libglm-dev libstb-dev libtinygltf-dev
  libfreetype-dev libharfbuzz-dev libfribidi-dev libunibreak-dev libopenal-dev libvorbis-dev
  nlohmann-json3-dev libfmt-dev libspdlog-dev libssl-dev libgtest-dev libgmock-dev libbenchmark-dev"
jobs=${JOBS:-$(nproc)}

# One line that updates itself; where nobody watches a terminal, a new one now and then.
tell() {
  if [ -t 2 ]; then
    printf '\r\e[K%s' "$1" >&2
  elif [ "$SECONDS" -ge "${told_until:-0}" ]; then
    echo "$1" >&2
    told_until=$((SECONDS + 15))
  fi
}
told() { [ ! -t 2 ] || printf '\r\e[K' >&2; }

missing_packages() {
  for package in $packages; do
    [ -e "/var/lib/dpkg/info/$package.list" ] || compgen -G "/var/lib/dpkg/info/$package:*.list" >/dev/null ||
      printf '%s ' "$package"
  done
}

# Runs apt-get as root, again as long as another installation is at work. What it says of its progress comes out.
apt_get() {
  until $as_root LC_ALL=C DEBIAN_FRONTEND=noninteractive sh -c "exec 3>&1 >&2; apt-get -q $*" 2>>"$apt_log" ||
    ! grep -q '^E: Could not get lock' "$apt_log"; do
    : >"$apt_log"
    tell "Waiting for another installation"
    sleep 2
  done
}

install_packages() {
  local missing=$1 as_root="env"
  if [ "$(id -u)" != 0 ]; then
    as_root="sudo env"
    if ! command -v sudo >/dev/null ||
      ! sudo -p "Some packages are missing. Password of %p, to install them: " true; then
      printf '%s\n\n    %s\n' "Some packages are missing. Let root install them once, then start this again:" \
        "apt-get update && apt-get install --no-install-recommends $missing" >&2
      return 1
    fi
  fi
  tell "Looking for packages"
  # Both in the pipe, where sudo leaves Ctrl-C to everyone.
  { apt_get update; apt_get install -y --no-install-recommends -o APT::Status-Fd=3 $missing; } |
    {
      trap '' INT # What is half installed is finished first.
      while IFS=: read -r kind _ percent _; do
        case $kind in
          dlstatus) tell "Downloading packages: ${percent%%.*} %" ;;
          pmstatus) tell "Installing packages: ${percent%%.*} %" ;;
        esac
      done
    }
  told
}

missing=$(missing_packages)
if [ -n "$missing" ]; then
  apt_log=$(mktemp)
  trap 'echo; exit 130' INT
  install_packages "$missing" || exit 1
  missing=$(missing_packages)
  if [ -n "$missing" ]; then
    grep -m 1 '^E: ' "$apt_log" >&2 || true
    echo "These packages could not be installed; is there a network? $missing" >&2
    exit 1
  fi
  trap - INT
  rm "$apt_log"
fi

if [ -e build ] && [ ! -w build ]; then
  echo "The folder build belongs to somebody else, perhaps since a start as root. As root: chown -R $(id -un) build" >&2
  exit 1
fi

# Where the home folder can't be written, the compiler's cache lies beside what it helps to build.
cache=$(ccache --get-config cache_dir)
if ! { mkdir -p "$cache" && [ -w "$cache" ]; } 2>/dev/null; then
  export CCACHE_DIR=$PWD/build/ccache
fi

# build FOLDER CMAKE_OPTIONS [OPTIONS]: one at a time in a folder. Says nothing when nothing has changed.
build() {
  mkdir -p build
  (
    if ! flock -n 9; then
      tell "Another build works in $1: waiting for it"
      flock 9
    fi
    configure "$1" $2
    compile "$1" "${@:3}"
  ) 9>"$1.lock"
}

# A build folder that is not there yet, or that was made for another place, is made anew.
configure() {
  if [ -f "$1/CMakeCache.txt" ] && ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$1/CMakeCache.txt"; then
    rm -r "$1"
  fi
  [ ! -f "$1/build.ninja" ] || return 0
  tell "Preparing $1"
  cmake -S . -B "$1" -G Ninja "${@:2}" >/dev/null
}

compile() {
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
