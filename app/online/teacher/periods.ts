// The French school year in five periods. July and August belong to none.
import { runtimeUi } from "../../core/language/runtime-texts.ts";

export interface SchoolPeriod {
  id: string;
  label: string;
  desc: string;
  /** Of the calendar, January being 1. */
  months: readonly number[];
}

export const PERIODES_SCOLAIRES: readonly SchoolPeriod[] = [
  { id: "P1", label: "Période 1", desc: "Septembre — Octobre", months: [9, 10] },
  { id: "P2", label: "Période 2", desc: "Novembre — Décembre", months: [11, 12] },
  { id: "P3", label: "Période 3", desc: "Janvier — Février", months: [1, 2] },
  { id: "P4", label: "Période 4", desc: "Mars — Avril", months: [3, 4] },
  { id: "P5", label: "Période 5", desc: "Mai — Juin", months: [5, 6] },
];

/** By the calendar of this device. The year does not count: only the latest games are known. */
export function periodOf(date: unknown): SchoolPeriod | undefined {
  const month = new Date(date instanceof Date || typeof date === "number" ? date : String(date ?? "")).getMonth() + 1;
  return PERIODES_SCOLAIRES.find(({ months }) => months.includes(month));
}

/** In the summer the next one that comes. */
export const currentPeriod = (now = new Date()): SchoolPeriod => periodOf(now) ?? PERIODES_SCOLAIRES[0]!;

/** As the teacher reads it; registers keep the French label. */
export const periodLabel = ({ label }: SchoolPeriod): string => runtimeUi(label);
export const periodMonths = ({ desc }: SchoolPeriod): string => runtimeUi(desc);
