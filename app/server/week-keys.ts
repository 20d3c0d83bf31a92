// The calendar of school competitions, in the server's local time.
import type { DayTheme } from "../rules/replies/competition-replies.ts";
import { getCurrentLeagueWeekKey } from "./period-keys.ts";

/** The ISO week, "YYYY-Www". It begins on Monday, and its year is that of its Thursday. */
export function getWeekKey(now: number): string {
  const date = new Date(now);
  return getCurrentLeagueWeekKey(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()));
}

/** 0 for Sunday. */
export const getDayOfWeek = (now: number): number => new Date(now).getDay();

/** By day of the week, starting with Sunday. */
const SCHOOL_WAR_THEMES: readonly DayTheme[] = [
  { id: "contre_montre", label: "Contre-la-montre", icon: "⏱️" },
  { id: "multiplication", label: "Tables de multiplication", icon: "×" },
  { id: "addition_soustraction", label: "Additions & Soustractions", icon: "±" },
  { id: "probleme", label: "Problèmes", icon: "🧩" },
  { id: "enchaine", label: "Calcul enchaîné", icon: "⛓️" },
  { id: "melange", label: "Mélange de tout", icon: "🎲" },
  { id: "fraction", label: "Fractions & Décimales", icon: "½" },
];

export const getTodayTheme = (now: number): DayTheme => SCHOOL_WAR_THEMES[getDayOfWeek(now)]!;

/** In the format that clients expect. */
export const weekProgramme = (now: number) => ({
  week: getWeekKey(now),
  today: getTodayTheme(now),
  themes: Object.fromEntries(Object.entries(SCHOOL_WAR_THEMES)),
});

export const SCHOOL_CATEGORIES = ["primaire", "college", "lycee"] as const;
export type SchoolCategory = (typeof SCHOOL_CATEGORIES)[number];

const COLLEGE_LEVELS = new Set(["6eme", "5eme", "4eme", "3eme"]);
const LYCEE_LEVELS = new Set(["2nde", "1ere", "terminale", "concours"]);

export function getSchoolCategory(classe: string): SchoolCategory {
  if (COLLEGE_LEVELS.has(classe)) return "college";
  return LYCEE_LEVELS.has(classe) ? "lycee" : "primaire";
}
