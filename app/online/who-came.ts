// Announces new players in a room by a sound and to screen readers, because a waiting player may not look at the screen.
import { listed } from "../core/language/joined-texts.ts";
import { runtimeUi } from "../core/language/runtime-texts.ts";
import { announce } from "../core/screen/announcer.ts";
import { SFX } from "../game/sound/sfx.ts";

/** The names by player id. */
type Friends = ReadonlyMap<string, string>;

export function tellWhoCame(before: Friends, now: Friends): void {
  const names = [...now].flatMap(([id, name]) => (before.has(id) ? [] : [name]));
  if (!names.length) return;
  SFX.notification();
  announce(runtimeUi("{names} {n|est là|sont là}.", { names: listed(names), n: names.length }));
}
