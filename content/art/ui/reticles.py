"""Scope reticles and aiming marks, 1024 x 1024, white. Each comes in layers that the game colours apart: the engraved
lines, the illuminated part as <name>_lit, and for sights a thin rim around both as <name>_rim.   python3 reticles.py
One graduation = 40 px: the reticle's own unit for wind (sideways) and drop (downwards)."""
import math
import os
import subprocess

C, U = 512, 40
# A reticle must not hide a far head. On a screen 720 high, one of these pixels is 0.74: there a hair is 1.5 wide, a post
# 3.7, the dot 3.9, and posts keep 150 away from the centre.
HAIR, POST, DOT, CLEAR = 2, 5, 2.6, 204


def ln(x0, y0, x1, y1, w=HAIR, o=1):
    return f'<path d="M{x0:g} {y0:g}L{x1:g} {y1:g}" stroke-width="{w:g}"' + (f' opacity="{o}"' if o < 1 else '') + '/>'


def dot(x, y, r):
    return f'<circle cx="{x:g}" cy="{y:g}" r="{r:g}" fill="#fff" stroke="none"/>'


def ring(r, w=HAIR, x=C, y=C):
    return f'<circle cx="{x}" cy="{y}" r="{r}" stroke-width="{w}"/>'


def arc(r, a0, a1, w):  # degrees, 0 = up, clockwise
    p = [(C + r * math.sin(math.radians(a)), C - r * math.cos(math.radians(a))) for a in (a0, a1)]
    return f'<path d="M{p[0][0]:.1f} {p[0][1]:.1f}A{r} {r} 0 {int(a1-a0 > 180)} 1 {p[1][0]:.1f} {p[1][1]:.1f}" stroke-width="{w}"/>'


def num(x, y, t, s=25):
    return f'<text x="{x:g}" y="{y:g}" font-family="Roboto Condensed" font-weight="400" font-size="{s}" text-anchor="middle" fill="#fff" stroke="none">{t}</text>'


def cross(gap, end=500, w=HAIR, dirs="lrud"):
    return "".join(
        ln(C + dx * gap, C + dy * gap, C + dx * end, C + dy * end, w)
        for k, dx, dy in (("l", -1, 0), ("r", 1, 0), ("u", 0, -1), ("d", 0, 1)) if k in dirs)


def posts(a, dirs="lrud"):  # each tapers into its hair
    post = f"M{a} {-HAIR/2}l28 {(HAIR-POST)/2}H500v{POST}H{a+28}L{a} {HAIR/2}Z"
    return "".join(
        f'<path d="{post}" transform="translate({C} {C}) rotate({90*"rdlu".index(k)})" fill="#fff" stroke="none"/>'
        for k in dirs)


def ticks(n, h=9, big=16, every=5, down=True, side=True, w=HAIR):
    s = ""
    for i in range(1, n + 1):
        k = big if i % every == 0 else h
        if side: s += ln(C + i * U, C - k, C + i * U, C + k, w) + ln(C - i * U, C - k, C - i * U, C + k, w)
        if down: s += ln(C - k, C + i * U, C + k, C + i * U, w)
    return s


R = {}
CENTRE = dot(C, C, DOT)
R["duplex"] = (cross(14, 250) + posts(250), CENTRE)
R["dots"] = (
    cross(14, 260) + posts(260) +
    "".join(dot(C + x * i * U, C + y * i * U, DOT) for i in range(1, 6)
            for x, y in ((1, 0), (-1, 0), (0, 1), (0, -1))), CENTRE)
R["ladder"] = (
    cross(16, 470) + ticks(10) + num(C + 5 * U, C - 26, 5) + num(C - 5 * U, C - 26, 5) +
    "".join(num(C + 34, C + i * U + 8, i) for i in (2, 4, 6, 8, 10)),
    cross(0, 9),
)
tree = "".join(dot(C + s * j * U, C + i * U, 2.2) for i in range(2, 11) for j in range(1, 2 + i // 2) for s in (-1, 1))
R["tree"] = (cross(12, 440, dirs="lr") + cross(12, 200, dirs="u") + cross(12, 450, dirs="d") + ticks(10, 8, 14) + tree +
             "".join(num(C + (2 + i // 2) * U + 6, C + i * U + 8, i)
                     for i in (2, 4, 6, 8, 10)) + num(C + 5 * U, C - 24, 5) + num(C - 5 * U, C - 24, 5), CENTRE)
R["posts"] = (posts(CLEAR, "lrd") + cross(18, CLEAR, dirs="lrd"), CENTRE)
R["ring"] = (cross(72, 300) + posts(300) + ticks(7, 7, 7, 9, True, False), ring(58) + CENTRE)
R["chevron"] = ("".join(
    ln(C - w, C + y, C + w, C + y) + num(C + w + 22, C + y + 8, t)
    for w, y, t in ((44, 90, 4), (34, 150, 5), (26, 220, 6),
                    (20, 300, 7))) + ln(C, C + 60, C, C + 400) + cross(150, 420, dirs="lr") +
                "".join(ln(C + s * i * U, C - 8, C + s * i * U, C + 8) for i in range(4, 11)
                        for s in (-1, 1)), f'<path d="M{C-20} {C+27}L{C} {C+1}L{C+20} {C+27}" stroke-width="2.6"/>')
R["stadia"] = (
    cross(14, 430, dirs="lr") + cross(14, 180, dirs="u") + ticks(8, 8, 14, 5, False) + "".join(
        ln(C - 360 + i * 60, C + 300, C - 360 + i * 60, C + 300 - 170 /
           (1 + i * .55)) + num(C - 360 + i * 60, C + 326, 2 + i)
        for i in range(7)) + ln(C - 372, C + 300, C + 12, C + 300) + '<path d="M' +
    "L".join(f"{C-360+x*60:g} {C+300-170/(1+x*.55):.1f}"
             for x in [k / 6 for k in range(37)]) + f'" stroke-width="{HAIR}"/>' + ln(C, C + 14, C, C + 120),
    cross(0, 9),
)
# other sights
R["rocket"] = (
    f'<path d="M{C-180} {C-110}V{C-180}H{C-110}M{C+110} {C-180}H{C+180}V{C-110}M{C-180} {C+110}V{C+180}H{C-110}M{C+180} {C+110}V{C+180}H{C+110}" stroke-width="{POST}"/>'
    + cross(220, 330, 4) +
    "".join(ln(C - 30 + i * 4, C + 60 + i * 44, C + 30 - i * 4, C + 60 + i * 44) for i in range(3)),
    ring(26, 2.6),
)
R["camera"] = (
    '<path d="M70 290V190H170M854 190H954V290M70 734V834H170M954 734V834H854" stroke-width="6"/>' +
    ln(360, 190, 360, 834, 1.5, .4) + ln(664, 190, 664, 834, 1.5, .4) + ln(70, 404, 954, 404, 1.5, .4) +
    ln(70, 620, 954, 620, 1.5, .4),
    cross(10, 34, 3),
)
R["drone"] = (
    arc(300, 30, 150, 3) + arc(300, 210, 330, 3) + "".join(
        ln(C + s * 300 * math.cos(math.radians(a)), C + 300 * math.sin(math.radians(a)), C + s *
           (318 if a % 30 else 332) * math.cos(math.radians(a)), C +
           (318 if a % 30 else 332) * math.sin(math.radians(a)), 3) for a in range(-60, 61, 10)
        for s in (-1, 1)) + cross(60, 120, 2.6),
    ring(34, 2.6) + CENTRE,
)
SIGHTS = list(R)
# marks of the hip view and of hits
R["hip"] = (
    "".join(ln(C + x * 26, C + y * 26, C + x * 62, C + y * 62, 8) for x, y in ((1, 0), (-1, 0), (0, 1), (0, -1))),
    dot(C, C, 6),
)
q = .7071
R["hit"] = ("".join(
    ln(C + x * 40 * q, C + y * 40 * q, C + x * 100 * q, C + y * 100 * q, 10) for x in (1, -1) for y in (1, -1)), "")
R["kill"] = (
    "".join(ln(C + x * 46 * q, C + y * 46 * q, C + x * 130 * q, C + y * 130 * q, 16) for x in (1, -1)
            for y in (1, -1)) + ring(150, 5), "")
R["hurt"] = (arc(420, -24, 24, 26) + f'<path d="M{C} 20L{C+34} 62H{C-34}Z" fill="#fff" stroke="none"/>', "")


# the same along the rim of a scope: a sickle, thin enough to leave the faces below it alone
def sickle(r, a, thick):
    x, rise = r * math.sin(math.radians(a)), r * (1 - math.cos(math.radians(a)))
    flat = rise - thick
    y = C - r + rise
    return f'<path d="M{C-x:.1f} {y:.1f}A{r} {r} 0 0 1 {C+x:.1f} {y:.1f}A{(x*x+flat*flat)/(2*flat):.1f} {(x*x+flat*flat)/(2*flat):.1f} 0 0 0 {C-x:.1f} {y:.1f}Z" fill="#fff" stroke="none"/>'


R["hurt_edge"] = (sickle(492, 27, 26), "")

HEAD = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1024 1024" fill="none" stroke="#fff" stroke-linecap="butt">'
RIM = '<filter id="rim" filterUnits="userSpaceOnUse" x="0" y="0" width="1024" height="1024"><feMorphology operator="dilate" radius="1"/></filter>'
TUBE = '''<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1024 1024"><defs><radialGradient id="a" gradientUnits="userSpaceOnUse" cx="512" cy="512" r="512">
<stop offset=".62" stop-color="#000" stop-opacity="0"/><stop offset=".76" stop-color="#000" stop-opacity=".07"/><stop offset=".86" stop-color="#000" stop-opacity=".25"/><stop offset=".93" stop-color="#000" stop-opacity=".58"/><stop offset=".965" stop-color="#000" stop-opacity=".94"/><stop offset=".975" stop-color="#000"/></radialGradient>
<linearGradient id="b" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="#9fd8ff" stop-opacity=".55"/><stop offset=".45" stop-color="#9fd8ff" stop-opacity=".05"/><stop offset="1" stop-color="#c9f24b" stop-opacity=".22"/></linearGradient></defs>
<rect width="1024" height="1024" fill="url(#a)"/><circle cx="512" cy="512" r="493" fill="none" stroke="url(#b)" stroke-width="3"/></svg>'''
if __name__ == "__main__":
    folder = os.path.join(os.path.dirname(os.path.abspath(__file__)), "reticles/png")
    files = {"tube": TUBE}
    for name, (lines, lit) in R.items():
        files[name] = HEAD + lines + "</svg>"
        if lit: files[name + "_lit"] = HEAD + lit + "</svg>"
        if name in SIGHTS: files[name + "_rim"] = HEAD + RIM + '<g filter="url(#rim)">' + lines + lit + "</g></svg>"
    for name, svg in files.items():
        subprocess.run(["rsvg-convert", "-w", "1024", "-o", f"{folder}/{name}.png"], input=svg.encode(), check=True)
