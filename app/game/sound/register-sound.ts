import { page } from "../../core/page.ts";
import { SFX } from "./sfx.ts";

Object.assign(page, { SFX });
