// The groups of background music that the player wants to hear.
import { loadData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { getBgmAudienceFilter } from "../../game/sound/audience-filter.ts";
import { BGM } from "../../game/sound/bgm.ts";

export const MUSIC_AUDIENCES = ["primaire", "college", "lycee", "tous"] as const;
type MusicAudience = (typeof MUSIC_AUDIENCES)[number];

/** An empty list is stored unchanged. It plays everything, like a complete one. */
export function toggleBgmAudienceCategory(audience: MusicAudience, checked: boolean): void {
  if (!MUSIC_AUDIENCES.includes(audience)) return;
  const { settings, profile } = loadData();
  const heard = getBgmAudienceFilter(settings, profile);
  const others = heard.filter((other) => other !== audience);
  saveSettings({ bgmAudienceFilter: !checked ? others : heard.includes(audience) ? heard : [...heard, audience] });
  restartMusic();
}

/** Restarts the music, because the current track may no longer be wanted. If no music is playing, none is started. */
function restartMusic(): void {
  const track = BGM._audio;
  if (!track || track.paused || track.muted) return;
  const kind = BGM._type === "game" ? "game" : "menu";
  BGM.stop(true);
  BGM[kind]();
}
