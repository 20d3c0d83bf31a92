// What the family's screens say besides their texts by key.
import type { Translations } from "../../core/language/text-pack.ts";

export const familyUiRows = (): readonly Translations[] => [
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
