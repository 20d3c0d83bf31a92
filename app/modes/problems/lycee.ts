// Word problems from 2nde on. Recent problems are remembered by their index, so the list must always have the same order.
import { type GradedProblemFactory, gradedProblemFactory, pickFrom, randomInt, wordProblem } from "./problem.ts";
import * as units from "./units.ts";
import { solved } from "./working.ts";

/** The value with its sign, to continue a formula: "+ 4" or "− 4". */
const plus = (value: number): string => `${value < 0 ? "−" : "+"} ${Math.abs(value)}`;

/** The factor before a variable: "" for "x", "−" for "−x", "3" for "3x". */
const times = (factor: number): string => ({ "1": "", "-1": "−" })[factor] ?? String(factor);

/**
 * Draws again as long as the result is 0, which is falsy and so triggers the call on the right.
 * Redrawing leaves the other values as likely as they were among themselves, whereas replacing 0
 * with 1 would favour 1. The range must contain a number other than 0, otherwise the recursion
 * would never end.
 */
const notZero = (min: number, max: number): number => randomInt(min, max) || notZero(min, max);

/** A term of a sequence with its index, for example "u₁₂". */
const term = (rank: number): string => `u${[...String(rank)].map((digit) => "₀₁₂₃₄₅₆₇₈₉"[Number(digit)]).join("")}`;

/**
 * Returns a new array on each call, with the levels mixed. As "image_affine" occurs twice at the
 * same level, only the position tells those two entries apart, so a new entry placed anywhere but
 * at the end would change the index of existing ones.
 */
export const lyceeProblems = (): GradedProblemFactory[] => [
  gradedProblemFactory("2nde", "equation_affine", () => {
    // At least 2, so the coefficient can be printed as it is, without the helper times.
    const a = randomInt(2, 9);
    const b = randomInt(1, 8);
    // The solution may be zero or negative here, and so may the right-hand side.
    const x = randomInt(-6, 12);
    // Computed from the solution, so the division always comes out even. With a = 4, b = 3 and x =
    // −2 it reads 4x + 3 = -5, and (−5 − 3) ÷ 4 = −2.
    const equation = `${a}x + ${b} = ${a * x + b}`;
    return wordProblem({
      context: "Équation affine",
      answer: x,
      working: solved(a, b, a * x + b),
      text: {
        fr: `Quelle est la solution de l’équation ${equation} ?`,
        en: `What is the solution of the equation ${equation}?`,
        es: `¿Cuál es la solución de la ecuación ${equation}?`,
        zh: `方程${equation}的解是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Soustrais la constante des deux côtés, puis divise par le coefficient de x.",
        en: "Subtract the constant from both sides, then divide by the coefficient of x.",
        es: "Resta la constante en los dos lados y divide entre el coeficiente de x.",
        zh: "两边先减去常数项，再除以x的系数。",
      },
    });
  }),
  gradedProblemFactory("2nde", "image_affine", () => {
    // The constant term, that is the content at t = 0. It is much larger than the rate, so mixing
    // up the two gives a clearly different result.
    const start = randomInt(20, 60);
    const rate = randomInt(2, 6);
    // The moment asked for. With 20 litres at the start, a rate of 3 and t = 5, the answer is 20 +
    // 3 × 5 = 35. Adding first would give 115, the mistake the hint warns about.
    const t = randomInt(3, 8);
    // The formula is placed in the middle of each sentence and followed by the word for litres, so
    // it must end with the expression itself.
    const law = `v(t) = ${start} + ${rate}t`;
    return wordProblem({
      context: "Modélisation",
      answer: start + rate * t,
      working: `v(${t}) = ${start} + ${rate} × ${t}`,
      text: {
        fr: `On remplit une cuve. Au bout de t minutes, elle contient ${law} litres d’eau. Combien vaut v(${t}) ?`,
        en: `A tank is being filled. After t minutes, it holds ${law} litres of water. What is v(${t})?`,
        es: `Se está llenando un depósito. A los t minutos contiene ${law} litros de agua. ¿Cuánto vale v(${t})?`,
        zh: `往水箱里注水，t分钟后箱内有${law}升水。v(${t})是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Remplace t par sa valeur. La multiplication passe avant l’addition.",
        en: "Put the value in place of t. Multiply before you add.",
        es: "Sustituye t por su valor. Multiplica antes de sumar.",
        zh: "把t换成给出的数，先乘后加。",
      },
    });
  }),
  gradedProblemFactory("2nde", "aire_carre", () => {
    // The answer is the square of this, from 9 to 225. The unit is written out in the entry as
    // cm², not taken from the shared units.
    const side = randomInt(3, 15);
    return wordProblem({
      context: "Géométrie",
      answer: side ** 2,
      working: `${side} × ${side}`,
      text: {
        fr: `Le côté d’un carré mesure ${side} cm. Quelle est son aire ?`,
        en: `A square has sides of ${side} cm. What is its area?`,
        es: `El lado de un cuadrado mide ${side} cm. ¿Cuál es su área?`,
        zh: `一个正方形的边长是${side}厘米。它的面积是多少？`,
      },
      unit: { fr: "cm²", en: "cm²", es: "cm²", zh: "平方厘米" },
      hint: {
        fr: "Aire d’un carré = côté × côté.",
        en: "Area of a square = side × side.",
        es: "Área de un cuadrado = lado × lado.",
        zh: "正方形的面积 = 边长 × 边长。",
      },
    });
  }),
  gradedProblemFactory("1ere", "derivee_polynome", () => {
    // May be 1, in which case times leaves the factor out and the function starts with "x²".
    const a = randomInt(1, 5);
    // Never 0, since a zero would leave a meaningless "+ 0x" in the function and "+ 0" in its
    // derivative.
    const b = notZero(-6, 6);
    // Positive, so it can follow the multiplication sign in the working without brackets. The
    // answer can still be negative: a = 1, b = −6 and x = 1 give 2 − 6 = −4.
    const x = randomInt(1, 5);
    // The sign and the size of b are written separately, because plus would print "− 1x" where "−
    // x" is wanted. In the derivative b stands alone, so there plus is right and the 1 must show.
    // With a = 1, b = −1 and x = 3: f(x) = x² − x, f′(x) = 2x − 1 and f′(3) = 5.
    const f = `f(x) = ${times(a)}x² ${b < 0 ? "−" : "+"} ${times(Math.abs(b))}x`;
    return wordProblem({
      context: "Dérivée",
      answer: 2 * a * x + b,
      working: [`f′(x) = ${2 * a}x ${plus(b)}`, `f′(${x}) = ${2 * a} × ${x} ${plus(b)}`],
      text: {
        fr: `Soit la fonction ${f}. Combien vaut f′(${x}) ?`,
        en: `Let ${f}. What is f′(${x})?`,
        es: `Sea la función ${f}. ¿Cuánto vale f′(${x})?`,
        zh: `已知函数${f}，f′(${x})是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Dérive d’abord : ax² devient 2ax et bx devient b. Puis remplace x.",
        en: "Differentiate first: ax² becomes 2ax and bx becomes b. Then put in the value of x.",
        es: "Deriva primero: ax² pasa a 2ax y bx pasa a b. Después sustituye x.",
        zh: "先求导：ax²变成2ax，bx变成b，再代入x的值。",
      },
    });
  }),
  gradedProblemFactory("1ere", "suite_arithmetique", () => {
    // This is u₀, not u₁. The index therefore equals the number of steps, and the formula
    // multiplies the difference by the rank itself, not by the rank minus one.
    const first = randomInt(1, 10);
    const difference = randomInt(2, 7);
    // Can have two digits, which term handles by converting digit by digit. With a first term of 4
    // and a difference of 3, u₁₂ = 4 + 12 × 3 = 40.
    const rank = randomInt(5, 15);
    return wordProblem({
      context: "Suite arithmétique",
      answer: first + rank * difference,
      working: `${term(rank)} = ${first} + ${rank} × ${difference}`,
      text: {
        fr: `Une suite arithmétique commence par u₀ = ${first}. Sa raison est ${difference}. Combien vaut ${term(rank)} ?`,
        en: `An arithmetic sequence starts with u₀ = ${first}. Its common difference is ${difference}. What is ${term(rank)}?`,
        es: `Una sucesión aritmética empieza por u₀ = ${first}. Su diferencia es ${difference}. ¿Cuánto vale ${term(rank)}?`,
        zh: `一个等差数列从u₀ = ${first}开始，公差是${difference}。${term(rank)}是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "À chaque rang, on ajoute la raison. Combien de fois l’ajoutes-tu depuis u₀ ?",
        en: "Each step adds the common difference. How many steps are there from u₀?",
        es: "En cada paso se suma la diferencia. ¿Cuántos pasos hay desde u₀?",
        zh: "每往后一项就加一次公差。从u₀起要加几次？",
      },
    });
  }),
  gradedProblemFactory("1ere", "suite_geometrique", () => {
    // When this is 1, the working leaves out the factor and shows only the power, for example u₃ =
    // 2³.
    const first = randomInt(1, 4);
    // Small ratios keep the powers manageable: the largest possible answer is 4 × 3⁵ = 972.
    const ratio = pickFrom([2, 3]);
    // Counts the steps from u₀, so it is also the exponent: 3 × 2⁴ = 48 for u₄. The working looks
    // it up in a string of superscripts that ends at 5, so a higher limit here needs a longer
    // string there, or "undefined" would appear.
    const rank = randomInt(2, 5);
    return wordProblem({
      context: "Suite géométrique",
      answer: first * ratio ** rank,
      working: `${term(rank)} = ${first === 1 ? "" : `${first} × `}${ratio}${"⁰¹²³⁴⁵"[rank]}`,
      text: {
        fr: `Une suite géométrique commence par u₀ = ${first}. Sa raison est ${ratio}. Combien vaut ${term(rank)} ?`,
        en: `A geometric sequence starts with u₀ = ${first}. Its common ratio is ${ratio}. What is ${term(rank)}?`,
        es: `Una sucesión geométrica empieza por u₀ = ${first}. Su razón es ${ratio}. ¿Cuánto vale ${term(rank)}?`,
        zh: `一个等比数列从u₀ = ${first}开始，公比是${ratio}。${term(rank)}是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "À chaque rang, on multiplie par la raison. Combien de fois depuis u₀ ?",
        en: "Each step multiplies by the common ratio. How many steps are there from u₀?",
        es: "En cada paso se multiplica por la razón. ¿Cuántos pasos hay desde u₀?",
        zh: "每往后一项就乘一次公比。从u₀起要乘几次？",
      },
    });
  }),
  gradedProblemFactory("2nde", "denombrement", () => {
    // The answer is 36, 216 or 1296. The dice have different colours in the text so that a 2 and a
    // 5 differ from a 5 and a 2; with identical dice the count would not be a power of six. The
    // working repeats the factor once per die, such as 6 × 6 × 6 for three.
    const dice = randomInt(2, 4);
    return wordProblem({
      context: "Probabilités",
      answer: 6 ** dice,
      working: Array<number>(dice).fill(6).join(" × "),
      text: {
        fr: `Tu lances ${dice} dés à six faces, tous de couleurs différentes. Combien d’issues sont possibles ?`,
        en: `You roll ${dice} six-sided dice, each a different colour. How many outcomes are possible?`,
        es: `Lanzas ${dice} dados de seis caras, cada uno de un color. ¿Cuántos resultados son posibles?`,
        zh: `同时掷${dice}个颜色各不相同的六面骰子。一共有多少种可能的结果？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Chaque dé a six issues. Multiplie-les, un facteur par dé.",
        en: "Each die has six outcomes. Multiply them, one factor for each die.",
        es: "Cada dado tiene seis resultados. Multiplícalos, un factor por dado.",
        zh: "每个骰子有六种结果，有几个骰子就把几个六相乘。",
      },
    });
  }),
  gradedProblemFactory("1ere", "derivee_appliquee", () => {
    // A factor of 1 disappears in the law through times. Its derivative shows 2a, which is at
    // least 2 and can be printed directly.
    const a = randomInt(1, 4);
    // At least 2, so unlike in the polynomial above, a fixed "+" and the plain number are enough.
    const b = randomInt(2, 10);
    const t = randomInt(1, 5);
    // Distance as a function of time, so its derivative is the speed asked for. With a = 3, b = 4
    // and t = 2, s(t) = 3t² + 4t gives s′(t) = 6t + 4 and a speed of 16 m/s.
    const law = `s(t) = ${times(a)}t² + ${b}t`;
    return wordProblem({
      context: "Dérivée appliquée",
      answer: 2 * a * t + b,
      working: [`s′(t) = ${2 * a}t + ${b}`, `s′(${t}) = ${2 * a} × ${t} + ${b}`],
      text: {
        fr: `Un chariot avance en ligne droite. Après t secondes, il a parcouru ${law} mètres. Quelle est sa vitesse à l’instant t = ${t} s ?`,
        en: `A cart moves in a straight line. After t seconds, it has covered ${law} metres. What is its speed at the moment t = ${t} s?`,
        es: `Un carrito avanza en línea recta. A los t segundos ha recorrido ${law} metros. ¿Qué velocidad lleva en el instante t = ${t} s?`,
        zh: `一辆小车沿直线前进，t秒后走了${law}米。t = ${t}秒时，它的瞬时速度是多少？`,
      },
      unit: { fr: "m/s", en: "m/s", es: "m/s", zh: "米/秒" },
      hint: {
        fr: "La vitesse instantanée est la dérivée de la distance parcourue.",
        en: "The speed at one moment is the derivative of the distance covered.",
        es: "La velocidad instantánea es la derivada de la distancia recorrida.",
        zh: "瞬时速度是路程的导数。",
      },
    });
  }),
  gradedProblemFactory("1ere", "somme_suite_arithmetique", () => {
    // Of two consecutive numbers one is even, so halving the product always gives a whole number:
    // for 8, 8 × 9 ÷ 2 = 36. Starting at 5 keeps the ellipsis in "1 + 2 + … + 5" meaningful.
    const last = randomInt(5, 20);
    return wordProblem({
      context: "Suite arithmétique",
      answer: (last * (last + 1)) / 2,
      working: `${last} × ${last + 1} ÷ 2`,
      text: {
        fr: `Combien vaut la somme 1 + 2 + … + ${last} ?`,
        en: `What is the sum 1 + 2 + … + ${last}?`,
        es: `¿Cuánto vale la suma 1 + 2 + … + ${last}?`,
        zh: `1 + 2 + … + ${last}的和是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Multiplie le dernier nombre par celui qui le suit, puis divise par deux.",
        en: "Multiply the last number by the one that comes after it, then halve the result.",
        es: "Multiplica el último número por el siguiente y divide entre dos.",
        zh: "用最后一个数乘它后面的那个数，再除以二。",
      },
    });
  }),
  gradedProblemFactory("2nde", "image_affine", () => {
    // Zero is excluded because the function would no longer depend on x. Both 1 and −1 remain
    // possible, and the working treats them apart: it prints the product directly instead of "1 ×
    // 4" or "-1 × 4".
    const a = notZero(-5, 5);
    // Not zero either, so plus always has a real term to print.
    const b = notZero(-10, 10);
    const x = randomInt(-4, 6);
    // With a = −1 and b = −2 this reads f(x) = −x − 2. For x = 4 the working continues with -4 −
    // 2, and the answer is −6.
    const f = `f(x) = ${times(a)}x ${plus(b)}`;
    return wordProblem({
      context: "Fonctions",
      answer: a * x + b,
      working: `f(${x}) = ${Math.abs(a) === 1 ? a * x : `${a} × ${x}`} ${plus(b)}`,
      text: {
        fr: `Soit la fonction ${f}. Quelle est l’image de ${x} par f ?`,
        en: `Let ${f}. What is f(${x})?`,
        es: `Sea la función ${f}. ¿Cuál es la imagen de ${x}?`,
        zh: `已知函数${f}，当x = ${x}时，函数值是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Remplace x par ce nombre et fais attention aux signes.",
        en: "Put that number in place of x and watch the signs.",
        es: "Sustituye x por ese número y ten cuidado con los signos.",
        zh: "把x换成这个数，注意正负号。",
      },
    });
  }),
  gradedProblemFactory("2nde", "systeme_lineaire", () => {
    // Starts at 3 so that there are at least two choices for y.
    const x = randomInt(3, 15);
    // Smaller than x, so the difference shown in the second equation is always at least 1 and
    // never negative.
    const y = randomInt(1, x - 1);
    // Both right-hand sides come from the same pair, so adding the equations gives exactly 2x.
    // With x = 9 and y = 4 they are 13 and 5, their sum is 18, and half of it is 9.
    const [sum, difference] = [`x + y = ${x + y}`, `x − y = ${x - y}`];
    return wordProblem({
      context: "Équation",
      answer: x,
      working: [`2x = ${x + y} + ${x - y} = ${2 * x}`, `x = ${2 * x} ÷ 2`],
      text: {
        fr: `Deux nombres x et y vérifient ${sum} et ${difference}. Combien vaut x ?`,
        en: `Two numbers x and y satisfy ${sum} and ${difference}. What is x?`,
        es: `Sabes que ${sum} y que ${difference}. ¿Cuánto vale x?`,
        zh: `已知${sum}，${difference}。x等于多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Additionne les deux égalités : y disparaît.",
        en: "Add the two equations: y disappears.",
        es: "Suma las dos igualdades: la y desaparece.",
        zh: "把两个等式相加，y就消掉了。",
      },
    });
  }),
];
