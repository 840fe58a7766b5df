"""What is set on a car's paint, or cut into it: the lines of the boot, strips of chrome and rubber, lips round the wheels."""
from math import cos, pi, sin

from kit import shade

SEAL, CHROME, WHITE = '#131517', '#c9ced1', '#f3efe6'


def lid(car, m):
    """The gap round the lid of the boot, or between the two doors of a van, and what is screwed to it."""
    z0, z1, inner, _ = car.tail_lamp
    back, foot = car.L / 2 + .004, car.sill + .31 + car.kick - .15
    upright = lambda x, top: m.quad((x + .006, back, foot), (x - .006, back, foot), (x - .006, back, top),
                                    (x + .006, back, top), SEAL)
    behind_cab, tall = car.cab[3] < 0, car.H > 1.9
    if tall and not behind_cab:
        upright(0, car.zt(car.L / 2) - .02)
        for x in (-.07, .07):
            m.box((x, back + .012, z0 + .02), (.022, .03, .13), SEAL)
    elif not behind_cab and not car.open_:
        aside = inner - .03
        for x in (-aside, aside):
            upright(x, car.zt(car.L / 2))
        m.quad((aside, back, foot + .012), (-aside, back, foot + .012), (-aside, back, foot), (aside, back, foot), SEAL)
        m.box((0, back + .006, z1 + .012), (.60, .022, .022), CHROME)
        start = car.cab[3] + .10
        if start < car.L / 2 - .15:
            car.seam(m, [(aside + .14 * (1 - i / 6), start + (car.L / 2 - start) * i / 6) for i in range(7)])
    for side in (1, -1):  # what shines when it goes backwards
        m.box((side * (inner + .035), car.L / 2 + .027, (z0 + z1) / 2), (.055, .008, (z1 - z0) * .8), WHITE)


def window_line(car, m):
    """Chrome below the panes."""
    y0, y1 = car.cab[0] + .16, car.cab[3] - .16
    n = 6
    for side in (1, -1):
        rows = []
        for out, up in ((.044, -.036), (.058, -.022), (.064, -.019)):
            places = [y0 + (y1 - y0) * i / n for i in range(n + 1)]
            rows.append([((car.w(y) - out + .014) * side, y, car.zt(y) + up + .008) for y in places][::side])
        m.loft(rows, CHROME, (False, False), closed=False)


def rubbers(car, m):
    """Along the doors and on both bumpers, against what other people open."""
    between = [axle + car.wheel * 1.3 * way for axle, way in zip((car.axles[0], car.axles[-1]), (1, -1))]
    z = car.sill + .46 * (car.belt - car.sill)
    chrome = car.bumper == CHROME or not car.bumper
    car.strip(m, *between, [(z - .024, 0), (z - .020, .013), (z + .016, .013), (z + .020, 0)], SEAL, 3)
    if chrome:
        car.strip(m, *between, [(z + .008, .014), (z + .018, .014)], CHROME, 3)
    for end, low in ((-1, car.sill + .13), (1, car.sill + .13 + car.kick - .15)):
        car.patch(m, end, [(low + .055, .030), (low + .060, .044), (low + .090, .044), (low + .095, .030)], 0, .42,
                  SEAL)


def lips(car, m):
    """A bright edge round each wheel arch."""
    r, n = car.wheel * 1.16, 12
    for y in car.axles:
        for side in (1, -1):
            rows = []
            for radius in (r - .004, r + .020):
                turns = [pi * i / n for i in range(n + 1)]
                row = []
                for t in turns:
                    u, z = y - cos(t) * radius, max(car.wheel + sin(t) * radius, car.low(y) + .01)
                    row.append(((car.side(u, min(z, car.zt(u) - .06)) + .010) * side, u, z))
                rows.append(row[::side])
            m.loft(rows, shade(car.paint, 1.5) if car.bumper else CHROME, (False, False), closed=False)
