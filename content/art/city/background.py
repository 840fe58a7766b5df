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
    m.is_flat = False

def far_grid(m, x, y, w, d, h, col, rnd, eye=(0, 0)):
    """A house just outside the district: rows of single windows on the walls that face the middle."""
    fh, col = rnd.uniform(3.3, 3.9), made(col, PLASTER)
    n = max(2, int(h/fh))
    f = h/n
    g = rnd.choice(GLASSES)
    tr = shade(col, 1.12)
    style = rnd.random()
    for a, u, L, seen in (((x-w/2, y-d/2, 0), (1, 0, 0), w, y > 0), ((x+w/2, y-d/2, 0), (0, 1, 0), d, x < 0),
        ((x+w/2, y+d/2, 0), (-1, 0, 0), w, y < 0), ((x-w/2, y+d/2, 0), (0, -1, 0), d, x > 0)):
        if not seen:
            continue
        W = Wall(m, a, u)
        W.quad(0, 0, L, h, 0, col)
        k = max(3, round(L/(3.9 if style < .6 else 5.0)))
        c = L/k
        e = .24 if style < .6 else .08
        for j in range(n):
            for i in range(k):
                W.quad(c*(i+e), f*(j+.28), c*(i+1-e), f*(j+.8), .07, shade(rnd.choice(LIT), rnd.uniform(.6, 1)) if rnd.random() < .32 else shade(g,
                    rnd.uniform(.85, 1.15)))
            if style > .4 and j:
                W.quad(0, f*j-.12, L, f*j+.16, .1, tr)
        W.bar(-.3, h-.5, L+.3, h+.5, 0, .4, tr, True)
    m.flatz(x-w/2, y-d/2, x+w/2, y+d/2, h, shade(rnd.choice(('#a8a49c', '#b5aea2', '#9fa1a1', '#b4957f')), rnd.uniform(.92, 1.06)))
    m.box((x+w*.15, y+d*.1, h), (4, 4, 2.8), shade(col, .94))
    if rnd.random() < .4:
        m.lathe((x-w*.2, y-d*.1, h), [(.9, 0), (.9, 1.8), (1.3, 1.9), (1.25, 4), (.1, 5)], '#8a6048', 7)
    for q in range(3):
        m.box((x-w*.2+q*2.4, y+d*.25, h), (1.6, 1.3, 1.1), '#c3c8c8')

def far_gables(m, x, y, w, d, h, cols, rnd):
    """A row of narrow gabled houses whose fronts look to the middle."""
    s = -1 if y > 0 else 1
    n = max(2, round(w/rnd.uniform(8, 11)))
    c = w/n
    cols, tiles_ = made(cols, PLASTER), made(('#a9503a', '#8f4a3a', '#6b7478', '#b5603f', '#9c5540'), PANTILES)
    with m.at(x, y, 0, 0 if s < 0 else 180):
        for i in range(n):
            a, b = -w/2+c*i, -w/2+c*(i+1)
            e = h*rnd.uniform(.8, 1.12)
            g = c*rnd.uniform(.4, .55)
            k = shade(rnd.choice(cols), rnd.uniform(.92, 1.06))
            t = shade(rnd.choice(tiles_), rnd.uniform(.92, 1.08))
            W = Wall(m, (a, -d/2, 0), (1, 0, 0))
            W.quad(0, 0, c, e, 0, k)
            q = W.p
            m.poly([q(0, e), q(c, e), q(c/2, e+g)], k)
            r = (a+b)/2
            o = .25
            m.quad((b+o, -d/2-o, e-o), (b+o, d/2, e-o), (r, d/2, e+g), (r, -d/2-o, e+g), t)
            m.quad((a-o, d/2, e-o), (a-o, -d/2-o, e-o), (r, -d/2-o, e+g), (r, d/2, e+g), shade(t, .93))
            m.quad((b, -d/2, 0), (b, d/2, 0), (b, d/2, e), (b, -d/2, e), shade(k, .95))
            m.quad((a, d/2, 0), (a, -d/2, 0), (a, -d/2, e), (a, d/2, e), shade(k, .95))
            f = max(2, int(e/3.1))
            nx = max(2, int(c/2.6))
            if i in (0, n-1):  # the free side of the row's last house
                side = Wall(m, (a, d/2, 0), (0, -1, 0)) if i == 0 else Wall(m, (b, -d/2, 0), (0, 1, 0))
                own = random.Random(round(x*7+y*13+i))  # the houses stay as they are
                for j in range(f):
                    for p in range(3):
                        side.quad(d*(p+.32)/3, e*(j+.26)/f, d*(p+.68)/3, e*(j+.78)/f, .08,
                            shade(own.choice(LIT), .8) if own.random() < .3 else shade(own.choice(GLASSES), own.uniform(.9, 1.15)))
            for j in range(f):
                for p in range(nx):
                    W.quad(c*(p+.28)/nx, e*(j+.26)/f, c*(p+.72)/nx, e*(j+.78)/f, .08,
                        shade(rnd.choice(LIT), .8) if rnd.random() < .35 else shade(rnd.choice(GLASSES), rnd.uniform(.9, 1.15)))
            if rnd.random() < .6:
                m.box((r+c*.22, rnd.uniform(-.2, .3)*d, e+g*.3), (.9, .8, g*.5+1.3), '#a5654c')
