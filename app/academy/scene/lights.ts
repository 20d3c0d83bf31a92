/*
 * Builds the four lights of a scene in a warm or a cooler variant. Only the sun casts shadows,
 * with a smaller shadow map for narrow views.
 */
import { AmbientLight, DirectionalLight, HemisphereLight, type Light } from "three";

/** Sunlight from the upper left, a bright sky, and a weak light from behind for the dark sides. */
export function createLights(warm: boolean, narrow: boolean): Light[] {
  const sky = warm ? new HemisphereLight(0xfff1da, 0x927755, 1.7) : new HemisphereLight(0xecf7ff, 0x9b7961, 2.05);
  const everywhere = warm ? new AmbientLight(0xffe6c3, 0.65) : new AmbientLight(0xfff2df, 0.45);
  const sun = warm ? new DirectionalLight(0xffd39b, 2.4) : new DirectionalLight(0xffe3b5, 3.2);
  const back = warm ? new DirectionalLight(0xcbe6df, 0.5) : new DirectionalLight(0xc9e4ed, 0.6);
  sun.position.set(-3, 9, 6);
  back.position.set(5, 5, -4);

  const { shadow } = sun;
  sun.castShadow = true;
  shadow.mapSize.setScalar(narrow ? 512 : 1024);
  // The sun's shadows cover a box 14 units wide and high. A larger box would blur them: 1024
  // texels over 14 units give about 73 per unit.
  Object.assign(shadow.camera, { left: -7, right: 7, top: 7, bottom: -7, near: 0.5, far: 25 });
  shadow.radius = 3;
  shadow.normalBias = 0.035;
  shadow.bias = -0.0002;
  return [sky, everywhere, sun, back];
}
