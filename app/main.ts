// The entry point of the page: registers what the first screen needs from each area, starts the application, then loads the rest.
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
