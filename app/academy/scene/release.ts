import { type Material, Mesh, type Object3D } from "three";
import { clayMaterial } from "../models/clay-material.ts";

/** Takes a model out of the scene and gives back what the graphics card keeps for it. */
export function release(model: Object3D): void {
  model.removeFromParent();
  const materials = new Set<Material>();
  model.traverse((node) => {
    if (!(node instanceof Mesh)) return;
    node.geometry.dispose();
    materials.add(node.material);
  });
  // All models share it, so it goes with the last of them.
  materials.delete(clayMaterial());
  for (const material of materials) material.dispose();
}
