// Texts for the practice of a level, in French, English, Spanish and Chinese.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Each row gives one text in a fixed order of languages, and its French entry is also the key that
 * runtimeUi calls use. Changing the French here means changing the call as well. Names in braces
 * must stay the same in all four entries, since the caller fills them by name: `correct` 9 and
 * `total` 10 give "9/10 right answers". Some rows have the numbers 10 and 8 written out; these
 * have to agree with QUESTIONS and TARGET in stage-practice.ts, because nothing fills them in.
 */
export const ascensionRows = (): readonly Translations[] => [
  [
    "Préparer un palier à votre rythme",
    "Prepare a stage at your own pace",
    "Preparar una etapa a tu ritmo",
    "按自己的节奏练好一级",
  ],
  [
    "10 calculs sans chronomètre. Objectif : 8 bonnes réponses. Cet entraînement améliore votre progression personnelle sans entrer au classement Ascension.",
    "10 calculations with no timer. The goal: 8 right answers. This practice counts for you alone, not for the Ascension ranking.",
    "10 cálculos sin cronómetro. Objetivo: 8 respuestas correctas. Esta práctica cuenta para ti, no para la clasificación del Ascenso.",
    "10 道题，不计时。目标：答对 8 题。这项练习只算你自己的进步，不计入攀登排行榜。",
  ],
  ["Palier à travailler", "Stage to practise", "Etapa que quieres practicar", "要练习的级别"],
  ["S’entraîner sur ce palier", "Practise this stage", "Practicar esta etapa", "练习这一级"],
  ["Objectif du palier atteint !", "Stage goal reached!", "¡Objetivo de la etapa conseguido!", "达成本级目标！"],
  ["Votre entraînement est terminé.", "Your practice is finished.", "Tu práctica ha terminado.", "练习完成。"],
  [
    "{level} · Entraînement personnel, hors classement Ascension",
    "{level} · Personal practice, outside the Ascension ranking",
    "{level} · Práctica personal, fuera de la clasificación del Ascenso",
    "{level} · 个人练习，不计入攀登排行榜",
  ],
  ["Ascension · Entraînement", "Ascension · Practice", "Ascenso · Práctica", "攀登 · 练习"],
  [
    "{correct}/{total} bonnes réponses",
    "{correct}/{total} right answers",
    "{correct}/{total} respuestas correctas",
    "答对 {correct}/{total} 道",
  ],
  [
    "Objectif : {target}/{questions}. Meilleur résultat personnel sur ce palier : {best}/{questions}.",
    "Goal: {target}/{questions}. Your personal best on this stage: {best}/{questions}.",
    "Objetivo: {target}/{questions}. Tu mejor resultado en esta etapa: {best}/{questions}.",
    "目标：{target}/{questions}。你在这一级的最好成绩：{best}/{questions}。",
  ],
  [
    "Vous avez consolidé ce palier. Vous pouvez viser le sans-faute ou retrouver le défi Ascension.",
    "This stage is yours. Go for a perfect run, or go back to the Ascension challenge.",
    "Esta etapa ya es tuya. Puedes intentar no fallar ninguna o volver al reto del Ascenso.",
    "这一级你已经掌握了。可以试试全部答对，也可以回去挑战攀登。",
  ],
  [
    "Chaque essai compte pour apprendre. Reprenez ce palier à votre rythme.",
    "Every try helps you learn. Take this stage again at your own pace.",
    "Cada intento ayuda a aprender. Repite esta etapa a tu ritmo.",
    "每一次尝试都是在学习。按自己的节奏再来一次吧。",
  ],
  ["Rejouer ce palier", "Play this stage again", "Repetir esta etapa", "再练这一级"],
  ["Revenir aux paliers", "Back to the stages", "Volver a las etapas", "返回级别列表"],
  [
    "Prépare ta prochaine ascension",
    "Get ready for your next climb",
    "Prepara tu próximo ascenso",
    "为下一次攀登做准备",
  ],
  [
    "{level} · {operation} : 10 calculs ciblés pour consolider ce palier, sans chronomètre et hors classement.",
    "{level} · {operation}: 10 calculations chosen to strengthen this stage, with no timer and no ranking.",
    "{level} · {operation}: 10 cálculos para reforzar esta etapa, sin cronómetro y fuera de la clasificación.",
    "{level} · {operation}：10 道针对性练习，巩固这一级，不计时，也不排名。",
  ],
  ["S’entraîner pour repartir", "Practise, then climb again", "Practicar para volver a subir", "练一练再出发"],
  ["Objectif d’entraînement", "Practice goal", "Objetivo de la práctica", "练习目标"],
  [
    "Entraînement Ascension · {level}",
    "Ascension practice · {level}",
    "Práctica de Ascenso · {level}",
    "攀登练习 · {level}",
  ],
  [
    "Objectif personnel : {target} bonnes réponses sur {total}, sans chronomètre ni classement.",
    "Your own goal: {target} right answers out of {total}, with no timer and no ranking.",
    "Objetivo personal: {target} respuestas correctas de {total}, sin cronómetro ni clasificación.",
    "个人目标：{total} 题答对 {target} 题，不计时，也不排名。",
  ],
];
