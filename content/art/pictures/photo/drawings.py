"""Draws the finder's corner and the three scares of the photo HUD, and the paper, string and pegs of photographs. Needs rsvg-convert.
Each scare gives itself away."""
import pathlib
import subprocess

HERE = pathlib.Path(__file__).parent
INK = "#0B0F16"


def shade(name, light, dark):
    return ('<radialGradient id="%s" cx=".42" cy=".3" r=".8"><stop offset=".15" stop-color="%s"/>'
            '<stop offset="1" stop-color="%s"/></radialGradient>' % (name, light, dark))


def path(d, fill="none", width=7, stroke=INK):
    return ('<path d="%s" fill="%s" stroke="%s" stroke-width="%s" stroke-linejoin="round" stroke-linecap="round"/>' %
            (d, fill, stroke, width))


def dot(x, y, r, fill):
    return '<circle cx="%s" cy="%s" r="%s" fill="%s"/>' % (x, y, r, fill)


def aura(colour):
    return ('<radialGradient id="aura"><stop offset=".45" stop-color="%s" stop-opacity=".55"/>'
            '<stop offset="1" stop-color="%s" stop-opacity="0"/></radialGradient>' % (colour, colour) +
            dot(256, 256, 256, "url(#aura)"))


def tag(x, y, turn, text):
    return ('<g transform="translate(%s %s) rotate(%s)">' % (x, y, turn) + path("M0 0 Q-8 14 0 28", width=3) +
            path("M0 22 L22 38 V84 H-22 V38Z", "#F2D98A", 4) +
            '<text y="68" font-family="Roboto Condensed" font-weight="bold" font-size="19" text-anchor="middle" '
            'fill="%s">%s</text></g>' % (INK, text))


def sheet():
    """A bed sheet with its laundry tag."""
    return [
        aura("#8FD8FF"),
        shade("cloth", "#FFFFFF", "#8FA9C8"),
        path(
            "M256 44 C170 44 140 120 136 196 C110 180 86 140 70 104 L60 132 L38 116 L42 150 L20 150 C40 230 80 280 124 304 "
            "C120 370 104 420 84 462 Q120 440 146 478 Q176 440 206 484 Q236 444 266 486 Q298 444 326 482 Q354 440 384 474 "
            "Q402 444 430 458 C408 416 392 366 388 304 C432 280 472 230 492 150 L470 150 L474 116 L452 132 L442 104 "
            "C426 140 402 180 376 196 C372 120 342 44 256 44Z", "url(#cloth)"),
        path("M164 320 Q160 390 146 440 M350 320 Q356 390 372 436 M216 410 L208 452 M304 410 L316 450", width=5,
             stroke="#7F98B8"),
        path(
            "M176 134 Q212 140 240 178 Q222 214 194 202 Q170 182 176 134Z M336 134 Q300 140 272 178 Q290 214 318 202 "
            "Q342 182 336 134Z", INK),
        dot(210, 180, 8, "#FF5A4A"),
        dot(302, 180, 8, "#FF5A4A"),
        path(
            "M256 228 C206 228 196 270 204 318 C210 362 232 390 256 390 C280 390 302 362 308 318 C316 270 306 228 256 228Z",
            INK),
        path("M230 362 Q256 330 282 362 Q256 396 230 362Z", "#A82E3C", 0),
        tag(400, 330, -22, "60°"),
    ]


def captain():
    """A skull under a captain's cap, on an elastic band."""
    teeth = lambda y: "".join(path("M%d %d h22 v26 q-11 10 -22 0Z" % (x, y), "#E6F2DC", 4) for x in range(190, 312, 22))
    return [
        aura("#5CFFC0"),
        shade("bone", "#F0FBE6", "#6FA892"),
        path("M60 512 Q80 430 190 414 H322 Q432 430 452 512Z", "#1B2C48"),
        path("M126 226 Q96 250 134 280 M386 226 Q416 250 378 280", width=5, stroke="#E8D6B0"),
        path("M170 320 L178 420 Q256 490 334 420 L342 320Z", "url(#bone)"),
        path("M186 330 H326 L320 410 Q256 436 192 410Z", INK),
        teeth(392),
        path("M132 160 Q118 250 146 300 Q170 312 182 340 H330 Q342 312 366 300 Q394 250 380 160Z", "url(#bone)"),
        teeth(334),
        path(
            "M156 204 Q200 204 238 236 Q226 282 184 274 Q152 254 156 204Z M356 204 Q312 204 274 236 Q286 282 328 274 "
            "Q360 254 356 204Z M256 272 L274 314 L256 306 L238 314Z", INK),
        dot(198, 244, 11, "#7DFFD0"),
        dot(314, 244, 11, "#7DFFD0"),
        path("M128 140 Q70 96 130 66 Q256 14 382 66 Q442 96 384 140Z", "#E4EAEE"),
        path("M126 132 Q256 104 386 132 V168 Q256 146 126 168Z", "#1B2C48"),
        path("M122 168 Q256 136 390 168 Q256 226 122 168Z", INK),
        path("M256 62 V108 M242 74 H270 M234 94 Q256 122 278 94", width=7, stroke="#C9962E"),
        path("M140 100 Q100 170 122 220 Q138 270 108 330 M360 90 Q410 160 398 210 Q390 260 416 300", width=14,
             stroke="#2E7A4A"),
    ]


def pumpkin():
    """A lantern that still has its price."""
    return [
        aura("#FF8A2A"),
        shade("rind", "#FFA63A", "#A83A0A"),
        shade("fire", "#FFFBD0", "#FFC21E"),
        path("M236 116 Q236 64 268 36 L302 58 Q278 80 282 118Z", "#4E6B2A"),
        path("M256 116 C170 76 44 130 44 280 C44 410 160 478 256 452 C352 478 468 410 468 280 C468 130 342 76 256 116Z",
             "url(#rind)"),
        path("M196 112 C100 170 96 380 190 452 M316 112 C412 170 416 380 322 452 M256 118 V450", width=5,
             stroke="#9A3A0C"),
        path("M110 176 L230 244 Q170 284 128 244Z M402 176 L282 244 Q342 284 384 244Z M256 258 L276 294 H236Z",
             "url(#fire)"),
        dot(180, 240, 10, INK),
        dot(332, 240, 10, INK),
        path(
            "M92 290 L150 318 L170 352 L196 326 L228 330 L256 366 L284 330 L316 326 L342 352 L362 318 L420 290 "
            "Q400 380 344 408 L320 382 L296 424 H216 L192 382 L168 408 Q112 380 92 290Z", "url(#fire)"),
        tag(290, 66, -58, "2.99"),
    ]


def corner():
    stroke = "M28 484 V28 H484"
    return [path(stroke, width=52, stroke="#00000070"), path(stroke, width=30, stroke="#FFFFFF")]


for name, size, shapes in (
    ("corner", 144, corner()),
    ("paper", 32, [path("M0 0H512V512H0Z", "#F4ECDA", 0)]),
    ("string", 32, [path("M0 0H512V512H0Z", "#261E1C", 0)]),
    ("peg", 32, [path("M0 0H512V512H0Z", "#C49254", 0)]),
    ("scare_sheet", 900, sheet()),
    ("scare_captain", 900, captain()),
    ("scare_pumpkin", 900, pumpkin()),
):
    svg = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 512 512">%s</svg>' % "".join(shapes)
    subprocess.run(["rsvg-convert", "-w", str(size), "-o", HERE / (name + ".png")], input=svg.encode(), check=True)
