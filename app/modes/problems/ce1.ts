import { count, countFr, type ProblemFactory, randomInt, wordProblem } from "./problem.ts";

export const ce1Problems = (): ProblemFactory[] => [
  () => {
    const owned = randomInt(2, 9);
    const won = randomInt(1, 9);
    return wordProblem({
      context: "Vie de classe",
      answer: owned + won,
      text: {
        fr: `Léo a ${owned} billes. Il gagne ${countFr(won, "bille")} à la récréation. Combien de billes a-t-il maintenant ?`,
        en: `Jack has ${owned} marbles. He wins ${count(won, "marble")} at playtime. How many marbles does he have now?`,
        es: `Hugo tiene ${owned} canicas. En el recreo gana ${count(won, "canica")}. ¿Cuántas canicas tiene ahora?`,
        zh: `小明有${owned}颗弹珠，课间又赢了${won}颗。他现在有多少颗弹珠？`,
      },
      unit: { fr: "billes", en: "marbles", es: "canicas", zh: "颗" },
      hint: {
        fr: "Il en a plus qu’avant : additionne.",
        en: "He has more than before, so add.",
        es: "Ahora tiene más que antes: suma.",
        zh: "弹珠变多了，用加法。",
      },
    });
  },
];
