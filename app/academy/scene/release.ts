import { type Material, Mesh, type Object3D } from "three";
import { clayMaterial } from "../models/clay-material.ts";

/** Removes the model from the scene and frees its memory on the graphics card. */
export function release(model: Object3D): void {
  model.removeFromParent();
  const materials = new Set<Material>();
  model.traverse((node) => {
    if (!(node instanceof Mesh)) return;
    node.geometry.dispose();
    materials.add(node.material);
  });
  // All models share this material, so it must not be disposed with one of them.
  materials.delete(clayMaterial());
  for (const material of materials) material.dispose();
}
