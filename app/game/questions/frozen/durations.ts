/*
 * Makes questions that convert, add or subtract durations. A generator draws the parts, and most
 * of them turn these into one total in minutes, print the larger units of the result and ask for
 * the minutes that remain. The level decides how many generators, counted from the start of the
 * list, can be picked.
 */
import { state } from "../../../core/game-state.ts";
import type { Question } from "../../../core/question.ts";
import { pick, rand } from "../../../core/random.ts";

const DAY = 24 * 60;
const WEEK = 7 * DAY;

const plural = (n: number) => (n > 1 ? "s" : "");
const hours = (minutes: number) => Math.floor(minutes / 60);

/** Each level uses the first few kinds, so their order must not change. */
const KINDS: readonly (() => Question)[] = [
  () => {
    const h = rand(1, 3);
    const m = rand(5, 55);
    return { texte: `${h} h ${m} min = ? minutes en tout`, reponse: 60 * h + m };
  },
  () => {
    const m = rand(65, 150);
    // For 130 minutes the text shows 2 h and the answer is 10.
    return { texte: `${m} minutes = ${hours(m)} h et ? min`, reponse: m % 60 };
  },
  () => {
    const h = rand(1, 2);
    const m1 = rand(10, 40);
    const m2 = rand(15, 45);
    // The minutes may pass 60, and the total carries them into the hours: 1 h 35 min + 35 min is
    // 130 minutes, so 2 h 10 min.
    const total = 60 * h + m1 + m2;
    return { texte: `${h} h ${m1} min + ${m2} min = ${hours(total)} h ? min`, reponse: total % 60 };
  },
  () => {
    const h1 = rand(1, 4);
    const m1 = rand(10, 50);
    const h2 = rand(1, 3);
    const m2 = rand(10, 50);
    const total = 60 * (h1 + h2) + m1 + m2;
    return { texte: `${h1} h ${m1} min + ${h2} h ${m2} min = ${hours(total)} h ? min`, reponse: total % 60 };
  },
  () => {
    const d = rand(1, 5);
    const h = rand(1, 20);
    return { texte: `${d} jour${plural(d)} ${h} h = ? heures en tout`, reponse: 24 * d + h };
  },
  () => {
    const d = rand(1, 3);
    const h1 = rand(10, 22);
    const m1 = rand(10, 50);
    const h2 = rand(1, 5);
    const m2 = rand(10, 50);
    const total = d * DAY + 60 * (h1 + h2) + m1 + m2;
    // The hours can carry into a new day, so the days are also taken from the total and not from
    // d.
    const sum = `${Math.floor(total / DAY)} j ${hours(total % DAY)} h`;
    return { texte: `${d} j ${h1} h ${m1} min + ${h2} h ${m2} min = ${sum} ? min`, reponse: total % 60 };
  },
  () => {
    const w = rand(1, 3);
    const d = rand(1, 6);
    return { texte: `${w} semaine${plural(w)} ${d} jour${plural(d)} = ? jours en tout`, reponse: 7 * w + d };
  },
  () => {
    // Minutes start at 10, so they need no leading zero. The arrival is at 22 h at the latest, on
    // the same day.
    const h1 = rand(8, 14);
    const m1 = rand(10, 50);
    const h2 = h1 + rand(2, 8);
    const m2 = rand(10, 50);
    // The difference of the minutes may be negative, but at least two hours lie between the times.
    // From 8h50 to 10h10 gives 120 − 40 = 80 minutes, so 1 h 20 min.
    const length = 60 * (h2 - h1) + m2 - m1;
    return {
      texte: `Départ ${h1}h${m1}, arrivée ${h2}h${m2}. Durée : ${hours(length)} h ? min`,
      reponse: length % 60,
    };
  },
  () => {
    const w = rand(1, 2);
    const d = rand(1, 6);
    const h = rand(10, 23);
    const m1 = rand(10, 55);
    const h2 = rand(1, 5);
    const m2 = rand(5, 50);
    const total = w * WEEK + d * DAY + 60 * (h + h2) + m1 + m2;
    const rest = total % WEEK;
    const sum = `${Math.floor(total / WEEK)} sem. ${Math.floor(rest / DAY)} j ${hours(rest % DAY)} h`;
    return { texte: `${w} sem. ${d} j ${h} h ${m1} min + ${h2} h ${m2} min = ${sum} ? min`, reponse: rest % 60 };
  },
];

const KIND_COUNT: Record<string, number> = { ce1: 7, ce2: 3, cm1: 5, cm2: 7, "6eme": 7, "5eme": 7 };

/**
 * A level without a count gets undefined as the end of the slice, and so the complete list with
 * the last two kinds.
 */
export const genDurees = (): Question => pick(KINDS.slice(0, KIND_COUNT[state.niveau ?? ""]))();
