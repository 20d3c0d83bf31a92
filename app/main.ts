// The first of the page's scripts. Each area registers what the first screen needs of it; then the application starts,
// and the rest of the later areas follows.
import "./core/area.ts";
import "./texts/area.ts";
import "./game/area.ts";
import "./home/area.ts";
import "./modes/area.ts";
import "./online/area.ts";
import "./academy/area.ts";
import { expectAreas } from "./core/later.ts";
import { bootApp } from "./home/start/boot.ts";

expectAreas(
  () => import("./modes/after-home.ts"),
  () => import("./online/after-home.ts"),
  () => import("./academy/after-home.ts"),
);
bootApp();
