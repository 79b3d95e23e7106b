# What ./run and ./test share: installing what is missing, and building.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

packages=(clang-19 lld-19 libclang-rt-19-dev cmake ninja-build ccache pkg-config libsdl2-dev libepoxy-dev libfreetype-dev
  libharfbuzz-dev libicu-dev libopenal-dev libvorbis-dev libtheora-dev libbullet-dev libglm-dev libcurl4-openssl-dev libssl-dev
  libminizip-dev nlohmann-json3-dev libpugixml-dev libyaml-cpp-dev libsqlite3-dev libfmt-dev libpng-dev libturbojpeg0-dev
  libmicrohttpd-dev liblitehtml-dev libgtest-dev libbenchmark-dev libgl1-mesa-dri libegl1 libgles2 fonts-noto-core fonts-noto-cjk
  fonts-symbola ca-certificates)

fail() {
  echo "$1" >&2
  exit 1
}

install_missing() {
  local missing
  if ! command -v dpkg-query >/dev/null; then
    echo "This isn't Debian; please see to it that these are installed (Debian's names): ${packages[*]}"
    return
  fi
  missing=$(comm -23 <(printf '%s\n' "${packages[@]}" | sort) \
    <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p' | sort -u))
  [ -z "$missing" ] && return
  local root=()
  if [ "$(id -u)" != 0 ]; then
    command -v sudo >/dev/null || fail "Please install these as root: apt-get install $(echo $missing)"
    root=(sudo)
  fi
  echo "Installing" $missing
  "${root[@]}" apt-get update -qq >/dev/null || fail "The package lists could not be fetched."
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null ||
    fail "These packages could not be installed: $missing"
}

# build FOLDER [CMake options] -- [targets]
build() {
  local folder=build/$1 options=()
  shift
  while [ $# -gt 0 ] && [ "$1" != -- ]; do
    options+=("$1")
    shift
  done
  [ $# -gt 0 ] && shift
  if [ ! -f "$folder/build.ninja" ]; then
    echo "Configuring $folder"
    cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "${options[@]}" >"/tmp/configure.$$" 2>&1 ||
      { cat "/tmp/configure.$$" >&2; fail "The build could not be configured."; }
    rm -f "/tmp/configure.$$"
  fi
  echo "Building $folder"
  ninja -C "$folder" --quiet "$@" || fail "The build failed."
}
