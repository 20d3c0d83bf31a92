// Long division and table training: French, English, Spanish, Chinese.
import type { Translations } from "../../core/language/text-pack.ts";

export const exercisesRows = (): readonly Translations[] => [
  [
    "Quel est le <strong>quotient</strong> de la division ?",
    "What is the <strong>quotient</strong> of this division?",
    "¿Cuál es el <strong>cociente</strong> de la división?",
    "这道除法的<strong>商</strong>是多少？",
  ],
  [
    "Quel est le <strong>reste</strong> de la division ?",
    "What is the <strong>remainder</strong> of this division?",
    "¿Cuál es el <strong>resto</strong> de la división?",
    "这道除法的<strong>余数</strong>是多少？",
  ],
  [
    "Quelle est la valeur de la <strong>ligne soustraite</strong> à l'étape {step} ? (= chiffre du quotient × diviseur)",
    "Which number is <strong>taken away</strong> in step {step}? (= quotient digit × divisor)",
    "¿Qué número <strong>se resta</strong> en el paso {step}? (= cifra del cociente × divisor)",
    "第 {step} 步<strong>减去</strong>的数是多少？（= 这一位的商 × 除数）",
  ],
  [
    "Quelle est la valeur intermédiaire à l'étape {step} ? (après descente du chiffre suivant)",
    "Which number do you get in step {step}? (after bringing down the next digit)",
    "¿Qué número queda en el paso {step}? (después de bajar la cifra siguiente)",
    "第 {step} 步要除的数是多少？（落下下一位数字之后）",
  ],
  [
    "Quel est le <strong>1er chiffre</strong> du quotient ?",
    "What is the <strong>first digit</strong> of the quotient?",
    "¿Cuál es la <strong>primera cifra</strong> del cociente?",
    "商的<strong>第 1 位数字</strong>是多少？",
  ],
  [
    "Quel est le <strong>{position}e chiffre</strong> du quotient ?",
    "What is <strong>digit number {position}</strong> of the quotient?",
    "¿Cuál es la <strong>cifra número {position}</strong> del cociente?",
    "商的<strong>第 {position} 位数字</strong>是多少？",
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
  ["divisions", "divisions", "divisiones", "道除法题"],
  [
    "✅ Bravo ! La valeur était bien {answer}.",
    "✅ Well done! The missing value is {answer}.",
    "✅ ¡Bravo! El valor era {answer}.",
    "✅ 太棒了！这个数就是 {answer}。",
  ],
];
