import { page } from "../../core/page.ts";
import { getBgmAudienceFilter } from "./audience-filter.ts";
import { BGM, takeReadyTracks } from "./bgm.ts";
import { findBgmTracks, TRACKS_READY } from "./bgm-tracks.ts";
import { SFX } from "./sfx.ts";

Object.assign(page, { BGM, SFX, getBgmAudienceFilter });
window.addEventListener(TRACKS_READY, takeReadyTracks);
void findBgmTracks();
