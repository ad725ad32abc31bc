# Sourced by ./play and ./test: installs what is missing and sets `jobs`.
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
  as_root=""
  [ "$(id -u)" = 0 ] || as_root="sudo"
  $as_root apt-get update -q >/dev/null
  DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -q --no-install-recommends $missing >/dev/null
fi
jobs=${JOBS:-$(nproc)}
