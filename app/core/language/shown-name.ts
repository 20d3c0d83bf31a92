// A player, class, room or team that nobody named is stored under a French name. Who reads it sees it in his language.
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
