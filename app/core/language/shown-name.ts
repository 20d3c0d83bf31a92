// A player, class, room or team without a name is stored with a French default name. `shownName` translates it for the reader.
import { PROFILE_FIELDS } from "../record/record-fields.ts";
import { runtimeUi } from "./runtime-texts.ts";

const { studentName, className, roomName, teamName } = PROFILE_FIELDS;
const STANDARD = new Set<string>([
  ...[studentName, className, roomName, teamName].map(({ usual }) => usual),
  "Équipe 2",
  "Joueur",
  "Salon privé",
]);

export const shownName = (name: string): string => (STANDARD.has(name) ? runtimeUi(name) : name);
