// Which families of background music the player wants to hear.
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";

export const MUSIC_AUDIENCES = ["primaire", "college", "lycee", "tous"] as const;
type MusicAudience = (typeof MUSIC_AUDIENCES)[number];

/** An empty list is stored as it is; it plays everything, like a full one. */
export function toggleBgmAudienceCategory(audience: MusicAudience, checked: boolean): void {
  if (!MUSIC_AUDIENCES.includes(audience)) return;
  const { settings, profile } = loadData();
  const heard = page.getBgmAudienceFilter?.(settings, profile) ?? MUSIC_AUDIENCES;
  const others = heard.filter((other) => other !== audience);
  saveSettings({ bgmAudienceFilter: !checked ? others : heard.includes(audience) ? heard : [...heard, audience] });
  restartMusic();
}

/** What sounds now may no longer be wanted. Silence stays silence; the next start draws from the new choice. */
function restartMusic(): void {
  const music = page.BGM;
  const track = music?._audio;
  if (!track || track.paused || track.muted) return;
  const kind = music._type === "game" ? "game" : "menu";
  music.stop?.(true);
  music[kind]?.();
}
