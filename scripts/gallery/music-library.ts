// The music library, with music offered by a server and some of it already on the device.
import { loadData, saveData } from "../../app/core/record/storage.ts";
import { musicGlobals, TRACKS_READY } from "../../app/game/sound/bgm-tracks.ts";
import { menuBibliothequeMusicale } from "../../app/game/sound/music-screen.ts";
import { dbPut, refreshBgmPlaylist } from "../../app/game/sound/music-store.ts";

/**
 * Size and date are optional: the fourth entry leaves them out and gets the defaults from
 * `openMusicLibrary`. Its long title also tests the layout.
 */
const TRACKS = [
  ["col-neon-sur-le-port", "Néon sur le port", ["college"], 3_912_044, "2026-03-07"],
  ["pri-la-ronde-des-chatons", "La ronde des chatons", ["primaire"], 2_204_511, "2026-03-05"],
  ["all-le-train-de-minuit", "Le train de minuit", ["primaire", "college", "lycee"], 4_420_300, "2026-02-20"],
  ["pri-la-tres-longue-promenade-des-petits-herissons", "La très longue promenade des petits hérissons", ["primaire"]],
  ["lyc-encre-et-papier", "Encre et papier", ["lycee"], 5_100_900, "2025-11-02"],
  ["pri-polka-des-abeilles", "Polka des abeilles", ["primaire"], 988_100, "2025-10-12"],
] as const;

export async function openMusicLibrary(): Promise<void> {
  const data = loadData();
  Object.assign(data.settings, { offlineMode: false, rgpdConsent: true, onlineAgeConfirmed: true });
  saveData(data);
  // File name and address are derived from the id, and the day becomes a full time: "2026-03-07"
  // turns into "2026-03-07T10:00:00Z".
  const tracks = TRACKS.map(([id, title, audience, sizeBytes = 3_300_000, day = "2025-12-24"]) => {
    const filename = `${id}.mp3`;
    return { id, filename, title, audience, sizeBytes, addedAt: `${day}T10:00:00Z`, url: `/music/${filename}` };
  });
  // From now on the global `fetch` gives this same list for every request, so it must be replaced
  // before the library opens.
  globalThis.fetch = async () => Response.json({ ok: true, tracks });
  const { id, filename, title, sizeBytes, addedAt } = tracks[3]!;
  // The fourth track is stored under the same id and file name as in the server's list, so it is
  // both offered and present. The blob holds just a few bytes; the size shown comes from
  // `sizeBytes`.
  await dbPut({ id, filename, title, sizeBytes, blob: new Blob(["sound"]), downloadedAt: addedAt });
  // The list must be set before the event announces it.
  musicGlobals.__BGM_TRACKS__ = ["assets/musique/all-un-matin-sur-la-colline.mp3", "assets/musique/pri-la-marelle.mp3"];
  window.dispatchEvent(new Event(TRACKS_READY));
  // The playlist is refreshed after the track is stored and before the menu opens, so the menu
  // finds both sources in place.
  await refreshBgmPlaylist();
  await menuBibliothequeMusicale();
}
