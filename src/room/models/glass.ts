// Glass and clear plastic. Ordinary transparency fades the reflections together with the surface, and then glass
// looks like smoke: here whatever the surface mirrors stays as bright as it is, the wall itself hardly scatters light,
// and the rim, where one looks through more of it, is denser and darker: by it one sees a glass before a pale wall.
// A flat pane has no rim: it says so by defining PANE.
import { MeshStandardMaterial } from 'three';
import { changed } from '../shadersteps';

const OUTPUT = /* glsl */ `
  float slant = 1.0 - saturate( abs( dot( normal, normalize( vViewPosition ) ) ) );
  float wall = diffuseColor.a + ( 1.0 - diffuseColor.a ) * 0.6 * slant * slant * slant;
  #ifndef PANE
    totalSpecular += 4.0 * slant * reflectedLight.indirectSpecular;
  #endif
  float mirror = saturate( max( totalSpecular.r, max( totalSpecular.g, totalSpecular.b ) ) );
  float cover = max( wall + ( 1.0 - wall ) * mirror, 0.001 );
  vec3 body = ( ( 0.6 - 0.42 * slant * slant ) * totalDiffuse + totalEmissiveRadiance ) * wall;
  gl_FragColor = vec4( ( body + totalSpecular ) / cover, cover );
`;

/** Gives a transparent standard material the reflections of glass. A clone has to be given them again. */
export function asGlass<T extends MeshStandardMaterial>(material: T): T {
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = changed(shader.fragmentShader, { opaque_fragment: OUTPUT });
  };
  material.customProgramCacheKey = () => 'glass';
  return material;
}

/** A new glass; it writes no depth, so that what stands behind or inside it shows. */
export function glassM(color = '#e8f1f4', opacity = 0.3) {
  const m = new MeshStandardMaterial({
    color,
    opacity,
    roughness: 0.04,
    metalness: 0.1,
    transparent: true,
    depthWrite: false,
  });
  m.userData.noStyle = true;
  return asGlass(m);
}
