// Which families of background music the player wants to hear.
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { getBgmAudienceFilter } from "../../game/sound/audience-filter.ts";
import { BGM } from "../../game/sound/bgm.ts";

export const MUSIC_AUDIENCES = ["primaire", "college", "lycee", "tous"] as const;
type MusicAudience = (typeof MUSIC_AUDIENCES)[number];

/** An empty list is stored as it is; it plays everything, like a full one. */
export function toggleBgmAudienceCategory(audience: MusicAudience, checked: boolean): void {
  if (!MUSIC_AUDIENCES.includes(audience)) return;
  const { settings, profile } = loadData();
  const heard = getBgmAudienceFilter(settings, profile);
  const others = heard.filter((other) => other !== audience);
  saveSettings({ bgmAudienceFilter: !checked ? others : heard.includes(audience) ? heard : [...heard, audience] });
  restartMusic();
}

/** What sounds now may no longer be wanted. Silence stays silence; the next start draws from the new choice. */
function restartMusic(): void {
  const track = BGM._audio;
  if (!track || track.paused || track.muted) return;
  const kind = BGM._type === "game" ? "game" : "menu";
  BGM.stop(true);
  BGM[kind]();
}
