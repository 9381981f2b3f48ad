# What ./play and ./test share: the packages, the compiler, the build. Sourced, not run.

packages=(
  cmake ninja-build pkg-config ccache mold
  libsdl2-dev libsdl2-image-dev libfreetype-dev libharfbuzz-dev libopenal-dev
  libsqlite3-dev libbrotli-dev libssl-dev libcurl4-openssl-dev libfmt-dev libspdlog-dev
  libgtest-dev libbenchmark-dev
  fonts-dosis fonts-noto-core fonts-droid-fallback iso-flags-png-320x240
  libgl1-mesa-dri libegl1 libgles2
)

say() { printf '%s\n' "$*" >&2; }

as_root() {
  if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

# The oldest clang from 16 up, so that a new release is a change of its own. GCC 12 frees awaited temporaries of a
# coroutine too early.
find_clang() {
  local version
  for version in $(seq 16 25); do
    if command -v "clang++-$version" >/dev/null; then echo "$version"; return; fi
  done
  for version in $(seq 16 25); do
    if apt-cache show "clang-$version" >/dev/null 2>&1; then echo "$version"; return; fi
  done
}

# Quick when nothing is missing: the second start takes a second.
install_packages() {
  if ! command -v dpkg >/dev/null; then
    say "This sets itself up on Debian and its relatives. Elsewhere install these by their local names, and clang 16 or newer:"
    say "  ${packages[*]}"
    exit 1
  fi
  local missing=() name
  for name in "${packages[@]}"; do
    dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q '^install ok installed' || missing+=("$name")
  done
  local clang; clang=$(find_clang)
  if [ ${#missing[@]} -gt 0 ] || [ -z "$clang" ]; then
    say "Looking for packages..."
    as_root apt-get update -qq || exit 1
    clang=$(find_clang)
  fi
  if [ -z "$clang" ]; then
    say "This needs clang 16 or newer, and this machine's packages have none."
    exit 1
  fi
  # The sanitizers come in a package of their own.
  for name in "clang-$clang" "libclang-rt-$clang-dev"; do
    dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q '^install ok installed' || missing+=("$name")
  done
  if [ ${#missing[@]} -gt 0 ]; then
    say "Installing ${missing[*]}"
    as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq "${missing[@]}" >/dev/null || exit 1
  fi
  export CXX="clang++-$clang"
}

# build PRESET FOLDER [TARGET...]
build() {
  local preset=$1 folder=$2; shift 2
  [ -f "$folder/build.ninja" ] || cmake --fresh --preset "$preset" -DPRECOMPILE=ON >/dev/null || exit 1
  cmake --build "$folder" --target "${@:-all}" >"$folder/log.txt" 2>&1 || { grep -E 'error|warning|FAILED' -A3 "$folder/log.txt" >&2; exit 1; }
}
