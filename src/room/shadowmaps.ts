// What a light sees of a shadow is its depth only, but the renderer's shadow maps have a colour beside it, of the same
// size. It cannot be left out; here it takes a byte for each pixel in place of four.
import {
  DepthTexture,
  DoubleSide,
  LessEqualCompare,
  type Light,
  type LightShadow,
  LinearFilter,
  MeshBasicMaterial,
  type OrthographicCamera,
  type PerspectiveCamera,
  RedFormat,
  UnsignedIntType,
  type WebGLRenderer,
  WebGLRenderTarget,
} from 'three';
import { once } from './lazy';

/** What has one of these is drawn into shadow maps only. */
export const shadowOnly = {
  front: once(() => new MeshBasicMaterial({ visible: false })),
  both: once(() => new MeshBasicMaterial({ visible: false, side: DoubleSide })),
};

function showShadowOnly(visible: boolean) {
  for (const material of Object.values(shadowOnly)) material().visible = visible;
}

type Shaded = Light & { shadow: LightShadow<PerspectiveCamera | OrthographicCamera> };

/** Like the renderer's own map of a light that shines one way. */
function makeMap({ width, height }: { width: number; height: number }) {
  const depthTexture = new DepthTexture(width, height, UnsignedIntType);
  depthTexture.compareFunction = LessEqualCompare;
  depthTexture.minFilter = depthTexture.magFilter = LinearFilter;
  return new WebGLRenderTarget(width, height, { format: RedFormat, depthTexture });
}

/** To be called before the first picture. Lights that shine all around keep what they have. */
export function leanShadowMaps({ shadowMap }: WebGLRenderer) {
  const drawing = shadowMap as unknown as { render(lights: Shaded[], ...more: unknown[]): void };
  const { render } = drawing;
  drawing.render = (lights, ...more) => {
    if (shadowMap.enabled && (shadowMap.autoUpdate || shadowMap.needsUpdate)) {
      for (const { shadow, type } of lights) {
        if (shadow.map || type === 'PointLight') continue;
        shadow.map = makeMap(shadow.mapSize);
        shadow.camera.updateProjectionMatrix();
      }
    }
    showShadowOnly(true);
    render.call(shadowMap, lights, ...more);
    showShadowOnly(false);
  };
}
