/*
 * Holds the texts of the number games, one row per text, in the order French, English, Spanish,
 * Chinese. The games call `runtimeUi` with the French text, so that column also serves as the key:
 * changing a French text here without changing it in the calling code separates the two. The rows
 * only become available when they are registered with `addUiRows`, and the comments group them by
 * game.
 */
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Names in braces are filled in by the caller and have to be spelled the same in every language:
 * with 4 as `value`, the English row reads "You add 4 to each number." A form such as
 * "{n|answer|answers}" chooses between singular and plural, so 1 gives "1 right answer" and 2
 * gives "2 right answers". Chinese has no such plural, so its column uses one form. The position
 * in a row decides the language, so a new row needs its texts in the same order.
 */
export const numberGameRows = (): readonly Translations[] => [
  // Sequences
  [
    "Quel nombre complète la suite ?",
    "Which number is missing from the sequence?",
    "¿Qué número falta en la sucesión?",
    "数列里缺了哪个数？",
  ],
  ["nombre manquant", "missing number", "número que falta", "缺少的数"],
  [
    "On ajoute {value} à chaque nombre.",
    "You add {value} to each number.",
    "A cada número se le suma {value}.",
    "每个数加 {value}，得到下一个数。",
  ],
  [
    "On retire {value} à chaque nombre.",
    "You take {value} away from each number.",
    "A cada número se le resta {value}.",
    "每个数减 {value}，得到下一个数。",
  ],
  [
    "On multiplie chaque nombre par {value}.",
    "You multiply each number by {value}.",
    "Cada número se multiplica por {value}.",
    "每个数乘以 {value}，得到下一个数。",
  ],
  ["On double chaque nombre.", "You double each number.", "Cada número se duplica.", "每个数翻一倍，得到下一个数。"],
  [
    "Les écarts augmentent de 1 à chaque étape : +1, +2, +3, puis ainsi de suite.",
    "The steps grow by 1 each time: +1, +2, +3 and so on.",
    "El salto aumenta en 1 cada vez: +1, +2, +3 y así sucesivamente.",
    "相邻两数的差每次多 1：+1、+2、+3，依此类推。",
  ],
  [
    "À partir du troisième nombre, chaque nombre est la somme des deux précédents.",
    "From the third number on, each number is the sum of the two before it.",
    "A partir del tercer número, cada uno es la suma de los dos anteriores.",
    "从第三个数起，每个数都是前两个数的和。",
  ],
  [
    "On alterne deux écarts : +{first}, puis +{second}.",
    "Two steps take turns: +{first}, then +{second}.",
    "Se alternan dos saltos: +{first} y luego +{second}.",
    "两种差轮流出现：先 +{first}，再 +{second}。",
  ],
  [
    "Ce sont des nombres premiers successifs : ils ne sont divisibles que par 1 et par eux-mêmes.",
    "These are prime numbers in order: they can be divided only by 1 and by themselves.",
    "Son números primos consecutivos: solo se pueden dividir entre 1 y entre sí mismos.",
    "这是一串连续的质数：它们只能被 1 和自己整除。",
  ],
  [
    "La suite complète est : {values}.",
    "The whole sequence is: {values}.",
    "La sucesión completa es: {values}.",
    "完整的数列是：{values}。",
  ],
  [
    "La case manquante contient donc {answer}.",
    "So the missing number is {answer}.",
    "Por eso el número que falta es {answer}.",
    "所以空格里是 {answer}。",
  ],
  ["BOSS — Points ×3 !", "BOSS — Points ×3!", "JEFE: ¡puntos ×3!", "首领题——得分 ×3！"],

  // Chains
  [
    "Suis la chaîne et donne le résultat final",
    "Follow the chain and find the final result",
    "Sigue la cadena y di el resultado final",
    "顺着算下去，写出最后的结果",
  ],
  [
    "Le résultat final de la chaîne est {v0}.",
    "The chain ends at {v0}.",
    "El resultado final de la cadena es {v0}.",
    "最后的结果是 {v0}。",
  ],
  ["BOSS ×3", "BOSS ×3", "JEFE ×3", "首领题 ×3"],
  ["Réponse : {v1}", "Answer: {v1}", "Respuesta: {v1}", "答案：{v1}"],

  // Equations
  ["{n|équation|équations}", "{n|equation|equations}", "{n|ecuación|ecuaciones}", "道方程"],
  ["Trouve le nombre manquant", "Find the missing number", "Encuentra el número que falta", "找出缺少的数"],
  ["Trouve la valeur de", "Find the value of", "Encuentra el valor de", "求出未知数"],
  ["Trouve les valeurs de X et Y", "Find the values of X and Y", "Encuentra los valores de X e Y", "求出 X 和 Y 的值"],
  [
    "Sans chronomètre. Prenez le temps de chercher.",
    "No timer. Take your time.",
    "Sin cronómetro. Tómate tu tiempo.",
    "没有计时，慢慢想。",
  ],
  [
    "On développe : {equation}.",
    "Expand the brackets: {equation}.",
    "Quita el paréntesis: {equation}.",
    "去括号：{equation}。",
  ],
  [
    "On retire {value} des deux côtés : {calculation}.",
    "Take {value} away from both sides: {calculation}.",
    "Resta {value} en los dos lados: {calculation}.",
    "两边都减去 {value}：{calculation}。",
  ],
  [
    "On ajoute {value} des deux côtés : {calculation}.",
    "Add {value} to both sides: {calculation}.",
    "Suma {value} en los dos lados: {calculation}.",
    "两边都加上 {value}：{calculation}。",
  ],
  ["Il reste {equation}.", "That leaves {equation}.", "Queda {equation}.", "得到 {equation}。"],
  [
    "On divise par {value} : X = {answer}.",
    "Divide by {value}: X = {answer}.",
    "Divide entre {value}: X = {answer}.",
    "两边除以 {value}：X = {answer}。",
  ],
  ["Vérification : {equation}.", "Check: {equation}.", "Comprobación: {equation}.", "检验：{equation}。"],
  [
    "On multiplie la première équation par {first} et la seconde par {second} : les coefficients de Y deviennent égaux.",
    "Multiply the first equation by {first} and the second by {second}: now Y has the same coefficient in both.",
    "Multiplica la primera ecuación por {first} y la segunda por {second}: así Y tiene el mismo coeficiente en las dos.",
    "第一个方程乘以 {first}，第二个方程乘以 {second}，这样 Y 的系数就相同了。",
  ],
  [
    "On soustrait les deux équations : {equation}. Donc X = {answer}.",
    "Subtract one equation from the other: {equation}. So X = {answer}.",
    "Resta una ecuación de la otra: {equation}. Por tanto, X = {answer}.",
    "两个方程相减：{equation}。所以 X = {answer}。",
  ],
  [
    "On remplace X dans la première équation : {equation}. Donc Y = {answer}.",
    "Put X into the first equation: {equation}. So Y = {answer}.",
    "Sustituye X en la primera ecuación: {equation}. Por tanto, Y = {answer}.",
    "把 X 代入第一个方程：{equation}。所以 Y = {answer}。",
  ],
  [
    "Vérification : {first} et {second}.",
    "Check: {first} and {second}.",
    "Comprobación: {first} y {second}.",
    "检验：{first}，{second}。",
  ],

  // Race against the clock
  [
    "{first} secondes par calcul au début, {least} à la fin. À la première erreur, c’est fini.",
    "{first} seconds for each calculation at first, {least} at the end. One mistake and it’s over.",
    "{first} segundos por cálculo al principio, {least} al final. Al primer error, se acaba.",
    "开始时每题 {first} 秒，最后每题 {least} 秒。答错一题就结束。",
  ],
  [
    "Difficulté croissante • Temps qui diminue • Une erreur = fin !",
    "Harder and harder • Less and less time • One mistake and it’s over!",
    "Cada vez más difícil • Cada vez menos tiempo • ¡Un error y se acaba!",
    "越来越难 • 时间越来越短 • 错一题就结束！",
  ],
  ["Niveau : {level}", "Level: {level}", "Nivel: {level}", "年级：{level}"],
  [
    "{n} {n|réponse correcte|réponses correctes}",
    "{n} right {n|answer|answers}",
    "{n} {n|respuesta correcta|respuestas correctas}",
    "答对 {n} 题",
  ],
  ["{title} — Terminé !", "{title} — Finished!", "{title}: ¡se acabó!", "{title}——已结束！"],
  ["Aucune réponse correcte", "No right answers", "Ninguna respuesta correcta", "还没有答对的题"],
  ["⏱ Temps écoulé", "⏱ Time’s up", "⏱ Se acabó el tiempo", "⏱ 时间到"],
  ["❌ Mauvaise réponse", "❌ Wrong answer", "❌ Respuesta incorrecta", "❌ 答错了"],
  [
    "{v0} — La bonne réponse était {v1}",
    "{v0} — The right answer was {v1}",
    "{v0}: la respuesta correcta era {v1}",
    "{v0}——正确答案是 {v1}",
  ],
];
