// Changes the questions of some missions: the result is given and one of the numbers is hidden. The last phase of a boss adds a
// step instead. Questions that are no plain calculations stay unchanged.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { Question } from "../../core/question.ts";
import { bossPhase, type StoryMission } from "./missions.ts";

const SIMPLE = /^(\d+)\s*([+−\-×÷])\s*(\d+)$/;
const COMPOUND = /^[\d\s()+−\-×÷²³√^.,/]+$/;

export function getStoryQuestionOverride(question: Question, mission: StoryMission, questionNum: number): Question {
  const { texte, reponse, fracDen, _decimal, special } = question;
  const phase = mission.kind === "boss" ? bossPhase(questionNum) : 0;
  if (mission.kind !== "missing" && phase === 0) return question;
  if (special || fracDen || _decimal || !Number.isSafeInteger(reponse)) return question;

  const text = texte.trim();
  const [, left, sign, right] = SIMPLE.exec(text) ?? [];
  const addsStep = phase === 2;
  if (left && sign && right) {
    const calculation = `${left} ${sign} ${right}`;
    if (addsStep) {
      const hint = runtimeUi("Calcule d’abord la parenthèse, puis ajoute 2.");
      return changed(question, `(${calculation}) + 2`, reponse + 2, "final", hint);
    }
    const product = sign === "×" && (Number(left) === 0 || Number(right) === 0);
    // With a factor or dividend of 0, any number would be right.
    if (product || (sign === "÷" && reponse === 0)) return question;
    const hidesLeft = questionNum % 2 === 0;
    return changed(
      question,
      hidesLeft ? `? ${sign} ${right} = ${reponse}` : `${left} ${sign} ? = ${reponse}`,
      Number(hidesLeft ? left : right),
      "missing",
      runtimeUi("Trouve le nombre qui rend ce calcul juste."),
    );
  }
  if (!COMPOUND.test(text)) return question;
  return addsStep
    ? changed(question, `(${text}) + 2`, reponse + 2, "final", runtimeUi("Calcule la parenthèse, puis ajoute 2."))
    : changed(
        question,
        `? − 2 = (${text})`,
        reponse + 2,
        "missing",
        runtimeUi("Calcule l’expression à droite, puis trouve le nombre caché."),
      );
}

function changed(
  question: Question,
  texte: string,
  reponse: number,
  kind: "missing" | "final",
  specialHint: string,
): Question {
  const specialLabel = kind === "missing" ? runtimeUi("Nombre caché") : runtimeUi("Défi final");
  return { ...question, texte, html: "", reponse, accept: null, special: "story", specialLabel, specialHint };
}
