// The texts of the family's screens, besides the texts with keys.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Each row holds the same text in French, English, Spanish and Chinese, in this order. The French
 * one is what the screens pass to `runtimeUi`, so it must match there to the letter, including the
 * curved apostrophes and the braces: `whyFiguresStandStill` and `homeworkBadge` in family-view.ts
 * use two of these rows, and a new wording has to be changed in both places. `{n}` is the number,
 * and `{n|one|many}` picks the word that goes with it: 1 gives "1 devoir terminé", 3 gives "3
 * devoirs terminés". The Chinese row has a single form and needs no choice.
 */
export const familyUiRows = (): readonly Translations[] => [
  ["Choisis…", "Choose…", "Elige…", "请选择……"],
  [
    "Un enfant peut rejoindre la famille à partir de 15 ans. Avant, suis ses progrès sur son propre appareil, dans l’Espace parents (Paramètres, puis Mode Parent).",
    "A child can join the family from the age of 15. Until then, follow their progress on their own device, in the Parent area (Settings, then Parent mode).",
    "Un hijo puede unirse a la familia a partir de los 15 años. Hasta entonces, sigue su progreso en su propio dispositivo, en el Espacio de padres (Ajustes, luego Modo familia).",
    "孩子满 15 岁才能加入家庭。在此之前，请在孩子自己的设备上查看进步：先打开设置，再进入家长模式里的家长空间。",
  ],
  ["Papa", "Dad", "Papá", "爸爸"],
  ["Maman", "Mum", "Mamá", "妈妈"],
  ["Belle-Maman", "Stepmum", "Madrastra", "继母"],
  ["Beau-Papa", "Stepdad", "Padrastro", "继父"],
  ["Mamie", "Grandma", "Abuela", "奶奶"],
  ["Papi", "Grandpa", "Abuelo", "爷爷"],
  ["Belle-Mamie", "Step-grandma", "Abuelastra", "继祖母"],
  ["Beau-Papi", "Step-grandpa", "Abuelastro", "继祖父"],
  ["Marraine", "Godmother", "Madrina", "教母"],
  ["Parrain", "Godfather", "Padrino", "教父"],
  ["Tuteur", "Guardian (man)", "Tutor", "监护人（男）"],
  ["Tutrice", "Guardian (woman)", "Tutora", "监护人（女）"],
  ["Frère", "Brother", "Hermano", "哥哥"],
  ["Sœur", "Sister", "Hermana", "姐姐"],
  ["Nounou", "Nanny", "Niñera", "保姆"],
  [
    "{n} {n|devoir terminé|devoirs terminés}",
    "{n} homework {n|task|tasks} done",
    "{n} {n|ejercicio terminado|ejercicios terminados}",
    "已完成 {n} 份作业",
  ],
  [
    "Si les chiffres d’un enfant ne bougent plus, son appareil est hors ligne, ou son profil indique moins de 15 ans : tes devoirs ne lui arrivent plus non plus.",
    "If a child’s figures stand still, their device is offline, or their profile says that they are under 15: your homework no longer reaches them either.",
    "Si las cifras de un hijo no se mueven, su dispositivo está sin conexión o su perfil indica menos de 15 años: tus deberes tampoco le llegan.",
    "如果孩子的数据不再变化，说明他的设备离线，或个人资料显示未满 15 岁：你布置的作业也无法送达。",
  ],
];
