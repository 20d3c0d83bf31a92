// The page's one script. Each area registers what it offers; then the application starts.
import "./core/area.ts";
import "./texts/area.ts";
import "./game/area.ts";
import "./home/area.ts";
import "./modes/area.ts";
import "./online/area.ts";
import "./academy/area.ts";
import { bootApp } from "./home/start/boot.ts";

bootApp();
