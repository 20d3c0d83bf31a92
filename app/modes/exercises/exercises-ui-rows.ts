// Texts of long division and table training, in French, English, Spanish and Chinese.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Each row keeps the order French, English, Spanish, Chinese. The French texts of the questions
 * match, character for character, the strings that division-texts.ts passes to `runtimeUi`, so a
 * change has to be made in both places. Names in braces are filled in from the values of the call
 * and stay the same in each language. Stars must come in pairs: `divisionPoseePromptHtml` splits
 * at them and puts every second piece in bold, so "the *quotient* of" gives three pieces with the
 * middle one bold, and a single star would make the rest of the sentence bold.
 */
export const exercisesRows = (): readonly Translations[] => [
  [
    "Quel est le *quotient* de la division ?",
    "What is the *quotient* of this division?",
    "¿Cuál es el *cociente* de la división?",
    "这道除法的*商*是多少？",
  ],
  [
    "Quel est le *reste* de la division ?",
    "What is the *remainder* of this division?",
    "¿Cuál es el *resto* de la división?",
    "这道除法的*余数*是多少？",
  ],
  [
    "Quelle est la valeur de la *ligne soustraite* à l'étape {step} ? (= chiffre du quotient × diviseur)",
    "Which number is *taken away* in step {step}? (= quotient digit × divisor)",
    "¿Qué número *se resta* en el paso {step}? (= cifra del cociente × divisor)",
    "第 {step} 步*减去*的数是多少？（= 这一位的商 × 除数）",
  ],
  [
    "Quelle est la valeur intermédiaire à l'étape {step} ? (après descente du chiffre suivant)",
    "Which number do you get in step {step}? (after bringing down the next digit)",
    "¿Qué número queda en el paso {step}? (después de bajar la cifra siguiente)",
    "第 {step} 步要除的数是多少？（落下下一位数字之后）",
  ],
  [
    "Quel est le *1er chiffre* du quotient ?",
    "What is the *first digit* of the quotient?",
    "¿Cuál es la *primera cifra* del cociente?",
    "商的*第 1 位数字*是多少？",
  ],
  [
    "Quel est le *{position}e chiffre* du quotient ?",
    "What is *digit number {position}* of the quotient?",
    "¿Cuál es la *cifra número {position}* del cociente?",
    "商的*第 {position} 位数字*是多少？",
  ],
  [
    "Division posée avec une valeur masquée",
    "Long division with one missing value",
    "División con un valor oculto",
    "缺少一个数的除法竖式",
  ],
  ["la valeur à trouver", "the missing value", "el valor que buscas", "要找的数"],
  [
    "{dividend} divisé par {divisor}.",
    "{dividend} divided by {divisor}.",
    "{dividend} dividido entre {divisor}.",
    "{dividend} 除以 {divisor}。",
  ],
  ["Quotient : {quotient}.", "Quotient: {quotient}.", "Cociente: {quotient}.", "商：{quotient}。"],
  [
    "Étape {step} : {before} moins {sub}.",
    "Step {step}: {before} minus {sub}.",
    "Paso {step}: {before} menos {sub}.",
    "第 {step} 步：{before} 减 {sub}。",
  ],
  ["Reste : {remainder}.", "Remainder: {remainder}.", "Resto: {remainder}.", "余数：{remainder}。"],
  ["Réussie sans faute", "Done without a mistake", "Superada sin fallos", "零错误完成"],
  ["{n|division|divisions}", "{n|division|divisions}", "{n|división|divisiones}", "道除法题"],
  [
    "✅ Bravo ! La valeur était bien {answer}.",
    "✅ Well done! The missing value is {answer}.",
    "✅ ¡Bravo! El valor era {answer}.",
    "✅ 太棒了！这个数就是 {answer}。",
  ],
];
