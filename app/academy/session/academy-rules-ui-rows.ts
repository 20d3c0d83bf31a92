// What the rules of the academy say in sentences, told anew with the names in them.
import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const academyRulesRows = (): readonly Translations[] => [
  ["Réussissez 3 exercices pour {v0}.", "Solve 3 exercises: {v0}.", "Resuelve 3 ejercicios: {v0}.", "做对 3 题：{v0}。"],
  ["Accompagnez {v0} avec 3 exercices : {v1}. Récompense : 4 savoirs et 1 bois.", "Help {v0} with 3 exercises: {v1}. You get 4 knowledge and 1 wood.", "Acompaña a {v0} con 3 ejercicios: {v1}. Ganas 4 saberes y 1 madera.", "用 3 道题陪伴{v0}：{v1}。奖励：4 知识和 1 木材。"],
  ["Avancez {v0} avec 3 exercices. Récompense : 4 savoirs et 1 bois.", "3 exercises for: {v0}. You get 4 knowledge and 1 wood.", "3 ejercicios para: {v0}. Ganas 4 saberes y 1 madera.", "用 3 道题推进{v0}。奖励：4 知识和 1 木材。"],
  ["Avancez {v0} avec 3 exercices. Récompense : 4 savoirs et 1 bois, plus 3 cristaux et une nouvelle exposition.", "3 exercises for: {v0}. You get 4 knowledge, 1 wood, 3 crystals and a new exhibit.", "3 ejercicios para: {v0}. Ganas 4 saberes, 1 madera, 3 cristales y una nueva exposición.", "用 3 道题推进{v0}。奖励：4 知识、1 木材、3 水晶和一件新展品。"],
  ["Assembler {v0} · 3 exercices", "Assemble: {v0} · 3 exercises", "Montar: {v0} · 3 ejercicios", "组装{v0} · 3 题"],
  ["Fabriquer {v0} · 3 exercices", "Make: {v0} · 3 exercises", "Fabricar: {v0} · 3 ejercicios", "制作{v0} · 3 题"],
  ["Réussissez trois exercices pour {v0}. Les matériaux sont débités seulement à la validation finale.", "Solve three exercises: {v0}. The materials are only used at the very end.", "Resuelve tres ejercicios: {v0}. Los materiales solo se gastan al final.", "做对三道题：{v0}。材料到最后才会用掉。"],
  ["Relevez trois énigmes de {v0} pour ramener {v1} savoirs, {v2} bois et {v3} cristaux.", "Solve three riddles ({v0}) to bring home {v1} knowledge, {v2} wood and {v3} crystals.", "Resuelve tres enigmas ({v0}) para traer {v1} saberes, {v2} maderas y {v3} cristales.", "解开{v0}的三道谜题，带回 {v1} 知识、{v2} 木材和 {v3} 水晶。"],

  ["{v0} rejoint votre réserve.", "{v0}: it is in your store now.", "{v0}: ya está en tu reserva.", "{v0}已放进储藏室。"],
  ["{v0} a reçu sa commande.", "{v0} has received the order.", "{v0} ha recibido su encargo.", "{v0}收到了订单。"],
  ["{v0} : mission terminée.", "{v0}: mission complete.", "{v0}: misión terminada.", "{v0}：任务完成。"],
  ["{v0} passe au niveau {v1}.", "{v0}: now level {v1}.", "{v0}: ya en el nivel {v1}.", "{v0}升到 {v1} 级。"],
  ["Votre salle se spécialise en {v0}.", "Your room’s specialty is now: {v0}.", "Tu sala se especializa ahora en: {v0}.", "教室的专长现在是{v0}。"],
  ["{v0} : {v1}. {v2}", "{v0}: {v1}. {v2}", "{v0}: {v1}. {v2}", "{v0}：{v1}。{v2}"],
  ["{v0} est exposé dans la salle.", "On show in your room: {v0}.", "Expuesto en la sala: {v0}.", "{v0}已在教室里展出。"],
  ["{v0} rejoint les créations de votre salle.", "New among your room’s creations: {v0}.", "Nuevo entre las creaciones de tu sala: {v0}.", "{v0}成了教室里的新作品。"],
  ["Les prochaines étapes donneront vie à cette création.", "The next steps will bring this creation to life.", "Los próximos pasos darán vida a esta creación.", "接下来的几步会让这件作品诞生。"],
  ["Votre équipe est partie vers {v0}. Le trajet continue même si vous fermez l’application.", "Your team has left. Next stop: {v0}. The journey goes on even when you close the app.", "Tu equipo ha salido. Destino: {v0}. El viaje sigue aunque cierres la aplicación.", "队伍已出发，去找{v0}。关掉程序，旅程也会继续。"],
  ["{v0} : défi résolu, les apprentis sont rentrés avec leurs ressources.", "{v0}: challenge solved. The apprentices are home with what they found.", "{v0}: reto superado. Los aprendices han vuelto con sus recursos.", "{v0}：挑战成功，学徒们带着资源回来了。"],
  ["L’équipe est rentrée dans la salle. Aucune récompense ni ressource dépensée.", "The team is back. Nothing won, nothing spent.", "El equipo ha vuelto a la sala. Nada ganado, nada gastado.", "队伍回到了教室，没有奖励，也没有花费。"],
  ["{v0} : exposition débloquée dans votre salle, avec 3 cristaux.", "{v0}: new exhibit in your room, with 3 crystals.", "{v0}: nueva exposición en tu sala, con 3 cristales.", "{v0}：教室有了新展品，还得到 3 水晶。"],
  ["{v0} : série {v1}/9 terminée. Prochaine exposition à {v2}/9.", "{v0}: set {v1}/9 finished. Next exhibit at {v2}/9.", "{v0}: serie {v1}/9 terminada. Próxima exposición en {v2}/9.", "{v0}：第 {v1}/9 组完成，到 {v2}/9 有新展品。"],
  ["{v0} : commande terminée et récompense enregistrée.", "{v0}: order finished, reward received.", "{v0}: encargo terminado y recompensa recibida.", "{v0}：订单完成，奖励已收到。"],
  ["{v0} : chapitre célébré. {v1}.", "{v0}: chapter celebrated. {v1}.", "{v0}: capítulo celebrado. {v1}.", "{v0}：这一章庆祝过了。{v1}。"],
  ["Ambiance {v0} équipée dans votre salle.", "Your room’s new mood: {v0}.", "Nuevo ambiente de tu sala: {v0}.", "教室换上了{v0}氛围。"],
  ["{v0} : nouvel emplacement enregistré.", "{v0}: new place saved.", "{v0}: nuevo lugar guardado.", "{v0}：新位置已保存。"],
];
