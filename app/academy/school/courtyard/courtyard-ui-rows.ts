// Texts of the courtyard.
import type { Translations } from "../../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const courtyardRows = (): readonly Translations[] => [
  ["La cour des découvertes", "The Courtyard of Discoveries", "El patio de los descubrimientos", "发现庭院"],
  ["{v0} {v0|classe|classes}", "{v0} {v0|classroom|classrooms}", "{v0} {v0|clase|clases}", "{v0} 间教室"],
  ["Choisissez une porte", "Choose a door", "Elige una puerta", "选一扇门"],
  ["Explorer les salles de l’école", "Explore the school’s rooms", "Explorar las salas de la escuela", "探索学校的教室"],
  ["Ma salle de cours", "My classroom", "Mi aula", "我的教室"],
  ["Comptoir à ouvrir", "Counter not open yet", "Mostrador por abrir", "柜台还没开"],
  ["Retrouver les commandes", "See the orders", "Ver los encargos", "看订单"],
  ["Visites en lecture seule", "Visits change nothing", "Visitas sin cambios", "只看不改"],
  ["Chaque porte ouvre une vraie classe de votre guilde. Les visites ne modifient pas la salle de son propriétaire.", "Every door opens a real classroom of your guild. A visit changes nothing in it.", "Cada puerta abre una clase real de tu gremio. Las visitas no cambian la sala de su dueño.", "每扇门后都是公会成员真正的教室。参观不会改变里面的任何东西。"],
  ["Les autres classes · {v0}", "The other classrooms · {v0}", "Las otras clases · {v0}", "其他教室 · {v0}"],
  ["Les autres salles de l’école", "The school’s other rooms", "Las otras salas de la escuela", "学校的其他教室"],
];
