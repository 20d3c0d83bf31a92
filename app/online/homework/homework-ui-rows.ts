// Texts about homework for pupils, and about pupils' requests for teachers and parents.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Each row holds French, English, Spanish and Chinese, in that order. The French text is also the
 * key that cards.ts and playing.ts pass to `runtimeUi`, so a changed word, accent or space here
 * must be changed in the caller too. Placeholders keep their names in all four languages but may
 * move within the sentence. A form such as `{total|partie|parties}` chooses the word by the number
 * in `total`, not by the games done: 1 of 3 still reads "parties". The Chinese texts use the plain
 * number because their wording stays the same.
 */
export const homeworkUiRows = (): readonly Translations[] => [
  ["20 questions", "20 questions", "20 preguntas", "20 道题"],
  ["50 questions", "50 questions", "50 preguntas", "50 道题"],
  ["Mode expert", "Expert mode", "Modo experto", "专家模式"],
  ["Examen", "Exam", "Examen", "考试"],
  ["Maths", "Maths", "Mates", "数学"],
  ["Parent", "Parent", "Padre o madre", "家长"],
  ["{v0} à faire", "{v0} to do", "{v0} por hacer", "要完成：{v0}"],
  [
    "{v0} {v0|partie|parties} à faire",
    "{v0} {v0|game|games} to play",
    "{v0} {v0|partida|partidas} por jugar",
    "要玩 {v0} 局",
  ],
  [
    "{source} • {done}/{total} {total|partie|parties} • Avant le {deadline}",
    "{source} • {done}/{total} {total|game|games} • By {deadline}",
    "{source} • {done}/{total} {total|partida|partidas} • Antes del {deadline}",
    "{source} • {done}/{total} 局 • 截止 {deadline}",
  ],
  [
    "Ce devoir utilise une configuration indisponible. Demande à son auteur de le recréer.",
    "This homework cannot be played here. Ask whoever set it to make it again.",
    "Estos deberes no se pueden jugar aquí. Pide a quien los puso que los vuelva a crear.",
    "这份作业的设置不可用。请布置作业的人重新创建。",
  ],
  [
    "📚 Ton devoir est gardé sur cet appareil. Il partira dès que la connexion reviendra.",
    "📚 Your homework is kept on this device. It will be sent as soon as the connection is back.",
    "📚 Tus deberes se guardan en este dispositivo. Se enviarán en cuanto vuelva la conexión.",
    "📚 你的作业已保存在本设备上，网络恢复后会自动发送。",
  ],
  [
    "📚 Devoir : {done}/{total} {total|partie jouée|parties jouées}",
    "📚 Homework: {done}/{total} {total|game|games} played",
    "📚 Deberes: {done}/{total} {total|partida jugada|partidas jugadas}",
    "📚 作业：已玩 {done}/{total} 局",
  ],

  [
    "⚠️ Connecte-toi pour demander un exercice.",
    "⚠️ Sign in to ask for an exercise.",
    "⚠️ Conéctate para pedir un ejercicio.",
    "⚠️ 请先登录，再请求练习。",
  ],
  [
    "Choisis qui peut te donner un nouvel exercice",
    "Choose who can give you a new exercise",
    "Elige quién puede darte un ejercicio nuevo",
    "选择谁可以给你新的练习",
  ],
  ["Enseignant ({v0})", "Teacher of {v0}", "Profesor ({v0})", "{v0} 的老师"],
  ["Chargement…", "Loading…", "Cargando…", "正在加载……"],
  [
    "✅ Demande envoyée à {v0}. Tu seras prévenu quand l'exercice sera prêt.",
    "✅ Request sent to {v0}. You will be told when the exercise is ready.",
    "✅ Petición enviada a {v0}. Te avisaremos cuando el ejercicio esté listo.",
    "✅ 已向 {v0} 发送请求。练习准备好后会通知你。",
  ],

  [
    "{n} {n|demande|demandes} d'exercice en attente",
    "{n} {n|request|requests} for an exercise",
    "{n} {n|petición|peticiones} de ejercicio en espera",
    "{n} 个练习请求待处理",
  ],
  ["{v1} demande un exercice", "{v1} asks for an exercise", "{v1} pide un ejercicio", "{v1} 请求一份练习"],
  ["Créer", "Create", "Crear", "创建"],
  ["Refuser cette demande", "Decline this request", "Rechazar esta petición", "拒绝此请求"],
];
