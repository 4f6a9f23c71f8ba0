// Windows as the street sees them: a room and its lamp behind the pane, sometimes a plant on the sill, a blind, and in
// the glass the houses across and the sky. All of it is drawn into the flat pane.

/** Metres to a tile of the pictures; the coordinates come in tiles. */
const TILE = '1.3';

/**
 * The functions call speck and blotch, so this text has to follow those two and come before main,
 * where PAINTED puts it. roomBehind follows the sight to the first wall it meets: the floor of
 * 0.02 and the added 1e-4 keep level or grazing directions from dividing by zero, and reach.z is
 * set to size.z so that the later test for equality with t is exact. Looking straight in at (1, 1)
 * with tone 0, the ray starts at (1.9, 1.5) and meets the far wall at 2.6, which gives 0.8; the
 * lamp, 1.41 away, brings that to about 0.6.
 */
export const PANES = /* glsl */ `
// A room behind the facade, seen through the pane: how bright the point is that the eye meets, 0 to 1.
float roomBehind(vec2 at, vec3 sight, float tone) {
  vec3 size = vec3(3.4, 2.7, 2.6);
  vec3 from = vec3(mod(at.x + 0.9 + 0.6 * tone, size.x), clamp(at.y + 0.5, 0.05, size.y - 0.05), 0.0);
  vec3 way = sight / max(sight.z, 0.02);
  vec3 ahead = abs(way) + 1e-4;
  vec3 reach = mix(from, size - from, step(0.0, way)) / ahead;
  reach.z = size.z;
  float t = min(reach.z, min(reach.x, reach.y));
  vec3 hit = from + way * t;
  float light = t == reach.z ? 0.8 : t == reach.x ? 0.62 : way.y > 0.0 ? 1.0 : 0.3;
  // A picture on the far wall, and what stands before it.
  if (t == reach.z) {
    vec2 frame = abs(hit.xy - vec2(0.9 + 1.6 * tone, 1.65)) - vec2(0.38, 0.28);
    if (max(frame.x, frame.y) < 0.0) light *= 0.45;
    if (hit.y < 0.85 && abs(hit.x - 2.2 + tone) < 0.9) light *= 0.35;
  }
  float lamp = distance(hit, vec3(0.5 * size.x, 2.0, 0.5 * size.z));
  return light * (0.45 + 0.9 / (1.0 + lamp * lamp));
}

// The houses over the street, at a place on their fronts in metres, as a share of the sky's light.
const float ACROSS = 15.0;
const float WIDE = 5.7;
// The colour of a house's wall, and how high it is.
vec4 houseAcross(float house) {
  vec3 wall = mix(vec3(0.15, 0.085, 0.065), vec3(0.3, 0.28, 0.24), step(0.6, speck(vec2(house, 3.0))));
  return vec4(wall * (0.8 + 0.4 * speck(vec2(house, 5.0))), 11.5 + 3.5 * speck(vec2(house, 8.0)));
}
vec3 streetAcross(vec2 at, vec2 blur) {
  float house = floor(at.x / WIDE);
  float x = at.x - WIDE * (house + 0.5);
  // Old glass is never quite flat: from close by edges would be as sharp as those of real things.
  float beyond = 0.5 * smoothstep(-0.5 - blur.x, 0.0, abs(x) - 0.5 * WIDE);
  vec4 front = mix(houseAcross(house), houseAcross(house + sign(x)), beyond);
  // Each has two to four windows to a floor, more or less high, and rooms more or less dark behind them.
  float own = speck(vec2(house, 11.0));
  float columns = 2.0 + floor(2.99 * own);
  vec2 size = vec2((WIDE - 0.5) / columns, 2.8 + 0.5 * fract(7.0 * own));
  vec2 place = vec2(x / size.x + 0.5 * columns, at.y / size.y - 0.35 + 0.3 * fract(13.0 * own));
  vec2 opening = vec2(0.52 / size.x, 0.24 + 0.08 * fract(17.0 * own));
  vec2 soft = (0.2 + blur) / size;
  vec2 pane = 1.0 - smoothstep(opening - soft, opening + soft, abs(fract(place) - 0.5));
  float far = clamp(1.2 - 0.5 * max(blur.x, blur.y), 0.0, 1.0);
  float dark = 0.25 + 0.4 * speck(floor(place) + 17.0 * house);
  front.rgb *= 1.0 - dark * far * pane.x * pane.y * (1.0 - 2.0 * beyond);
  return mix(front.rgb, vec3(0.95), smoothstep(-0.5 - blur.y, 0.5 + blur.y, at.y - front.a));
}

// On every other sill stands a plant: its colour, and whether it is there. The place is in metres from the pane's
// corner.
vec4 plantInside(vec2 at, float tone) {
  float choice = fract(tone * 7.31);
  if (choice < 0.5) return vec4(0.0);
  vec2 p = at - vec2(0.25 + 0.5 * fract(tone * 3.7), 0.05);
  if (p.y < 0.15 && abs(p.x) < 0.06 + 0.2 * p.y) {
    return vec4(choice < 0.75 ? vec3(0.3, 0.1, 0.05) : vec3(0.45), step(0.0, p.y));
  }
  vec2 crown = p - vec2(0.0, 0.27 + 0.1 * choice);
  float edge = 0.12 + 0.09 * choice + 0.1 * (blotch(p * 24.0 + 50.0 * tone) - 0.4);
  float leaf = 0.5 + 0.9 * blotch(p * 31.0);
  return vec4(vec3(0.05, 0.13, 0.035) * leaf, step(length(crown * vec2(1.0, 0.8)), edge));
}

// Things side by side on a board, whose top is at y = 0: their colours, and whether there is one.
vec4 onBoard(vec2 p, vec2 size, float row, vec3 color) {
  float choice = speck(vec2(floor(p.x / size.x), row));
  vec2 q = vec2(2.0 * fract(p.x / size.x) - 1.0, p.y / (size.y * (0.5 + 0.5 * choice)));
  float wide = 0.6 + 0.35 * fract(choice * 7.0);
  float there = step(length(max(abs(vec2(q.x / wide, q.y)) - 0.5, 0.0)), 0.5) * step(0.0, q.y) * step(0.3, choice);
  vec3 own = mix(0.6 * color, mix(color, vec3(0.75, 0.66, 0.52), 0.5), pow(fract(choice * 5.0), 2.0));
  return vec4(own * (1.0 - 0.4 * q.x * q.x), there);
}

// What a shop shows: its wares in the window, and shelves and lamps in the room behind them. 'lamps': how bright these are.
vec3 shopInside(vec2 at, vec2 slant, float tone, vec3 goods, float lamps) {
  float seed = floor(255.0 * tone + 0.5);
  vec2 wall = at + 1.8 * slant;
  vec3 color = vec3(0.17, 0.13, 0.1) * (0.4 + 0.3 * wall.y);
  float part = floor(wall.x / 1.35);
  vec2 shelf = vec2(wall.x, mod(wall.y, 0.52) - 0.05);
  vec2 rack = abs(vec2(fract(wall.x / 1.35) - 0.5, wall.y - 1.05));
  if (rack.x < 0.44 && rack.y < 0.95 && speck(vec2(part, seed)) > 0.4) {
    vec4 ware = onBoard(shelf, vec2(0.2, 0.34), floor(wall.y / 0.52) + seed, goods);
    color = mix(0.6 * color, 0.55 * ware.rgb, ware.a);
    if (shelf.y < 0.0) color = vec3(0.2, 0.12, 0.06);
  }
  vec2 lamp = at + 0.9 * slant;
  lamp = vec2(1.1 * (fract(lamp.x / 1.1) - 0.5), lamp.y - 1.95);
  color += lamps * (vec3(0.5, 0.36, 0.2) * exp(-9.0 * length(lamp)) + vec3(1.6, 1.2, 0.7) * step(length(lamp), 0.07));
  vec2 front = at + 0.3 * slant - vec2(0.0, 0.16);
  vec4 ware = onBoard(front, vec2(0.34, 0.27), 20.0 + seed, goods);
  color = mix(color, ware.rgb, ware.a);
  return front.y < 0.0 ? vec3(0.3, 0.22, 0.14) : color;
}
`;

/**
 * Kinds: 1 a pane, 2 one that is lit at night, 3 a blind, 4 one that is lit at night, 5 a shop window, 6 one that is
 * lit at night.
 */
export const BEHIND_GLASS = /* glsl */ `
if (kind > 0) {
  bool shop = kind > 4;
  if (shop) kind -= 4;
  vec3 sight = normalize(vSight);
  vec3 face = normalize(vFace);
  vec3 along = vec3(face.z, 0.0, -face.x);
  vec3 inward = vec3(dot(sight, along), sight.y, -dot(sight, face));
  float room = 0.0;
  vec3 wares = vec3(0.0);
  if (kind < 3) {
    room = roomBehind(vTile * ${TILE}, inward, vTone.y);
    metalness = 0.0;
    // The surroundings that the game lends to shiny things are a room with lamps, which nobody should see out here.
    roughness = 0.9;
    if (kind == 2) emissive = paneGlow * room * mix(vec3(1.0, 0.8, 0.55), vec3(1.0), vTone.y);
    vec2 inside = vTile * ${TILE} + 0.2 * inward.xy / max(inward.z, 0.2);
    // Not behind the small panes in doors and over them.
    vec4 plant = shop || vTone.z < 1.2 ? vec4(0.0) : plantInside(inside, vTone.y);
    if (shop) {
      // Those that shut for the night turn them off when others begin to glow.
      float lamps = kind == 2 ? 1.0 : 1.0 - min(paneGlow.r, 1.0);
      wares = shopInside(vTile * ${TILE}, inward.xy / max(inward.z, 0.2), vTone.y, diffuse, lamps);
      diffuse = 0.3 * wares;
      emissive *= 2.0 * wares;
    } else {
      diffuse *= 0.12;
    }
    diffuse = mix(diffuse, plant.rgb, plant.a);
    emissive *= 1.0 - 0.9 * plant.a;
    room *= 1.0 - plant.a;
  } else {
    // Blinds hang behind the glass: linen, yellowed or grey, in soft folds.
    float fold = 0.9 + 0.1 * sin(vTile.x * 55.0 + 2.0 * sin(vTile.x * 9.0 + 6.0 * vTone.y));
    diffuse *= 0.72 * fold * mix(vec3(0.92, 0.86, 0.72), vec3(0.84, 0.9, 0.94), vTone.y);
    roughness = 0.9;
    if (kind == 4) emissive = blindGlow * 0.6 * fold;
  }
  #ifdef USE_FOG
    // Old glass is wavy, and all the more so the further away is what it mirrors.
    vec3 at = vSight + cameraPosition;
    vec2 wave = 0.13 * sin(vec2(4.0, 6.0) * vTile.yx + 20.0 * vTone.y) + 2.0 * (vTone.y - 0.5);
    vec2 across = vec2(dot(at, along), at.y) + ACROSS * inward.xy / max(inward.z, 0.05) + wave;
    // The colour of the sky allows for the picture's finish, which pales what is bright. As dim as in glass, a sunset would
    // be as red as blood.
    vec3 sky = max(fogColor, vec3(0.6 * fogColor.r));
    vec3 seen = sky * streetAcross(across, fwidth(across));
    float mirrored = 0.2 + 0.8 * pow(1.0 - clamp(inward.z, 0.0, 1.0), 3.0);
    emissive += seen * (kind < 3 ? mirrored : 0.6 * mirrored) + sky * (0.035 * room * room + 0.22 * wares);
  #endif
}
`;
