// The name under which other players see this one.
import { appErrorUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { edited } from "../profile/profile-fields.ts";

export const NAME_FIELD = "onlinePlayerName";

/** The server lets everybody be called "joueur" and some digits, however many others are. */
export function ensureOnlinePseudo(): string {
  const known = viewData().profile.onlinePseudo.trim();
  if (known) return known;
  const onlinePseudo = `joueur${String(Math.floor(Math.random() * 1_000_000)).padStart(6, "0")}`;
  saveProfile({ onlinePseudo });
  return onlinePseudo;
}

/** What he has typed on the online home is his name from now on. Every game with others calls it before it opens. */
export function keepOnlineName(): string {
  const onlinePseudo = edited(NAME_FIELD)?.trim();
  if (onlinePseudo) saveProfile({ onlinePseudo });
  return ensureOnlinePseudo();
}

/** What the account's server said last, and of which name. */
const refused = { name: "", reason: "" };

export const noteNameRefusal = (name: string, reason = ""): void => void Object.assign(refused, { name, reason });

/** Why others read another name. It stands where he can change his own. */
export const nameRefusal = (): string =>
  refused.name === viewData().profile.onlinePseudo ? appErrorUi(refused.reason) : "";

offer({ ensureOnlinePseudo });
