"""What lies beyond the streets: hills and far houses."""
from walls import *

def hills(m, r0, r1, h, cols, seed=1, n=40, base=0, a0=0, a1=360, floor=0.35):
    """A ring of low-poly hills between two radii."""
    rnd = random.Random(seed)
    m.is_flat = True
    rows = []
    N = n if a1-a0 < 360 else n
    for k in range(4):
        r = r0+(r1-r0)*k/3
        row = []
        for i in range(N+1):
            a = radians(a0+(a1-a0)*(i % n if a1-a0 >= 360 else i)/n)
            rnd2 = random.Random(seed*1000+k*100+(i % n if a1-a0 >= 360 else i))
            e = (0, .45, 1, .5)[k]*(floor+(1-floor)*(.5+.5*sin(a*3+seed)*cos(a*5+seed*2)))*h*rnd2.uniform(.75,
                1.2)*(1 if a1-a0 >= 360 else min(1, 5*min(i, N-i)/N)) if k else 0
            row.append((sin(a)*r*rnd2.uniform(.96, 1.04), cos(a)*r*rnd2.uniform(.96, 1.04), base+e))
        rows.append(row)
    for k in range(3):
        for i in range(N):
            c = shade(cols[min(k, len(cols)-1)], rnd.uniform(.96, 1.04)*.8)
            A, B, C, D = rows[k][i], rows[k][i+1], rows[k+1][i+1], rows[k+1][i]
            m.poly([A, C, D], c)
            m.poly([A, B, C], shade(c, rnd.uniform(.98, 1.02)))
            if k < 2 and r0 < 1200:
                woods(m, (A, B, C, D), shade(cols[0], .62), random.Random(seed*7919+k*97+i))
    m.is_flat = False

def woods(m, corners, col, rnd):
    """Clumps of trees on a slope."""
    A, B, C, D = (V(p) for p in corners)
    for _ in range(rnd.choice((0, 1, 1, 2))):
        u, v = rnd.uniform(.1, .9), rnd.uniform(.1, .9)
        for k in range(rnd.choice((4, 6, 9))):
            s, t = min(1, max(0, u+rnd.gauss(0, .09))), min(1, max(0, v+rnd.gauss(0, .07)))
            p = A+(B-A)*s+(C-B)*t if s > t else A+(D-A)*t+(C-D)*s  # on one of its two triangles
            far_tree(m, *p, rnd.uniform(6, 11), shade(col, rnd.uniform(.85, 1.15)), rnd)

def far_tree(m, x, y, z, r, col, rnd, tall=1.0):
    """A crown of few faces, for woods that only a scope tells from a hill's colour."""
    place = m.xf @ V((x, y, z))
    if 2 < r < 5 and tall < 1.2 and max(abs(place.x), abs(place.y)) < NEAR_SLOPES:
        return near_tree(m, x, y, z-1.4, r, col, rnd)
    was, m.is_flat = m.is_flat, True
    a, lean = rnd.uniform(0, 1.2), rnd.uniform(-.15, .15)*r
    low, middle = ([m.vert((x+cos(a+(k+e)*2*pi/5)*r*w*q, y+sin(a+(k+e)*2*pi/5)*r*w*q, z+r*h*tall)) for k in range(5) for q in (rnd.uniform(.88,
        1.1),)] for w, h, e in ((.82, -.35, 0), (1, .45, .5)))
    top = m.vert((x+lean, y-lean, z+r*1.25*tall))
    for k in range(5):
        j = (k+1) % 5
        m.face((middle[k], middle[j], top), shade(col, rnd.uniform(1, 1.14)))
        m.face((low[k], low[j], middle[k]), shade(col, rnd.uniform(.78, .9)))
        m.face((low[j], middle[j], middle[k]), shade(col, rnd.uniform(.84, .98)))
    m.is_flat = was

NEAR_SLOPES = 290
def near_tree(m, x, y, z, r, col, rnd):
    """For the first slopes outside a district, where a scope shows each branch."""
    lean = rnd.uniform(-.3, .3)*r
    m.tube([((x, y, z-1), r*.16), ((x+lean*.5, y, z+r*1.3), r*.1)], '#7a5a40', 5, cap=(False, False))
    for k in range(3):
        a = 2.1*k+rnd.uniform(0, 1)
        q = r*(.78, .6, .5)[k]
        m.blob((x+lean+cos(a)*r*.42*(k > 0), y+sin(a)*r*.42*(k > 0), z+r*(1.75, 1.45, 1.35)[k]), q, shade(col, rnd.uniform(.92, 1.08)),
            rnd.randrange(9999), .78, 1)

def far_car(m, x, y, z, rot, rnd):
    with m.at(x, y, z, rot):
        paint = rnd.choice(('#c9ccd0', '#3a4a5c', '#8f2f2a', '#e2ddd0', '#2f5f6f', '#d9a032', '#4a4d50'))
        m.box((0, 0, .25), (1.75, 4.2, .65), paint)
        m.box((0, .2, .9), (1.6, 2.2, .55), '#27343f', taper=.8, top=paint)

WALL_KINDS = (TOWN, FLATS, FLATS, OFFICES)
def far_house(m, x, y, w, d, h, col, kind, bay=3.2, floor=3.4, base=0):
    """The walls that look to the middle."""
    n, amid = max(1, round(h/floor)), max(abs(x), abs(y)) < 60
    for a, u, L, seen in (((x-w/2, y-d/2, base), (1, 0, 0), w, y > 0), ((x+w/2, y-d/2, base), (0, 1, 0), d, x < 0),
        ((x+w/2, y+d/2, base), (-1, 0, 0), w, y < 0), ((x-w/2, y+d/2, base), (0, -1, 0), d, x > 0)):
        if seen or amid:
            Wall(m, a, u).facade(0, 0, L, h, col, max(1, round(L/bay)), n, kind)

def far_roof(m, x, y, w, d, h, col, rnd):
    """A flat roof behind its parapet, with what stands on it."""
    felt = made(rnd.choice(('#a8a49c', '#b5aea2', '#9fa1a1', '#b4957f')), FELT)
    edge, inner = shade(col, 1.12), h-.7
    for a, u, L in (((x-w/2, y-d/2, 0), (1, 0, 0), w), ((x+w/2, y-d/2, 0), (0, 1, 0), d), ((x+w/2, y+d/2, 0), (-1, 0, 0), w),
        ((x-w/2, y+d/2, 0), (0, -1, 0), d)):
        Wall(m, a, u).bar(-.3, h-.6, L+.3, h+.35, -.45, .35, edge, False)
    m.flatz(x-w/2, y-d/2, x+w/2, y+d/2, inner+.72, shade(felt, rnd.uniform(.92, 1.06)))
    m.box((x+w*.15, y+d*.1, h), (4, 4, 2.8), shade(col, .94))
    m.box((x+w*.15, y+d*.1, h+2.8), (4.4, 4.4, .25), edge)
    if rnd.random() < .4:
        m.lathe((x-w*.2, y-d*.1, h), [(.9, 0), (.9, 1.8), (1.3, 1.9), (1.25, 4), (.1, 5)], '#8a6048', 7)
    for q in range(3):
        m.box((x-w*.2+q*2.4, y+d*.25, h), (1.6, 1.3, 1.1), '#c3c8c8')
    if rnd.random() < .3:  # a roof garden
        m.box((x+w*.2, y-d*.28, h), (w*.34, d*.2, .5), made('#5f873a', GRASS))
        for k in range(3):
            far_tree(m, x+w*(.08+.12*k), y-d*.28, h+.8, 1.3, '#5d8a3a', rnd)

def far_grid(m, x, y, w, d, h, col, rnd):
    """A house just outside the district."""
    kind = rnd.choice(WALL_KINDS)
    ground = rnd.uniform(3.8, 4.6)
    far_house(m, x, y, w, d, ground, shade(col, .82), OFFICES, 4.4, ground)
    far_house(m, x, y, w, d, h-ground, col, kind, rnd.uniform(2.8, 3.6), rnd.uniform(3.2, 3.7), ground)
    far_roof(m, x, y, w, d, h, col, rnd)

def far_gables(m, x, y, w, d, h, cols, rnd):
    """A row of narrow gabled houses whose fronts look to the middle."""
    s = -1 if y > 0 else 1
    n = max(2, round(w/rnd.uniform(8, 11)))
    c = w/n
    tiles_ = made(('#a9503a', '#8f4a3a', '#6b7478', '#b5603f', '#9c5540'), PANTILES)
    with m.at(x, y, 0, 0 if s < 0 else 180):
        for i in range(n):
            a, b = -w/2+c*i, -w/2+c*(i+1)
            e = h*rnd.uniform(.8, 1.12)
            g = c*rnd.uniform(.4, .55)
            k = shade(rnd.choice(cols), rnd.uniform(.92, 1.06))
            t = shade(rnd.choice(tiles_), rnd.uniform(.92, 1.08))
            f, across = max(2, round(e/3.1)), max(2, round(c/2.5))
            W = Wall(m, (a, -d/2, 0), (1, 0, 0))
            W.facade(0, 0, c, e, k, across, f)
            q = W.p
            m.poly([q(0, e), q(c, e), q(c/2, e+g)], made(k, PLASTER))
            W.bar(0, e-.12, c, e+.1, 0, .18, '#e6dfce', False)
            m.facade(q(c/2-1, e+.15, .04), q(c/2+1, e+.15, .04), q(c/2+1, e+2.1, .04), q(c/2-1, e+2.1, .04), k, 1, 1, FLATS)
            r = (a+b)/2
            o = .25
            m.quad((b+o, -d/2-o, e-o), (b+o, d/2, e-o), (r, d/2, e+g), (r, -d/2-o, e+g), t)
            m.quad((a-o, d/2, e-o), (a-o, -d/2-o, e-o), (r, -d/2-o, e+g), (r, d/2, e+g), shade(t, .93))
            for out, at, u in ((i == n-1, b, 1), (i == 0, a, -1)):  # higher than their neighbour, or the row's free end
                side = Wall(m, (at, -d/2*u, 0), (0, u, 0))
                if out:
                    side.facade(0, 0, d, e, shade(k, .95), 3, f)
                else:
                    side.quad(0, h*.75, d, e, 0, made(shade(k, .95), PLASTER))
            if rnd.random() < .6:
                m.box((r+c*.22, rnd.uniform(-.2, .3)*d, e+g*.3), (.9, .8, g*.5+1.3), '#a5654c')
