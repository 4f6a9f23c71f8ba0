"""Painted plaster of a grow room, floor to ceiling. Repeats sideways only."""

import numpy as np

from tile import lighten, mix, rgb, smoothstep

WIDTH, HEIGHT = 3.33, 2.7  # three to a wall of 10 m
SIZE = WIDTH, HEIGHT
SEED = 97


def at(tile, heights):
    """Places anywhere along the wall at these heights over the floor."""
    return np.c_[tile.rng.random(len(heights)) * WIDTH, HEIGHT - heights]


def flakes(tile, up):
    """Damp lifts the paint along the floor, and in a few places higher up."""
    skyline = tile.noise(.11, 1.7, .8)[0]
    along_floor = .9 * tile.noise(.025, .33, .9) + 20 * (.08 + .03 * skyline - up) - .9
    higher_up = tile.noise(.033, .25, .9) - 3.9 + 1.9 * np.exp(-up / .55)
    damp = np.where(up < .4, np.maximum(along_floor, higher_up), higher_up)
    gone, rim = tile.flakes(np.where(up < 1, damp, -9), size=.013)
    return gone * (up < 2), rim * (up < 2)  # the floor's would go on under the ceiling


def splashes(tile):
    """Soil and feed, most of it near the floor, in bursts where a can was spilled."""
    rng = tile.rng
    drops = [at(tile, np.minimum(rng.exponential(.17, 5000), 1.5))]
    for burst in at(tile, rng.uniform(.3, 2.1, 34)):
        reach = rng.uniform(.02, .12, 2)
        drops.append(burst + rng.normal(0, reach, (rng.integers(8, 50), 2)))
    drops = np.concatenate(drops)
    distance, drop = tile.nearest(drops, ragged=.0006, sizes=(.0033, .017))
    radius = (.0014 + .0045 * rng.random(len(drops)) ** 4).astype(np.float32)[drop]
    strength = rng.uniform(.15, .8, len(drops)).astype(np.float32)[drop]
    return strength * smoothstep(radius, .7 * radius, distance)


def runs(tile):
    """Water ran down here and there, and dried darkest at its rim and at its end."""
    rng, paths = tile.rng, []
    for start in at(tile, rng.uniform(.35, 2.2, 26)):
        along = np.linspace(0, 1, 40)
        aside = np.cumsum(rng.normal(0, .0005, 40))
        path = start + np.c_[aside, rng.uniform(.08, .55) * along]
        width = rng.uniform(.005, .011) * (1 - .4 * along[1:])
        paths.append((path, width, rng.uniform(.3, .9) * (.3 + .7 * along[1:])))
    water = tile.lines(paths)
    return water, np.clip(water - tile.blur(water, .003), 0, 1)


def scuffs(tile):
    """Trolleys, pots and elbows, hip-high and lower."""
    rng, paths = tile.rng, []
    for start in at(tile, np.clip(rng.gamma(3, .2, 260), .05, 1.8)):
        angle, length = rng.normal(0, .22), rng.exponential(.05) + .01
        along = np.linspace(0, 1, 8)
        path = start + length * np.outer(along, [np.cos(angle), np.sin(angle)])
        path[:, 1] += rng.normal(0, .006) * along ** 2
        paths.append((path, rng.uniform(.002, .008), rng.uniform(.15, .8)))
    return tile.lines(paths) * smoothstep(-1, .6, tile.noise(.0045, .02, .4))


def make(tile):
    rng = tile.rng
    up = HEIGHT - tile.y  # over the floor

    # plaster, smoothed with a float; paint, whose roller left a nap
    ridges = tile.float_marks(260, width=.0035)
    ridges *= smoothstep(-.5, 1.2, tile.noise(.02, .2))
    nap = tile.noise(.0055, .025, .3)
    lumps = tile.noise(.014, .125, 1.1)
    height = (.0002 * nap + .00012 * lumps + .0004 * ridges
              + .0016 * tile.noise(.2, 1.4, 1.4))

    # the plaster dries in hairline cracks; later damp throws the paint off
    cracks = tile.cracks(13, length=.7, width=.0024, jagged=.35, forks=.6)
    height -= .0008 * cracks

    gone, rim = flakes(tile, up)
    height += .0005 * rim - .0009 * gone

    # white once; patches rolled over later are never quite the same white
    uneven = .016 * tile.noise(.033, 1, 1.2)
    colour = lighten(rgb('#d3d3c9'), uneven + .03 * nap + .012 * lumps)
    _, patch = tile.nearest(tile.spread_points(9), ragged=.05, sizes=(.083, .5, 1.2))
    whites = np.array([0, .016, -.014, .01, -.018, .02, 0, -.01, .012], np.float32)
    colour = lighten(colour, tile.blur(whites[patch], .003))

    # dirt: in the hollows, up from the floor, and from warm breath under the ceiling
    hollows = smoothstep(.00005, .0005, tile.hollows(height, .008))
    hollows *= .14 + .16 * smoothstep(1.6, .1, up)
    colour = mix(colour, rgb('#8d897a'), hollows)
    grime = tile.noise(.0063, .5, .95)
    low = np.exp(-up / .3)
    colour = mix(colour, rgb('#8a816b'), np.clip(low * (.5 + .22 * grime), 0, .75))
    clouds = smoothstep(-.4, 2.4, grime + 1.4 * np.exp(-up / .8) - .8)
    colour = mix(colour, rgb('#a59d88'), clouds * (.13 + .2 * np.exp(-up / .7)))
    breath = smoothstep(2.1, 2.7, up)
    breath *= smoothstep(-1.4, 1.4, tile.noise(.025, .67, 1.1))
    colour = mix(colour, rgb('#b9b08f'), .2 * breath)

    # the canal came in once and left its line
    flood = .115 + .006 * tile.noise(.05, 1, 1.1)[0]
    line = smoothstep(.007, 0, np.abs(up - flood))
    line *= smoothstep(-.9, 1.2, tile.noise(.017, .33))
    colour = mix(colour, rgb('#6f6650'), .38 * line)
    colour = mix(colour, rgb('#7b735e'), .2 * smoothstep(flood, flood - .03, up))

    # mould: specks that crowd together in the damp
    specks = at(tile, rng.gamma(1.6, .16, 9000))
    distance, speck = tile.nearest(specks)
    radius = (.0008 + .0026 * rng.random(len(specks)) ** 2).astype(np.float32)[speck]
    mould = smoothstep(radius, .3 * radius, distance)
    mould *= smoothstep(.5, 2, tile.noise(.056, .45))
    colour = mix(colour, rgb('#4c5142'), .5 * mould)

    # years of work
    colour = mix(colour, rgb('#5f5238'), .75 * splashes(tile))
    water, water_rim = runs(tile)
    colour = mix(colour, rgb('#9a8d68'), .16 * water)
    colour = mix(colour, rgb('#6f6242'), .3 * water_rim)
    colour = mix(colour, rgb('#5a5954'), .6 * scuffs(tile))

    plaster = lighten(rgb('#aaa191'), .12 * tile.noise(.0045, .05, .6))
    plaster = mix(plaster, rgb('#7d715c'), np.clip(.8 * low, 0, .6))
    colour = mix(colour, plaster, .92 * gone)
    colour = mix(colour, rgb('#e4e3da'), .5 * rim * (1 - low))
    colour = mix(colour, rgb('#5b5547'), .5 * cracks)

    colour = tile.shade(colour, height, reach=.014, one_sided=.5)
    colour = tile.even_out(colour, width=.45, strength=.85, rows=True)
    colour = tile.even_out(colour, width=.11, strength=.4, rows=True)
    colour = lighten(colour, -.35 * np.exp(-up / .035))  # the corner with the floor
    # the room's warm light and tint would bleach a white wall, and yellow it
    colour = colour * np.array([.82, .86, 1], np.float32)
    return colour, .7 * height  # flatter than true, or lamps show nothing but lumps
