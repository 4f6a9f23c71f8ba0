"""Oak boards for doors and furniture, their grain along x."""

import numpy as np

from tile import Pieces, Tile, edge_drop, lighten, mix, rgb, smoothstep

SIZE = 2.4, 1  # laid upright over a door: its height and its width
SEED = 23

# side by side: neighbours differ, and neither half of the tile is the darker one
BOARDS = '#b0895e #a98259 #b38e63 #a88158 #b08a60 #ad875b #a88259 #af8961'.split()


def make(lying):
    tile = Tile(lying.height, lying.width, SEED)  # boards are made standing
    rng = tile.rng

    # boards of unequal width
    widths = rng.uniform(.85, 1.2, len(BOARDS))
    joints = np.append(0, np.cumsum(widths)[:-1]) / widths.sum()
    x = tile.x + .0001 * tile.noise(.17, 1, stretch_x=.1)
    boards = Pieces(tile, x, tile.y, np.array([0, tile.height]), [joints])
    from_joint = boards.half_width - np.abs(boards.u)

    # each was sawn from a log of its own, a few centimetres beside and above the pith
    pith = rng.permutation([-.105, -.03, .012, .05, .09, -.07, .02, .13])[boards.index]
    beside_pith = (boards.u - pith
                   + .02 * boards.noise(.42, 1.4, 1.5, stretch_x=.35, stretch_y=1.8)
                   + .004 * boards.noise(.083, .33, 1.4, stretch_x=2.5, stretch_y=3))
    above_pith = (.03 + .016 * boards.noise(.45, 1.4, 1.5, stretch_x=.25, stretch_y=1.8)
                  + np.abs(boards.each(.012)))
    radius = (np.hypot(beside_pith, above_pith)
              + .0009 * boards.noise(.02, .125, 1.1, stretch_y=9)
              + .0004 * boards.noise(.0033, .017, .8, stretch_y=16))

    # the log grew a ring a year, 4 mm in a fair one: pale in spring, then ever denser
    years = .0044 * np.cumsum(np.clip(rng.normal(1, .35, 4000), .4, 2))
    radius = radius + rng.uniform(0, 6, len(BOARDS))[boards.index]
    year = np.searchsorted(years, radius)
    season = (radius - years[year - 1]) / (years[year] - years[year - 1])
    season = season.astype(np.float32)
    year_tone = rng.normal(0, 1, len(years) + 1).astype(np.float32)[year]
    dense = smoothstep(.2, 1, tile.blur(season, .0004, .002))
    spring = smoothstep(.42, 0, season) + smoothstep(.93, 1, season)

    # fibres; pores, most in spring wood; rays, pale where the cut runs along them
    fibres = boards.noise(.0011, .0083, .55, stretch_y=38)
    bundles = boards.noise(.0033, .025, .9, stretch_y=26)
    pores = boards.noise(.001, .003, .1, stretch_y=13) + 1.25 * spring
    pores = smoothstep(1.7, 2.75, pores)
    rays = boards.noise(.0024, .017, .4, stretch_x=.9, stretch_y=4)
    rays = smoothstep(1.9, 2.8, rays)
    rays *= smoothstep(.33, 1.5, np.abs(beside_pith) / (above_pith + .03))

    # what darkens oak takes the most from blue
    colour = np.array([rgb(code) for code in BOARDS])[boards.index]
    colour = lighten(colour, -.34 * dense - .07 * year_tone, tint=(.8, 1, 1.35))
    uneven = .07 * boards.noise(.071, 1, 1.2, stretch_y=3)
    colour = lighten(colour, .055 * fibres + .06 * bundles + uneven, tint=(.85, 1, 1.2))
    colour = mix(colour, rgb('#5b3d24'), .62 * pores)
    colour = mix(colour, rgb('#cfae84'), .3 * rays)

    # hands leave a dull film and fine scratches
    film = smoothstep(-.5, 2, tile.noise(.025, .67, 1.1, stretch_y=2))
    colour = mix(colour, rgb('#8c7358'), .12 * film)
    paths = []
    for _ in range(170):
        start, angle = rng.random(2) * tile.size, rng.normal(np.pi / 2, .5)
        length = rng.exponential(.02) + .006
        straight = np.linspace(0, length, 6)[:, None] * [np.cos(angle), np.sin(angle)]
        shaky = np.cumsum(rng.normal(0, .0004, (6, 2)), 0)
        paths.append((start + straight + shaky, .0006, rng.uniform(.2, .8)))
    scratches = tile.lines(paths)
    colour = mix(colour, rgb('#d2b994'), .3 * scratches)

    # between the boards: rounded edges, a dark gap, dirt that no cloth reaches
    gap = from_joint - .00018 * tile.noise(.005, .05, stretch_y=5)
    gap = smoothstep(.0008, .0002, gap)
    height = (boards.each(.00012) - .8 * edge_drop(.0006 - from_joint, .0016)
              - .0001 * pores + .000035 * fibres + .00005 * bundles - .00006 * spring
              + .0003 * boards.noise(.05, .33, 1.3, stretch_y=4) - .0001 * scratches)
    dirt = smoothstep(.006, .0005, from_joint)
    dirt *= smoothstep(-1.2, 1.4, tile.noise(.017, .25, stretch_y=3))
    colour = mix(colour, rgb('#4a3524'), .42 * dirt)
    colour = mix(colour, rgb('#2a1c11'), .75 * gap)

    colour, height = np.rot90(colour), np.rot90(height)
    colour = lying.shade(colour, height, reach=.012, one_sided=.5)
    colour = lying.even_out(colour, width=.25, strength=.9)
    colour = lying.even_out(colour, width=.0625, strength=.35)

    # the game tints it brown once more: greyer oak keeps that from turning orange
    colour = .9 * mix(colour, colour.mean(-1, keepdims=True), np.float32(.45))
    return colour, 1.6 * height  # deeper than true, or a lamp shows no grain
