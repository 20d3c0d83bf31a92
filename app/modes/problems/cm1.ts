/*
 * Builds a list of arithmetic word problems told in French, English, Spanish and Chinese. Each
 * entry is a function that, when called, draws its numbers, derives the answer from them and hands
 * wordProblem one object holding the context, answer, working, text, unit and hint. The draws sit
 * inside the functions, so numbers are picked per problem and not when the list is built, and one
 * set of draws feeds all four languages, the working and the answer. Divisions are built backwards
 * from their result, and the two stories about money left over go through drawAffordable. Entries
 * share no mutable state and can run in any order.
 */
import { count, countFr, type ProblemFactory, pickFrom, randomInt, wordProblem } from "./problem.ts";
import * as units from "./units.ts";
import { inSmallerUnits, minutesOfSum } from "./working.ts";

/** Draws again until the person in the story can pay for everything. */
function drawAffordable<T extends { left: number }>(draw: () => T): T {
  // The callback must pick new values on every call. One that kept returning the same negative
  // left would recurse until the stack overflows.
  const drawn = draw();
  // Zero is accepted, so a story may end with nothing left and an answer of 0. A rejected draw is
  // thrown away whole instead of being clamped, because raising left alone would break its match
  // with the other numbers in the object.
  return drawn.left < 0 ? drawAffordable(draw) : drawn;
}

/**
 * A function rather than a constant array, so each call returns a new array that a caller may
 * reorder or cut without affecting another caller. Entries carry no identifier here, which leaves
 * the position in the array as the one thing that tells them apart.
 */
export const cm1Problems = (): ProblemFactory[] => [
  () => {
    // Both counts go into the sentence, the sum and the working. With 40 exercise books and 25
    // pens the working reads "40 + 25" and the answer is 65; the working stops before the result,
    // as the last step does in the other workings spelled out in this list.
    const notebooks = randomInt(25, 80);
    const pens = randomInt(15, 50);
    return wordProblem({
      context: "Vie de classe",
      answer: notebooks + pens,
      working: `${notebooks} + ${pens}`,
      text: {
        fr: `L’école reçoit ${notebooks} cahiers et ${pens} stylos. Combien d’objets reçoit-elle en tout ?`,
        en: `The school receives ${notebooks} exercise books and ${pens} pens. How many items does it receive altogether?`,
        es: `El colegio recibe ${notebooks} cuadernos y ${pens} bolígrafos. ¿Cuántos objetos recibe en total?`,
        zh: `学校收到${notebooks}本练习本和${pens}支笔。一共收到多少件文具？`,
      },
      unit: { fr: "objets", en: "items", es: "objetos", zh: "件" },
      hint: {
        fr: "Additionne les cahiers et les stylos.",
        en: "Add the exercise books and the pens.",
        es: "Suma los cuadernos y los bolígrafos.",
        zh: "把练习本和笔的数量加起来。",
      },
    });
  },
  () => {
    // The euro unit comes from the shared units module, whereas units such as "objets" are written
    // inline in the four languages. A tin at 6 euros bought 15 times gives 90.
    const price = randomInt(3, 9);
    const packs = randomInt(12, 25);
    return wordProblem({
      context: "Les courses",
      answer: price * packs,
      working: `${price} × ${packs}`,
      text: {
        fr: `Une boîte de biscuits coûte ${price} €. L’école en achète ${packs} pour la fête. Combien paie-t-elle ?`,
        en: `A tin of biscuits costs €${price}. The school buys ${packs} tins for the summer fair. How much does it pay?`,
        es: `Una caja de galletas cuesta ${price} €. El colegio compra ${packs} para la fiesta. ¿Cuánto paga?`,
        zh: `一盒饼干${price}欧元，学校为联欢会买了${packs}盒。一共要付多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Multiplie le prix d’une boîte par le nombre de boîtes.",
        en: "Multiply the price of one tin by the number of tins.",
        es: "Multiplica el precio de una caja por el número de cajas.",
        zh: "每盒的价钱乘以盒数。",
      },
    });
  },
  () => {
    // The quotient is drawn first and the total shown to the pupil is each × pupils, so the
    // division never leaves a remainder. With each = 9 and pupils = 6 the story shares 54 pictures
    // and the answer is 9. Drawing the total directly would lose that guarantee.
    const each = randomInt(6, 14);
    const pupils = randomInt(4, 8);
    // The product each * pupils is recomputed in the working and in all four texts. These copies
    // have to stay the same expression, or one language would show a total that no longer divides
    // to the answer.
    return wordProblem({
      context: "Partage",
      answer: each,
      working: `${each * pupils} ÷ ${pupils}`,
      text: {
        fr: `La maîtresse partage ${each * pupils} images entre ${pupils} élèves, en parts égales. Combien d’images chaque élève reçoit-il ?`,
        en: `The teacher shares ${each * pupils} pictures equally between ${pupils} pupils. How many pictures does each pupil get?`,
        es: `El maestro reparte ${each * pupils} láminas a partes iguales entre ${pupils} alumnos. ¿Cuántas láminas recibe cada alumno?`,
        zh: `老师把${each * pupils}张图片平均分给${pupils}个学生。每个学生分到多少张？`,
      },
      unit: { fr: "images", en: "pictures", es: "láminas", zh: "张" },
      hint: {
        fr: "Divise le nombre d’images par le nombre d’élèves.",
        en: "Divide the number of pictures by the number of pupils.",
        es: "Divide el número de láminas entre el número de alumnos.",
        zh: "图片总数除以学生人数。",
      },
    });
  },
  () => {
    // Limits the fraction to 1/2 or 1/4. The numerator is a fixed 1 in the texts and hints, so one
    // division solves the problem; another numerator would also need a multiplication step.
    const parts = pickFrom([2, 4]);
    const eaten = randomInt(3, 6);
    // The packet is derived from the part eaten, which makes it a multiple of the denominator.
    // With parts = 4 and eaten = 5 it holds 20 sweets, and a quarter of 20 gives back 5.
    const packet = parts * eaten;
    return wordProblem({
      context: "Fractions",
      answer: eaten,
      working: `${packet} ÷ ${parts}`,
      text: {
        fr: `Hugo mange 1/${parts} d’un paquet de ${packet} bonbons. Combien de bonbons mange-t-il ?`,
        en: `Harry eats 1/${parts} of a packet of ${packet} sweets. How many sweets does he eat?`,
        es: `Diego se come 1/${parts} de una bolsa de ${packet} caramelos. ¿Cuántos caramelos se come?`,
        zh: `小浩吃了一包糖的1/${parts}，这包糖有${packet}颗。他吃了多少颗糖？`,
      },
      unit: { fr: "bonbons", en: "sweets", es: "caramelos", zh: "颗" },
      hint: {
        fr: `Pour prendre 1/${parts} de ${packet}, divise ${packet} par ${parts}.`,
        en: `To find 1/${parts} of ${packet}, divide ${packet} by ${parts}.`,
        es: `Para hallar 1/${parts} de ${packet}, divide ${packet} entre ${parts}.`,
        zh: `求${packet}的1/${parts}，就用${packet}除以${parts}。`,
      },
    });
  },
  () => {
    // The unit price is drawn but never told to the pupil, who sees just the cost of the first
    // batch. That cost is few × unitPrice, so finding the price of one is an exact division.
    const unitPrice = randomInt(3, 7);
    const few = randomInt(2, 4);
    // A multiple of the first quantity, with a factor of at least 2, so the second purchase is
    // always larger and can also be solved by scaling. With few = 3, a factor of 2 and a price of
    // 5, the story says 3 for 15 euros and asks for 6: 15 ÷ 3 = 5, then 5 × 6 = 30, the same as 15
    // × 2.
    const more = few * randomInt(2, 4);
    // A working given as an array lists steps in order. Earlier steps show their result because
    // the next step uses it, while the last one stops at the operation.
    return wordProblem({
      context: "Proportionnalité",
      answer: more * unitPrice,
      working: [`${few * unitPrice} ÷ ${few} = ${unitPrice}`, `${unitPrice} × ${more}`],
      text: {
        fr: `Zélie achète ${few} mangas pour ${few * unitPrice} €. Combien coûtent ${more} mangas au même prix ?`,
        en: `Amelia buys ${few} comics for €${few * unitPrice}. How much do ${more} comics cost at the same price?`,
        es: `Julia compra ${few} cómics por ${few * unitPrice} €. ¿Cuánto cuestan ${more} cómics al mismo precio?`,
        zh: `小洁买${few}本漫画书花了${few * unitPrice}欧元。同样的漫画书，买${more}本要多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Cherche d’abord le prix d’un manga.",
        en: "First find the price of one comic.",
        es: "Busca primero el precio de un cómic.",
        zh: "先求出一本的价钱。",
      },
    });
  },
  () => {
    // The answer is a length, so it takes the same unit as the side. A side of 7 cm gives 4 × 7 =
    // 28 cm.
    const side = randomInt(3, 15);
    return wordProblem({
      context: "Géométrie",
      answer: 4 * side,
      working: `4 × ${side}`,
      text: {
        fr: `Un carré a des côtés de ${side} cm. Quel est son périmètre ?`,
        en: `A square has sides of ${side} cm. What is its perimeter?`,
        es: `Un cuadrado tiene lados de ${side} cm. ¿Cuál es su perímetro?`,
        zh: `一个正方形的边长是${side}厘米。它的周长是多少厘米？`,
      },
      unit: units.CENTIMETRES,
      hint: {
        fr: "Périmètre du carré = 4 × côté.",
        en: "Perimeter of a square = 4 × side.",
        es: "Perímetro del cuadrado = 4 × lado.",
        zh: "正方形的周长 = 4 × 边长。",
      },
    });
  },
  () => {
    // The two sides are drawn independently from overlapping ranges, so they may be equal or the
    // second may be the larger. The area is the same either way, since 5 × 8 and 8 × 5 both give
    // 40.
    const length = randomInt(4, 12);
    const width = randomInt(2, 8);
    // The unit here is square centimetres, written inline, and must not be swapped for
    // units.CENTIMETRES, which the perimeter problem uses. Both problems carry the same context,
    // so the unit is part of what tells an area from a perimeter.
    return wordProblem({
      context: "Géométrie",
      answer: length * width,
      working: `${length} × ${width}`,
      text: {
        fr: `Un rectangle mesure ${length} cm sur ${width} cm. Quelle est son aire ?`,
        en: `A rectangle measures ${length} cm by ${width} cm. What is its area?`,
        es: `Un rectángulo mide ${length} cm por ${width} cm. ¿Cuál es su área?`,
        zh: `一个长方形相邻的两条边分别是${length}厘米和${width}厘米。它的面积是多少？`,
      },
      unit: { fr: "cm²", en: "cm²", es: "cm²", zh: "平方厘米" },
      hint: {
        fr: "Aire du rectangle = longueur × largeur.",
        en: "Area of a rectangle = length × width.",
        es: "Área del rectángulo = largo × ancho.",
        zh: "长方形的面积 = 长 × 宽。",
      },
    });
  },
  () => {
    // Hours start at 1, so there is always something to convert, even when the minutes drawn are
    // 0.
    const hours = randomInt(1, 3);
    // Zero is a deliberate case of this draw, and it changes the wording of the story and of the
    // hint further down.
    const minutes = pickFrom([0, 15, 30, 45]);
    // A draw of 0 is falsy and takes the second branch. The array holds the word for "exactly" in
    // the order French, English, Spanish, Chinese, matching the indexes 0 to 3 used in the texts.
    // With 2 and 15 the film lasts "2 h 15 min"; with 2 and 0 it lasts "exactly 2 h", and no "0
    // min" is printed. The words carry their own trailing space, except the Chinese one, which
    // needs none.
    const [exactly, rest] = minutes
      ? [["", "", "", ""], ` ${minutes} min`]
      : [["exactement ", "exactly ", "exactamente ", "正好"], ""];
    // 2 h 15 min gives 60 × 2 + 15 = 135. The Chinese text tests minutes again instead of using
    // rest, because rest holds the "min" abbreviation. The hint also has two versions, so that a
    // whole number of hours does not ask the pupil to add a remainder that is not there.
    return wordProblem({
      context: "Durées",
      answer: 60 * hours + minutes,
      working: inSmallerUnits(hours, 60, minutes),
      text: {
        fr: `Un film dure ${exactly[0]}${hours} h${rest}. Combien de minutes dure-t-il en tout ?`,
        en: `A film lasts ${exactly[1]}${hours} h${rest}. How many minutes is that altogether?`,
        es: `Una película dura ${exactly[2]}${hours} h${rest}. ¿Cuántos minutos dura en total?`,
        zh: `一部电影长${exactly[3]}${hours}小时${minutes ? `${minutes}分钟` : ""}。一共是多少分钟？`,
      },
      unit: units.MINUTES,
      hint: minutes
        ? {
            fr: "1 h = 60 min. Change les heures en minutes, puis ajoute le reste.",
            en: "1 h = 60 min. Turn the hours into minutes, then add the rest.",
            es: "1 h = 60 min. Pasa las horas a minutos y suma el resto.",
            zh: "1小时 = 60分钟。先把小时换成分钟，再加上其余的分钟。",
          }
        : {
            fr: "1 h = 60 min. Change les heures en minutes.",
            en: "1 h = 60 min. Turn the hours into minutes.",
            es: "1 h = 60 min. Pasa las horas a minutos.",
            zh: "1小时 = 60分钟。把小时换成分钟。",
          },
    });
  },
  () => {
    // Both factors are whole numbers and the second is a power of ten, which is what makes the
    // hint's rule of writing zeros on the right hold: 23 × 100 = 2300.
    const sweets = randomInt(15, 45);
    const packets = pickFrom([10, 100]);
    // Chooses between "one zero" and "two zeros" in the hints. The test knows just two cases, so
    // adding 1000 to the list above would still print "two zeros" unless this choice is extended
    // too.
    const isTen = packets === 10;
    return wordProblem({
      context: "Calcul",
      answer: sweets * packets,
      working: `${sweets} × ${packets}`,
      text: {
        fr: `Un paquet contient ${sweets} bonbons. Combien de bonbons y a-t-il dans ${packets} paquets ?`,
        en: `A packet holds ${sweets} sweets. How many sweets are there in ${packets} packets?`,
        es: `Una bolsa contiene ${sweets} caramelos. ¿Cuántos caramelos hay en ${packets} bolsas?`,
        zh: `一包糖有${sweets}颗。${packets}包一共有多少颗糖？`,
      },
      unit: { fr: "bonbons", en: "sweets", es: "caramelos", zh: "颗" },
      hint: {
        fr: `Pour calculer ${sweets} × ${packets}, écris ${isTen ? "un zéro" : "deux zéros"} à droite de ${sweets}.`,
        en: `To work out ${sweets} × ${packets}, write ${isTen ? "one zero" : "two zeros"} to the right of ${sweets}.`,
        es: `Para calcular ${sweets} × ${packets}, escribe ${isTen ? "un cero" : "dos ceros"} a la derecha de ${sweets}.`,
        zh: `计算${sweets} × ${packets}，在${sweets}的右边写${isTen ? "一" : "两"}个零。`,
      },
    });
  },
  () => {
    // The ranges allow a purchase above the money available: 5 books at 9 euros cost 45 while
    // Louis may hold 40, so left is −5 and all three numbers are drawn again. The callback returns
    // every number next to left, so that the story quotes the draw that was accepted. Its inner
    // constants shadow the outer names and are gone once it returns.
    const { money, books, price, left } = drawAffordable(() => {
      const money = randomInt(40, 80);
      const books = randomInt(3, 6);
      const price = randomInt(5, 10);
      return { money, books, price, left: money - books * price };
    });
    // With 60 euros and 4 books at 8 euros, the steps read "4 × 8 = 32" and "60 − 32", and left is
    // 28. The answer is taken from the draw, so the formula for left and the second step have to
    // change together.
    return wordProblem({
      context: "Argent",
      answer: left,
      working: [`${books} × ${price} = ${books * price}`, `${money} − ${books * price}`],
      text: {
        fr: `Louis a ${money} €. Il achète ${books} livres à ${price} € chacun. Combien d’argent lui reste-t-il ?`,
        en: `Louis has €${money}. He buys ${books} books at €${price} each. How much money does he have left?`,
        es: `Luis tiene ${money} €. Compra ${books} libros a ${price} € cada uno. ¿Cuánto dinero le queda?`,
        zh: `小路有${money}欧元。他买了${books}本书，每本${price}欧元。还剩多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Calcule d’abord le prix de tous les livres, puis soustrais-le.",
        en: "First work out the price of all the books, then subtract it.",
        es: "Calcula primero el precio de todos los libros y después réstalo.",
        zh: "先算出所有书的总价，再从他的钱里减去。",
      },
    });
  },
  () => {
    // Converts to a smaller unit, so the answer is a multiplication and stays whole: 4 m gives 400
    // cm. The unit passed is the one asked for, not the one in the statement.
    const metres = randomInt(2, 9);
    return wordProblem({
      context: "Mesures",
      answer: 100 * metres,
      working: `${metres} × 100`,
      text: {
        fr: `Une pièce mesure ${metres} m de large. Quelle est sa largeur en centimètres ?`,
        en: `A room is ${metres} m wide. How wide is it in centimetres?`,
        es: `Una habitación mide ${metres} m de ancho. ¿Cuánto mide de ancho en centímetros?`,
        zh: `一个房间宽${metres}米。它宽多少厘米？`,
      },
      unit: units.CENTIMETRES,
      hint: { fr: "1 m = 100 cm.", en: "1 m = 100 cm.", es: "1 m = 100 cm.", zh: "1米 = 100厘米。" },
    });
  },
  () => {
    // Same shape as the rectangle area problem but in metres and asking for the perimeter. Adding
    // first and doubling afterwards matches the hint's brackets: 12 m by 5 m gives 12 + 5 = 17,
    // then 2 × 17 = 34.
    const length = randomInt(5, 15);
    const width = randomInt(3, 10);
    return wordProblem({
      context: "Géométrie",
      answer: 2 * (length + width),
      working: [`${length} + ${width} = ${length + width}`, `2 × ${length + width}`],
      text: {
        fr: `Un jardin rectangulaire mesure ${length} m sur ${width} m. Quel est son périmètre ?`,
        en: `A rectangular garden measures ${length} m by ${width} m. What is its perimeter?`,
        es: `Un jardín rectangular mide ${length} m por ${width} m. ¿Cuál es su perímetro?`,
        zh: `一个长方形花园相邻的两条边分别是${length}米和${width}米。它的周长是多少米？`,
      },
      unit: { fr: "m", en: "m", es: "m", zh: "米" },
      hint: {
        fr: "Périmètre du rectangle = 2 × (longueur + largeur).",
        en: "Perimeter of a rectangle = 2 × (length + width).",
        es: "Perímetro del rectángulo = 2 × (largo + ancho).",
        zh: "长方形的周长 = 2 ×（长 + 宽）。",
      },
    });
  },
  () => {
    // Here the fraction is hidden in the story: one of the equal slices stands for 1/3 or 1/4 of
    // the cake, and the hint spells that out.
    const parts = pickFrom([3, 4]);
    const perPart = randomInt(4, 8);
    // Built from the cherries on one slice, so the "same number on every slice" in the text is
    // true for every draw. With 4 slices and 6 cherries on each, the cake has 24 and 24 ÷ 4
    // returns 6.
    const cherries = parts * perPart;
    return wordProblem({
      context: "Fractions",
      answer: perPart,
      working: `${cherries} ÷ ${parts}`,
      text: {
        fr: `Un gâteau est coupé en ${parts} parts égales. Il porte ${cherries} cerises, autant sur chaque part. Combien de cerises y a-t-il sur une part ?`,
        en: `A cake is cut into ${parts} equal slices. It has ${cherries} cherries on top, the same number on every slice. How many cherries are on one slice?`,
        es: `Una tarta está cortada en ${parts} trozos iguales. Lleva ${cherries} cerezas, las mismas en cada trozo. ¿Cuántas cerezas hay en un trozo?`,
        zh: `一个蛋糕平均切成${parts}块。上面有${cherries}颗樱桃，每块上的颗数一样多。一块蛋糕上有几颗樱桃？`,
      },
      unit: { fr: "cerises", en: "cherries", es: "cerezas", zh: "颗" },
      hint: {
        fr: `Une part, c’est 1/${parts} du gâteau : divise ${cherries} par ${parts}.`,
        en: `One slice is 1/${parts} of the cake: divide ${cherries} by ${parts}.`,
        es: `Un trozo es 1/${parts} de la tarta: divide ${cherries} entre ${parts}.`,
        zh: `一块是蛋糕的1/${parts}，用${cherries}除以${parts}。`,
      },
    });
  },
  () => {
    // Whole hours and a speed in km/h multiply straight into kilometres, with no conversion. At 5
    // km/h for 3 hours the hiker covers 15 km.
    const speed = randomInt(3, 8);
    const hours = randomInt(2, 5);
    return wordProblem({
      context: "Vitesse",
      answer: speed * hours,
      working: `${speed} × ${hours}`,
      text: {
        fr: `Une randonneuse marche à ${speed} km/h pendant ${hours} h. Quelle distance parcourt-elle ?`,
        en: `A hiker walks at ${speed} km/h for ${hours} hours. How far does she walk?`,
        es: `Una excursionista camina a ${speed} km/h durante ${hours} h. ¿Qué distancia recorre?`,
        zh: `一位徒步者每小时走${speed}千米，走了${hours}小时。一共走了多少千米？`,
      },
      unit: { fr: "km", en: "km", es: "km", zh: "千米" },
      hint: {
        fr: "Distance = vitesse × durée.",
        en: "Distance = speed × time.",
        es: "Distancia = velocidad × tiempo.",
        zh: "路程 = 速度 × 时间。",
      },
    });
  },
  () => {
    // Flour can be any whole amount from its range because it is multiplied and never divided.
    const flour = randomInt(100, 300);
    // Both choices are multiples of the 4 people in the recipe, so people / 4 is exactly 2 or 3. A
    // value such as 10 would give a factor of 2.5 and could make the answer fractional.
    const people = pickFrom([8, 12]);
    // The base of 4 people is a literal repeated in the answer, the working and the four texts, so
    // changing the recipe size means changing all of them. With 150 g for 12 people the steps are
    // 12 ÷ 4 = 3, then 150 × 3 = 450.
    return wordProblem({
      context: "Cuisine",
      answer: flour * (people / 4),
      working: [`${people} ÷ 4 = ${people / 4}`, `${flour} × ${people / 4}`],
      text: {
        fr: `Pour 4 personnes, une recette demande ${flour} g de farine. Combien de grammes faut-il pour ${people} personnes ?`,
        en: `For 4 people, a recipe needs ${flour} g of flour. How many grams do you need for ${people} people?`,
        es: `Para 4 personas, una receta lleva ${flour} g de harina. ¿Cuántos gramos necesitas para ${people} personas?`,
        zh: `做4个人的点心要用${flour}克面粉。做${people}个人的点心要用多少克？`,
      },
      unit: { fr: "g", en: "g", es: "g", zh: "克" },
      hint: {
        fr: "Combien de fois plus de personnes ? Multiplie la farine par ce nombre.",
        en: "How many times more people? Multiply the flour by that number.",
        es: "¿Cuántas veces más personas son? Multiplica la harina por ese número.",
        zh: "人数是原来的几倍，面粉就是原来的几倍。",
      },
    });
  },
  () => {
    // The counterpart of the square perimeter problem: the side is multiplied by itself, not by 4,
    // and the unit becomes square metres. A side of 9 m gives 81 m², where the perimeter would be
    // 36 m.
    const side = randomInt(5, 15);
    return wordProblem({
      context: "Géométrie",
      answer: side * side,
      working: `${side} × ${side}`,
      text: {
        fr: `Le potager de l’école est un carré de ${side} m de côté. Quelle est son aire ?`,
        en: `The school vegetable garden is a square with sides of ${side} m. What is its area?`,
        es: `El huerto del colegio es un cuadrado de ${side} m de lado. ¿Cuál es su área?`,
        zh: `学校的菜园是边长${side}米的正方形。它的面积是多少？`,
      },
      unit: { fr: "m²", en: "m²", es: "m²", zh: "平方米" },
      hint: {
        fr: "Aire du carré = côté × côté.",
        en: "Area of a square = side × side.",
        es: "Área del cuadrado = lado × lado.",
        zh: "正方形的面积 = 边长 × 边长。",
      },
    });
  },
  () => {
    // One price applies to both days, which is why the quantities can be added before multiplying.
    const price = randomInt(3, 9);
    const firstDay = randomInt(3, 6);
    const secondDay = randomInt(2, 5);
    // At 4 euros with 3 comics on Monday and 5 on Tuesday, the steps are 3 + 5 = 8, then 8 × 4 =
    // 32. Multiplying each day separately gives 12 + 20, also 32, but the working follows the
    // shorter route that the hint describes.
    return wordProblem({
      context: "Les courses",
      answer: price * (firstDay + secondDay),
      working: [`${firstDay} + ${secondDay} = ${firstDay + secondDay}`, `${firstDay + secondDay} × ${price}`],
      text: {
        fr: `Un manga coûte ${price} €. Samia en achète ${firstDay} lundi et ${secondDay} mardi. Combien dépense-t-elle en tout ?`,
        en: `A comic costs €${price}. Sophie buys ${firstDay} on Monday and ${secondDay} on Tuesday. How much does she spend altogether?`,
        es: `Un cómic cuesta ${price} €. Sofía compra ${firstDay} el lunes y ${secondDay} el martes. ¿Cuánto gasta en total?`,
        zh: `一本漫画书${price}欧元。小莎星期一买了${firstDay}本，星期二买了${secondDay}本。她一共花了多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Compte d’abord tous les mangas, puis multiplie par le prix.",
        en: "First count all the comics, then multiply by the price.",
        es: "Cuenta primero todos los cómics y después multiplica por el precio.",
        zh: "先算一共买了几本，再乘以单价。",
      },
    });
  },
  () => {
    // The hint writes one thousand differently per language, with a space in French, a comma in
    // English and no separator in Spanish or Chinese. The working uses plain 1000 for all. A road
    // of 3 km gives 3000 m.
    const kilometres = randomInt(2, 8);
    return wordProblem({
      context: "Mesures",
      answer: 1000 * kilometres,
      working: `${kilometres} × 1000`,
      text: {
        fr: `Une route mesure ${kilometres} km. Quelle est sa longueur en mètres ?`,
        en: `A road is ${kilometres} km long. How long is it in metres?`,
        es: `Una carretera mide ${kilometres} km. ¿Cuánto mide en metros?`,
        zh: `一条路长${kilometres}千米。它长多少米？`,
      },
      unit: { fr: "m", en: "m", es: "m", zh: "米" },
      hint: { fr: "1 km = 1 000 m.", en: "1 km = 1,000 m.", es: "1 km = 1000 m.", zh: "1千米 = 1000米。" },
    });
  },
  () => {
    // Growth is given and asked for in millimetres, so no conversion is involved: 20 mm a day for
    // 6 days makes 120 mm.
    const growth = randomInt(10, 30);
    const days = randomInt(3, 7);
    return wordProblem({
      context: "Science",
      answer: growth * days,
      working: `${growth} × ${days}`,
      text: {
        fr: `Un tournesol grandit de ${growth} mm par jour. De combien de millimètres grandit-il en ${days} jours ?`,
        en: `A sunflower grows ${growth} mm a day. How many millimetres does it grow in ${days} days?`,
        es: `Un girasol crece ${growth} mm al día. ¿Cuántos milímetros crece en ${days} días?`,
        zh: `一棵向日葵每天长高${growth}毫米。${days}天长高多少毫米？`,
      },
      unit: { fr: "mm", en: "mm", es: "mm", zh: "毫米" },
      hint: {
        fr: "Multiplie ce qu’il gagne en un jour par le nombre de jours.",
        en: "Multiply the growth of one day by the number of days.",
        es: "Multiplica lo que crece en un día por el número de días.",
        zh: "每天长高的毫米数乘以天数。",
      },
    });
  },
  () => {
    // Both costs can be high while the budget is low: 200 − 140 − 130 is −70, and such a draw is
    // replaced entirely. Most combinations in these ranges leave money over, so few repeats are to
    // be expected.
    const { budget, transport, admission, left } = drawAffordable(() => {
      const budget = randomInt(200, 500);
      const transport = randomInt(50, 150);
      const admission = randomInt(50, 150);
      return { budget, transport, admission, left: budget - transport - admission };
    });
    // The answer subtracts the costs one after the other, while the working adds them first. Both
    // routes agree: with a budget of 300 and costs of 90 and 70, the steps read 90 + 70 = 160 and
    // 300 − 160, and left is 140.
    return wordProblem({
      context: "Argent",
      answer: left,
      working: [`${transport} + ${admission} = ${transport + admission}`, `${budget} − ${transport + admission}`],
      text: {
        fr: `La classe a ${budget} € pour sa sortie. Elle paie ${transport} € pour le car et ${admission} € pour les entrées. Combien d’argent lui reste-t-il ?`,
        en: `The class has €${budget} for its school trip. It pays €${transport} for the coach and €${admission} for the tickets. How much money is left?`,
        es: `La clase tiene ${budget} € para su excursión. Paga ${transport} € por el autobús y ${admission} € por las entradas. ¿Cuánto dinero le queda?`,
        zh: `班里有${budget}欧元春游经费，坐车花了${transport}欧元，门票花了${admission}欧元。还剩多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Additionne les deux dépenses, puis enlève-les du budget.",
        en: "Add what the class pays, then take it away from the budget.",
        es: "Suma los dos gastos y réstalos del dinero de la clase.",
        zh: "先把两项花费加起来，再从经费里减去。",
      },
    });
  },
  () => {
    // An equal-groups multiplication: 7 baskets of 12 apples give 84. The factors in the working
    // follow the order of the story and of the hint.
    const baskets = randomInt(5, 12);
    const apples = randomInt(8, 15);
    return wordProblem({
      context: "Récolte",
      answer: baskets * apples,
      working: `${baskets} × ${apples}`,
      text: {
        fr: `Au verger, on remplit ${baskets} paniers de ${apples} pommes chacun. Combien de pommes a-t-on cueillies ?`,
        en: `In the orchard, ${baskets} baskets are filled with ${apples} apples each. How many apples have been picked?`,
        es: `En el huerto llenamos ${baskets} cestas con ${apples} manzanas cada una. ¿Cuántas manzanas hemos recogido?`,
        zh: `果园里装满了${baskets}篮苹果，每篮${apples}个。一共摘了多少个苹果？`,
      },
      unit: { fr: "pommes", en: "apples", es: "manzanas", zh: "个" },
      hint: {
        fr: "Multiplie le nombre de paniers par les pommes d’un panier.",
        en: "Multiply the number of baskets by the apples in one basket.",
        es: "Multiplica el número de cestas por las manzanas de una cesta.",
        zh: "篮数乘以每篮的个数。",
      },
    });
  },
  () => {
    // The added time is given in minutes alone and may itself exceed one hour.
    const hours = randomInt(1, 3);
    const minutes = randomInt(10, 50);
    const added = randomInt(30, 80);
    // Everything is brought to minutes first, so that carrying into the hours needs no special
    // case.
    const total = 60 * hours + minutes + added;
    // The full hours of the result, which are printed in the equation so that the pupil has just
    // the minutes to find. For 1 h 45 min + 75 min the total is 180, so this is 3 and the answer
    // is 180 % 60 = 0. That draw carries two hours at once, while 1 h 10 min + 35 min carries
    // none.
    const totalHours = Math.floor(total / 60);
    // Digits, "h" and "min" read the same in French, English and Spanish, so those three share one
    // string. Chinese has its own unit words and a bracketed blank in place of the question mark.
    const equation = `${hours} h ${minutes} min + ${added} min = ${totalHours} h ? min`;
    // minutesOfSum receives the minutes without the starting hours, because whole hours add
    // multiples of 60 and cannot change total % 60. The hint says "every 60 minutes" because the
    // sum of the minutes can pass 60 more than once.
    return wordProblem({
      context: "Durées",
      answer: total % 60,
      working: minutesOfSum(minutes, added),
      text: {
        fr: equation,
        en: equation,
        es: equation,
        zh: `${hours}小时${minutes}分钟 + ${added}分钟 = ${totalHours}小时（　）分钟`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "Additionne les minutes. Chaque fois que tu en as 60, cela fait 1 h de plus.",
        en: "Add the minutes. Every 60 minutes make 1 more hour.",
        es: "Suma los minutos. Cada 60 minutos forman 1 hora más.",
        zh: "先把分钟加起来，每满60分钟就进1小时。",
      },
    });
  },
  () => {
    // Unlike the previous problem, both durations have hours and minutes.
    const hours = randomInt(2, 5);
    const minutes = randomInt(10, 45);
    const addedHours = randomInt(1, 3);
    // Both minute ranges stop at 45, so their sum is at most 90 and can carry one hour at most.
    // The hint relies on this when it speaks of taking out 1 whole hour; wider ranges could reach
    // 120 and make it wrong.
    const addedMinutes = randomInt(10, 45);
    // For 2 h 40 min + 1 h 35 min this is 60 × 3 + 75 = 255. The hours shown become 4 and the
    // minutes asked for are 255 % 60 = 15. For 2 h 20 min + 1 h 15 min the minutes stay at 35 and
    // nothing is carried.
    const total = 60 * (hours + addedHours) + minutes + addedMinutes;
    const totalHours = Math.floor(total / 60);
    const equation = `${hours} h ${minutes} min + ${addedHours} h ${addedMinutes} min = ${totalHours} h ? min`;
    // The answer lies between 0 and 59, and it is 0 when the minutes add up to exactly 60, as with
    // 30 and 30. The hours are already given in the equation, so the working covers the minutes
    // alone.
    return wordProblem({
      context: "Durées",
      answer: total % 60,
      working: minutesOfSum(minutes, addedMinutes),
      text: {
        fr: equation,
        en: equation,
        es: equation,
        zh: `${hours}小时${minutes}分钟 + ${addedHours}小时${addedMinutes}分钟 = ${totalHours}小时（　）分钟`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "Additionne les minutes entre elles. À partir de 60, enlève 1 h entière.",
        en: "Add the minutes together. From 60 on, take out 1 whole hour.",
        es: "Suma los minutos entre sí. A partir de 60, quita 1 hora entera.",
        zh: "把分钟和分钟相加，满60分钟就进1小时。",
      },
    });
  },
  () => {
    const days = randomInt(1, 6);
    // Kept from 1 to 23 so that the extra hours never amount to another full day and the "and …
    // hours" part of the text is never empty.
    const hours = randomInt(1, 23);
    // Either number can be 1, so the nouns go through count and countFr with their singular form
    // instead of being written in the plural. Chinese nouns do not change with number, so that
    // text inserts the digits directly. For 2 days and 5 hours the answer is 24 × 2 + 5 = 53.
    return wordProblem({
      context: "Durées",
      answer: 24 * days + hours,
      working: inSmallerUnits(days, 24, hours),
      text: {
        fr: `${countFr(days, "jour")} et ${countFr(hours, "heure")} = ? heures`,
        en: `${count(days, "day")} and ${count(hours, "hour")} = ? hours`,
        es: `${count(days, "día")} y ${count(hours, "hora")} = ? horas`,
        zh: `${days}天${hours}小时 = ？小时`,
      },
      unit: { fr: "heures", en: "hours", es: "horas", zh: "小时" },
      hint: {
        fr: "1 jour = 24 heures. Ajoute ensuite les autres heures.",
        en: "1 day = 24 hours. Then add the other hours.",
        es: "1 día = 24 horas. Después suma las otras horas.",
        zh: "1天 = 24小时，再加上其余的小时。",
      },
    });
  },
  () => {
    // Prices are multiples of 5, which keeps a multiplication by a number of up to three digits
    // manageable: 120 tickets at 35 euros bring in 4200. The working puts the tickets first, as
    // the hint does.
    const price = pickFrom([25, 30, 35, 40]);
    const tickets = randomInt(60, 200);
    return wordProblem({
      context: "Sport pro",
      answer: price * tickets,
      working: `${tickets} × ${price}`,
      text: {
        fr: `Un stade vend ${tickets} billets à ${price} € chacun. Combien d’argent reçoit-il ?`,
        en: `A stadium sells ${tickets} tickets at €${price} each. How much money does it receive?`,
        es: `Un estadio vende ${tickets} entradas a ${price} € cada una. ¿Cuánto dinero recauda?`,
        zh: `体育场卖出${tickets}张门票，每张${price}欧元。一共收入多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Multiplie le nombre de billets par le prix d’un billet.",
        en: "Multiply the number of tickets by the price of one ticket.",
        es: "Multiplica el número de entradas por el precio de una.",
        zh: "门票张数乘以每张的价钱。",
      },
    });
  },
  () => {
    // Speeds are whole hundreds, so the product comes down to a times table followed by two zeros:
    // 800 × 3 is 8 × 3 = 24, then 2400 km.
    const speed = pickFrom([600, 700, 800, 900]);
    const hours = randomInt(2, 6);
    return wordProblem({
      context: "Aviation",
      answer: speed * hours,
      working: `${speed} × ${hours}`,
      text: {
        fr: `Un avion vole à ${speed} km/h pendant ${hours} h. Quelle distance parcourt-il ?`,
        en: `A plane flies at ${speed} km/h for ${hours} hours. How far does it fly?`,
        es: `Un avión vuela a ${speed} km/h durante ${hours} h. ¿Qué distancia recorre?`,
        zh: `一架飞机每小时飞行${speed}千米，飞了${hours}小时。一共飞了多少千米？`,
      },
      unit: { fr: "km", en: "km", es: "km", zh: "千米" },
      hint: {
        fr: "Distance = vitesse × durée.",
        en: "Distance = speed × time.",
        es: "Distancia = velocidad × tiempo.",
        zh: "路程 = 速度 × 时间。",
      },
    });
  },
  () => {
    // Watts times hours gives watt-hours directly, and the result stays in Wh even above 1000. A
    // 75 W bulb lit for 4 hours uses 300 Wh, while 120 W for 10 hours gives 1200 Wh.
    const watts = pickFrom([60, 75, 100, 120]);
    const hours = randomInt(3, 12);
    return wordProblem({
      context: "Énergie",
      answer: watts * hours,
      working: `${watts} × ${hours}`,
      text: {
        fr: `Une ampoule de ${watts} W reste allumée ${hours} h. Combien de wattheures (Wh) consomme-t-elle ?`,
        en: `A ${watts} W light bulb stays on for ${hours} hours. How many watt-hours (Wh) does it use?`,
        es: `Una bombilla de ${watts} W está encendida ${hours} h. ¿Cuántos vatios hora (Wh) consume?`,
        zh: `一只${watts}瓦的灯泡亮了${hours}小时。它用了多少瓦时（Wh）的电？`,
      },
      unit: { fr: "Wh", en: "Wh", es: "Wh", zh: "瓦时" },
      hint: {
        fr: "Énergie (Wh) = puissance (W) × durée (h).",
        en: "Energy (Wh) = power (W) × time (h).",
        es: "Energía (Wh) = potencia (W) × tiempo (h).",
        zh: "电能（瓦时）= 功率（瓦）× 时间（小时）。",
      },
    });
  },
  () => {
    // Each player gets the same amount, so the total is one product: 8 players with 120 coins each
    // make 960.
    const players = randomInt(4, 12);
    const gold = randomInt(50, 250);
    return wordProblem({
      context: "Jeu vidéo",
      answer: players * gold,
      working: `${players} × ${gold}`,
      text: {
        fr: `À la fin d’une partie en ligne, les ${players} joueurs reçoivent chacun ${gold} pièces d’or. Combien de pièces sont distribuées ?`,
        en: `At the end of an online match, the ${players} players get ${gold} gold coins each. How many coins are given out?`,
        es: `Al final de una partida en línea, los ${players} jugadores reciben ${gold} monedas de oro cada uno. ¿Cuántas monedas se reparten?`,
        zh: `一局联机游戏结束后，${players}名玩家每人得到${gold}枚金币。一共发了多少枚金币？`,
      },
      unit: { fr: "pièces", en: "coins", es: "monedas", zh: "枚" },
      hint: {
        fr: "Multiplie le nombre de joueurs par les pièces d’un joueur.",
        en: "Multiply the number of players by the coins one player gets.",
        es: "Multiplica el número de jugadores por las monedas de un jugador.",
        zh: "玩家人数乘以每人得到的金币数。",
      },
    });
  },
  () => {
    // Every planet has the same number of moons, which the story makes plausible by setting itself
    // in an imaginary galaxy. With 6 planets and 7 moons each the answer is 42.
    const planets = pickFrom([4, 6, 8]);
    const moons = randomInt(2, 15);
    return wordProblem({
      context: "Espace",
      answer: planets * moons,
      working: `${planets} × ${moons}`,
      text: {
        fr: `Dans une galaxie imaginaire, il y a ${planets} planètes. Chacune a ${moons} lunes. Combien de lunes y a-t-il en tout ?`,
        en: `An imaginary galaxy has ${planets} planets. Each planet has ${moons} moons. How many moons are there altogether?`,
        es: `En una galaxia imaginaria hay ${planets} planetas. Cada uno tiene ${moons} lunas. ¿Cuántas lunas hay en total?`,
        zh: `一个想象中的星系有${planets}颗行星，每颗行星有${moons}颗卫星。一共有多少颗卫星？`,
      },
      unit: { fr: "lunes", en: "moons", es: "lunas", zh: "颗" },
      hint: {
        fr: "Multiplie le nombre de planètes par les lunes d’une planète.",
        en: "Multiply the number of planets by the moons of one planet.",
        es: "Multiplica el número de planetas por las lunas de un planeta.",
        zh: "行星的颗数乘以每颗行星的卫星数。",
      },
    });
  },
];
