"""All icons of the game from one list: 64 x 64 grid, lines of 4 units with round ends, soft fill inside.
python3 icons.py     writes icons/png (white, 256 px)"""
import math
import os
import subprocess


def o(x, y, r, q=None):  # circle or ellipse
    q = q or r
    return f"M{x-r} {y}a{r} {q} 0 1 0 {2*r} 0a{r} {q} 0 1 0 {-2*r} 0Z"


def r(x, y, w, h, c=3):  # rectangle with round corners
    return f"M{x+c} {y}h{w-2*c}a{c} {c} 0 0 1 {c} {c}v{h-2*c}a{c} {c} 0 0 1 {-c} {c}h{2*c-w}a{c} {c} 0 0 1 {-c} {-c}v{2*c-h}a{c} {c} 0 0 1 {c} {-c}Z"


def star(x, y, R, k=.44, n=5):
    p = [(x + (R if i % 2 == 0 else R * k) * math.sin(math.pi * i / n),
          y - (R if i % 2 == 0 else R * k) * math.cos(math.pi * i / n)) for i in range(2 * n)]
    return "M" + "L".join(f"{a:.1f} {b:.1f}" for a, b in p) + "Z"


def gear(x, y, R, q, n=8):
    p = []
    for i in range(n):
        for a, s in ((-.30, q), (-.20, R), (.20, R), (.30, q)):
            t = 2 * math.pi * (i + a * .95) / n
            p.append((x + s * math.sin(t), y - s * math.cos(t)))
    return "M" + "L".join(f"{a:.1f} {b:.1f}" for a, b in p) + "Z"


# d: line with soft fill   s: line   f: solid   k: solid with holes   t: thin line   m: soft fill alone
I = {}
# currencies and goods
I["diamond"] = dict(d="M20 11H44L57 26L32 56L7 26Z", t="M7 26H57M22 26L32 55L42 26L32 12Z")
I["coin"] = dict(d=o(32, 32, 25), t=o(32, 32, 18), f="M25 21h14v5h-4v12h4v5H25v-5h4V26h-4Z")
I["stamina"] = dict(d="M37 5L13 36H29L26 59L51 26H35Z")
I["ticket"] = dict(d="M7 17H57V26a6 6 0 0 0 0 12V47H7V38a6 6 0 0 0 0-12Z", t="M41 22v4M41 30v4M41 38v4",
                   f=star(24, 32.5, 8))
I["token"] = dict(s="M17 6L27 24M47 6L37 24M28 6h8", d=o(32, 40, 17), f=star(32, 40.5, 9.5))
I["black_coin"] = dict(k=o(32, 32, 27) +
                       "M32 15C27 24 19 28 19 35c0 5 6 7 10 4l-3 8h12l-3-8c4 3 10 1 10-4 0-7-8-11-13-20Z")
I["supply_box"] = dict(d="M8 26a24 20 0 0 1 48 0Z", s="M8 26L25 42M56 26L39 42M32 26V42", f=r(21, 42, 22, 17, 2))
I["luxury_box"] = dict(d="M8 28c0-10 5-16 12-16h24c7 0 12 6 12 16v26H8Z", s="M8 32H56", f=r(26, 26, 12, 15, 2))
I["candy"] = dict(d=o(32, 32, 14), s="M22 22L10 14v14l8 4-8 4v14l12-8M42 42l12 8V36l-8-4 8-4V14L42 22",
                  t="M26 38c2-8 6-10 12-12")
I["chip"] = dict(d=r(16, 16, 32, 32, 3), f=r(25, 25, 14, 14, 2),
                 s="M24 8v8M32 8v8M40 8v8M24 48v8M32 48v8M40 48v8M8 24h8M8 32h8M8 40h8M48 24h8M48 32h8M48 40h8")
I["net_card"] = dict(d="M12 8H40L52 20V56H12Z", f=r(22, 30, 20, 16, 2), t="M22 16v6M29 16v6M36 16v6")
I["friend"] = dict(d=o(24, 21, 10) + "M6 54c0-12 7-18 18-18s18 6 18 18Z",
                   s="M40 12a10 10 0 0 1 2 19M46 38c8 2 12 7 12 16")
I["gift"] = dict(d="M10 28H54V56H10Z", s="M6 18H58V28H6ZM32 18V56",
                 t="M32 18C22 18 17 14 19 9s11-3 13 9c2-12 11-14 13-9s-3 9-13 9")
I["bag"] = dict(d="M12 26c0-7 6-11 20-11s20 4 20 11v30H12Z", s="M23 15V10c0-3 3-4 9-4s9 1 9 4v5M12 36H52",
                f=r(26, 31, 12, 11, 2))
I["money"] = dict(d=r(6, 16, 52, 32, 3), f=o(32, 32, 8), t="M14 24v0M50 40v0")
# parts of a weapon
I["muffler"] = dict(d=r(5, 22, 40, 20, 4), f=r(47, 27, 12, 10, 1), t="M15 22V42M25 22V42M35 22V42")
I["muzzle"] = dict(d="M8 20H36L42 25V39L36 44H8Z", f=r(44, 27, 15, 10, 1), s="M16 28v8M25 28v8M34 29v6")
I["ammo"] = dict(f="M22 26c0-10 5-17 10-21 5 4 10 11 10 21Z", d="M22 30H42V54H22Z", s="M19 58H45")
I["body"] = dict(d="M5 22H59V34H43V40H31L27 55H15L19 40V34H5Z", t="M31 40v6h10v-6", f="M26 15h18v4H26Z")
I["grip"] = dict(d="M58 14V42L44 33H33L26 56H12L20 28L5 26V16Z", t="M19 46l10 2M21 39l9 2")
I["scope"] = dict(d="M5 17H17L24 23H42L47 20H59V42H47L42 39H24L17 45H5Z", f=r(28, 11, 10, 10, 1),
                  s="M29 40v11M39 40v11M23 53H46")
I["clip"] = dict(d="M18 7H42L48 50L24 57Z", s="M15 7H46", t="M22 20l20-2M23.5 31l20-3M25 42l20-4")
# classes of weapons
I["class_sniper"] = dict(
    f="M2 32H27V29H42V32L60 29V43L49 44L43 39H38L35 48H28L30 39H18V36H2ZM24 19H46V25H24ZM28 25h3v4h-3ZM39 25h3v4h-3Z")
I["class_rifle"] = dict(
    f="M2 29H16V25H44V29L61 27V41L47 38H42L39 49H32L34 38H30L26 51L18 49L21 38H12V33H2ZM30 18H40V22H30Z")
I["class_shotgun"] = dict(f="M2 25H40V30L61 31V44L44 38H37L34 44H28L29 38H25V34H2ZM8 36H23V41H8Z")
I["class_pistol"] = dict(f="M7 17H55V30H49L54 52H40L36 38H26V31H7Z", s="M27 36c0 6 4 8 8 6")
I["class_rocket"] = dict(f="M3 29L14 21V37ZM16 24H52L60 19V41L52 36H16ZM26 38h6v12h-6ZM38 38h5v8h-5ZM28 15h8v6h-8Z")
I["class_camera"] = dict(d="M6 18H19L24 10H40L45 18H58V52H6Z", s=o(32, 34, 10), f=o(32, 34, 4))
# props and the HUD
I["gps"] = dict(d="M32 59C20 44 13 35 13 25a19 19 0 0 1 38 0c0 10-7 19-19 34Z", f=o(32, 25, 7))
I["shield"] = dict(d="M32 5L55 13V30C55 44 45 54 32 59C19 54 9 44 9 30V13Z",
                   f="M32 13L48 18.500V30C48 40 41 47.500 32 51.500Z")
I["bullet"] = dict(f="M59 5C49 4 41 7 34 14L50 30C57 23 60 15 59 5Z", d="M31 17L47 33L33 47L17 31Z",
                   s="M13 35L29 51M6 44l6 6M14 52l5 5")
I["bullets"] = dict(
    f="M8 26c0-8 3-13 7-17 4 4 7 9 7 17ZM25 26c0-8 3-13 7-17 4 4 7 9 7 17ZM42 26c0-8 3-13 7-17 4 4 7 9 7 17Z",
    d="M8 31H22V54H8ZM25 31H39V54H25ZM42 31H56V54H42Z")
I["fire"] = dict(
    s=
    "M32 5V20M32 44V59M5 32H20M44 32H59M20 11.200A24 24 0 0 0 11.200 20M44 11.200A24 24 0 0 1 52.800 20M11.200 44A24 24 0 0 0 20 52.800M52.800 44A24 24 0 0 1 44 52.800",
    f=o(32, 32, 5))
I["reload"] = dict(s="M53 24A23 23 0 1 0 55 34M54 9V24H39", f="M26 31c0-6 3-10 6-13 3 3 6 7 6 13ZM26 34h12v12H26Z")
I["pause"] = dict(f=r(15, 11, 12, 42, 2) + r(37, 11, 12, 42, 2))
I["play"] = dict(d="M17 9L53 32L17 55Z")
I["pointer"] = dict(f="M32 58L9 8L32 20L55 8Z", t="M32 58L9 8L32 20L55 8Z")
I["zoom"] = dict(d=o(27, 27, 19), s="M41 41L57 57", t="M17 26a10 10 0 0 1 9-9")
I["zoom_in"] = dict(d=o(27, 27, 19), s="M41 41L57 57M27 18V36M18 27H36")
I["zoom_out"] = dict(d=o(27, 27, 19), s="M41 41L57 57M18 27H36")
I["steady"] = dict(d=o(32, 32, 25), s="M14 32H22L27 22L35 42L40 32H50")
I["target"] = dict(d=o(32, 32, 26), s=o(32, 32, 15), f=o(32, 32, 5))
I["headshot"] = dict(
    s="M6 18V6H18M46 6H58V18M6 46V58H18M58 46V58H46",
    k="M32 14C22 14 16 20 16 29c0 5 2 8 6 10v6c0 2 1 3 3 3h14c2 0 3-1 3-3v-6c4-2 6-5 6-10 0-9-6-15-16-15Z" +
    o(25.500, 30, 4) + o(38.500, 30, 4))
I["protect"] = dict(d=o(32, 20, 9) + "M16 52c0-12 6-18 16-18s16 6 16 18Z",
                    s="M6 18V6H18M46 6H58V18M6 46V58H18M58 46V58H46")
I["distance"] = dict(s="M7 14V50M57 14V50M15 32H49M23 24L15 32L23 40M41 24L49 32L41 40")
I["wind"] = dict(s="M5 24H38a8 8 0 1 0-8-8M5 34H49a8 8 0 1 1-8 8M5 44H26a7 7 0 1 1-7 7")
I["clock"] = dict(d=o(32, 32, 25), s="M32 17V32L42 39")
I["timer"] = dict(d=o(32, 36, 21), s="M32 24V36M25 6H39M32 6V15M49 17l4 4")
I["skull"] = dict(k="M32 5C17 5 8 14 8 28c0 8 3 12 8 15v9c0 2 2 4 4 4h24c2 0 4-2 4-4v-9c5-3 8-7 8-15C56 14 47 5 32 5Z" +
                  o(22, 29, 6) + o(42, 29, 6) + "M32 36l4 7h-8ZM26 50h3v6h-3ZM35 50h3v6h-3Z")
I["blast"] = dict(d="M32 4L38 19L52 10L47 25L61 30L47 37L54 52L38 45L32 60L26 45L10 52L17 37L3 30L17 25L12 10L26 19Z",
                  f=o(32, 32, 7))
I["electric"] = dict(d=o(32, 32, 26), f="M36 12L20 35H31L28 52L45 28H34Z")
I["fall"] = dict(s="M8 57H56M32 34V49M25 43L32 50L39 43",
                 f=o(32, 9, 5) + "M20 12L32 20L44 12L46 16L36 26L35 30H29L28 26L18 16Z")
I["gas"] = dict(d="M17 45a11 11 0 0 1 0-22a15 15 0 0 1 29-2a12 12 0 0 1 1 24Z", s="M14 54H38M46 54H52")
I["alert"] = dict(d="M32 7L59 54H5Z", s="M32 24V37", f=o(32, 45, 3))
I["eye"] = dict(d="M4 32C12 19 21 13 32 13s20 6 28 19C52 45 43 51 32 51S12 45 4 32Z", f=o(32, 32, 8))
I["heart"] = dict(d="M32 56C14 43 6 34 6 23a13 13 0 0 1 26-4a13 13 0 0 1 26 4c0 11-8 20-26 33Z")
I["blood"] = dict(d="M32 6C42 20 51 29 51 40a19 19 0 0 1-38 0C13 29 22 20 32 6Z", t="M23 41a9 9 0 0 0 8 9")
I["hurt"] = dict(f="M32 6L50 30L32 23L14 30Z", s="M18 42c8-5 20-5 28 0M24 53c5-3 11-3 16 0")
I["cart"] = dict(d="M14 18H58L52 40H20Z", s="M4 9h8l8 31-3 6h34", f=o(22, 54, 4) + o(46, 54, 4))
# figures of a weapon
I["damage"] = dict(d=o(36, 36, 20), s="M8 8L28 28M8 20V8H20", f=star(37, 37, 12, .45, 6))
I["range"] = dict(s="M6 52A38 38 0 0 1 58 52M16 54A24 24 0 0 1 48 54M32 42V8M22 17L32 7L42 17", f=o(32, 54, 4))
I["stability"] = dict(s="M5 32H20M44 32H59M32 5v7M32 52v7", d=o(32, 32, 12), f=o(32, 32, 4))
I["quality"] = dict(d="M32 5L56 19V45L32 59L8 45V19Z", f="M32 19L43 26V38L32 45L21 38V26Z")
I["power"] = dict(s="M12 50L32 34L52 50M12 36L32 20L52 36", f="M32 5L45 16H19Z")
# places and menus
I["back"] = dict(s="M28 11L8 32L28 53M9 32H57")
I["close"] = dict(s="M13 13L51 51M51 13L13 51")
I["home"] = dict(d="M11 28L32 10L53 28V56H11Z", s="M5 33L32 9L59 33", f=r(26, 38, 12, 18, 1))
I["map"] = dict(d="M6 14L23 8L41 15L58 9V50L41 56L23 49L6 55Z", t="M23 8V49M41 15V56")
I["arsenal"] = dict(f=I["class_sniper"]["f"], x="rotate(-38 32 34) translate(-4 -4) scale(1.14)")
I["shop"] = dict(d="M11 28V55H53V28",
                 s="M11 9H53L59 24H5ZM5 24a7 7 0 0 0 13.500 0a7 7 0 0 0 13.500 0a7 7 0 0 0 13.500 0a7 7 0 0 0 13.500 0",
                 f=r(26, 39, 12, 16, 1))
I["role"] = dict(d=o(32, 20, 12) + "M9 58c0-15 8-22 23-22s23 7 23 22Z")
I["roles"] = dict(d=o(32, 21, 10) + "M14 56c0-13 6-19 18-19s18 6 18 19Z",
                  s="M16 12a8 8 0 0 0-3 15M5 48c0-8 3-13 8-14M48 12a8 8 0 0 1 3 15M59 48c0-8-3-13-8-14")
I["settings"] = dict(d=gear(32, 32, 28, 21), s=o(32, 32, 8))
I["sound"] = dict(d="M6 23H18L33 10V54L18 41H6Z", s="M42 23a13 13 0 0 1 0 18M49 14a25 25 0 0 1 0 36")
I["sound_off"] = dict(d="M6 23H18L33 10V54L18 41H6Z", s="M42 24L58 40M58 24L42 40")
I["music"] = dict(s="M23 47V12L53 7V42M23 22L53 17", d=o(16, 48, 7.500) + o(46, 43, 7.500))
I["music_off"] = dict(s="M23 47V30M23 14V12L53 7V42M7 7L57 57", d=o(16, 48, 7.500))
I["mail"] = dict(d=r(6, 13, 52, 38, 3), s="M8 17L32 36L56 17")
I["tasks"] = dict(d=r(11, 9, 42, 49, 3), s="M20 28l4 4 7-8M37 29h8M20 43l4 4 7-8M37 44h8", f=r(23, 4, 18, 10, 2))
I["crown"] = dict(d="M9 46L5 17L20 29L32 10L44 29L59 17L55 46Z", s="M10 55H54")
I["flag"] = dict(s="M14 5V59", d="M14 9H54L45 22L54 35H14Z")
I["trophy"] = dict(d="M18 7H46V23c0 10-5 16-14 16S18 33 18 23Z",
                   s="M18 12H7c0 10 4 16 12 17M46 12H57c0 10-4 16-12 17M32 39V50M20 57H44", f=r(25, 48, 14, 9, 1))
I["calendar"] = dict(d=r(7, 12, 50, 45, 3), s="M7 25H57M20 6V16M44 6V16",
                     f=r(17, 33, 9, 8, 1) + r(31, 33, 9, 8, 1) + r(17, 45, 9, 6, 1))
I["pass"] = dict(d="M10 7H54V57L32 46L10 57Z", f=star(32, 26, 12))
I["base"] = dict(d="M6 56V26L32 9L58 26V56Z", s="M18 56V34H46V56M18 45H46")
I["workbench"] = dict(d="M4 30H60V39H4Z", s="M11 39V57M53 39V57M20 21H40", f="M17 8h14v13H17ZM34 14h12v7H34Z")
I["skill"] = dict(d="M32 5L57 18V42L32 59L7 42V18Z", f="M36 16L20 36H30L28 49L44 28H34Z")
I["market"] = dict(d="M13 22H51L55 57H9Z", s="M22 28V17a10 10 0 0 1 20 0V28", f=o(32, 42, 6))
I["contract"] = dict(d="M13 6H41L52 17V58H13Z", s="M22 24H42M22 34H42M22 44H31", f=o(41, 47, 5))
I["versus"] = dict(
    s="M10 10L46 46M10 10v9M10 10h9M54 10L18 46M54 10v9M54 10h-9M8 46L18 56M56 46L46 56M13 51L6 58M51 51l7 7")
I["agent"] = dict(d="M14 24L18 9H46L50 24", s="M4 26H60",
                  f="M12 34h17v7a8 8 0 0 1-17 0ZM35 34h17v7a8 8 0 0 1-17 0ZM27 34h10v4H27Z")
I["tower"] = dict(d="M18 28H46L50 58H14Z", s="M12 8V28H52V8M25 8v10M39 8v10", f=r(27, 42, 10, 16, 1))
I["racing"] = dict(d="M6 42V31L15 28L22 15H43L51 28L58 31V42Z", s="M15 28H51M33 15V28", f=o(18, 45, 7) + o(46, 45, 7))
I["photo"] = I["class_camera"]
I["drone"] = dict(s="M17 17L27 27M47 17L37 27M17 47L27 37M47 47L37 37", d=r(24, 24, 16, 16, 4),
                  t=o(13, 13, 8) + o(51, 13, 8) + o(13, 51, 8) + o(51, 51, 8))
I["monitor"] = dict(d="M6 15L46 25L42 42L3 32Z", s="M44 32L56 28V40ZM24 38L20 52H8", f=o(37, 33, 3))
I["practice"] = dict(d=o(32, 24, 19), s=o(32, 24, 9) + "M20 40L12 59M44 40L52 59", f=o(32, 24, 3))
I["board_square"] = dict(k="M7 7H57V57H7ZM16 16V48H48V16Z", f=r(24, 24, 16, 16, 0))
I["board_triangle"] = dict(k="M32 3L63 58H1ZM32 20L15.500 49.500H48.500Z", f="M32 32L38.500 43.500H25.500Z")
I["board_ring"] = dict(k=o(32, 32, 28) + o(32, 32, 19), f=o(32, 32, 9))
I["boss"] = dict(d="M20 22a12 12 0 0 1 24 0c0 7-5 14-12 14s-12-7-12-14ZM8 59c0-14 9-20 24-20s24 6 24 20Z",
                 f="M13 12L22 14L25 5L32 11L39 5L42 14L51 12L46 20H18Z")
I["world"] = dict(d=o(32, 32, 26), t="M6 32H58M32 6c-16 14-16 38 0 52c16-14 16-38 0-52")
# states and signs
I["lock"] = dict(d=r(11, 27, 42, 31, 3), s="M19 27V19a13 13 0 0 1 26 0V27", f=o(32, 40, 4) + "M30 41h4v8h-4Z")
I["unlock"] = dict(d=r(11, 27, 42, 31, 3), s="M19 27V17a13 13 0 0 1 25-4", f=o(32, 40, 4) + "M30 41h4v8h-4Z")
I["check"] = dict(s="M9 34L25 50L56 15")
I["done"] = dict(d=o(32, 32, 26), s="M19 33L28 42L46 23")
I["failed"] = dict(d=o(32, 32, 26), s="M22 22L42 42M42 22L22 42")
I["star"] = dict(f=star(32, 34, 29, .46))
I["star_empty"] = dict(s=star(32, 34, 27, .46))
I["plus"] = dict(s="M32 10V54M10 32H54")
I["minus"] = dict(s="M10 32H54")
I["up"] = dict(s="M12 42L32 20L52 42")
I["down"] = dict(s="M12 22L32 44L52 22")
I["up_down"] = dict(s="M18 10V56M6 22L18 10L30 22M46 8V54M34 42L46 54L58 42")
I["left"] = dict(s="M42 10L20 32L42 54")
I["right"] = dict(s="M22 10L44 32L22 54")
I["upgrade"] = dict(d="M32 6L55 31H42V57H22V31H9Z")
I["info"] = dict(d=o(32, 32, 26), s="M32 30V46", f=o(32, 20, 3.500))
I["help"] = dict(d=o(32, 32, 26), s="M24 25a8 8 0 1 1 11 7c-2 1-3 2-3 5", f=o(32, 46, 3.200))
I["refresh"] = dict(s="M54 26A23 23 0 0 0 12 22M10 38A23 23 0 0 0 52 42M12 8V22H26M52 56V42H38")
I["retry"] = dict(s="M13 22A23 23 0 1 1 9 34M12 7V23H28")
I["download"] = dict(s="M32 6V40M18 27L32 41L46 27M8 44V56H56V44")
I["video"] = dict(d=r(5, 12, 54, 40, 4), f="M26 22L43 32L26 42Z")
I["skip"] = dict(d="M9 11L33 32L9 53ZM33 11L55 32L33 53Z")
I["exit"] = dict(d="M8 7H38V57H8Z", s="M24 32H58M47 20L59 32L47 44")
I["edit"] = dict(d="M8 56L12 41L43 10L54 21L23 52Z", s="M36 17L47 28")
I["language"] = dict(d=o(32, 32, 26), s="M6 32H58", t="M32 6c-13 14-13 38 0 52c13-14 13-38 0-52")
I["touch"] = dict(d="M24 58L10 40c-3-5 3-9 7-5l7 7V14a5 5 0 0 1 10 0V32L50 36c4 1 6 4 5 8L52 58Z",
                  s="M14 14a15 15 0 0 1 30 0")
I["layout"] = dict(d=r(4, 14, 56, 36, 5), f=o(17, 37, 6) + o(46, 27, 7), t="M28 50")
I["vibrate"] = dict(d=r(20, 7, 24, 50, 3), s="M11 20V44M53 20V44M4 27V37M60 27V37")
I["share"] = dict(s="M22 28L43 17M22 36L43 47", d=o(15, 32, 8) + o(49, 14, 8) + o(49, 50, 8))
I["trash"] = dict(d="M13 19H51L48 58H16Z", s="M7 17H57M24 17V8H40V17M26 29V47M38 29V47")
I["cloud"] = dict(d="M17 51a12 12 0 0 1-1-24a17 17 0 0 1 33-1a13 13 0 0 1-2 25Z")
I["more"] = dict(f=o(12, 32, 6) + o(32, 32, 6) + o(52, 32, 6))
I["free"] = dict(d="M7 9H35L58 32L34 56L7 31Z", f=o(20, 22, 4.500))
I["offer"] = dict(d=star(32, 32, 28, .80, 10), s="M23 41L41 23", f=o(24, 25, 3.500) + o(40, 39, 3.500))
# what a person wears
I["helmet"] = dict(d="M7 38C7 20 17 9 32 9s25 11 25 29v6H43V34H7Z", s="M14 44v4c0 5 4 8 10 8")
I["vest"] = dict(d="M20 6c0 8 4 12 12 12s12-4 12-12l8 3c0 8 1 14 4 18V58H8V27c3-4 4-10 4-18Z",
                 s="M32 18V58M17 38h8M39 38h8")
I["gloves"] = dict(
    d="M18 56V38L9 27c-2-4 3-7 6-4l6 6V11a4 4 0 0 1 8 0V8a4 4 0 0 1 8 0v3a4 4 0 0 1 8 1v4a4 4 0 0 1 8 1V38L48 46V56Z",
    s="M18 48H48")
I["trousers"] = dict(d="M15 6H49L54 58H38L32 27L26 58H10Z", s="M14 16H50")
I["modifier"] = dict(d="M32 5L51 16V38L32 49L13 38V16Z", s="M32 49V59M32 17V37M22 27H42")


def body(ic):
    out = ""
    x = ic.get("x")  # x: transform of the whole
    for k, p in ic.items():
        if k == "d":
            out += f'<path d="{p}" fill="currentColor" fill-opacity=".28" stroke="currentColor" stroke-width="4"/>'
        if k == "s": out += f'<path d="{p}" stroke="currentColor" stroke-width="4.500"/>'
        if k == "t": out += f'<path d="{p}" stroke="currentColor" stroke-width="3"/>'
        if k == "f": out += f'<path d="{p}" fill="currentColor"/>'
        if k == "k": out += f'<path d="{p}" fill="currentColor" fill-rule="evenodd"/>'
    if x: out = f'<g transform="{x}">{out}</g>'
    return out.replace(".500", ".5").replace(".200", ".2").replace(".800", ".8")


HEAD = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64" fill="none" stroke-linecap="round" stroke-linejoin="round"'

if __name__ == "__main__":
    folder = os.path.join(os.path.dirname(os.path.abspath(__file__)), "icons/png")
    for name, icon in I.items():
        svg = HEAD + ' color="#fff">' + body(icon) + "</svg>"
        subprocess.run(["rsvg-convert", "-w", "256", "-h", "256", "-o", f"{folder}/{name}.png"], input=svg.encode(),
                       check=True)
