// The name that other players see.
import { appErrorUi } from "../../core/language/runtime-texts.ts";
import { offer } from "../../core/page.ts";
import { viewData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { edited } from "../profile/profile-fields.ts";

export const NAME_FIELD = "onlinePlayerName";

/** A player without a pseudonym gets "joueur" and six digits. The server does not ask for such names to be unique. */
export function ensureOnlinePseudo(): string {
  const known = viewData().profile.onlinePseudo.trim();
  if (known) return known;
  const onlinePseudo = `joueur${String(Math.floor(Math.random() * 1_000_000)).padStart(6, "0")}`;
  saveProfile({ onlinePseudo });
  return onlinePseudo;
}

/** Stores the name that was typed on the online home. Every game with others calls this before it opens. */
export function keepOnlineName(): string {
  const onlinePseudo = edited(NAME_FIELD)?.trim();
  if (onlinePseudo) saveProfile({ onlinePseudo });
  return ensureOnlinePseudo();
}

/** The last name that the server has refused to show, and why. */
const refused = { name: "", reason: "" };

export const noteNameRefusal = (name: string, reason = ""): void => void Object.assign(refused, { name, reason });

/** Why other players see another name. Shown beside the field where the player can change the name. */
export const nameRefusal = (): string =>
  refused.name === viewData().profile.onlinePseudo ? appErrorUi(refused.reason) : "";

offer({ ensureOnlinePseudo });
