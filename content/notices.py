"""Writes notices.txt: the licences of the fonts and libraries that the game brings along.  python3 notices.py

They come from Debian's packages. The licence of the game itself is its owner's to choose."""

import re
from pathlib import Path

HERE = Path(__file__).resolve().parent
DOCUMENTS = Path("/usr/share/doc")
PACKAGES = {
    "Roboto": "fonts-roboto-unhinted", "Noto Sans CJK": "fonts-noto-cjk", "Boost": "libboost1.81-dev",
    "Bullet": "libbullet-dev", "libepoxy": "libepoxy-dev", "fast_float": "libfast-float-dev",
    "FreeType": "libfreetype-dev", "GLM": "libglm-dev", "HarfBuzz": "libharfbuzz-dev",
    "JSON for Modern C++": "nlohmann-json3-dev", "libpng": "libpng-dev", "meshoptimizer": "libmeshoptimizer-dev",
    "Nettle": "nettle-dev", "Ogg": "libogg-dev", "OpenAL Soft": "libopenal-dev", "pugixml": "libpugixml-dev",
    "SDL": "libsdl2-dev", "SQLite": "libsqlite3-dev", "stb": "libstb-dev", "TinyGLTF": "libtinygltf-dev",
    "Vorbis": "libvorbis-dev", "zlib": "zlib1g-dev"}
BOOST = re.compile(r"^License: BSL-1\.0\n(?: .*\n)+", re.MULTILINE)  # the rest tells of files that no program contains


def notice_of(package):
    text = (DOCUMENTS / package / "copyright").read_text(encoding="utf-8")
    if "boost" in package:
        return BOOST.search(text)[0]
    return "\n\n".join(block for block in text.split("\n\n") if not block.lstrip().startswith("Files: debian/"))


if __name__ == "__main__":
    notices = {name: notice_of(package) for name, package in PACKAGES.items()}
    named = sorted(set(re.findall(r"common-licenses/([\w.-]*\w)", "".join(notices.values()))))
    notices |= {licence: Path("/usr/share/common-licenses", licence).read_text(encoding="utf-8") for licence in named}
    blocks = ["What others have made, and their licences", ", ".join(PACKAGES)]
    blocks += [f"{'=' * 80}\n{name}\n{'=' * 80}\n\n{text.strip()}" for name, text in notices.items()]
    (HERE / "notices.txt").write_text("\n\n".join(blocks) + "\n", encoding="utf-8")
