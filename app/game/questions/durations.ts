/*
 * Makes questions on durations: converting, adding, and finding the time between two hours of the
 * day. Most kinds turn everything into minutes, print the larger units of the total, and ask for
 * the minutes that remain. Carrying over to hours, days or weeks thus follows from the division
 * and needs no special case. The kinds stand in order of difficulty, and the level decides how far
 * down the list a question may come from.
 */
import type { Niveau } from "../../core/catalogue/tables.ts";
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { currentLevel } from "./level-draws.ts";

const DAY = 24 * 60;
const WEEK = 7 * DAY;

/**
 * The plural starts above 1, as in French.
 */
const counted = (n: number, word: string): string => `${n} ${word}${n > 1 ? "s" : ""}`;
/**
 * Gives the full hours only. The remaining minutes are what the question asks for.
 */
const hours = (minutes: number): string => `${Math.floor(minutes / 60)} h`;
const daysAndHours = (minutes: number): string => `${Math.floor(minutes / DAY)} j ${hours(minutes % DAY)}`;

/** Sorted by difficulty. Each level uses the first few kinds. */
const KINDS: readonly (() => Question)[] = [
  () => {
    const [h, m] = [rand(1, 3), rand(5, 55)];
    return { texte: `${h} h ${m} min = ? minutes en tout`, reponse: 60 * h + m };
  },
  () => {
    // 130 gives 2 h and 10 min. 120 is possible too and gives 0.
    const m = rand(65, 150);
    return { texte: `${m} minutes = ${hours(m)} et ? min`, reponse: m % 60 };
  },
  () => {
    const [h, m1, m2] = [rand(1, 2), rand(10, 40), rand(15, 45)];
    // The minutes may pass 60: 1 h 40 + 35 min is 135 in all, so 2 h and 15 min.
    const total = 60 * h + m1 + m2;
    return { texte: `${h} h ${m1} min + ${m2} min = ${hours(total)} ? min`, reponse: total % 60 };
  },
  () => {
    const [h1, m1, h2, m2] = [rand(1, 4), rand(10, 50), rand(1, 3), rand(10, 50)];
    const total = 60 * (h1 + h2) + m1 + m2;
    return { texte: `${h1} h ${m1} min + ${h2} h ${m2} min = ${hours(total)} ? min`, reponse: total % 60 };
  },
  () => {
    const [d, h] = [rand(1, 5), rand(1, 20)];
    return { texte: `${counted(d, "jour")} ${h} h = ? heures en tout`, reponse: 24 * d + h };
  },
  () => {
    const [d, h1, m1, h2, m2] = [rand(1, 3), rand(10, 22), rand(10, 50), rand(1, 5), rand(10, 50)];
    // Both minutes and hours can carry over: 1 j 22 h 40 + 3 h 30 is 3010 minutes, shown as 2 j 2
    // h with 10 to find.
    const total = d * DAY + 60 * (h1 + h2) + m1 + m2;
    return {
      texte: `${d} j ${h1} h ${m1} min + ${h2} h ${m2} min = ${daysAndHours(total)} ? min`,
      reponse: total % 60,
    };
  },
  () => {
    const [w, d] = [rand(1, 3), rand(1, 6)];
    return { texte: `${counted(w, "semaine")} ${counted(d, "jour")} = ? jours en tout`, reponse: 7 * w + d };
  },
  () => {
    // Minutes start at 10, so they need no leading zero, and the latest arrival is at 22 h, on the
    // same day.
    const [h1, m1, lasting, m2] = [rand(8, 14), rand(10, 50), rand(2, 8), rand(10, 50)];
    // m2 - m1 can be negative, but at least two hours are added, so the total stays positive. From
    // 9h40 to 12h15 is 180 + 15 - 40 = 155, so 2 h and 35 min.
    const total = 60 * lasting + m2 - m1;
    return {
      texte: `Départ ${h1}h${m1}, arrivée ${h1 + lasting}h${m2}. Durée : ${hours(total)} ? min`,
      reponse: total % 60,
    };
  },
  () => {
    const [w, d, h1, m1] = [rand(1, 2), rand(1, 6), rand(10, 23), rand(10, 55)];
    const [h2, m2] = [rand(1, 5), rand(5, 50)];
    const total = w * WEEK + d * DAY + 60 * (h1 + h2) + m1 + m2;
    // Takes out the weeks first and leaves the rest to daysAndHours, so at most 6 days are shown.
    const result = `${Math.floor(total / WEEK)} sem. ${daysAndHours(total % WEEK)}`;
    return {
      texte: `${w} sem. ${d} j ${h1} h ${m1} min + ${h2} h ${m2} min = ${result} ? min`,
      reponse: total % 60,
    };
  },
];

/**
 * How many kinds from the start of the list each level uses. A kind inserted in the middle changes
 * what these levels get.
 */
const KIND_COUNTS: Partial<Record<Niveau, number>> = { ce2: 3, cm1: 5, cm2: 7, "6eme": 7, "5eme": 7 };

/**
 * Without a count, slice() receives undefined and keeps the whole list. Only the chosen kind is
 * run.
 */
export const genDurees = (): Question => pick(KINDS.slice(0, KIND_COUNTS[currentLevel()]))();
