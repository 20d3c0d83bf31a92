import { MeshStandardMaterial, type MeshStandardMaterialParameters } from "three";

let shared: MeshStandardMaterial | undefined;

/** All models share one material, since colour and finish are attributes of their vertices. */
export function clayMaterial(): MeshStandardMaterial {
  shared ??= createMaterial({ vertexColors: true });
  return shared;
}

/** A material for a single model; code that removes the model must dispose of it. */
export const translucentClay = (opacity: number): MeshStandardMaterial =>
  createMaterial({ vertexColors: true, transparent: true, depthWrite: false, opacity });

function createMaterial(parameters: MeshStandardMaterialParameters): MeshStandardMaterial {
  const material = new MeshStandardMaterial(parameters);
  material.onBeforeCompile = (shader) => {
    shader.vertexShader = shader.vertexShader.replace(
      "void main() {",
      "attribute vec4 finish; varying vec4 vFinish;\nvoid main() { vFinish = finish;",
    );
    shader.fragmentShader = shader.fragmentShader
      .replace("void main() {", "varying vec4 vFinish;\nvoid main() {")
      .replace("#include <roughnessmap_fragment>", "float roughnessFactor = vFinish.x;")
      .replace("#include <metalnessmap_fragment>", "float metalnessFactor = vFinish.y;")
      .replace("#include <emissivemap_fragment>", "totalEmissiveRadiance += diffuseColor.rgb * vFinish.z;");
  };
  return material;
}
