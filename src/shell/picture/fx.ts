// The picture's finish: lamps and neon glow, then one pass grades the colours and brings them to the screen.
import {
  type Camera,
  Color,
  HalfFloatType,
  type Scene,
  ShaderMaterial,
  Vector2,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { FullScreenQuad } from 'three/addons/postprocessing/Pass.js';
import { UnrealBloomPass } from 'three/addons/postprocessing/UnrealBloomPass.js';
import { changed } from '../../room/shadersteps';

export interface FxApi {
  /** What the scene is drawn into; shaders are warmed up for it. */
  target: WebGLRenderTarget;
  setSize(w: number, h: number): void;
  /** `cosy` 0 on the street by day, 1 inside; `night` 0 to 1; `grow` in the grow room. */
  mood(cosy: number, night?: number, grow?: boolean): void;
  render(t?: number): void;
}

// Brightness before tone mapping: 1.4 is about 0.85 on the screen, so sunlit walls don't glow. White lamps light the
// grow room far beyond that; there only the lamp panels shall.
const BLOOM = { strength: 0.35, radius: 0.4, threshold: 1.4, growThreshold: 4.5 };

const VERTEX = /* glsl */ `
varying vec2 vUv;
void main() {
  vUv = uv;
  gl_Position = vec4(position.xy, 0.0, 1.0);
}`;

// The glow's blur also reads beyond the picture, where a texture goes on as it is at its edge: a lamp that is leaving the
// picture would flood half of it from there.
const DARK_OUTSIDE = {
  'void main() {': /* glsl */ `
vec3 within(vec2 at) {
  return at == clamp(at, 0.0, 1.0) ? texture2D(colorTexture, at).rgb : vec3(0.0);
}
void main() {`,
  'texture2D( colorTexture, vUv + uvOffset ).rgb': 'within(vUv + uvOffset)',
  'texture2D( colorTexture, vUv - uvOffset ).rgb': 'within(vUv - uvOffset)',
};

const GRADE = /* glsl */ `
uniform sampler2D picture;
uniform float time, vignette, warmth, saturation, contrast, grain;
uniform vec3 lift;
varying vec2 vUv;

float noise(vec2 p) {
  return fract(sin(dot(p, vec2(12.9898, 78.233))) * 43758.5453);
}

void main() {
  vec4 seen = texture2D(picture, vUv);
  float l = dot(seen.rgb, vec3(0.2126, 0.7152, 0.0722));
  vec3 c = mix(vec3(l), seen.rgb, saturation);
  c = pow(max(c, 0.0), vec3(contrast));
  c *= vec3(1.0 + warmth, 1.0 + 0.35 * warmth, 1.0 - 0.6 * warmth);
  c += lift * (1.0 - smoothstep(0.0, 0.25, l));
  vec2 d = vUv - 0.5;
  c *= 1.0 - vignette * smoothstep(0.25, 0.85, dot(d, d) * 2.2);
  c += (noise(vUv * 931.0 + time) - 0.5) * grain * (0.4 + l);
  gl_FragColor = vec4(c, seen.a);
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;

export function createFX(renderer: WebGLRenderer, scene: Scene, camera: Camera): FxApi {
  const size = renderer.getDrawingBufferSize(new Vector2());
  const target = new WebGLRenderTarget(size.x, size.y, { type: HalfFloatType, samples: 4 });
  const bloom = new UnrealBloomPass(
    size.clone().multiplyScalar(0.5),
    BLOOM.strength,
    BLOOM.radius,
    BLOOM.threshold,
  );
  for (const blur of bloom.separableBlurMaterials)
    blur.fragmentShader = changed(blur.fragmentShader, DARK_OUTSIDE);
  const grade = new ShaderMaterial({
    vertexShader: VERTEX,
    fragmentShader: GRADE,
    depthTest: false,
    depthWrite: false,
    uniforms: {
      picture: { value: target.texture },
      time: { value: 0 },
      vignette: { value: 0.3 },
      warmth: { value: 0.05 },
      saturation: { value: 1.1 },
      contrast: { value: 1.05 },
      grain: { value: 0.025 },
      lift: { value: new Color('#0b0806') },
    },
  });
  const sheet = new FullScreenQuad(grade);
  const u = grade.uniforms;

  return {
    target,
    setSize(w, h) {
      const ratio = renderer.getPixelRatio();
      target.setSize(Math.floor(w * ratio), Math.floor(h * ratio));
      bloom.setSize((w * ratio) / 2, (h * ratio) / 2);
    },
    mood(cosy, night = 0, grow = false) {
      u.warmth.value = grow ? 0.02 : 0.03 + 0.06 * cosy;
      u.vignette.value = 0.22 + 0.1 * cosy + 0.1 * night;
      u.saturation.value = 1.06 + 0.04 * cosy;
      bloom.threshold = grow ? BLOOM.growThreshold : BLOOM.threshold;
    },
    render(t = 0) {
      u.time.value = t % 100;
      renderer.setRenderTarget(target);
      renderer.render(scene, camera);
      // Adds its glow to the target itself and writes nothing else.
      bloom.render(renderer, target, target, 0, false);
      renderer.setRenderTarget(null);
      sheet.render(renderer);
    },
  };
}
