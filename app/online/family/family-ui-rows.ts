// What the family's screens say besides their texts by key.
import type { Translations } from "../../core/language/text-pack.ts";

export const familyUiRows = (): readonly Translations[] => [
  ["Qui suit ta progression", "Who follows your progress", "Quién sigue tu progreso", "谁在关注你的进度"],
  ["Famille, avec {v0}", "Family, with {v0}", "Familia, con {v0}", "家庭，成员：{v0}"],
  [
    "Classe. Pour la quitter, demande à ton enseignant.",
    "Class. Only the teacher can take you out of it: ask them.",
    "Clase. Solo tu profesor puede sacarte de ella: pídeselo.",
    "班级。只有老师能把你移出，请向老师提出。",
  ],
  ["Quitter cette famille", "Leave this family", "Salir de esta familia", "退出这个家庭"],
  ["Quitter la famille « {v0} » ?", "Leave the family “{v0}”?", "¿Salir de la familia «{v0}»?", "要退出家庭“{v0}”吗？"],
  [
    "Elle ne verra plus ta progression et ne pourra plus te donner de devoirs.",
    "They will no longer see your progress, nor be able to set you homework.",
    "Ya no verá tu progreso ni podrá ponerte deberes.",
    "这个家庭将看不到你的进度，也不能再给你布置作业。",
  ],
  [
    "✅ Tu as quitté la famille « {v0} ».",
    "✅ You have left the family “{v0}”.",
    "✅ Has salido de la familia «{v0}».",
    "✅ 你已退出家庭“{v0}”。",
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
];
