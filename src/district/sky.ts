// The sky over the city, and the time of day: one number, 1 by full day and 0 at night, sets every light and colour.
import { BackSide, Color, Fog, Mesh, ShaderMaterial, SphereGeometry } from 'three';
import { clamp } from '../core/rng';
import { REFLECTED } from '../room/stage';
import { params } from './frame';
import type { Site } from './site';
import { createClouds } from './sky/clouds';
import { uZenith } from './sky/haze-shader';
import { createSunlight, environment, SUN_DIR } from './sky/sunlight';
import { untoned } from './sky/tone';

export type SkyApi = ReturnType<typeof createSky>;

const EVENING = new Color('#1c2236');
/** The horizon is paler by day. */
const HAZE = new Color('#f3e6d4');
/** And reddens while the sun is low. */
const SUNSET = new Color('#ffb285');
/** Around the sun. */
const GLOW = { day: new Color('#ffe2b0'), evening: new Color('#ff9a5a') };
/** Behind the grow room while nobody walks. */
const INDOORS = new Color('#0f0e0c');

const VERTEX = /* glsl */ `
varying vec3 direction;
void main() {
  direction = position;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`;

// Fog isn't tone mapped either, so the two meet at the horizon without an edge.
const FRAGMENT = /* glsl */ `
#include <common>
#include <dithering_pars_fragment>
uniform vec3 top, hor, glow, sunDir;
varying vec3 direction;
void main() {
  vec3 d = normalize(direction);
  float y = max(d.y, 0.0);
  vec3 color = mix(hor, top, pow(y, 0.55));
  color += glow * pow(max(dot(d, sunDir), 0.0), 8.0) * 0.35 * (1.0 - y);
  gl_FragColor = vec4(color, 1.0);
  #include <colorspace_fragment>
  #include <dithering_fragment>
}`;

export function createSky(site: Site) {
  const { scene, camera } = site.ctx;
  const { tod } = site;
  const { hemi, sun, lamps, light, sunFollow } = createSunlight(site);

  /** By day; the seasons tint it, and draw the fog closer. */
  const skyCol = new Color('#9fc3dd');
  const skyNow = skyCol.clone();
  const fog = new Fog(skyCol.getHex(), 35, 90);
  const clear = scene.fog;

  const top = new Color();
  const hor = new Color();
  const glow = new Color('#ffd7a0');
  const dome = new Mesh(
    new SphereGeometry(150, 24, 12),
    new ShaderMaterial({
      uniforms: {
        top: { value: top.clone() },
        hor: { value: hor.clone() },
        glow: { value: glow.clone() },
        sunDir: { value: SUN_DIR },
      },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      side: BackSide,
      depthWrite: false,
      fog: false,
      toneMapped: false,
      dithering: true,
    }),
  );
  dome.renderOrder = -10;
  dome.frustumCulled = false;
  dome.visible = false;
  dome.userData.noCollide = dome.userData.everywhere = true;
  dome.raycast = () => {};
  // What is drawn for the finish goes through tone mapping later on. The dome is the first thing of a picture.
  dome.onBeforeRender = (renderer) => {
    const { uniforms } = dome.material;
    const exposure = renderer.getRenderTarget() ? renderer.toneMappingExposure : 0;
    seen(uniforms.top.value, top, exposure);
    seen(uniforms.hor.value, hor, exposure);
    seen(fog.color, hor, exposure);
    seen(uZenith.value, top, exposure);
    if (!exposure) uZenith.value.convertLinearToSRGB();
    uniforms.glow.value.copy(glow);
  };
  scene.add(dome);
  const clouds = createClouds(scene);

  function setTod(f: number, inside = tod.inside) {
    tod.dayF = f;
    tod.inside = inside;
    skyNow.lerpColors(EVENING, skyCol, f);
    light(f, inside);
    if (scene.fog === fog) scene.environmentIntensity = environment(f);
  }

  /** Sky, clouds and fog come with walking and go with it. Every frame while walking: the sky goes along. */
  function applySky(on: boolean) {
    dome.visible = on;
    clouds.group.visible = on && !params.has('nocloud');
    if (!on) {
      scene.background = INDOORS;
      scene.fog = clear;
      scene.environmentIntensity = REFLECTED;
      return;
    }
    if (scene.fog !== fog) scene.environmentIntensity = environment(tod.dayF);
    const { dayF } = tod;
    dome.position.copy(camera.position);
    hor
      .copy(skyNow)
      .lerp(HAZE, 0.35 * dayF)
      .lerp(SUNSET, 2.6 * dayF * (1 - dayF));
    top.copy(skyNow).multiplyScalar(0.72);
    glow.lerpColors(GLOW.evening, GLOW.day, clamp(2 * (dayF - 0.25), 0, 1));
    // Strongest at dawn and dusk, and gone with the sun.
    glow.multiplyScalar(0.3 * dayF + 0.7 * Math.sin(Math.PI * clamp(dayF, 0, 1)));
    scene.background = skyNow;
    fog.color.copy(hor);
    scene.fog = fog;
  }

  function updateClouds(dt: number) {
    if (!clouds.group.visible) return;
    clouds.paint(tod.dayF);
    clouds.drift(dt, site.camL.x);
  }

  return { sun, hemi, lamps, skyCol, fog, setTod, applySky, updateClouds, sunFollow };
}

/** `exposure` of a tone mapping that is still to come, or 0. */
function seen(to: Color, color: Color, exposure: number) {
  to.copy(color);
  if (exposure) untoned(to, exposure);
}
