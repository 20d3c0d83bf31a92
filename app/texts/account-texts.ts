// The texts of the account screens: profile, settings, personalisation, recovery, devices, families.
import { textPack, type UiTextRow } from "../core/language/text-pack.ts";
import { accountRows } from "./account-rows.ts";

const pack = textPack("account", () => accountRows().map((row, i): UiTextRow => [`a${i + 1}`, ...row]));

/** A text written in French and its values apart: "Fond équipé : {v0}". Never escaped. */
export const accountText = pack.text;

/** A finished French sentence, such as the message of a request that failed. Comes back as it is when unknown. */
export const accountMessage = pack.message;
