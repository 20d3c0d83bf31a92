/*
 * Publishes the sound objects and connects them to page events on import. The track search starts
 * last, so both TRACKS_READY handlers already listen.
 */
import { offer } from "../../core/page.ts";
import { BGM, restWhileHidden, takeReadyTracks } from "./bgm.ts";
import { findBgmTracks, TRACKS_READY } from "./bgm-tracks.ts";
import { renewEmbeddedTracks } from "./music-store.ts";
import { SFX } from "./sfx.ts";

offer({ BGM, SFX });
window.addEventListener(TRACKS_READY, takeReadyTracks);
window.addEventListener(TRACKS_READY, renewEmbeddedTracks);
document.addEventListener("visibilitychange", restWhileHidden);
void findBgmTracks();
