// Word problems for the last year of primary school. Recent problems are remembered by their index, so the list must always
// have the same order.
import { count, countFr, type ProblemFactory, pickFrom, randomInt, wordProblem } from "./problem.ts";
import * as units from "./units.ts";
import { inSmallerUnits, minutesOfSum, pricedAnew } from "./working.ts";

/**
 * Shared hint for the two duration sums whose missing figure is the minutes. It contains no drawn
 * numbers, so one constant fits both: with 45 and 40 minutes, 85 − 60 leaves 25.
 */
const MISSING_MINUTES = {
  fr: "Additionne les minutes, puis enlève 60 chaque fois qu’elles font une heure.",
  en: "Add the minutes, then take away 60 each time they make an hour.",
  es: "Suma los minutos y quita 60 cada vez que formen una hora.",
  zh: "先把分钟相加，每满60分钟就减去60。",
};

/**
 * Calling this only builds the array of functions; numbers are drawn when an entry itself is
 * called, so the same index gives a fresh problem each time. Inside an entry the draws are stored
 * in constants before wordProblem is called, which keeps the answer, the working and the four
 * translations on the same numbers. Inserting or removing an entry shifts the index of every later
 * one. The context is a single French string, unlike the text and hint, which are written per
 * language.
 */
export const cm2Problems = (): ProblemFactory[] => [
  () => {
    // Any price in the range can meet any of the percentages, so the saving is not always a whole
    // number of euros: 37 € at 25 % gives 37 × 25 ÷ 100 = 9.25.
    const price = randomInt(20, 80);
    const percent = pickFrom([10, 20, 25, 50]);
    // The answer multiplies before it divides, the same order as the working and the hint. Whole
    // numbers are multiplied first, so a fraction can appear only in the last step.
    return wordProblem({
      context: "Pourcentages",
      answer: (price * percent) / 100,
      working: `${price} × ${percent} ÷ 100`,
      text: {
        fr: `Un jean coûte ${price} €. Pendant les soldes, son prix baisse de ${percent} %. Combien d’euros économises-tu ?`,
        en: `A pair of jeans costs €${price}. In the sale, the price drops by ${percent}%. How many euros do you save?`,
        es: `Unos vaqueros cuestan ${price} €. En las rebajas, el precio baja un ${percent} %. ¿Cuántos euros te ahorras?`,
        zh: `一条牛仔裤原价${price}欧元，促销时降价${percent}%。可以省多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: `Pour prendre ${percent} % de ${price} €, multiplie ${price} par ${percent}, puis divise par 100.`,
        en: `To find ${percent}% of €${price}, multiply ${price} by ${percent}, then divide by 100.`,
        es: `Para calcular el ${percent} % de ${price} €, multiplica ${price} por ${percent} y divide entre 100.`,
        zh: `求${price}欧元的${percent}%：先用${price}乘${percent}，再除以100。`,
      },
    });
  },
  () => {
    // The amount to pay can have cents: 45 € with 25 % off is 45 × 75 ÷ 100 = 33.75.
    const price = randomInt(40, 100);
    const percent = pickFrom([10, 25, 50]);
    // The answer goes straight to the share still paid, 100 − percent, while the hint takes the
    // discount off in two steps. Both agree: for 60 € at 10 %, 60 × 90 ÷ 100 = 54 and 60 − 6 = 54.
    // The sign passed to pricedAnew is the typographic minus used in the other workings, not a
    // hyphen.
    return wordProblem({
      context: "Pourcentages",
      answer: (price * (100 - percent)) / 100,
      working: pricedAnew(price, percent, "−"),
      text: {
        fr: `Un pull coûte ${price} €. Le magasin fait une remise de ${percent} %. Combien le paies-tu ?`,
        en: `A jumper costs €${price}. The shop takes ${percent}% off. How much do you pay?`,
        es: `Un jersey cuesta ${price} €. La tienda te hace un descuento del ${percent} %. ¿Cuánto pagas?`,
        zh: `一件毛衣原价${price}欧元，商店给你便宜${percent}%。你要付多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Calcule d’abord la remise, puis enlève-la du prix.",
        en: "Work out the discount first, then take it off the price.",
        es: "Calcula primero el descuento y réstalo del precio.",
        zh: "先算出便宜了多少，再从原价里减去。",
      },
    });
  },
  () => {
    // Doubling the draw makes the base even, so base × height can be halved exactly whatever the
    // height is. A base of 10 and a height of 7 give 70 ÷ 2 = 35; an odd base with an odd height
    // would end in .5.
    const base = 2 * randomInt(2, 8);
    const height = randomInt(3, 10);
    return wordProblem({
      context: "Géométrie",
      answer: (base * height) / 2,
      working: `${base} × ${height} ÷ 2`,
      text: {
        fr: `Un triangle rectangle a une base de ${base} cm et une hauteur de ${height} cm. Quelle est son aire ?`,
        en: `A right-angled triangle has a base of ${base} cm and a height of ${height} cm. What is its area?`,
        es: `Un triángulo rectángulo tiene ${base} cm de base y ${height} cm de altura. ¿Cuál es su área?`,
        zh: `一个直角三角形的底是${base}厘米，高是${height}厘米。它的面积是多少？`,
      },
      unit: units.SQUARE_CENTIMETRES,
      hint: {
        fr: "Aire d’un triangle = base × hauteur ÷ 2.",
        en: "Area of a triangle = base × height ÷ 2.",
        es: "Área de un triángulo = base × altura ÷ 2.",
        zh: "三角形的面积 = 底 × 高 ÷ 2。",
      },
    });
  },
  () => {
    // Small edges keep the cube within reach of mental or written multiplication: an edge of 4
    // gives 4 × 4 × 4 = 64, and 6 gives 216.
    const edge = randomInt(2, 6);
    return wordProblem({
      context: "Géométrie",
      answer: edge ** 3,
      working: `${edge} × ${edge} × ${edge}`,
      text: {
        fr: `Chaque arête d’un cube mesure ${edge} cm. Quel est le volume du cube ?`,
        en: `Each edge of a cube is ${edge} cm long. What is the volume of the cube?`,
        es: `Cada arista de un cubo mide ${edge} cm. ¿Cuál es el volumen del cubo?`,
        zh: `一个正方体的棱长是${edge}厘米。它的体积是多少？`,
      },
      unit: units.CUBIC_CENTIMETRES,
      hint: {
        fr: "Volume d’un cube = arête × arête × arête.",
        en: "Volume of a cube = edge × edge × edge.",
        es: "Volumen de un cubo = arista × arista × arista.",
        zh: "正方体的体积 = 棱长 × 棱长 × 棱长。",
      },
    });
  },
  () => {
    // Whole kilograms make the answer a plain multiple of 1000, so 7 kg becomes 7000. In the hints
    // the thousand is written the way each language groups digits: 1 000 in French, 1,000 in
    // English, 1000 in Spanish and Chinese.
    const kilograms = randomInt(2, 9);
    return wordProblem({
      context: "Mesures",
      answer: 1000 * kilograms,
      working: `${kilograms} × 1000`,
      text: {
        fr: `Ta valise pèse ${kilograms} kg. Combien pèse-t-elle en grammes ?`,
        en: `Your suitcase weighs ${kilograms} kg. How many grams is that?`,
        es: `Tu maleta pesa ${kilograms} kg. ¿Cuántos gramos son?`,
        zh: `你的行李箱重${kilograms}千克，也就是多少克？`,
      },
      unit: { fr: "g", en: "g", es: "g", zh: "克" },
      hint: {
        fr: "Dans 1 kg, il y a 1 000 g : multiplie.",
        en: "There are 1,000 g in 1 kg, so multiply.",
        es: "En 1 kg hay 1000 g: multiplica.",
        zh: "1千克等于1000克，用乘法。",
      },
    });
  },
  () => {
    // Same conversion by 1000 as the suitcase problem, for volume: 3 litres become 3000
    // millilitres. The answer must be in the unit given below it, not in the unit of the
    // question's figure.
    const litres = randomInt(2, 9);
    return wordProblem({
      context: "Mesures",
      answer: 1000 * litres,
      working: `${litres} × 1000`,
      text: {
        fr: `Un bidon contient ${litres} L d’eau. Combien de millilitres cela fait-il ?`,
        en: `A can holds ${litres} litres of water. How many millilitres is that?`,
        es: `Un bidón contiene ${litres} litros de agua. ¿Cuántos mililitros son?`,
        zh: `一个水桶里有${litres}升水，也就是多少毫升？`,
      },
      unit: units.MILLILITRES,
      hint: {
        fr: "Dans 1 L, il y a 1 000 mL : multiplie.",
        en: "There are 1,000 ml in 1 litre, so multiply.",
        es: "En 1 litro hay 1000 ml: multiplica.",
        zh: "1升等于1000毫升，用乘法。",
      },
    });
  },
  () => {
    const hourly = randomInt(4, 12);
    // Starts at 3, so the sentences can spell out the plural of “hour” directly. Lowering it to 1
    // would make them ungrammatical; the car problem further down uses count and countFr for that
    // case.
    const hours = randomInt(3, 7);
    return wordProblem({
      context: "Proportionnalité",
      answer: hourly * hours,
      working: `${hourly} × ${hours}`,
      text: {
        fr: `Un ouvrier pose ${hourly} carreaux par heure. Combien en pose-t-il en ${hours} heures ?`,
        en: `A builder lays ${hourly} tiles an hour. How many tiles is that in ${hours} hours?`,
        es: `Un albañil coloca ${hourly} baldosas por hora. ¿Cuántas coloca en ${hours} horas?`,
        zh: `工人师傅每小时铺${hourly}块瓷砖，${hours}小时能铺多少块？`,
      },
      unit: { fr: "carreaux", en: "tiles", es: "baldosas", zh: "块" },
      hint: {
        fr: "Il en pose autant chaque heure : multiplie.",
        en: "It is the same number every hour, so multiply.",
        es: "Cada hora coloca las mismas: multiplica.",
        zh: "每小时铺的一样多，用乘法。",
      },
    });
  },
  () => {
    // The answer is drawn first and the question is built from it, so the subtraction can never go
    // below zero or miss the number.
    const unknown = randomInt(12, 40);
    const added = randomInt(10, 30);
    // The pupil sees the sum and the added number, and has to undo the addition: 25 + 14 = 39 is
    // shown, and 39 − 14 leads back to 25.
    const sum = unknown + added;
    return wordProblem({
      context: "Nombre manquant",
      answer: unknown,
      working: `${sum} − ${added}`,
      text: {
        fr: `Je pense à un nombre. Je lui ajoute ${added} et j’obtiens ${sum}. Quel est ce nombre ?`,
        en: `I think of a number. I add ${added} and get ${sum}. What is my number?`,
        es: `Pienso en un número. Le sumo ${added} y obtengo ${sum}. ¿Qué número es?`,
        zh: `我想了一个数，加上${added}后得到${sum}。这个数是多少？`,
      },
      unit: units.NO_UNIT,
      hint: {
        fr: "Fais le chemin à l’envers : soustrais ce qui a été ajouté.",
        en: "Go backwards: subtract what was added.",
        es: "Haz el camino al revés: resta lo que se ha sumado.",
        zh: "倒着想：把加上的数减掉。",
      },
    });
  },
  () => {
    // At least one full hour, so there is always something to convert before adding.
    const hours = randomInt(1, 3);
    const minutes = pickFrom([15, 30, 45]);
    const pause = pickFrom([10, 15, 20]);
    // Everything is counted in minutes: 2 h 45 min with a 15-minute interval is 120 + 45 + 15 =
    // 180. inSmallerUnits gets the hours, the 60 minutes in one hour, and then the two amounts
    // that are already in minutes.
    return wordProblem({
      context: "Durées",
      answer: 60 * hours + minutes + pause,
      working: inSmallerUnits(hours, 60, minutes, pause),
      text: {
        fr: `Un film dure ${hours} h ${minutes} min. Il y a aussi un entracte de ${pause} min. Combien de minutes dure la séance ?`,
        en: `A film lasts ${hours} h ${minutes} min. There is also a ${pause}-minute interval. How many minutes is that in all?`,
        es: `Una película dura ${hours} h ${minutes} min. Además, hay un descanso de ${pause} min. ¿Cuántos minutos dura la sesión?`,
        zh: `一部电影长${hours}小时${minutes}分钟，另外还有${pause}分钟的中场休息。整场一共多少分钟？`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "Change les heures en minutes (1 h = 60 min), puis additionne tout.",
        en: "Turn the hours into minutes (1 h = 60 min), then add everything up.",
        es: "Pasa las horas a minutos (1 h = 60 min) y súmalo todo.",
        zh: "先把小时换成分钟（1小时 = 60分钟），再全部相加。",
      },
    });
  },
  () => {
    // Stays below 10, so the amount spent is always a real part of the 100 €, never the whole of
    // it.
    const tenths = randomInt(1, 9);
    // The working has two steps. The first shows its result because the second builds on it; the
    // last stops before the result, which is the answer. For 7/10, that is 100 ÷ 10 = 10, then 7 ×
    // 10, so 70.
    return wordProblem({
      context: "Fractions décimales",
      answer: 10 * tenths,
      working: ["100 ÷ 10 = 10", `${tenths} × 10`],
      text: {
        fr: `Tu as 100 € et tu en dépenses ${tenths}/10. Combien d’euros dépenses-tu ?`,
        en: `You have €100 and spend ${tenths}/10 of it. How many euros do you spend?`,
        es: `Tienes 100 € y gastas ${tenths}/10 de ese dinero. ¿Cuántos euros gastas?`,
        zh: `你有100欧元，花掉了其中的${tenths}/10。花了多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: `Partage 100 € en dix parts égales, puis prends-en ${tenths}.`,
        en: `Split €100 into ten equal parts, then take ${tenths} of them.`,
        es: `Reparte 100 € en diez partes iguales y toma ${tenths}.`,
        zh: `把100欧元平均分成十份，取其中的${tenths}份。`,
      },
    });
  },
  () => {
    // Size of one team, and also the answer. It is chosen before the total so that the division
    // comes out exactly.
    const each = randomInt(12, 40);
    const groups = randomInt(4, 8);
    // Multiplying back gives a total that splits without a remainder: 23 pupils in 6 teams make
    // 138, and 138 ÷ 6 is 23 again. Drawing the total on its own would leave pupils over.
    const total = each * groups;
    return wordProblem({
      context: "Partage",
      answer: each,
      working: `${total} ÷ ${groups}`,
      text: {
        fr: `À la fête de l’école, ${total} élèves forment ${groups} équipes égales. Combien y a-t-il d’élèves par équipe ?`,
        en: `At the school fair, ${total} pupils form ${groups} equal teams. How many pupils are in each team?`,
        es: `En la fiesta del colegio, ${total} alumnos forman ${groups} equipos iguales. ¿Cuántos alumnos hay en cada equipo?`,
        zh: `学校联欢会上，${total}名同学平均分成${groups}队。每队有多少名同学？`,
      },
      unit: units.PUPILS,
      hint: {
        fr: "Divise le nombre d’élèves par le nombre d’équipes.",
        en: "Divide the number of pupils by the number of teams.",
        es: "Divide el número de alumnos entre el número de equipos.",
        zh: "用总人数除以队数。",
      },
    });
  },
  () => {
    // Prices are whole hundreds, so each percentage point is worth a whole number of euros and the
    // new price has no cents: 300 € plus 15 % is 300 + 45 = 345.
    const price = pickFrom([200, 300, 400, 500]);
    const percent = pickFrom([5, 10, 15, 20]);
    // Counterpart of the discount problems: the increase is added to the old price, and pricedAnew
    // gets “+” in place of the minus.
    return wordProblem({
      context: "Pourcentages",
      answer: price + (price * percent) / 100,
      working: pricedAnew(price, percent, "+"),
      text: {
        fr: `Un vélo coûtait ${price} €. Son prix augmente de ${percent} %. Combien coûte-t-il maintenant ?`,
        en: `A bike used to cost €${price}. Its price goes up by ${percent}%. How much does it cost now?`,
        es: `Una bicicleta costaba ${price} €. Su precio sube un ${percent} %. ¿Cuánto cuesta ahora?`,
        zh: `一辆自行车原来卖${price}欧元，后来涨价${percent}%。现在卖多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Calcule d’abord l’augmentation, puis ajoute-la à l’ancien prix.",
        en: "Work out the increase first, then add it to the old price.",
        es: "Calcula primero la subida y súmala al precio de antes.",
        zh: "先算出涨了多少，再加上原价。",
      },
    });
  },
  () => {
    // The two draws have overlapping ranges, so they are sorted in descending order before being
    // named. Draws of 4 and 7 become 7 long and 4 wide; without this the box could be described as
    // wider than it is long. Equal values remain possible. The cast is there because sort returns
    // number[], not a pair.
    const [long, wide] = [randomInt(4, 10), randomInt(3, 8)].sort((a, b) => b - a) as [number, number];
    const high = randomInt(2, 6);
    // The order of the sides matters only for the sentence, as the product is the same either way:
    // 7 × 4 × 3 = 84.
    return wordProblem({
      context: "Géométrie",
      answer: long * wide * high,
      working: `${long} × ${wide} × ${high}`,
      text: {
        fr: `Une boîte mesure ${long} cm de long, ${wide} cm de large et ${high} cm de haut. Quel est son volume ?`,
        en: `A box is ${long} cm long, ${wide} cm wide and ${high} cm high. What is its volume?`,
        es: `Una caja mide ${long} cm de largo, ${wide} cm de ancho y ${high} cm de alto. ¿Cuál es su volumen?`,
        zh: `一个长方体盒子长${long}厘米，宽${wide}厘米，高${high}厘米。它的体积是多少？`,
      },
      unit: units.CUBIC_CENTIMETRES,
      hint: {
        fr: "Volume d’un pavé droit = longueur × largeur × hauteur.",
        en: "Volume of a cuboid = length × width × height.",
        es: "Volumen de un prisma rectangular = largo × ancho × alto.",
        zh: "长方体的体积 = 长 × 宽 × 高。",
      },
    });
  },
  () => {
    const kilometres = randomInt(2, 9);
    // Rounds the draw to the nearest hundred, from 100 to 900: 349 becomes 300 and 350 becomes
    // 400. It never gives 0 or 1000, so the metres are always worth mentioning and never amount to
    // another kilometre.
    const metres = 100 * Math.round(randomInt(100, 900) / 100);
    // Only the kilometres are converted; the metres are added as they are. 4 km and 300 m give
    // 4000 + 300 = 4300.
    return wordProblem({
      context: "Mesures",
      answer: 1000 * kilometres + metres,
      working: inSmallerUnits(kilometres, 1000, metres),
      text: {
        fr: `Une piste cyclable mesure ${kilometres} km et ${metres} m. Quelle est sa longueur en mètres ?`,
        en: `A cycle path is ${kilometres} km and ${metres} m long. How many metres is that?`,
        es: `Un carril bici mide ${kilometres} km y ${metres} m. ¿Cuántos metros son?`,
        zh: `一条自行车道长${kilometres}千米${metres}米，一共是多少米？`,
      },
      unit: { fr: "m", en: "m", es: "m", zh: "米" },
      hint: {
        fr: "Change les kilomètres en mètres (1 km = 1 000 m), puis ajoute les autres mètres.",
        en: "Turn the kilometres into metres (1 km = 1,000 m), then add the other metres.",
        es: "Pasa los kilómetros a metros (1 km = 1000 m) y suma los demás metros.",
        zh: "先把千米换成米（1千米 = 1000米），再加上剩下的米数。",
      },
    });
  },
  () => {
    // Must be drawn before the class size, because the sizes allowed depend on it. At 10 % or 50 %
    // a class of 25 is dropped, since 2.5 or 12.5 pupils make no sense; at 20 % or 40 % all three
    // sizes stay. A size of 20 passes for every percentage here, so pickFrom never gets an empty
    // list. Check this again when adding a percentage.
    const percent = pickFrom([10, 20, 40, 50]);
    // Only sizes that give a whole number of pupils.
    const size = pickFrom([20, 25, 30].filter((pupils) => (pupils * percent) % 100 === 0));
    // The filter above guarantees a whole answer: 30 pupils at 40 % give 1200 ÷ 100 = 12.
    return wordProblem({
      context: "Proportionnalité",
      answer: (size * percent) / 100,
      working: `${size} × ${percent} ÷ 100`,
      text: {
        fr: `Dans une classe de ${size} élèves, ${percent} % portent des lunettes. Combien d’élèves cela fait-il ?`,
        en: `In a class of ${size} pupils, ${percent}% wear glasses. How many pupils is that?`,
        es: `En una clase de ${size} alumnos, el ${percent} % lleva gafas. ¿Cuántos alumnos son?`,
        zh: `一个班有${size}名同学，其中${percent}%戴眼镜。戴眼镜的有多少名？`,
      },
      unit: units.PUPILS,
      hint: {
        fr: "Multiplie le nombre d’élèves par le pourcentage, puis divise par 100.",
        en: "Multiply the number of pupils by the percentage, then divide by 100.",
        es: "Multiplica el número de alumnos por el porcentaje y divide entre 100.",
        zh: "用总人数乘百分号前的数，再除以100。",
      },
    });
  },
  () => {
    // Even by construction, so half of the product is a whole number. The name does not promise
    // the longer diagonal: 6 and 9 can occur, with an area of 54 ÷ 2 = 27, and the sentences
    // simply list both lengths.
    const long = 2 * randomInt(3, 10);
    const short = randomInt(3, 10);
    return wordProblem({
      context: "Géométrie",
      answer: (long * short) / 2,
      working: `${long} × ${short} ÷ 2`,
      text: {
        fr: `Les diagonales d’un losange mesurent ${long} cm et ${short} cm. Quelle est son aire ?`,
        en: `The diagonals of a rhombus are ${long} cm and ${short} cm long. What is its area?`,
        es: `Las diagonales de un rombo miden ${long} cm y ${short} cm. ¿Cuál es su área?`,
        zh: `一个菱形的两条对角线分别长${long}厘米和${short}厘米。它的面积是多少？`,
      },
      unit: units.SQUARE_CENTIMETRES,
      hint: {
        fr: "Multiplie les deux diagonales, puis divise par 2.",
        en: "Multiply the two diagonals, then divide by 2.",
        es: "Multiplica las dos diagonales y divide entre 2.",
        zh: "两条对角线相乘，再除以2。",
      },
    });
  },
  () => {
    const speed = pickFrom([40, 50, 60, 80]);
    // Can be 1, so the French, English and Spanish nouns go through countFr or count in the
    // singular instead of being written in the plural. The Chinese wording is the same for any
    // number.
    const hours = randomInt(1, 4);
    return wordProblem({
      context: "Vitesse",
      answer: speed * hours,
      working: `${speed} × ${hours}`,
      text: {
        fr: `Une voiture roule à ${speed} km/h pendant ${countFr(hours, "heure")}. Quelle distance parcourt-elle ?`,
        en: `A car drives at ${speed} km/h for ${count(hours, "hour")}. How far does it go?`,
        es: `Un coche va a ${speed} km/h durante ${count(hours, "hora")}. ¿Qué distancia recorre?`,
        zh: `一辆汽车每小时行驶${speed}千米，开了${hours}小时。一共行驶了多少千米？`,
      },
      unit: units.KILOMETRES,
      hint: {
        fr: "La vitesse dit combien de kilomètres elle fait en une heure : multiplie.",
        en: "The speed tells you how far it goes in one hour, so multiply.",
        es: "La velocidad dice cuántos kilómetros hace en una hora: multiplica.",
        zh: "路程 = 速度 × 时间。",
      },
    });
  },
  () => {
    // The factor here is 10, not 1000 as in the litre problem, although both answers are in
    // millilitres: 35 cl make 350 ml.
    const centilitres = randomInt(20, 80);
    return wordProblem({
      context: "Mesures",
      answer: 10 * centilitres,
      working: `${centilitres} × 10`,
      text: {
        fr: `Une bouteille contient ${centilitres} cL de jus. Combien de millilitres cela fait-il ?`,
        en: `A bottle holds ${centilitres} cl of juice. How many millilitres is that?`,
        es: `Una botella contiene ${centilitres} cl de zumo. ¿Cuántos mililitros son?`,
        zh: `一瓶果汁有${centilitres}厘升，也就是多少毫升？`,
      },
      unit: units.MILLILITRES,
      hint: {
        fr: "Dans 1 cL, il y a 10 mL : multiplie.",
        en: "There are 10 ml in 1 cl, so multiply.",
        es: "En 1 cl hay 10 ml: multiplica.",
        zh: "1厘升等于10毫升，用乘法。",
      },
    });
  },
  () => {
    // The minutes of both durations add up to 100 at most, so no more than one hour is carried. A
    // sum under 60, such as 10 + 20, carries nothing.
    const [h1, m1] = [randomInt(2, 8), randomInt(10, 50)];
    const [h2, m2] = [randomInt(1, 4), randomInt(15, 50)];
    // Adds both durations in minutes, so that the carry needs no separate case. 3 h 45 min + 2 h
    // 40 min is 300 + 85 = 385.
    const total = 60 * (h1 + h2) + m1 + m2;
    // Hours of the result with the carry already included: 385 minutes give 6, not 3 + 2 = 5. This
    // figure is printed in the question; only the minutes are left to find.
    const hours = Math.floor(total / 60);
    // The symbols h and min serve French, English and Spanish alike, so one string is used for all
    // three; Chinese has its own version.
    const sum = `${h1} h ${m1} min + ${h2} h ${m2} min = ${hours} h ? min`;
    // The answer is what remains after the full hours, 385 % 60 = 25, and it can be 0, for
    // instance with 30 + 30. Whole hours do not affect it, so the working needs just the two
    // minute values.
    return wordProblem({
      context: "Durées",
      answer: total % 60,
      working: minutesOfSum(m1, m2),
      text: {
        fr: sum,
        en: sum,
        es: sum,
        zh: `${h1}小时${m1}分钟 + ${h2}小时${m2}分钟 = ${hours}小时（　）分钟`,
      },
      unit: units.MINUTES,
      hint: MISSING_MINUTES,
    });
  },
  () => {
    // Up to 22 hours plus up to 5 more can pass midnight, so the sum may gain a day as well as an
    // hour.
    const [d1, h1, m1] = [randomInt(1, 4), randomInt(10, 22), randomInt(10, 50)];
    const [h2, m2] = [randomInt(1, 5), randomInt(10, 50)];
    // Days, hours and minutes are all brought down to minutes first. 2 d 21 h 40 min + 4 h 35 min
    // is 60 × (48 + 21 + 4) + 75 = 4455.
    const total = 60 * (24 * d1 + h1 + h2) + m1 + m2;
    // A day has 24 × 60 = 1440 minutes, so 4455 contains 3 full days: one more than the 2 in the
    // question.
    const days = Math.floor(total / 1440);
    // Takes the full days away before counting hours, which keeps the result between 0 and 23.
    // 4455 leaves 135 minutes, so 2 hours.
    const hours = Math.floor((total % 1440) / 60);
    // A function, not a fixed string as in the previous problem, because the symbol for the day
    // changes: j in French, d in English and Spanish.
    const sum = (day: string) => `${d1} ${day} ${h1} h ${m1} min + ${h2} h ${m2} min = ${days} ${day} ${hours} h ? min`;
    // Days and hours are given with their carries, so only the minutes are asked for: 4455 % 60 =
    // 15. That equals 40 + 35 − 60, so the shared hint and minutesOfSum still apply.
    return wordProblem({
      context: "Durées",
      answer: total % 60,
      working: minutesOfSum(m1, m2),
      text: {
        fr: sum("j"),
        en: sum("d"),
        es: sum("d"),
        zh: `${d1}天${h1}小时${m1}分钟 + ${h2}小时${m2}分钟 = ${days}天${hours}小时（　）分钟`,
      },
      unit: units.MINUTES,
      hint: MISSING_MINUTES,
    });
  },
  () => {
    const weeks = randomInt(1, 3);
    // Between 1 and 6, so the extra days never form another week and are never absent.
    const days = randomInt(1, 6);
    // 2 weeks and 5 days give 14 + 5 = 19. Either count can be 1, hence count and countFr, but the
    // total is at least 8, so the plural after the question mark is always right.
    return wordProblem({
      context: "Durées",
      answer: 7 * weeks + days,
      working: inSmallerUnits(weeks, 7, days),
      text: {
        fr: `${countFr(weeks, "semaine")} et ${countFr(days, "jour")} = ? jours`,
        en: `${count(weeks, "week")} and ${count(days, "day")} = ? days`,
        es: `${count(weeks, "semana")} y ${count(days, "día")} = ? días`,
        zh: `${weeks}周零${days}天 = ？天`,
      },
      unit: { fr: "jours", en: "days", es: "días", zh: "天" },
      hint: {
        fr: "Une semaine compte 7 jours. Ajoute ensuite les autres jours.",
        en: "A week has 7 days. Then add the other days.",
        es: "Una semana tiene 7 días. Después, suma los demás días.",
        zh: "一周有7天，再加上剩下的天数。",
      },
    });
  },
  () => {
    // A multiple of 20, which makes one shot worth 5 % or less in an exact fraction. Percentages
    // in steps of 5 then always match a whole number of baskets.
    const shots = 20 * randomInt(1, 2);
    const percent = pickFrom([40, 50, 60, 75]);
    // Worked back from the percentage, which is the answer: 75 % of 20 shots is 15, and the pupil
    // finds 15 ÷ 20 × 100 = 75. A new percentage must keep this value whole.
    const scored = (shots * percent) / 100;
    return wordProblem({
      context: "Stats sport",
      answer: percent,
      working: `${scored} ÷ ${shots} × 100`,
      text: {
        fr: `Une basketteuse tente ${shots} tirs et en réussit ${scored}. Quel est son pourcentage de réussite ?`,
        en: `A basketball player takes ${shots} shots and scores ${scored}. What percentage of the shots go in?`,
        es: `Una jugadora de baloncesto lanza ${shots} veces y encesta ${scored}. ¿Qué porcentaje de acierto tiene?`,
        zh: `一名篮球运动员投篮${shots}次，投进${scored}次。命中率是百分之多少？`,
      },
      unit: units.PERCENT,
      hint: {
        fr: "Divise les tirs réussis par les tirs tentés, puis multiplie par 100.",
        en: "Divide the shots scored by the shots taken, then multiply by 100.",
        es: "Divide las canastas entre los lanzamientos y multiplica por 100.",
        zh: "用投进的次数除以投篮的次数，再乘100。",
      },
    });
  },
  () => {
    // Multiples of 100 kilometres with multiples of 10 grams always give a multiple of 1000 grams,
    // so the answer is a whole number of kilograms.
    const kilometres = pickFrom([200, 500, 1000, 2000]);
    const grams = pickFrom([120, 150, 180, 200]);
    // The first step states its result in grams because the second converts it: 150 × 500 = 75000,
    // then 75000 ÷ 1000, so 75 kg.
    return wordProblem({
      context: "Écologie",
      answer: (kilometres * grams) / 1000,
      working: [`${grams} × ${kilometres} = ${grams * kilometres}`, `${grams * kilometres} ÷ 1000`],
      text: {
        fr: `Une voiture rejette ${grams} g de CO₂ par kilomètre. Combien de kilogrammes rejette-t-elle en ${kilometres} km ?`,
        en: `A car gives off ${grams} g of CO₂ per kilometre. How many kilograms is that over ${kilometres} km?`,
        es: `Un coche emite ${grams} g de CO₂ por kilómetro. ¿Cuántos kilogramos emite en ${kilometres} km?`,
        zh: `一辆汽车每千米排放${grams}克二氧化碳。行驶${kilometres}千米排放多少千克？`,
      },
      unit: { fr: "kg", en: "kg", es: "kg", zh: "千克" },
      hint: {
        fr: "Multiplie pour avoir les grammes, puis divise par 1 000 pour avoir les kilogrammes.",
        en: "Multiply to get grams, then divide by 1,000 to get kilograms.",
        es: "Multiplica para obtener los gramos y divide entre 1000 para pasar a kilogramos.",
        zh: "先相乘得到克数，再除以1000换成千克。",
      },
    });
  },
  () => {
    const euros = randomInt(50, 250);
    // Value of one euro in hundredths of a dollar. Keeping it as an integer lets the answer
    // multiply whole numbers and divide once at the end: 60 × 115 ÷ 100 = 69. The result can have
    // decimals, as 53 × 108 ÷ 100 = 57.24 shows.
    const cents = pickFrom([108, 110, 115, 120]);
    // Text for display only, not used to compute the answer. toFixed keeps both decimals, so 110
    // reads 1.10 and not 1.1.
    const rate = (cents / 100).toFixed(2);
    // French and Spanish sentences write the decimal comma, 1,10; English, Chinese and the shared
    // working keep the point.
    const rateWithComma = rate.replace(".", ",");
    return wordProblem({
      context: "Voyages",
      answer: (euros * cents) / 100,
      working: `${euros} × ${rate}`,
      text: {
        fr: `Avant un voyage, tu changes ${euros} € en dollars. Un euro vaut ${rateWithComma} $. Combien de dollars reçois-tu ?`,
        en: `Before a trip, you change €${euros} into dollars. One euro is worth $${rate}. How many dollars do you get?`,
        es: `Antes de un viaje, cambias ${euros} € a dólares. Un euro vale ${rateWithComma} $. ¿Cuántos dólares te dan?`,
        zh: `旅行前，你把${euros}欧元换成美元，每欧元可以换${rate}美元。一共能换多少美元？`,
      },
      unit: { fr: "$", en: "$", es: "$", zh: "美元" },
      hint: {
        fr: "Multiplie le nombre d’euros par ce que vaut un euro en dollars.",
        en: "Multiply the number of euros by what one euro is worth in dollars.",
        es: "Multiplica los euros por lo que vale un euro en dólares.",
        zh: "用欧元的数目乘一欧元能换的美元数。",
      },
    });
  },
  () => {
    // The XP per level are round numbers, so the task comes down to a short product and its zeros:
    // 30 levels at 500 XP make 15000.
    const levels = randomInt(20, 50);
    const each = pickFrom([200, 500, 1000]);
    return wordProblem({
      context: "Jeu vidéo",
      answer: levels * each,
      working: `${levels} × ${each}`,
      text: {
        fr: `Dans ton jeu, il faut ${each} XP pour gagner un niveau. Combien d’XP faut-il pour gagner ${levels} niveaux ?`,
        en: `In your game, you need ${each} XP to go up one level. How many XP do you need to go up ${levels} levels?`,
        es: `En tu videojuego necesitas ${each} XP para subir un nivel. ¿Cuántos XP necesitas para subir ${levels} niveles?`,
        zh: `在游戏里，每升一级需要 ${each} XP。升${levels}级一共需要多少 XP？`,
      },
      unit: { fr: "XP", en: "XP", es: "XP", zh: "XP" },
      hint: {
        fr: "Chaque niveau demande autant d’XP : multiplie.",
        en: "Every level takes the same XP, so multiply.",
        es: "Cada nivel pide los mismos XP: multiplica.",
        zh: "每一级需要的经验一样多，用乘法。",
      },
    });
  },
  () => {
    // Most pairs give a whole price, but not all: 150 € with 25 % off is 112.5.
    const price = pickFrom([80, 100, 150, 200]);
    // The Chinese sentence shows what is left, not what is taken off, and drops a final zero: 20 %
    // off leaves 80 and is written 8, while 25 % off leaves 75 and stays 75. With these values at
    // least 50 % is left, so at least one digit always remains.
    const percent = pickFrom([10, 20, 25, 30, 50]);
    // The working differs by language to match each hint. French, English and Spanish take the
    // reduction off the price; Chinese multiplies by the share still paid. Both reach the same
    // answer: 200 € at 30 % is 200 − 60, or 200 × 70 ÷ 100, so 140.
    return wordProblem({
      context: "Soldes",
      answer: (price * (100 - percent)) / 100,
      working: {
        fr: pricedAnew(price, percent, "−"),
        en: pricedAnew(price, percent, "−"),
        es: pricedAnew(price, percent, "−"),
        zh: `${price} × ${100 - percent} ÷ 100`,
      },
      text: {
        fr: `Une console coûte ${price} €. L’étiquette des soldes indique −${percent} %. Quel est le prix après la réduction ?`,
        en: `A games console costs €${price}. The sale sticker says −${percent}%. What is the price after the reduction?`,
        es: `Una consola cuesta ${price} €. La etiqueta de las rebajas dice −${percent} %. ¿Cuál es el precio con la rebaja?`,
        // Chinese shops show the part of the price that is still paid, in tenths.
        zh: `一台游戏机原价${price}欧元，现在打${String(100 - percent).replace(/0$/, "")}折，也就是原价的${100 - percent}%。折后价是多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Calcule la réduction, puis soustrais-la du prix de départ.",
        en: "Work out the reduction, then subtract it from the original price.",
        es: "Calcula la rebaja y réstala del precio inicial.",
        zh: "用原价乘百分号前的数，再除以100。",
      },
    });
  },
];
