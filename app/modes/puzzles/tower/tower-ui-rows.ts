// Texts of the calculation tower: paths, questions, routes and results.
import type { Translations } from "../../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const towerUiRows = (): readonly Translations[] => [
  // Paths
  ["Une tour à ton rythme", "A tower at your own pace", "Una torre a tu ritmo", "按自己的节奏盖塔"],
  ["{v0} · Choisis ton parcours.", "{v0} · Choose your path.", "{v0} · Elige tu recorrido.", "{v0} · 选择路线。"],
  ["Initiation · 10 étages", "Beginner · 10 floors", "Iniciación · 10 pisos", "入门 · 10 层"],
  ["Un palier protégé à 5 étages, un étage perdu par erreur. Jusqu’à 30 questions.{v1}", "Floor 5 is safe once you reach it, and a mistake costs one floor. Up to 30 questions.{v1}", "El piso 5 queda protegido al alcanzarlo, y cada error cuesta un piso. Hasta 30 preguntas.{v1}", "到达第 5 层后就不会再掉下去，答错一题少一层。最多 30 题。{v1}"],
  ["Reprends au palier 5.", "Go on from floor 5.", "Continúa desde el piso 5.", "从第 5 层继续。"],
  ["Défi · 20 étages", "Challenge · 20 floors", "Reto · 20 pisos", "挑战 · 20 层"],
  ["Un étage gagné par bonne réponse, deux perdus par erreur. Le défi original.", "One floor up for each right answer, two down for each mistake. The original challenge.", "Un piso más por respuesta correcta, dos menos por error. El reto original.", "答对加一层，答错少两层。最初的挑战。"],
  ["Aventure · Choisis ta montée", "Adventure · Choose your climb", "Aventura · Elige tu subida", "冒险 · 选择怎么往上盖"],
  ["20 étages, des choix aux paliers 5, 10 et 15. Jusqu’à 50 questions pour cette aventure personnelle sans classement.", "20 floors, with a choice at floors 5, 10 and 15. Up to 50 questions in this adventure of your own, outside the rankings.", "20 pisos, con decisiones en los pisos 5, 10 y 15. Hasta 50 preguntas en esta aventura personal, sin clasificación.", "共 20 层，到第 5、10、15 层时可以选择。最多 50 题，这是你自己的冒险，不计入排行榜。"],
  ["Recommencer l’initiation depuis le début", "Start the beginner’s tower again from the ground", "Volver a empezar la iniciación desde el suelo", "从头开始入门塔"],

  // The tower and its questions
  ["Tour : {v0} {v0|étage construit|étages construits} sur {v1}", "Tower: {v0} of {v1} floors built", "Torre: {v0} de {v1} pisos construidos", "高塔：已盖 {v0} 层，共 {v1} 层"],
  ["🔒 Palier 5 protégé et sauvegardé sur cet appareil.", "🔒 Floor 5 is safe and saved on this device.", "🔒 Piso 5 protegido y guardado en este dispositivo.", "🔒 第 5 层已受保护，并保存在这台设备上。"],
  ["🔒 Palier 5 protégé pour cette partie. L’appareil n’a pas pu l’enregistrer : nouvel essai à la prochaine réponse.", "🔒 Floor 5 is safe for this game. This device could not save it yet and will try again at your next answer.", "🔒 Piso 5 protegido en esta partida. El dispositivo no ha podido guardarlo: lo intentará de nuevo con tu próxima respuesta.", "🔒 本局第 5 层已受保护。设备暂时没有保存成功，下次答题时会再试。"],
  ["Prochain palier protégé : 5 étages.", "Next safe floor: 5.", "Próximo piso protegido: el 5.", "下一个受保护的楼层：第 5 层。"],
  ["Entraînement : cet essai ne change pas ta tour.", "Practice: this try does not change your tower.", "Práctica: este intento no cambia tu torre.", "练习：这次不会影响你的塔。"],
  ["Ta réponse à {v4}", "Your answer to {v4}", "Tu respuesta a {v4}", "{v4} 的答案"],
  ["Étage {v0} sur {v1}. Question {v2} : {v3}", "Floor {v0} of {v1}. Question {v2}: {v3}", "Piso {v0} de {v1}. Pregunta {v2}: {v3}", "第 {v0} 层，共 {v1} 层。第 {v2} 题：{v3}"],

  // Answers
  ["+1 étage ! ({floor}/{target})", "+1 floor! ({floor}/{target})", "¡+1 piso! ({floor}/{target})", "+1 层！（{floor}/{target}）"],
  ["+2 étages ! ({floor}/{target})", "+2 floors! ({floor}/{target})", "¡+2 pisos! ({floor}/{target})", "+2 层！（{floor}/{target}）"],
  ["Palier protégé atteint !", "You reached the safe floor!", "¡Has llegado al piso protegido!", "到达受保护的楼层！"],
  ["Correct. Un étage gagné, tu es à {v0} sur {v1}.", "Right. One floor up: you are on {v0} of {v1}.", "Correcto. Un piso más: vas por el {v0} de {v1}.", "正确。加盖一层，现在第 {v0} 层，共 {v1} 层。"],
  ["−{v0} {v0|étage|étages}", "−{v0} {v0|floor|floors}", "−{v0} {v0|piso|pisos}", "−{v0} 层"],
  ["Ton palier est protégé", "Your floor is safe", "Tu piso está protegido", "你的楼层受到保护"],
  ["Ta tour reste au départ", "Your tower stays on the ground", "Tu torre sigue en el punto de partida", "你的塔还在起点"],
  ["À revoir. {v0}. Réponse : {v1}.", "Not quite. {v0}. Answer: {v1}.", "Casi. {v0}. Respuesta: {v1}.", "再想想。{v0}。答案：{v1}。"],
  ["La bonne réponse est {v0}. {v1}. Tu peux comprendre, réessayer ou continuer.", "The right answer is {v0}. {v1}. You can see why, try again or go on.", "La respuesta correcta es {v0}. {v1}. Puedes ver por qué, reintentarlo o continuar.", "正确答案是 {v0}。{v1}。你可以看讲解、再试一次或继续。"],
  ["Réessayer cette question", "Try this question again", "Reintentar esta pregunta", "再试这道题"],
  ["Continuer la tour", "Go on with the tower", "Continuar la torre", "继续盖塔"],
  ["✓ Bien compris !", "✓ You’ve got it!", "✓ ¡Entendido!", "✓ 弄懂了！"],
  ["Bien compris ! Continue la tour.", "You’ve got it! Go on with the tower.", "¡Entendido! Sigue con la torre.", "弄懂了！继续盖塔吧。"],
  ["À revoir :", "Not quite:", "Casi:", "再想想："],
  ["On part de {v0} et on ajoute {v1} : {v2} + {v3} = {v4}.", "Start from {v0} and add {v1}: {v2} + {v3} = {v4}.", "Se parte de {v0} y se suma {v1}: {v2} + {v3} = {v4}.", "从 {v0} 开始，加上 {v1}：{v2} + {v3} = {v4}。"],
  ["{v0} − {v1} = {v2}. Pour vérifier, {v2} + {v1} = {v0}.", "{v0} − {v1} = {v2}. To check: {v2} + {v1} = {v0}.", "{v0} − {v1} = {v2}. Para comprobarlo: {v2} + {v1} = {v0}.", "{v0} − {v1} = {v2}。验算：{v2} + {v1} = {v0}。"],
  ["{v0} × {v1} = {v2}. Cela fait {v1} {v1|groupe|groupes} de {v0}.", "{v0} × {v1} = {v2}. That is {v1} groups of {v0}.", "{v0} × {v1} = {v2}. Son {v1} grupos de {v0}.", "{v0} × {v1} = {v2}。也就是 {v1} 个 {v0}。"],
  ["{v0} ÷ {v1} = {v2}, car {v1} × {v2} = {v0}.", "{v0} ÷ {v1} = {v2}, because {v1} × {v2} = {v0}.", "{v0} ÷ {v1} = {v2}, porque {v1} × {v2} = {v0}.", "{v0} ÷ {v1} = {v2}，因为 {v1} × {v2} = {v0}。"],

  // Routes
  ["Un choix pour la suite", "A choice for the way up", "Una decisión para seguir", "接下来怎么走"],
  ["Palier {floor} · Les 3 prochaines réponses changent la montée.", "Floor {floor} · Your next 3 answers change the climb.", "Piso {floor} · Las 3 próximas respuestas cambian la subida.", "第 {floor} 层 · 接下来 3 次回答会改变上升方式。"],
  ["Sécuriser la montée", "Climb safely", "Subir con seguridad", "稳稳上升"],
  ["Bonne réponse : +1 étage. Erreur : −1 étage. Pour les 3 prochaines réponses.", "Right answer: +1 floor. Mistake: −1 floor. For your next 3 answers.", "Respuesta correcta: +1 piso. Error: −1 piso. En las 3 próximas respuestas.", "答对 +1 层，答错 −1 层。接下来 3 次回答有效。"],
  ["Prendre de l’élan", "Take a run-up", "Tomar impulso", "大步冲刺"],
  ["Bonne réponse : +2 étages. Erreur : −3 étages. Pour les 3 prochaines réponses.", "Right answer: +2 floors. Mistake: −3 floors. For your next 3 answers.", "Respuesta correcta: +2 pisos. Error: −3 pisos. En las 3 próximas respuestas.", "答对 +2 层，答错 −3 层。接下来 3 次回答有效。"],
  ["Objectif : 20 étages. Une aventure personnelle, hors classement.", "Goal: 20 floors. An adventure of your own, outside the rankings.", "Objetivo: 20 pisos. Una aventura personal, fuera de la clasificación.", "目标：20 层。这是你自己的冒险，不计入排行榜。"],
  ["{route} · Encore {count} réponses", "{route} · {count} answers left", "{route} · Quedan {count} respuestas", "{route} · 还有 {count} 次回答"],
  ["{route} · Encore 1 réponse", "{route} · 1 answer left", "{route} · Queda 1 respuesta", "{route} · 还有 1 次回答"],

  // Results
  ["Résultats de la tour", "Tower results", "Resultados de la torre", "高塔成绩"],
  ["{label} : {value}", "{label}: {value}", "{label}: {value}", "{label}：{value}"],
  ["+{v0} pts {v1}", "+{v0} pts {v1}", "+{v0} pts {v1}", "{v1} +{v0} 分"],
  ["Bravo ! Tour complète. {v0} {v0|bonne réponse|bonnes réponses}, {v1} {v1|erreur|erreurs}.", "Well done! Your tower is complete. {v0} right {v0|answer|answers}, {v1} {v1|mistake|mistakes}.", "¡Bravo! Torre completa. {v0} {v0|respuesta correcta|respuestas correctas}, {v1} {v1|error|errores}.", "真棒！高塔建成。答对 {v0} 题，答错 {v1} 题。"],
  ["Partie terminée. Tu as atteint l'étage {v0} sur {v1}. {v2} {v2|bonne réponse|bonnes réponses}, {v3} {v3|erreur|erreurs}.", "Game over. You reached floor {v0} of {v1}. {v2} right {v2|answer|answers}, {v3} {v3|mistake|mistakes}.", "Partida terminada. Has llegado al piso {v0} de {v1}. {v2} {v2|respuesta correcta|respuestas correctas}, {v3} {v3|error|errores}.", "游戏结束。你到达了第 {v0} 层，共 {v1} 层。答对 {v2} 题，答错 {v3} 题。"],
];
