// Texts of the daily practice in French, English, Spanish and Chinese.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Each row holds one text in the fixed order French, English, Spanish, Chinese. The French titles
 * of the two steps repeat those in `STEPS` and must stay the same there and here, character for
 * character. Names in braces are filled in and must keep their spelling in each language, though
 * their order may change. A form such as `{count|step|steps}` picks a word by the number: 1 gives
 * "1 step of 2 finished". Chinese rows need no such choice. The 5, 2 and ten in the texts are
 * fixed and rest on two steps of five questions.
 */
export const dailyPracticeRows = (): readonly Translations[] => [
  [
    "Environ cinq minutes : prenez tout le temps nécessaire.",
    "About five minutes: take all the time you need.",
    "Unos cinco minutos: tómate todo el tiempo que necesites.",
    "大约五分钟，慢慢来就好。",
  ],
  ["Votre parcours du jour", "Your path for today", "Tu recorrido de hoy", "今天的练习"],
  ["Dix calculs, deux étapes.", "Ten calculations, two steps.", "Diez cálculos, dos pasos.", "十道题，分两步。"],
  [
    "Votre petite étape du jour est terminée.",
    "Today’s little step is done.",
    "Ya has dado tu pequeño paso de hoy.",
    "今天的小小一步已经完成。",
  ],
  ["sans chronomètre", "no timer", "sin cronómetro", "不计时"],
  [
    "{count} {count|étape terminée|étapes terminées} sur 2",
    "{count} {count|step|steps} of 2 finished",
    "{count} {count|paso terminado|pasos terminados} de 2",
    "已完成 {count}/2 步",
  ],
  [
    "Votre parcours se reprend entre les étapes. Une série interrompue peut être recommencée sans valider sa progression.",
    "You can stop between the two steps and come back later. A set that you leave halfway simply starts again.",
    "Puedes parar entre los dos pasos y volver más tarde. Una serie que dejas a medias vuelve a empezar.",
    "两步之间可以随时停下，稍后再来。中途离开的一组会重新开始。",
  ],
  [
    "La sauvegarde est indisponible sur cet appareil. Libérez de l’espace avant de commencer.",
    "Nothing can be saved on this device right now. Free some space before you start.",
    "Ahora no se puede guardar nada en este dispositivo. Libera espacio antes de empezar.",
    "这台设备暂时无法保存。请先腾出一些空间再开始。",
  ],
  ["Se mettre en route", "Warm up", "Entrar en calor", "先热热身"],
  ["Renforcer un point précis", "Strengthen one thing", "Reforzar un punto concreto", "巩固一个重点"],
  ["5 calculs · {operation}", "5 calculations · {operation}", "5 cálculos · {operation}", "5 道题 · {operation}"],
  [
    "Une petite série pour retrouver vos repères avant le point à travailler.",
    "A short set to find your feet before the part that needs work.",
    "Una serie corta para coger confianza antes del punto que hay que trabajar.",
    "先做一小组找找感觉，再练需要加强的部分。",
  ],
  [
    "Étape terminée · {correct}/5 réponses justes. Les erreurs restent des pistes pour apprendre.",
    "Step finished · {correct}/5 right answers. Mistakes show you what to learn next.",
    "Paso terminado · {correct}/5 respuestas correctas. Los errores te enseñan por dónde seguir.",
    "这一步已完成 · 答对 {correct}/5 题。错题会告诉你下一步该学什么。",
  ],
  ["Terminée", "Done", "Terminado", "已完成"],
  ["Commencer l’étape {number}", "Start step {number}", "Empezar el paso {number}", "开始第 {number} 步"],
  [
    "Recommencer l’étape {number}",
    "Start step {number} again",
    "Volver a empezar el paso {number}",
    "重新开始第 {number} 步",
  ],
  ["Après la première étape", "After the first step", "Después del primer paso", "完成第一步之后"],
  [
    "Bravo pour ce temps de pratique. Votre bilan est conservé ; un nouveau parcours sera proposé demain.",
    "Well done for practising today. Your results are kept, and a new path is waiting for you tomorrow.",
    "¡Buen trabajo! Tu resumen queda guardado y mañana te espera un recorrido nuevo.",
    "练得真棒！成果已保存，明天会有新的练习等着你。",
  ],
  [
    "Vos deux séries comptent dans votre progression habituelle.",
    "Both sets count towards your usual progress.",
    "Las dos series cuentan para tu progreso habitual.",
    "这两组练习都会计入你的学习进度。",
  ],
  ["Retour à l’accueil", "Back to the home page", "Volver al inicio", "回到首页"],

  [
    "Dans vos dernières parties, {errors} {errors|réponse|réponses} sur {total} {errors|était|étaient} à revoir dans cette opération. Les calculs proposés sont de nouveaux exercices adaptés à votre niveau.",
    "In your last games, {errors} {errors|answer|answers} out of {total} went wrong in this operation. Here are new calculations at your level.",
    "En tus últimas partidas fallaste {errors} {errors|respuesta|respuestas} de {total} en esta operación. Aquí tienes cálculos nuevos de tu nivel.",
    "在你最近的游戏中，这种运算的 {total} 题里错了 {errors} 题。这里是适合你年级的新题。",
  ],
  [
    "Une courte découverte adaptée au niveau de votre profil. Vos prochaines parties aideront à choisir les points à travailler.",
    "A short first look at your level. Your next games will help to choose what to work on.",
    "Una primera toma de contacto con tu nivel. Tus próximas partidas ayudarán a elegir qué trabajar.",
    "先来一次适合你年级的小练习。之后的游戏会帮你找到该加强的地方。",
  ],
  ["Votre parcours de cinq minutes", "Your five-minute path", "Tu recorrido de cinco minutos", "你的五分钟练习"],
  ["Première étape terminée.", "First step finished.", "Primer paso terminado.", "第一步完成。"],
  [
    "Votre parcours du jour est terminé.",
    "Your path for today is finished.",
    "Tu recorrido de hoy ha terminado.",
    "今天的练习已完成。",
  ],
  [
    "La première série est enregistrée. Vous pouvez continuer ou reprendre la seconde plus tard.",
    "The first set is saved. Carry on now, or do the second one later.",
    "La primera serie está guardada. Puedes seguir ahora o hacer la segunda más tarde.",
    "第一组已保存。你可以接着做，也可以晚些再做第二组。",
  ],
  [
    "Dix calculs à votre rythme : gardez cette petite victoire.",
    "Ten calculations at your own pace: a small win to keep.",
    "Diez cálculos a tu ritmo: una pequeña victoria que es tuya.",
    "按自己的节奏完成十道题：这是属于你的小胜利。",
  ],
  ["Continuer mon parcours", "Carry on with my path", "Continuar mi recorrido", "继续练习"],
];
