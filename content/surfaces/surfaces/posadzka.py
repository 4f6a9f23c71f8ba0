"""Worn resin floor of a workshop. x runs along the joints."""

import numpy as np

from tile import lighten, mix, rgb, smoothstep

SIZE = 2, 2  # a lane of concrete between two joints
SEED = 83


def drag(rng, start, length, angle, bend, steps=16):
    """The path of something pushed over the floor: nearly straight, never quite."""
    along = np.linspace(0, length, steps)
    angles = angle + rng.normal(0, bend) * along + np.cumsum(rng.normal(0, .012, steps))
    ahead = np.c_[np.cos(angles), np.sin(angles)]
    return start + np.cumsum(ahead, 0) * length / steps


def scratches(tile, trodden):
    """Families of them where something was dragged, short ones from gritty soles."""
    rng, paths = tile.rng, []
    for _ in range(150):
        start, angle = rng.random(2) * tile.size, rng.uniform(0, 2 * np.pi)
        length = rng.exponential(.09) + .02
        for _ in range(rng.integers(2, 12)):
            beside = start + rng.normal(0, .016, 2)
            path = drag(rng, beside, length * rng.uniform(.3, 1.2),
                        angle + rng.normal(0, .1), bend=1.2)
            paths.append((path, .001, rng.uniform(.1, .75)))
    for _ in range(6000):
        start = rng.random(2) * tile.size
        column, row = (start / tile.pixel).astype(int)
        path = drag(rng, start, rng.exponential(.025) + .006, rng.uniform(0, 2 * np.pi),
                    bend=3, steps=6)
        strength = rng.uniform(.1, .6) * (.2 + .8 * trodden[row, column])
        paths.append((path, .001, strength))
    return tile.lines(paths) * smoothstep(-1.6, .8, tile.noise(.0025, .025, .5))


def rubber(tile):
    """Trolleys leave rubber where they turn, often from two wheels at once."""
    rng, paths = tile.rng, []
    for _ in range(70):
        angle = rng.uniform(0, 2 * np.pi)
        path = drag(rng, rng.random(2) * tile.size, rng.uniform(.04, .42), angle,
                    bend=rng.choice([.25, .25, 1.6]), steps=22)
        pressure = np.sin(np.linspace(0, np.pi, 21)) ** .8 * rng.uniform(.15, .7)
        width = rng.uniform(.003, .017) * (.5 + .5 * pressure)
        paths.append((path, width, pressure))
        if rng.random() < .35:
            beside = rng.uniform(.03, .09) * np.array([-np.sin(angle), np.cos(angle)])
            paths.append((path + beside, width, .8 * pressure))
    patchy = tile.noise(.0022, .017, .5) + .6 * tile.noise(.025, .125)
    return tile.blur(tile.lines(paths), .0012) * smoothstep(-1.8, .6, patchy)


def make(tile):
    rng = tile.rng

    # concrete, cast in lanes; the joint between two was filled, its edges have crumbled
    from_joint = np.abs(tile.y - 1 + .0003 * tile.noise(.01, .2))
    half_width = .005 + .007 * smoothstep(1.5, 3, tile.noise(.007, .1, .8))
    joint = smoothstep(half_width + .0008, half_width - .0008, from_joint)
    cracks = tile.cracks(4, length=.45, width=.0008)

    # resin, rolled on: a skin like an orange's
    peel = tile.noise(.0091, .04, .7)
    dust = tile.noise(.002, .0067, .1)
    height = (.00009 * peel + .0005 * tile.noise(.2, 1.25, 1.5)
              - .0005 * cracks - .0015 * joint)

    # a second coat ends in a wavy edge, cut by eye with a brush; dirt gathers there
    from_coat = 1.3 - tile.y + .007 * tile.noise(.02, .33, 1.5)
    height += .0004 * smoothstep(.001, -.001, from_coat)
    coat_edge = smoothstep(-.001, .001, from_coat) * smoothstep(.14, 0, from_coat)

    # people walk where they always walk
    meander = .05 * tile.noise(.33, 2, 1.5)
    trodden = smoothstep(.3, .05, np.abs(tile.y - .4 + meander))

    # the resin has broken off in shards, large and small
    uneven = tile.noise(.071, .5)
    large = tile.noise(.017, .25, .8) + .25 * uneven - 2.55
    small = tile.noise(.005, .05, .4) + .3 * uneven - 2.9
    gone, rim = np.maximum(tile.flakes(large, size=.0075),
                           tile.flakes(small, size=.0035))
    concrete = tile.noise(.0022, .017, .5)
    scratched = scratches(tile, trodden)
    height -= gone * (.001 - .00014 * concrete) + .0001 * scratched

    # grey, dulled by feet, with dirt where they seldom step
    uneven_grey = .035 * tile.noise(.025, .4)
    colour = lighten(rgb('#84867f'), uneven_grey + .007 * peel + .016 * dust)
    dull = .6 * uneven + .8 * tile.noise(.0025, .05, .7) + trodden
    colour = mix(colour, rgb('#9a9d98'), .4 * smoothstep(-1.4, 2.2, dull))
    dirt = tile.noise(.004, .11, .8) - 1.2 * trodden
    colour = mix(colour, rgb('#55534c'), .28 * smoothstep(.1, 2.6, dirt))
    specks = tile.noise(.0033, .083, .8) - trodden
    colour = mix(colour, rgb('#4a473f'), .26 * smoothstep(.9, 2.6, specks))
    colour = mix(colour, rgb('#b9bcb7'), .6 * scratched)
    colour = mix(colour, rgb('#262729'), .55 * rubber(tile))

    # puddles dried and left their rims; paint dripped
    count = 15
    distance, puddle = tile.nearest(tile.spread_points(count), ragged=.01,
                                    sizes=(.05, .33, 1.2))
    radius = rng.uniform(.02, .075, count).astype(np.float32)[puddle]
    strength = rng.uniform(.07, .3, count).astype(np.float32)[puddle]
    puddle_rim = smoothstep(.0035, 0, np.abs(distance - radius))
    puddle_rim *= smoothstep(-1, 1.2, tile.noise(.0125, .17))
    stain = puddle_rim + .25 * smoothstep(radius, .7 * radius, distance)
    colour = mix(colour, rgb('#4d4a41'), strength * stain)
    drips = smoothstep(2.6, 3.1, tile.noise(.0033, .017, .5) + .3 * tile.noise(.1, .33))
    colour = mix(colour, rgb('#d2d1c8'), .4 * drips)

    colour = mix(colour, rgb('#a5a8a3'), .35 * rim)
    colour = mix(colour, lighten(rgb('#8b877f'), .17 * concrete + .1 * dust), gone)
    colour = mix(colour, rgb('#46443f'), .7 * cracks)

    colour = tile.shade(colour, height, reach=.012, one_sided=.5)
    colour = tile.even_out(colour, width=.35, strength=.95)
    colour = tile.even_out(colour, width=.0875, strength=.5)

    # what runs on through the room comes last, since evening out would take it away
    colour = lighten(colour, -.09 * coat_edge, tint=(.8, .9, 1.4))
    colour = mix(colour, lighten(rgb('#62615b'), .1 * dust), .9 * joint)
    # the room tints it darker and warmer: bring back the grey of worn resin
    colour = colour * np.array([1.3, 1.32, 1.5], np.float32)
    return colour, 1.2 * height  # deeper than true, or a lamp shows no wear
