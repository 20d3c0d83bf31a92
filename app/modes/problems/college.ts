// Word problems from 6ème to 3ème. Recent problems are remembered by their index, so the list must always have the same order.
import {
  count,
  countFr,
  type GradedProblemFactory,
  gradedProblemFactory,
  pickFrom,
  randomInt,
  wordProblem,
} from "./problem.ts";
import * as units from "./units.ts";
import { meanOf, minutesOfSum, pricedAnew, solved } from "./working.ts";

/**
 * The three mean problems in this list ("moyenne", "moyenne_notes" and "moyenne_temperatures") all
 * point to this one object, so a change of wording here reaches each of them. It names no
 * quantity, because the values are marks in two of them and temperatures in the third, and their
 * number goes from three to five.
 */
const MEAN_HINT = {
  fr: "Additionne toutes les valeurs, puis divise par leur nombre.",
  en: "Add up all the values, then divide by how many there are.",
  es: "Suma todos los valores y divide entre cuántos hay.",
  zh: "把所有数加起来，再除以数的个数。",
};

/**
 * Builds a new array on each call, with one entry per kind of problem: a school level, a skill
 * name and a callback that draws the numbers and returns the finished problem. The entries are not
 * sorted by level, and sorting them or inserting one in the middle would shift the index of every
 * entry behind it. The skill name can't stand in for the index, since "equation_affine" occurs
 * three times at the same level. Most callbacks choose the solution first and derive the question
 * from it, which keeps the answers easy to write.
 */
export const collegeProblems = (): GradedProblemFactory[] => [
  gradedProblemFactory("6eme", "addition_fractions", () => {
    // The shared denominator. Both fractions use it, so the numerators can be added directly. The
    // answer is left unreduced, for example "5/10", which works because isFraction makes the judge
    // compare values and accept "1/2" as well.
    const parts = pickFrom([2, 4, 5, 10]);
    // Stops at parts − 1 so that at least one part remains for Tuesday.
    const monday = randomInt(1, parts - 1);
    // Limited to what Monday left over, so the two days never add up to more than the whole
    // chapter. With 5 parts and 3 read on Monday, Tuesday is 1 or 2 and the answer is 4/5 or 5/5.
    // With 2 parts the only possible case is 1/2 + 1/2.
    const tuesday = randomInt(1, parts - monday);
    return wordProblem({
      context: "Fractions",
      answer: `${monday + tuesday}/${parts}`,
      working: `${monday}/${parts} + ${tuesday}/${parts}`,
      isFraction: true,
      text: {
        fr: `Lina lit ${monday}/${parts} d’un chapitre lundi et ${tuesday}/${parts} mardi. Quelle fraction du chapitre a-t-elle lue en tout ?`,
        en: `Lily reads ${monday}/${parts} of a chapter on Monday and ${tuesday}/${parts} on Tuesday. What fraction of the chapter has she read in all?`,
        es: `Lucía lee ${monday}/${parts} de un capítulo el lunes y ${tuesday}/${parts} el martes. ¿Qué fracción del capítulo ha leído en total?`,
        zh: `小雨星期一读了一章的${monday}/${parts}，星期二读了${tuesday}/${parts}。她一共读了这一章的几分之几？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Les parts sont de même taille : additionne les numérateurs et garde le dénominateur.",
        en: "The parts are the same size: add the numerators and keep the denominator.",
        es: "Las partes son iguales: suma los numeradores y deja el mismo denominador.",
        zh: "分母相同：分子相加，分母不变。",
      },
    });
  }),
  gradedProblemFactory("6eme", "pourcentage", () => {
    // Any whole price will do, because the discount need not be whole: €33 at 15% gives 33 × 15 =
    // 495, then 495 ÷ 100 = 4.95. The product of two integers divided by 100 has at most two
    // decimals, so the answer can always be written in euros and cents.
    const price = randomInt(20, 70);
    // The question asks for the discount itself, not for the price that is left. The entry
    // "prix_apres_reduction" further down asks for the latter, so the two answers are computed
    // differently.
    const percent = pickFrom([10, 15, 20, 25]);
    return wordProblem({
      context: "Pourcentages",
      answer: (price * percent) / 100,
      working: `${price} × ${percent} ÷ 100`,
      text: {
        fr: `Un casque audio coûte ${price} €. Il est vendu avec une remise de ${percent} %. Quel est le montant de la remise ?`,
        en: `A pair of headphones costs €${price}. It is sold with a ${percent}% discount. How much is the discount?`,
        es: `Unos auriculares cuestan ${price} €. Se venden con un descuento del ${percent} %. ¿De cuánto es el descuento?`,
        zh: `一副耳机标价${price}欧元，现在降价${percent}%出售。便宜了多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Multiplie le prix par le pourcentage, puis divise par 100.",
        en: "Multiply the price by the percentage, then divide by 100.",
        es: "Multiplica el precio por el porcentaje y divide entre 100.",
        zh: "用标价乘百分号前的数，再除以100。",
      },
    });
  }),
  gradedProblemFactory("5eme", "equation_additive_relative", () => {
    // The solution is drawn first and may be negative or zero, which is the point of an exercise
    // on signed numbers. The right-hand side follows from it, so the equation has a whole solution
    // whatever is drawn.
    const x = randomInt(-8, 8);
    // Always positive, so the fixed "+" in the equation and the fixed "−" in the working are
    // correct for every draw.
    const added = randomInt(2, 12);
    // Built once because the four translations all quote it. With x = −5 and 3 added, it reads x +
    // 3 = -2, and the working subtracts 3 from -2 to come back to −5.
    const equation = `x + ${added} = ${x + added}`;
    return wordProblem({
      context: "Calcul littéral",
      answer: x,
      working: `x = ${x + added} − ${added}`,
      text: {
        fr: `Quel nombre x vérifie l’égalité ${equation} ?`,
        en: `Which number x makes ${equation} true?`,
        es: `¿Qué número x cumple la igualdad ${equation}?`,
        zh: `x是多少时，${equation}成立？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Pour isoler x, soustrais le même nombre des deux côtés.",
        en: "To get x on its own, subtract the same number from both sides.",
        es: "Para despejar x, resta el mismo número en los dos lados.",
        zh: "等号两边减去同一个数，只留下x。",
      },
    });
  }),
  gradedProblemFactory("4eme", "pythagore_hypotenuse", () => {
    // Each row is a Pythagorean triple with the hypotenuse last, for example 5² + 12² = 25 + 144 =
    // 169 = 13². The destructuring below relies on that order. A row that is not an exact triple
    // would make the working claim a false equality, because it prints the square of the
    // hypotenuse as the sum without adding anything up.
    const triple = pickFrom([
      [3, 4, 5],
      [5, 12, 13],
      [6, 8, 10],
      [8, 15, 17],
      [9, 12, 15],
    ]);
    // Multiplying all three sides by the same number keeps the triangle right-angled and the
    // hypotenuse whole. Some triangles can be reached in two ways: 3, 4, 5 times 3 is the same as
    // 9, 12, 15 times 1, so they come up more often.
    const scale = randomInt(1, 3);
    // map returns a plain number[], which has lost the length of the row. The cast gives it back,
    // so that each side is typed as a number. It holds as long as every row above has exactly
    // three entries.
    const [leg, otherLeg, hypotenuse] = triple.map((side) => side * scale) as [number, number, number];
    return wordProblem({
      context: "Pythagore",
      answer: hypotenuse,
      working: [`${leg}² + ${otherLeg}² = ${leg ** 2} + ${otherLeg ** 2} = ${hypotenuse ** 2}`, `√${hypotenuse ** 2}`],
      text: {
        fr: `Les côtés de l’angle droit d’un triangle rectangle mesurent ${leg} cm et ${otherLeg} cm. Combien mesure l’hypoténuse ?`,
        en: `The two shorter sides of a right-angled triangle are ${leg} cm and ${otherLeg} cm long. How long is the hypotenuse?`,
        es: `Los catetos de un triángulo rectángulo miden ${leg} cm y ${otherLeg} cm. ¿Cuánto mide la hipotenusa?`,
        zh: `一个直角三角形的两条直角边分别长${leg}厘米和${otherLeg}厘米。斜边长多少厘米？`,
      },
      unit: units.CENTIMETRES,
      hint: {
        fr: "Théorème de Pythagore : additionne les carrés des deux côtés, puis cherche la racine carrée.",
        en: "Pythagoras’ theorem: add the squares of the two sides, then find the square root.",
        es: "Teorema de Pitágoras: suma los cuadrados de los catetos y busca la raíz cuadrada.",
        zh: "勾股定理：两条直角边的平方相加，再开平方。",
      },
    });
  }),
  gradedProblemFactory("4eme", "pythagore_cote", () => {
    // The order within a row matters even more here: the first side and the hypotenuse are given,
    // and the second side is the answer. In these rows the second side is the longer of the two
    // legs, so the question always asks for that one. From 5, 12, 13 the pupil computes 13² − 5² =
    // 169 − 25 = 144, whose root is 12.
    const triple = pickFrom([
      [3, 4, 5],
      [5, 12, 13],
      [6, 8, 10],
      [8, 15, 17],
    ]);
    // Scaling keeps the missing side whole, just as in the entry before. At most the sides double,
    // so the largest case is 34² − 16² = 1156 − 256 = 900, with the root 30.
    const scale = randomInt(1, 2);
    // All three sides are scaled together before any text is built, so the question, the working
    // and the answer describe the same triangle.
    const [leg, otherLeg, hypotenuse] = triple.map((side) => side * scale) as [number, number, number];
    return wordProblem({
      context: "Pythagore",
      answer: otherLeg,
      working: [`${hypotenuse}² − ${leg}² = ${hypotenuse ** 2} − ${leg ** 2} = ${otherLeg ** 2}`, `√${otherLeg ** 2}`],
      text: {
        fr: `L’hypoténuse d’un triangle rectangle mesure ${hypotenuse} cm. Un autre côté mesure ${leg} cm. Combien mesure le troisième ?`,
        en: `The hypotenuse of a right-angled triangle is ${hypotenuse} cm long. Another side is ${leg} cm long. How long is the third side?`,
        es: `La hipotenusa de un triángulo rectángulo mide ${hypotenuse} cm. Un cateto mide ${leg} cm. ¿Cuánto mide el otro cateto?`,
        zh: `一个直角三角形的斜边长${hypotenuse}厘米，一条直角边长${leg}厘米。另一条直角边长多少厘米？`,
      },
      unit: units.CENTIMETRES,
      hint: {
        fr: "Théorème de Pythagore : soustrais les deux carrés, puis cherche la racine carrée.",
        en: "Pythagoras’ theorem: subtract the two squares, then find the square root.",
        es: "Teorema de Pitágoras: resta los dos cuadrados y busca la raíz cuadrada.",
        zh: "勾股定理：斜边的平方减去已知直角边的平方，再开平方。",
      },
    });
  }),
  gradedProblemFactory("3eme", "thales", () => {
    // The side of the small triangle. It is at least 2, so the division AB ÷ AD in the working is
    // never a division by 1.
    const ad = randomInt(2, 6);
    // A multiple of AD, so the enlargement factor is a whole number and prints without decimals.
    // The factor is at least 2, which also places D strictly between A and B as the text requires.
    const ab = ad * randomInt(2, 4);
    // Can be any whole number, since BC is this length times a whole factor. With AD = 3, AB = 6
    // and DE = 5, the factor is 2 and the answer is 5 × 6 ÷ 3 = 10.
    const de = randomInt(3, 8);
    return wordProblem({
      context: "Thalès",
      answer: (de * ab) / ad,
      working: [`AB ÷ AD = ${ab} ÷ ${ad} = ${ab / ad}`, `BC = ${de} × ${ab / ad}`],
      text: {
        fr: `Dans le triangle ABC, D est sur [AB], E est sur [AC] et (DE) est parallèle à (BC). AD = ${ad} cm, AB = ${ab} cm et DE = ${de} cm. Combien mesure BC ?`,
        en: `In triangle ABC, D lies on AB, E lies on AC and DE is parallel to BC. AD = ${ad} cm, AB = ${ab} cm and DE = ${de} cm. How long is BC?`,
        es: `En el triángulo ABC, D está en AB, E está en AC y DE es paralelo a BC. AD = ${ad} cm, AB = ${ab} cm y DE = ${de} cm. ¿Cuánto mide BC?`,
        zh: `在三角形ABC中，点D在AB上，点E在AC上，DE平行于BC。已知AD = ${ad}厘米，AB = ${ab}厘米，DE = ${de}厘米。BC长多少厘米？`,
      },
      unit: units.CENTIMETRES,
      hint: {
        fr: "Le grand triangle est un agrandissement du petit : compare AB et AD.",
        en: "The large triangle is an enlargement of the small one: compare AB with AD.",
        es: "El triángulo grande es una ampliación del pequeño: compara AB con AD.",
        zh: "大三角形是小三角形按比例放大的：比较AB和AD。",
      },
    });
  }),
  gradedProblemFactory("4eme", "equation_affine", () => {
    // Starts at 2 so that the equation never shows "1x" and the final division is a real step.
    const a = randomInt(2, 7);
    // The solution, chosen before the right-hand side. Solving therefore always ends on a whole
    // number from this range.
    const x = randomInt(1, 10);
    // At least 1, so there is always a constant to subtract before dividing, as the hint says.
    const b = randomInt(1, 15);
    // With a = 3, x = 4 and b = 5 this reads 3x + 5 = 17. The call to solved receives the same
    // coefficient, constant and right-hand side, so all three must change together if the form of
    // the equation changes.
    const equation = `${a}x + ${b} = ${a * x + b}`;
    return wordProblem({
      context: "Équation",
      answer: x,
      working: solved(a, b, a * x + b),
      text: {
        fr: `Résous l’équation ${equation}. Combien vaut x ?`,
        en: `Solve the equation ${equation}. What is x?`,
        es: `Resuelve la ecuación ${equation}. ¿Cuánto vale x?`,
        zh: `解方程：${equation}。x等于多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Soustrais d’abord le nombre ajouté, puis divise par celui qui multiplie x.",
        en: "First subtract the number that was added, then divide by the one in front of x.",
        es: "Resta primero el número que se suma y divide después entre el que multiplica a x.",
        zh: "先减去加上的数，再除以x前面的数。",
      },
    });
  }),
  gradedProblemFactory("4eme", "equation_affine", () => {
    // This variant gives the equation in words instead of symbols. It has the same level and skill
    // name as the entry before, but its own position in the list.
    const a = randomInt(2, 6);
    const x = randomInt(2, 8);
    // Kept positive because the text says "subtract". The sign is added only where solved is
    // called: it takes the constant as an added term, so a subtraction of 5 is passed as −5.
    const b = randomInt(1, 10);
    // Can be negative when b is larger than the product: 2 × 2 − 10 = −6. With a = 4, x = 3 and b
    // = 5 it is 7, and the way back is (7 + 5) ÷ 4 = 3.
    const result = a * x - b;
    return wordProblem({
      context: "Équation",
      answer: x,
      working: solved(a, -b, result),
      text: {
        fr: `Tu multiplies x par ${a}, puis tu soustrais ${b}. Tu obtiens ${result}. Combien vaut x ?`,
        en: `You multiply x by ${a}, then subtract ${b}. You get ${result}. What is x?`,
        es: `Multiplicas x por ${a} y después restas ${b}. Obtienes ${result}. ¿Cuánto vale x?`,
        zh: `x乘${a}，再减去${b}，得到${result}。x等于多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Écris l’équation, puis remonte les étapes : addition, puis division.",
        en: "Write the equation, then undo the steps: add, then divide.",
        es: "Escribe la ecuación y deshaz los pasos: suma y después divide.",
        zh: "先列方程，再倒着算：先加，后除。",
      },
    });
  }),
  gradedProblemFactory("6eme", "distance", () => {
    // The speeds are multiples of ten and the hours are whole, so the product needs no decimals:
    // 80 × 3 = 240.
    const speed = pickFrom([40, 50, 60, 80, 90]);
    // At least 2, which also lets the French, English and Spanish texts use the plural of "hour"
    // without a check.
    const hours = randomInt(2, 5);
    return wordProblem({
      context: "Vitesse / Distance / Temps",
      answer: speed * hours,
      working: `${speed} × ${hours}`,
      text: {
        fr: `Une voiture roule ${hours} heures à la vitesse moyenne de ${speed} km/h. Combien de kilomètres parcourt-elle ?`,
        en: `A car drives for ${hours} hours at an average speed of ${speed} km/h. How many kilometres does it travel?`,
        es: `Un coche circula ${hours} horas a una velocidad media de ${speed} km/h. ¿Cuántos kilómetros recorre?`,
        zh: `一辆汽车开了${hours}小时，平均每小时行驶${speed}千米。一共行驶了多少千米？`,
      },
      unit: units.KILOMETRES,
      hint: {
        fr: "Distance = vitesse × durée.",
        en: "Distance = speed × time.",
        es: "Distancia = velocidad × tiempo.",
        zh: "路程 = 速度 × 时间。",
      },
    });
  }),
  gradedProblemFactory("6eme", "duree_par_distance", () => {
    // These speeds may include one that isn't a multiple of ten, because the distance is derived
    // from the speed and the division comes out even anyway.
    const speed = pickFrom([50, 60, 75, 80, 100]);
    // This is the answer, drawn first. The text shows only the speed and the distance.
    const hours = randomInt(2, 5);
    // Working backwards from the duration guarantees a whole quotient: 75 km/h for 4 hours gives
    // 300 km, and 300 ÷ 75 returns 4. Drawing the distance on its own would mostly give fractions
    // of an hour.
    const distance = speed * hours;
    return wordProblem({
      context: "Vitesse / Distance / Temps",
      answer: hours,
      working: `${distance} ÷ ${speed}`,
      text: {
        fr: `Un train parcourt ${distance} km à la vitesse moyenne de ${speed} km/h. Combien d’heures dure le trajet ?`,
        en: `A train travels ${distance} km at an average speed of ${speed} km/h. How many hours does the journey take?`,
        es: `Un tren recorre ${distance} km a una velocidad media de ${speed} km/h. ¿Cuántas horas dura el viaje?`,
        zh: `一列火车行驶了${distance}千米，平均每小时行驶${speed}千米。路上用了多少小时？`,
      },
      unit: { fr: "h", en: "h", es: "h", zh: "小时" },
      hint: {
        fr: "Durée = distance ÷ vitesse.",
        en: "Time = distance ÷ speed.",
        es: "Tiempo = distancia ÷ velocidad.",
        zh: "时间 = 路程 ÷ 速度。",
      },
    });
  }),
  gradedProblemFactory("6eme", "prix_apres_reduction", () => {
    // The only number that varies. The price is fixed at 100, so a discount of 25% is €25 and the
    // answer is simply 100 − 25 = 75. That 100 is written out in the answer, in the working and in
    // all four texts, so a variable price would have to replace it in each of these places.
    const percent = pickFrom([10, 20, 25, 50]);
    return wordProblem({
      context: "Pourcentages",
      answer: 100 - percent,
      working: pricedAnew(100, percent, "−"),
      text: {
        fr: `Un blouson à 100 € est vendu avec une remise de ${percent} %. Combien coûte-t-il après la remise ?`,
        en: `A €100 jacket is sold with a ${percent}% discount. How much does it cost after the discount?`,
        es: `Una cazadora de 100 € se vende con un descuento del ${percent} %. ¿Cuánto cuesta con el descuento?`,
        zh: `一件夹克标价100欧元，现在降价${percent}%出售。降价后是多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Calcule la remise, puis soustrais-la du prix.",
        en: "Work out the discount, then subtract it from the price.",
        es: "Calcula el descuento y réstalo del precio.",
        zh: "先算出便宜了多少，再从标价里减去。",
      },
    });
  }),
  gradedProblemFactory("6eme", "moyenne", () => {
    // Between three and five marks. Because there are always some, the reduce below can do without
    // a starting value, which would throw on an empty array.
    const size = randomInt(3, 5);
    // Marks stop at 18 to leave room for the correction below, which may add one point to a mark.
    // None can end up above 19.
    const marks = Array.from({ length: size }, () => randomInt(5, 18));
    // The sum before the correction. It is not updated afterwards, which is why the answer adds
    // the missing points to it.
    const sum = marks.reduce((total, mark) => total + mark);
    // How many points the sum lacks to reach the next multiple of the number of marks. The outer
    // remainder turns a full "size" into 0 when the sum already divides evenly. For 12, 7, 15, 9
    // the sum is 43, 43 % 4 is 3, and one point is missing.
    const missing = (size - (sum % size)) % size;
    // Spreads the missing points over the first marks, one each. There are always fewer missing
    // points than marks, so the index stays inside the array. In the example the marks become 13,
    // 7, 15, 9 and the mean is 44 ÷ 4 = 11. This has to run before the problem is built, because
    // the text and meanOf both read the changed array.
    for (let i = 0; i < missing; i++) marks[i]! += 1;
    return wordProblem({
      context: "Statistiques",
      answer: (sum + missing) / size,
      working: meanOf(marks),
      text: {
        fr: `Voici les notes de Sofia : ${marks.join(", ")}. Quelle est sa moyenne ?`,
        en: `Here are Sophie’s marks: ${marks.join(", ")}. What is her average?`,
        es: `Estas son las notas de Sofía: ${marks.join(", ")}. ¿Cuál es su media?`,
        zh: `小芳的几次成绩是：${marks.join("、")}。她的平均分是多少？`,
      },
      unit: units.NO_UNIT,
      hint: MEAN_HINT,
    });
  }),
  gradedProblemFactory("6eme", "diametre", () => {
    // The answer is twice this value, so diameters run over the even numbers from 4 to 20.
    const radius = randomInt(2, 10);
    return wordProblem({
      context: "Géométrie",
      answer: 2 * radius,
      working: `2 × ${radius}`,
      text: {
        fr: `Un cercle a un rayon de ${radius} cm. Quel est son diamètre ?`,
        en: `A circle has a radius of ${radius} cm. What is its diameter?`,
        es: `Una circunferencia tiene un radio de ${radius} cm. ¿Cuál es su diámetro?`,
        zh: `一个圆的半径是${radius}厘米。它的直径是多少厘米？`,
      },
      unit: units.CENTIMETRES,
      hint: {
        fr: "Le diamètre traverse tout le cercle : c’est le double du rayon.",
        en: "The diameter goes right across the circle: it is twice the radius.",
        es: "El diámetro atraviesa todo el círculo: es el doble del radio.",
        zh: "直径穿过整个圆，是半径的两倍。",
      },
    });
  }),
  gradedProblemFactory("6eme", "volume_pave", () => {
    // The "as const" makes this a tuple of three, so the destructuring below yields plain numbers
    // without a cast. The ranges overlap, so the second side can be longer than the first. Neither
    // the texts nor the product depend on which side is the longest.
    const sides = [randomInt(3, 10), randomInt(2, 8), randomInt(2, 6)] as const;
    const [length, width, height] = sides;
    return wordProblem({
      context: "Géométrie",
      answer: length * width * height,
      working: `${length} × ${width} × ${height}`,
      text: {
        fr: `Les dimensions d’un pavé droit sont ${length} cm, ${width} cm et ${height} cm. Quel est son volume ?`,
        en: `A cuboid measures ${length} cm by ${width} cm by ${height} cm. What is its volume?`,
        es: `Las dimensiones de un prisma rectangular son ${length} cm, ${width} cm y ${height} cm. ¿Cuál es su volumen?`,
        zh: `一个长方体的三条棱分别长${length}厘米、${width}厘米和${height}厘米。它的体积是多少？`,
      },
      unit: { fr: "cm³", en: "cm³", es: "cm³", zh: "立方厘米" },
      hint: {
        fr: "Multiplie les trois dimensions.",
        en: "Multiply the three lengths.",
        es: "Multiplica las tres dimensiones.",
        zh: "长方体的体积 = 长 × 宽 × 高。",
      },
    });
  }),
  gradedProblemFactory("4eme", "equation_affine", () => {
    // The solution, drawn first as in the other equations, so that it is always a whole number.
    const x = randomInt(1, 10);
    const a = randomInt(2, 5);
    // The two constants are drawn independently, so b − c runs from −4 to 5 and can be zero or
    // negative.
    const b = randomInt(1, 6);
    const c = randomInt(1, 5);
    // The left side is shown unsimplified, because combining the constants is the extra step of
    // this variant. With a = 3, x = 4, b = 2 and c = 5 it reads 3x + 2 − 5 = 9. The working first
    // shows 2 − 5 = -3, then continues with the lines that solved returns for 3, −3 and 9.
    const equation = `${a}x + ${b} − ${c} = ${a * x + b - c}`;
    return wordProblem({
      context: "Équation",
      answer: x,
      working: [`${b} − ${c} = ${b - c}`, ...solved(a, b - c, a * x + b - c)],
      text: {
        fr: `Quelle est la solution de l’équation ${equation} ?`,
        en: `What is the solution of the equation ${equation}?`,
        es: `¿Cuál es la solución de la ecuación ${equation}?`,
        zh: `方程${equation}的解是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Réduis d’abord le membre de gauche, puis isole x.",
        en: "First simplify the left-hand side, then get x on its own.",
        es: "Simplifica primero el lado izquierdo y despeja x.",
        zh: "先化简左边，再求x。",
      },
    });
  }),
  gradedProblemFactory("6eme", "addition_durees", () => {
    // The first stretch of the voyage. The hours start at 10 so that adding a few more often
    // passes 24 and carries into the days, and from there possibly into the weeks.
    const [weeks, days, hours, minutes] = [randomInt(1, 2), randomInt(1, 6), randomInt(10, 23), randomInt(10, 55)];
    // The second stretch has only hours and minutes. The two minute values add up to at most 105,
    // so no more than one hour is ever carried, and 10 + 50 gives an answer of 0.
    const [moreHours, moreMinutes] = [randomInt(1, 5), randomInt(5, 50)];
    // Everything is converted to minutes, so that all carries come out of the divisions below. For
    // 1 week, 6 days, 22 h 40 min plus 3 h 35 min: 13 days are 312 hours, plus 22 and 3 makes 337
    // hours, and 337 × 60 + 40 + 35 = 20295.
    const total = ((weeks * 7 + days) * 24 + hours + moreHours) * 60 + minutes + moreMinutes;
    // A week has 7 × 24 × 60 = 10080 minutes. In the example 20295 holds two of them, although the
    // text started with only one.
    const allWeeks = Math.floor(total / 10080);
    // The remainder takes out the full weeks first, so this stays between 0 and 6. In the example
    // 135 minutes are left, which makes 0 days.
    const allDays = Math.floor((total % 10080) / 1440);
    // Weeks and days are both whole multiples of 1440 minutes, so one remainder removes them
    // together. The example leaves 135 minutes, so 2 full hours, and the answer total % 60 is 15.
    const allHours = Math.floor((total % 1440) / 60);
    return wordProblem({
      context: "Durées",
      answer: total % 60,
      working: minutesOfSum(minutes, moreMinutes),
      text: {
        fr: `Un voilier navigue ${countFr(weeks, "semaine")}, ${countFr(days, "jour")}, ${hours} h et ${minutes} min, puis encore ${moreHours} h et ${moreMinutes} min. En tout, cela fait ${countFr(allWeeks, "semaine")}, ${countFr(allDays, "jour")}, ${allHours} h et combien de minutes ?`,
        en: `A yacht sails for ${count(weeks, "week")}, ${count(days, "day")}, ${hours} h and ${minutes} min, then for another ${moreHours} h and ${moreMinutes} min. In all, that makes ${count(allWeeks, "week")}, ${count(allDays, "day")}, ${allHours} h and how many minutes?`,
        es: `Un velero navega ${count(weeks, "semana")}, ${count(days, "día")}, ${hours} h y ${minutes} min, y después ${moreHours} h y ${moreMinutes} min más. En total son ${count(allWeeks, "semana")}, ${count(allDays, "día")}, ${allHours} h y… ¿cuántos minutos?`,
        zh: `一艘帆船先航行了${weeks}周${days}天${hours}小时${minutes}分钟，又航行了${moreHours}小时${moreMinutes}分钟。一共是${allWeeks}周${allDays}天${allHours}小时零多少分钟？`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "Additionne les minutes. À partir de 60, elles font une heure de plus : garde seulement le reste.",
        en: "Add the minutes. From 60 on, they make one more hour: keep only what is left over.",
        es: "Suma los minutos. A partir de 60 forman una hora más: quédate solo con el resto.",
        zh: "先把分钟相加，满60分钟就进一小时，只留下剩余的分钟。",
      },
    });
  }),
  gradedProblemFactory("6eme", "ecart_horaires", () => {
    // Times are minutes since midnight. The minutes past the hour start at 10, so they always
    // print with two digits without any padding in clock.
    const departure = 60 * randomInt(8, 14) + randomInt(10, 50);
    // The earliest arrival hour depends on the departure, so that the arrival is always later.
    // Leaving before 14:00 allows 14, and leaving during the 14 o'clock hour requires at least 15.
    // The closest cases, 13:50 to 14:10 and 14:50 to 15:10, are still 20 minutes apart. The latest
    // arrival is 22:50, so no journey crosses midnight.
    const arrival = 60 * randomInt(departure < 14 * 60 ? 14 : 15, 22) + randomInt(10, 50);
    // The full hours are given in the text and only the remaining minutes are asked for. From 9:40
    // to 15:15 is 915 − 580 = 335 minutes, so 5 h and 35 min. As 15 is less than 40, the working
    // borrows an hour and shows 15 + 60 − 40.
    const hours = Math.floor((arrival - departure) / 60);
    // Takes the separator as a parameter because the French text writes 9h40 where the others
    // write 9:40. Lower bounds of 10 on the minutes are what make this enough; a value such as 5
    // would print as "9:5".
    const clock = (time: number, separator: string) => `${Math.floor(time / 60)}${separator}${time % 60}`;
    return wordProblem({
      context: "Durées",
      answer: (arrival - departure) % 60,
      working:
        arrival % 60 < departure % 60
          ? `${arrival % 60} + 60 − ${departure % 60}`
          : `${arrival % 60} − ${departure % 60}`,
      text: {
        fr: `Un car part à ${clock(departure, "h")} et arrive à ${clock(arrival, "h")}. Le trajet dure ${hours} h et combien de minutes ?`,
        en: `A coach leaves at ${clock(departure, ":")} and arrives at ${clock(arrival, ":")}. The journey takes ${hours} h and how many minutes?`,
        es: `Un autocar sale a las ${clock(departure, ":")} y llega a las ${clock(arrival, ":")}. El viaje dura ${hours} h y… ¿cuántos minutos?`,
        zh: `一辆大巴${clock(departure, ":")}出发，${clock(arrival, ":")}到达。路上用了${hours}小时零多少分钟？`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "Avance d’heure en heure depuis le départ, puis compte les minutes jusqu’à l’arrivée.",
        en: "Jump forward hour by hour from the departure, then count the minutes up to the arrival.",
        es: "Avanza de hora en hora desde la salida y cuenta los minutos hasta la llegada.",
        zh: "从出发时间起一小时一小时地数，再数剩下的分钟。",
      },
    });
  }),
  gradedProblemFactory("6eme", "moyenne_notes", () => {
    // Three even marks from 10 to 18. The third is only a draft: the pupil sees the corrected
    // value computed below.
    const [first, second, third] = [2 * randomInt(5, 9), 2 * randomInt(5, 9), 2 * randomInt(5, 9)];
    // Includes the draft of the third mark, so it serves only to find the correction and is not
    // the sum that the answer uses.
    const sum = first + second + third;
    // Raises the third mark by 0, 1 or 2 so that the sum becomes a multiple of 3. For 10, 14 and
    // 16 the sum is 40, 40 % 3 is 1, so 2 points are added: 18, and 42 ÷ 3 = 14. As the draft is
    // at most 18, the result never exceeds the 20 points named in the text.
    const last = third + ((3 - (sum % 3)) % 3);
    return wordProblem({
      context: "Moyenne",
      answer: (first + second + last) / 3,
      working: meanOf([first, second, last]),
      text: {
        fr: `À trois contrôles sur 20, Noé a obtenu ${first}, ${second} et ${last}. Quelle est sa moyenne ?`,
        en: `In three tests out of 20, Noah got ${first}, ${second} and ${last}. What is his average?`,
        es: `En tres exámenes sobre 20, Leo ha sacado ${first}, ${second} y ${last}. ¿Cuál es su media?`,
        zh: `三次测验满分都是20分，小明得了${first}分、${second}分和${last}分。他的平均分是多少？`,
      },
      unit: { fr: "/20", en: "/20", es: "/20", zh: "/20" },
      hint: MEAN_HINT,
    });
  }),
  gradedProblemFactory("6eme", "moyenne_temperatures", () => {
    // No correction is needed here. Four even numbers have an even sum, so a quarter of it is
    // either whole or ends in .5: 10, 12, 14 and 18 give 54 ÷ 4 = 13.5. Odd values would allow
    // quarters of a degree.
    const temperatures = Array.from({ length: 4 }, () => 2 * randomInt(5, 9));
    // Taken apart only for the sentence, where the word for "and" stands before the last value
    // instead of a comma. The index must stay the last one of the four.
    const last = temperatures[3];
    // slice copies, so the full array stays intact for the mean and for meanOf.
    const first = temperatures.slice(0, 3);
    return wordProblem({
      context: "Moyenne",
      answer: temperatures.reduce((total, degrees) => total + degrees) / 4,
      working: meanOf(temperatures),
      text: {
        fr: `Pendant quatre jours, Chloé relève la température à midi : ${first.join(", ")} et ${last} °C. Quelle est la température moyenne ?`,
        en: `For four days, Chloe reads the temperature at noon: ${first.join(", ")} and ${last} °C. What is the average temperature?`,
        es: `Durante cuatro días, Carla mide la temperatura a mediodía: ${first.join(", ")} y ${last} °C. ¿Cuál es la temperatura media?`,
        zh: `小丽连续四天在中午测量气温：${first.join("、")}和${last}°C。平均气温是多少？`,
      },
      unit: { fr: "°C", en: "°C", es: "°C", zh: "°C" },
      hint: MEAN_HINT,
    });
  }),
];
