/*
 * Builds a list of arithmetic word problems, each produced on demand by its own factory. A factory
 * draws its numbers at random, then hands wordProblem one object holding the answer, the written
 * calculation, the question and hint in French, English, Spanish and Chinese, and the unit. The
 * same drawn constants feed all of these, so the figures in the question and the expected answer
 * agree. The ranges are chosen per problem so that subtractions never go below zero and divisions
 * come out exact. Factories share no drawn values and can run in any order, any number of times.
 */
import { type ProblemFactory, pickFrom, randomInt, wordProblem } from "./problem.ts";
import * as units from "./units.ts";
import { minutesOfSum } from "./working.ts";

/**
 * Calling this draws nothing: it only returns a new array of closures. The numbers are picked when
 * a factory is invoked, so invoking the same one twice usually gives the same story with different
 * figures. A new problem is added as one more closure that does its draws first and then returns
 * the result of wordProblem.
 */
export const ce2Problems = (): ProblemFactory[] => [
  () => {
    // The draws are held in constants because each value is used many times below. Calling
    // randomInt inside the templates instead would put different numbers in the question, the
    // working and the answer.
    const morning = randomInt(12, 45);
    const afternoon = randomInt(10, 40);
    // The answer is a number, while the working is a separate string made for reading, with signs
    // such as × and − that JavaScript could not evaluate. Nothing here derives one from the other,
    // so a change to the operation has to be made in both. With 30 and 25 the working reads "30 +
    // 25" and the answer is 55. The working stops before the result.
    return wordProblem({
      context: "Vie de classe",
      answer: morning + afternoon,
      working: `${morning} + ${afternoon}`,
      text: {
        fr: `Le maître distribue ${morning} cahiers le matin et ${afternoon} l’après-midi. Combien de cahiers distribue-t-il en tout ?`,
        en: `The teacher hands out ${morning} exercise books in the morning and ${afternoon} in the afternoon. How many exercise books is that altogether?`,
        es: `La maestra reparte ${morning} cuadernos por la mañana y ${afternoon} por la tarde. ¿Cuántos cuadernos reparte en total?`,
        zh: `老师上午发了${morning}本练习本，下午发了${afternoon}本。一共发了多少本练习本？`,
      },
      unit: { fr: "cahiers", en: "exercise books", es: "cuadernos", zh: "本" },
      hint: {
        fr: "Additionne les cahiers du matin et ceux de l’après-midi.",
        en: "Add the books of the morning and those of the afternoon.",
        es: "Suma los cuadernos de la mañana y los de la tarde.",
        zh: "把上午和下午发的本数加起来。",
      },
    });
  },
  () => {
    const start = randomInt(40, 90);
    // The upper limit depends on the first draw, so start must come first. Stopping 5 short of it
    // leaves at least 5 pens: with start at 40, used is at most 35. Since start is at least 40,
    // the upper limit never falls below the lower one of 10.
    const used = randomInt(10, start - 5);
    // The four texts are adaptations rather than word-for-word translations; the English one, for
    // instance, says July where the French says June. What has to match between them is the pair
    // of numbers and the quantity asked for.
    return wordProblem({
      context: "Fournitures",
      answer: start - used,
      working: `${start} − ${used}`,
      text: {
        fr: `En septembre, la classe a ${start} feutres. En juin, ${used} feutres sont usés. Combien de feutres écrivent encore ?`,
        en: `In September, the class has ${start} felt-tip pens. By July, ${used} of them have run out. How many still work?`,
        es: `En septiembre, la clase tiene ${start} rotuladores. En junio, ${used} están gastados. ¿Cuántos rotuladores pintan todavía?`,
        zh: `九月，班里有${start}支水彩笔。到了六月，${used}支已经用完了。还有多少支能用？`,
      },
      unit: { fr: "feutres", en: "pens", es: "rotuladores", zh: "支" },
      hint: {
        fr: "Enlève les feutres usés.",
        en: "Take away the pens that have run out.",
        es: "Quita los rotuladores gastados.",
        zh: "减去用完的水彩笔。",
      },
    });
  },
  () => {
    // Both factors stay small, so the product runs from 6 (3 × 2) to at most 25 (5 × 5).
    const tables = randomInt(3, 5);
    const perTable = randomInt(2, 5);
    // The working puts the number of groups first and the size of a group second, in the order the
    // question names them: 4 tables of 3 pupils give "4 × 3" and 12.
    return wordProblem({
      context: "La cantine",
      answer: tables * perTable,
      working: `${tables} × ${perTable}`,
      text: {
        fr: `À la cantine, il y a ${tables} tables, avec ${perTable} élèves à chaque table. Combien d’élèves mangent à la cantine ?`,
        en: `There are ${tables} tables in the canteen, with ${perTable} pupils at each table. How many pupils are having lunch?`,
        es: `En el comedor hay ${tables} mesas, con ${perTable} alumnos en cada mesa. ¿Cuántos alumnos comen allí?`,
        zh: `食堂里有${tables}张桌子，每张桌子坐${perTable}个同学。一共有多少个同学在吃饭？`,
      },
      unit: { fr: "élèves", en: "pupils", es: "alumnos", zh: "个" },
      hint: {
        fr: "Le même nombre à chaque table : multiplie.",
        en: "The same number at each table: multiply.",
        es: "El mismo número en cada mesa: multiplica.",
        zh: "每张桌子人数相同，用乘法。",
      },
    });
  },
  () => {
    const bags = randomInt(2, 5);
    // Reaching up to 10 per bag keeps the product within the ordinary times tables, at most 5 × 10
    // = 50.
    const perBag = randomInt(3, 10);
    return wordProblem({
      context: "Au marché",
      answer: bags * perBag,
      working: `${bags} × ${perBag}`,
      text: {
        fr: `Au marché, maman achète ${bags} filets de ${perBag} oranges. Combien d’oranges achète-t-elle ?`,
        en: `At the market, Mum buys ${bags} bags of ${perBag} oranges. How many oranges does she buy?`,
        es: `En el mercado, mamá compra ${bags} bolsas de ${perBag} naranjas. ¿Cuántas naranjas compra?`,
        zh: `妈妈在市场买了${bags}袋橙子，每袋${perBag}个。她一共买了多少个橙子？`,
      },
      unit: { fr: "oranges", en: "oranges", es: "naranjas", zh: "个" },
      hint: {
        fr: "Multiplie le nombre de filets par les oranges d’un filet.",
        en: "Multiply the number of bags by the oranges in one bag.",
        es: "Multiplica el número de bolsas por las naranjas de una bolsa.",
        zh: "袋数乘以每袋的个数。",
      },
    });
  },
  () => {
    const owned = randomInt(50, 99);
    // At least 10 cents remain, whatever was drawn first. For owned = 50 the range is 15 to 40,
    // and for owned = 80 it is 15 to 70. Lowering the minimum of owned below 25 would let the
    // upper limit drop under 15 and turn the range upside down.
    const spent = randomInt(15, owned - 10);
    return wordProblem({
      context: "Tirelire",
      answer: owned - spent,
      working: `${owned} − ${spent}`,
      text: {
        fr: `Tom a ${owned} centimes dans sa tirelire. Il en dépense ${spent}. Combien de centimes lui reste-t-il ?`,
        en: `Tom has ${owned} cents in his piggy bank. He spends ${spent}. How many cents does he have left?`,
        es: `Pablo tiene ${owned} céntimos en la hucha. Gasta ${spent}. ¿Cuántos céntimos le quedan?`,
        zh: `小天的存钱罐里有${owned}欧分，他花了${spent}欧分。还剩多少欧分？`,
      },
      unit: { fr: "centimes", en: "cents", es: "céntimos", zh: "欧分" },
      hint: {
        fr: "Il dépense de l’argent : soustrais.",
        en: "He spends money, so subtract.",
        es: "Gasta dinero: resta.",
        zh: "花了钱，用减法。",
      },
    });
  },
  () => {
    const red = randomInt(15, 45);
    // The two scores are independent and share one range, so they may be equal or either may be
    // the larger. The question only asks for their sum, at most 90, so their order does not
    // matter.
    const blue = randomInt(15, 45);
    return wordProblem({
      context: "Sport",
      answer: red + blue,
      working: `${red} + ${blue}`,
      text: {
        fr: `Au basket, l’équipe rouge marque ${red} points et l’équipe bleue ${blue} points. Combien de points ont été marqués en tout ?`,
        en: `In a basketball match, the red team scores ${red} points and the blue team scores ${blue}. How many points are scored altogether?`,
        es: `En un partido de baloncesto, el equipo rojo marca ${red} puntos y el azul marca ${blue}. ¿Cuántos puntos se marcan en total?`,
        zh: `篮球比赛中，红队得了${red}分，蓝队得了${blue}分。两队一共得了多少分？`,
      },
      unit: { fr: "points", en: "points", es: "puntos", zh: "分" },
      hint: {
        fr: "Additionne les points des deux équipes.",
        en: "Add the points of the two teams.",
        es: "Suma los puntos de los dos equipos.",
        zh: "把两队的得分加起来。",
      },
    });
  },
  () => {
    // The division is built backwards: the quotient is drawn first and becomes the answer, and the
    // total shown is quotient times divisor. With share = 7 and children = 4 the question speaks
    // of 28 sweets and the working is "28 ÷ 4". Drawing the total directly would often leave a
    // remainder, which this question has no room for.
    const share = randomInt(3, 8);
    const children = randomInt(3, 6);
    // The product share * children is recomputed in the working and in all four texts. Every copy
    // has to stay identical, or one language would ask about a different total.
    return wordProblem({
      context: "Partage",
      answer: share,
      working: `${share * children} ÷ ${children}`,
      text: {
        fr: `Anaïs partage ${share * children} bonbons entre ${children} enfants. Chacun en reçoit autant. Combien de bonbons chaque enfant reçoit-il ?`,
        en: `Ruby shares ${share * children} sweets equally between ${children} children. How many sweets does each child get?`,
        es: `Irene reparte ${share * children} caramelos a partes iguales entre ${children} niños. ¿Cuántos caramelos recibe cada uno?`,
        zh: `小琪把${share * children}颗糖平均分给${children}个小朋友。每个小朋友分到几颗糖？`,
      },
      unit: { fr: "bonbons", en: "sweets", es: "caramelos", zh: "颗" },
      hint: {
        fr: "On partage en parts égales : divise.",
        en: "It is shared equally, so divide.",
        es: "Se reparte a partes iguales: divide.",
        zh: "平均分，用除法。",
      },
    });
  },
  () => {
    // Same backward construction as the sweets: the answer perTeam is drawn, then multiplied by
    // teams to get the number of players. With 6 per team and 5 teams the text says 30 players,
    // and 30 ÷ 5 gives back exactly 6.
    const perTeam = randomInt(4, 9);
    const teams = randomInt(3, 6);
    return wordProblem({
      context: "Sport",
      answer: perTeam,
      working: `${perTeam * teams} ÷ ${teams}`,
      text: {
        fr: `Au tournoi, ${perTeam * teams} joueurs forment ${teams} équipes égales. Combien de joueurs y a-t-il dans chaque équipe ?`,
        en: `At the tournament, ${perTeam * teams} players form ${teams} equal teams. How many players are in each team?`,
        es: `En el torneo, ${perTeam * teams} jugadores forman ${teams} equipos iguales. ¿Cuántos jugadores hay en cada equipo?`,
        zh: `运动会上，${perTeam * teams}名队员平均分成${teams}队。每队有几名队员？`,
      },
      unit: { fr: "joueurs", en: "players", es: "jugadores", zh: "名" },
      hint: {
        fr: "Divise le nombre de joueurs par le nombre d’équipes.",
        en: "Divide the number of players by the number of teams.",
        es: "Divide el número de jugadores entre el número de equipos.",
        zh: "总人数除以队数。",
      },
    });
  },
  () => {
    // Keeping the price at 38 or less guarantees change from the 50 euro note, and at 12 or more
    // it keeps the change from exceeding 38. A price of 23, for example, gives 27.
    const price = randomInt(12, 38);
    // The value of the note is a literal, not a constant. It occurs in the answer, the working,
    // the four texts and the four hints, so a different note means editing all of them and
    // checking the price range again.
    return wordProblem({
      context: "Monnaie",
      answer: 50 - price,
      working: `50 − ${price}`,
      text: {
        fr: `Un livre coûte ${price} €. Lou paie avec un billet de 50 €. Combien lui rend-on ?`,
        en: `A book costs €${price}. Lucy pays with a €50 note. How much change does she get?`,
        es: `Un libro cuesta ${price} €. Noa paga con un billete de 50 €. ¿Cuánto le devuelven?`,
        zh: `一本书${price}欧元，小露付了一张50欧元的纸币。应该找回多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Calcule 50 € moins le prix du livre.",
        en: "Work out €50 minus the price of the book.",
        es: "Calcula 50 € menos el precio del libro.",
        zh: "用50欧元减去书价。",
      },
    });
  },
  () => {
    // Both weights are whole kilograms, so they can be added without any conversion. The sum is at
    // most 18.
    const sugar = randomInt(2, 9);
    const flour = randomInt(2, 9);
    return wordProblem({
      context: "Mesures",
      answer: sugar + flour,
      working: `${sugar} + ${flour}`,
      text: {
        fr: `Un sac de sucre pèse ${sugar} kg. Un sac de farine pèse ${flour} kg. Combien pèsent les deux sacs ensemble ?`,
        en: `A bag of sugar weighs ${sugar} kg. A bag of flour weighs ${flour} kg. How much do the two bags weigh together?`,
        es: `Un saco de azúcar pesa ${sugar} kg. Un saco de harina pesa ${flour} kg. ¿Cuánto pesan los dos sacos juntos?`,
        zh: `一袋糖重${sugar}千克，一袋面粉重${flour}千克。两袋一共重多少千克？`,
      },
      unit: { fr: "kg", en: "kg", es: "kg", zh: "千克" },
      hint: {
        fr: "Additionne les deux masses.",
        en: "Add the two weights.",
        es: "Suma los dos pesos.",
        zh: "把两袋的重量加起来。",
      },
    });
  },
  () => {
    // The two ranges do not overlap, so the lunch break is always the longer one, as a pupil would
    // expect.
    const morningBreak = randomInt(10, 20);
    const lunchBreak = randomInt(30, 50);
    // The total can pass an hour, for example 20 + 50 = 70. It is still asked for and given in
    // plain minutes, so no carry into hours is needed here, unlike the walking problem further
    // down.
    return wordProblem({
      context: "Durées",
      answer: morningBreak + lunchBreak,
      working: `${morningBreak} + ${lunchBreak}`,
      text: {
        fr: `La récréation du matin dure ${morningBreak} min. La pause de midi dure ${lunchBreak} min. Combien de minutes de pause y a-t-il en tout ?`,
        en: `Morning break lasts ${morningBreak} minutes. The lunch break lasts ${lunchBreak} minutes. How many minutes of break are there altogether?`,
        es: `El recreo de la mañana dura ${morningBreak} min. El descanso del mediodía dura ${lunchBreak} min. ¿Cuántos minutos de descanso hay en total?`,
        zh: `上午课间休息${morningBreak}分钟，午休${lunchBreak}分钟。一共休息多少分钟？`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "Additionne les deux pauses.",
        en: "Add the two breaks.",
        es: "Suma los dos descansos.",
        zh: "把两段休息时间加起来。",
      },
    });
  },
  () => {
    // Price and quantity have the same range and can come out equal, as in "3 × 3". The product is
    // an amount in euros, at most 25, and stays whole because both factors are whole.
    const pricePerKilo = randomInt(2, 5);
    const kilos = randomInt(2, 5);
    return wordProblem({
      context: "Au marché",
      answer: pricePerKilo * kilos,
      working: `${pricePerKilo} × ${kilos}`,
      text: {
        fr: `Les tomates coûtent ${pricePerKilo} € le kilo. Papi en achète ${kilos} kg. Combien paie-t-il ?`,
        en: `Tomatoes cost €${pricePerKilo} a kilo. Grandad buys ${kilos} kg. How much does he pay?`,
        es: `Los tomates cuestan ${pricePerKilo} € el kilo. El abuelo compra ${kilos} kg. ¿Cuánto paga?`,
        zh: `西红柿每千克${pricePerKilo}欧元，爷爷买了${kilos}千克。他要付多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Multiplie le prix d’un kilo par le nombre de kilos.",
        en: "Multiply the price of one kilo by the number of kilos.",
        es: "Multiplica el precio de un kilo por el número de kilos.",
        zh: "每千克的价钱乘以千克数。",
      },
    });
  },
  () => {
    const people = randomInt(2, 5);
    const eggs = randomInt(2, 4);
    // The working is written eggs first because the question starts from the amount for one
    // person, while the answer multiplies in the other order. The product is the same either way:
    // 3 eggs for 4 people shows "3 × 4" and gives 12.
    return wordProblem({
      context: "Cuisine",
      answer: people * eggs,
      working: `${eggs} × ${people}`,
      text: {
        fr: `Pour une omelette, il faut ${eggs} œufs par personne. Combien d’œufs faut-il pour ${people} personnes ?`,
        en: `An omelette takes ${eggs} eggs per person. How many eggs do you need for ${people} people?`,
        es: `Para una tortilla hacen falta ${eggs} huevos por persona. ¿Cuántos huevos necesitas para ${people} personas?`,
        zh: `做煎蛋饼，每人要用${eggs}个鸡蛋。${people}个人一共要用多少个鸡蛋？`,
      },
      unit: { fr: "œufs", en: "eggs", es: "huevos", zh: "个" },
      hint: {
        fr: "Multiplie les œufs d’une personne par le nombre de personnes.",
        en: "Multiply the eggs for one person by the number of people.",
        es: "Multiplica los huevos de una persona por el número de personas.",
        zh: "每人的鸡蛋数乘以人数。",
      },
    });
  },
  () => {
    const distance = randomInt(15, 60);
    // The trip is always under way and never finished: at least 5 km are driven and at least 5 km
    // are left. The shortest distance, 15, still leaves a valid range of 5 to 10. A minimum
    // distance under 10 would put the upper limit below the lower one.
    const travelled = randomInt(5, distance - 5);
    return wordProblem({
      context: "Voyage",
      answer: distance - travelled,
      working: `${distance} − ${travelled}`,
      text: {
        fr: `Mamie habite à ${distance} km de chez nous. Nous avons déjà roulé ${travelled} km. Combien de kilomètres reste-t-il ?`,
        en: `Grandma lives ${distance} km away. We have already driven ${travelled} km. How many kilometres are left?`,
        es: `La abuela vive a ${distance} km de casa. Ya hemos recorrido ${travelled} km. ¿Cuántos kilómetros nos quedan?`,
        zh: `奶奶家离我们家${distance}千米，我们已经开了${travelled}千米。还剩多少千米？`,
      },
      unit: { fr: "km", en: "km", es: "km", zh: "千米" },
      hint: {
        fr: "Enlève la distance déjà parcourue.",
        en: "Take away the distance already travelled.",
        es: "Quita la distancia que ya habéis recorrido.",
        zh: "减去已经走过的路程。",
      },
    });
  },
  () => {
    // Rows and trees per row use different ranges, so the orchard has from 12 trees (3 × 4) up to
    // at most 40 (5 × 8).
    const rows = randomInt(3, 5);
    const perRow = randomInt(4, 8);
    return wordProblem({
      context: "Nature",
      answer: rows * perRow,
      working: `${rows} × ${perRow}`,
      text: {
        fr: `Dans le verger, il y a ${rows} rangées de ${perRow} pommiers. Combien d’arbres y a-t-il ?`,
        en: `There are ${rows} rows of ${perRow} apple trees in the orchard. How many trees are there?`,
        es: `En el huerto hay ${rows} filas de ${perRow} manzanos. ¿Cuántos árboles hay?`,
        zh: `果园里有${rows}排苹果树，每排${perRow}棵。一共有多少棵树？`,
      },
      unit: { fr: "arbres", en: "trees", es: "árboles", zh: "棵" },
      hint: {
        fr: "Des rangées égales : multiplie.",
        en: "The rows are equal, so multiply.",
        es: "Las filas son iguales: multiplica.",
        zh: "每排棵数相同，用乘法。",
      },
    });
  },
  () => {
    // This number is only raw material and never reaches the pupil. It is rounded down below to a
    // whole number of boxes, and the question shows the rounded amount.
    const drawn = randomInt(24, 48);
    // The size comes from a fixed list instead of a range, which limits the divisors a pupil can
    // meet to 6, 8 and 12.
    const boxSize = pickFrom([6, 8, 12]);
    // Rounding down and multiplying back removes any remainder. A draw of 45 with boxes of 8 gives
    // 5 boxes, and the text then speaks of 40 pencils, so 40 ÷ 8 is exact. The smallest draw, 24,
    // still fills 2 boxes of 12, so the answer is never 0 or 1.
    const boxes = Math.floor(drawn / boxSize);
    // All shown totals must use boxes * boxSize and not drawn. With the raw 45 pencils the right
    // reply to "how many boxes are needed" would be 6, not the stored 5.
    return wordProblem({
      context: "Partage",
      answer: boxes,
      working: `${boxes * boxSize} ÷ ${boxSize}`,
      text: {
        fr: `On range ${boxes * boxSize} crayons dans des boîtes de ${boxSize}. Combien de boîtes faut-il ?`,
        en: `There are ${boxes * boxSize} pencils to put away in boxes of ${boxSize}. How many boxes are needed?`,
        es: `Guardamos ${boxes * boxSize} lápices en cajas de ${boxSize}. ¿Cuántas cajas hacen falta?`,
        zh: `要把${boxes * boxSize}支铅笔装进盒子，每盒装${boxSize}支。需要几个盒子？`,
      },
      unit: { fr: "boîtes", en: "boxes", es: "cajas", zh: "个" },
      hint: {
        fr: "Cherche combien de boîtes pleines tu peux faire : divise.",
        en: "Find out how many full boxes you can make: divide.",
        es: "Busca cuántas cajas llenas puedes hacer: divide.",
        zh: "看看能装满几盒，用除法。",
      },
    });
  },
  () => {
    // Three addends instead of two, with the last drawn from a lower range. Their sum is at least
    // 50 and at most 130, so unlike the two-number sums above it can go past 100.
    const first = randomInt(20, 50);
    const second = randomInt(20, 50);
    const third = randomInt(10, 30);
    // The context is given here as one label per language, while the other factories pass a single
    // string. Both forms are accepted by wordProblem, so code that reads the context cannot assume
    // it is a plain string at this point.
    return wordProblem({
      context: { fr: "Sport", en: "Sport", es: "Deporte", zh: "运动" },
      answer: first + second + third,
      working: `${first} + ${second} + ${third}`,
      text: {
        fr: `Pendant la course, Anna court ${first} m, puis ${second} m, puis encore ${third} m. Quelle distance court-elle en tout ?`,
        en: `In the race, Anna runs ${first} m, then ${second} m, then another ${third} m. How far does she run altogether?`,
        es: `En la carrera, Ana corre ${first} m, después ${second} m y luego otros ${third} m. ¿Qué distancia corre en total?`,
        zh: `比赛中，小安先跑了${first}米，再跑了${second}米，最后又跑了${third}米。她一共跑了多少米？`,
      },
      unit: { fr: "m", en: "m", es: "m", zh: "米" },
      hint: {
        fr: "Additionne les trois distances.",
        en: "Add the three distances.",
        es: "Suma las tres distancias.",
        zh: "把三段路程加起来。",
      },
    });
  },
  () => {
    const packs = randomInt(2, 5);
    // A short list keeps to even pack sizes. With up to 5 packs the product stays at 40 or below,
    // for example 3 packs of 6 for 18.
    const packSize = pickFrom([4, 6, 8]);
    return wordProblem({
      context: "Au marché",
      answer: packs * packSize,
      working: `${packs} × ${packSize}`,
      text: {
        fr: `Éva achète ${packs} paquets de ${packSize} yaourts. Combien de yaourts achète-t-elle ?`,
        en: `Eva buys ${packs} packs of ${packSize} yoghurts. How many yoghurts does she buy?`,
        es: `Eva compra ${packs} paquetes de ${packSize} yogures. ¿Cuántos yogures compra?`,
        zh: `小娟买了${packs}组酸奶，每组${packSize}杯。她一共买了多少杯酸奶？`,
      },
      unit: { fr: "yaourts", en: "yoghurts", es: "yogures", zh: "杯" },
      hint: {
        fr: "Multiplie le nombre de paquets par les yaourts d’un paquet.",
        en: "Multiply the number of packs by the yoghurts in one pack.",
        es: "Multiplica el número de paquetes por los yogures de un paquete.",
        zh: "组数乘以每组的杯数。",
      },
    });
  },
  () => {
    // The lower limit of 50 is tied to the two prices below: each is at most 25, so together they
    // cost at most 50. The money left can therefore be exactly 0 (50 − 25 − 25) but never
    // negative. Raising a price limit means raising this minimum as well.
    const owned = randomInt(50, 99);
    const book = randomInt(10, 25);
    const game = randomInt(10, 25);
    // Two operations are needed, so the working is an array with one line per step. The first line
    // states its result because the second starts from it, and the last line leaves its result
    // out, as the single-line workings do. With 80, 15 and 20 the lines are "80 − 15 = 65" and "65
    // − 20", and the answer is 45.
    return wordProblem({
      context: "Monnaie",
      answer: owned - book - game,
      working: [`${owned} − ${book} = ${owned - book}`, `${owned - book} − ${game}`],
      text: {
        fr: `Gabriel a ${owned} €. Il achète un livre à ${book} € et un jeu à ${game} €. Combien d’argent lui reste-t-il ?`,
        en: `George has €${owned}. He buys a book for €${book} and a game for €${game}. How much money does he have left?`,
        es: `Gabriel tiene ${owned} €. Compra un libro por ${book} € y un juego por ${game} €. ¿Cuánto dinero le queda?`,
        zh: `小佳有${owned}欧元。他买了一本${book}欧元的书和一个${game}欧元的玩具。还剩多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Enlève le prix du livre, puis celui du jeu.",
        en: "Take away the price of the book, then that of the game.",
        es: "Quita el precio del libro y después el del juego.",
        zh: "先减去书价，再减去玩具的价钱。",
      },
    });
  },
  () => {
    // Only the hours are drawn, since the factor 60 is fixed. Whole hours from 2 to 4 give 120,
    // 180 or 240 minutes, and starting at 2 avoids the trivial case of one hour.
    const hours = randomInt(2, 4);
    return wordProblem({
      context: "Durées",
      answer: 60 * hours,
      working: `${hours} × 60`,
      text: {
        fr: `Le voyage en train dure ${hours} heures. Combien de minutes cela fait-il ?`,
        en: `The train journey takes ${hours} hours. How many minutes is that?`,
        es: `El viaje en tren dura ${hours} horas. ¿Cuántos minutos son?`,
        zh: `坐火车要${hours}小时。一共是多少分钟？`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "1 heure, c’est 60 minutes : multiplie.",
        en: "1 hour is 60 minutes, so multiply.",
        es: "1 hora son 60 minutos: multiplica.",
        zh: "1小时是60分钟，用乘法。",
      },
    });
  },
  () => {
    const pages = randomInt(3, 5);
    // The stickers per page are the same on every page, which is what lets the question be solved
    // by one multiplication: 4 pages of 6 give 24.
    const perPage = randomInt(4, 8);
    return wordProblem({
      context: "Collection",
      answer: pages * perPage,
      working: `${pages} × ${perPage}`,
      text: {
        fr: `Chloé remplit ${pages} pages de son album. Elle colle ${perPage} autocollants sur chaque page. Combien d’autocollants colle-t-elle ?`,
        en: `Chloe fills ${pages} pages of her album. She puts ${perPage} stickers on each page. How many stickers does she use?`,
        es: `Claudia llena ${pages} páginas de su álbum. Pone ${perPage} pegatinas en cada página. ¿Cuántas pegatinas pone?`,
        zh: `小可贴满了${pages}页贴纸，每页贴了${perPage}张。她一共贴了多少张贴纸？`,
      },
      unit: { fr: "autocollants", en: "stickers", es: "pegatinas", zh: "张" },
      hint: {
        fr: "Le même nombre sur chaque page : multiplie.",
        en: "The same number on each page: multiply.",
        es: "El mismo número en cada página: multiplica.",
        zh: "每页张数相同，用乘法。",
      },
    });
  },
  () => {
    const hours = randomInt(1, 2);
    const minutes = randomInt(20, 50);
    // The two minute values add up to at most 90, so the sum carries at most one extra hour.
    // Sometimes it carries none: 20 + 15 = 35 stays under 60, and the pupil has to notice which
    // case applies.
    const added = randomInt(15, 40);
    // Everything is converted to minutes before splitting again, so the carry takes care of
    // itself. For 1 h 50 min plus 40 min the total is 150, which gives 2 whole hours and 30
    // minutes left over.
    const total = 60 * hours + minutes + added;
    const totalHours = Math.floor(total / 60);
    // The question already states the whole hours and asks just for the remaining minutes, so the
    // answer is the remainder, from 0 to 59. It can be 0: 1 h 20 min plus 40 min makes exactly 2
    // h. The working receives only the two minute values, because full hours do not change a
    // remainder by 60.
    return wordProblem({
      context: "Durées",
      answer: total % 60,
      working: minutesOfSum(minutes, added),
      text: {
        fr: `Nous marchons ${hours} h ${minutes} min, puis encore ${added} min. En tout, nous marchons ${totalHours} h et combien de minutes ?`,
        en: `We walk for ${hours} h ${minutes} min, then for another ${added} min. Altogether, we walk for ${totalHours} h and how many minutes?`,
        es: `Caminamos ${hours} h ${minutes} min y después otros ${added} min. En total caminamos ${totalHours} h y ¿cuántos minutos?`,
        zh: `我们先走了${hours}小时${minutes}分钟，又走了${added}分钟。一共走了${totalHours}小时多少分钟？`,
      },
      unit: units.MINUTES,
      hint: {
        fr: "Additionne les minutes. Dès que tu en as 60, cela fait 1 heure de plus.",
        en: "Add the minutes. Every 60 minutes make 1 more hour.",
        es: "Suma los minutos. Cada 60 minutos forman 1 hora más.",
        zh: "先把分钟加起来，满60分钟就是1小时。",
      },
    });
  },
  () => {
    // This is the number of full hours in the total trip, not in one of its parts. The question
    // leaves it blank, and it appears only as minutes in the last line of the working.
    const hours = randomInt(1, 3);
    // The leftover minutes are drawn directly and become the answer. They must stay below 60,
    // otherwise they would contain another full hour and the stored answer would be wrong.
    const extra = randomInt(5, 55);
    // Works back from the wanted result: one hour is driven before the break, so the rest is the
    // other full hours plus the leftover. With hours = 3 and extra = 25 this is 145 minutes. With
    // hours = 1 it is just the leftover, and the total needs no regrouping.
    const after = 60 * (hours - 1) + extra;
    // The two working lines undo that construction: for the same draw they read "60 + 145 = 205"
    // and "205 − 180", which leaves 25. The 60 in the first line is the hour before the break,
    // written as a fixed "1 h" in every text, so these have to change together.
    return wordProblem({
      context: "Durées",
      answer: extra,
      working: [`60 + ${after} = ${60 + after}`, `${60 + after} − ${60 * hours}`],
      text: {
        fr: `Nous roulons 1 h avant la pause et ${after} min après. En tout, cela fait … h … min. Quel nombre écris-tu devant « min » ?`,
        en: `We drive for 1 h before the break and ${after} min after it. Altogether, that is … h … min. Which number do you write in front of “min”?`,
        es: `Viajamos 1 h antes de la parada y ${after} min después. En total son … h … min. ¿Qué número escribes delante de «min»?`,
        zh: `我们休息前开了1小时车，休息后又开了${after}分钟。一共是（　）小时（　）分钟。“分钟”前面填多少？`,
      },
      unit: { fr: "minutes", en: "minutes", es: "minutos", zh: "分钟" },
      hint: {
        fr: "Fais des heures entières avec des groupes de 60 minutes. Garde les minutes qui restent.",
        en: "Make whole hours out of groups of 60 minutes. Keep the minutes that are left.",
        es: "Forma horas enteras con grupos de 60 minutos. Quédate con los minutos que sobran.",
        zh: "每60分钟换成1小时，剩下的就是分钟数。",
      },
    });
  },
  () => {
    // Quarter-hour lengths only, so the products are multiples of 15. The longest case is 45 × 4 =
    // 180 minutes, and the result is kept in minutes even when it fills whole hours.
    const length = pickFrom([15, 30, 45]);
    const episodes = randomInt(2, 4);
    return wordProblem({
      context: "Durées",
      answer: length * episodes,
      working: `${length} × ${episodes}`,
      text: {
        fr: `Un épisode dure ${length} minutes. Manon en regarde ${episodes} à la suite. Combien de minutes cela fait-il en tout ?`,
        en: `One episode lasts ${length} minutes. Molly watches ${episodes} in a row. How many minutes does that take?`,
        es: `Un capítulo dura ${length} minutos. Carla ve ${episodes} seguidos. ¿Cuántos minutos son?`,
        zh: `一集动画片长${length}分钟，小美连着看了${episodes}集。一共看了多少分钟？`,
      },
      unit: { fr: "minutes", en: "minutes", es: "minutos", zh: "分钟" },
      hint: {
        fr: "Multiplie la durée d’un épisode par le nombre d’épisodes.",
        en: "Multiply the length of one episode by the number of episodes.",
        es: "Multiplica lo que dura un capítulo por el número de capítulos.",
        zh: "每集的时间乘以集数。",
      },
    });
  },
  () => {
    // The first factor can go up to 12, beyond the tables of 10, so the second is held to 4 or
    // less. The product is at most 48.
    const matches = randomInt(5, 12);
    const goals = randomInt(2, 4);
    return wordProblem({
      context: "Sport",
      answer: matches * goals,
      working: `${matches} × ${goals}`,
      text: {
        fr: `Cette saison, l’équipe joue ${matches} matchs. Elle marque ${goals} buts à chaque match. Combien de buts marque-t-elle en tout ?`,
        en: `This season, the team plays ${matches} matches. It scores ${goals} goals in every match. How many goals does it score altogether?`,
        es: `Esta temporada, el equipo juega ${matches} partidos. Marca ${goals} goles en cada partido. ¿Cuántos goles marca en total?`,
        zh: `本赛季，球队踢了${matches}场比赛，每场都进${goals}个球。一共进了多少个球？`,
      },
      unit: { fr: "buts", en: "goals", es: "goles", zh: "个" },
      hint: {
        fr: "Multiplie le nombre de matchs par les buts d’un match.",
        en: "Multiply the number of matches by the goals in one match.",
        es: "Multiplica el número de partidos por los goles de un partido.",
        zh: "场数乘以每场的进球数。",
      },
    });
  },
  () => {
    const levels = randomInt(2, 5);
    // Round values keep the mental work to a small multiplication followed by zeros: 4 levels at
    // 150 XP is 4 × 15 = 60, then 600. The largest possible answer is 750.
    const perLevel = pickFrom([50, 100, 150]);
    return wordProblem({
      context: "Jeu vidéo",
      answer: levels * perLevel,
      working: `${levels} × ${perLevel}`,
      text: {
        fr: `Dans ce jeu, il faut ${perLevel} XP pour gagner un niveau. Combien d’XP faut-il pour gagner ${levels} niveaux ?`,
        en: `In this game, you need ${perLevel} XP to go up one level. How many XP do you need to go up ${levels} levels?`,
        es: `En este juego necesitas ${perLevel} XP para subir un nivel. ¿Cuántos XP necesitas para subir ${levels} niveles?`,
        zh: `在这个游戏里，升一级需要${perLevel} XP。升${levels}级需要多少XP？`,
      },
      unit: { fr: "XP", en: "XP", es: "XP", zh: "XP" },
      hint: {
        fr: "Chaque niveau demande autant d’XP : multiplie.",
        en: "Every level takes the same XP, so multiply.",
        es: "Cada nivel pide los mismos XP: multiplica.",
        zh: "每一级需要的XP相同，用乘法。",
      },
    });
  },
  () => {
    const weeks = randomInt(3, 8);
    const perWeek = randomInt(4, 9);
    // The weekly amount leads in the working because the question gives it first; 7 kg over 5
    // weeks is shown as "7 × 5" and gives 35. Weight per week times weeks is again a weight, hence
    // the unit.
    return wordProblem({
      context: "Écologie",
      answer: weeks * perWeek,
      working: `${perWeek} × ${weeks}`,
      text: {
        fr: `L’école recycle ${perWeek} kg de papier par semaine. Combien de kilos recycle-t-elle en ${weeks} semaines ?`,
        en: `The school recycles ${perWeek} kg of paper a week. How many kilos does it recycle in ${weeks} weeks?`,
        es: `El colegio recicla ${perWeek} kg de papel por semana. ¿Cuántos kilos recicla en ${weeks} semanas?`,
        zh: `学校每周回收${perWeek}千克废纸。${weeks}周一共回收多少千克？`,
      },
      unit: { fr: "kg", en: "kg", es: "kg", zh: "千克" },
      hint: {
        fr: "Multiplie le papier d’une semaine par le nombre de semaines.",
        en: "Multiply the paper of one week by the number of weeks.",
        es: "Multiplica el papel de una semana por el número de semanas.",
        zh: "每周的千克数乘以周数。",
      },
    });
  },
  () => {
    // These are the largest addends in the list, with sums from 130 up to at most 450. The
    // afternoon range is set lower but overlaps the morning one, so either part of the drive can
    // be the longer.
    const morning = randomInt(80, 250);
    const afternoon = randomInt(50, 200);
    return wordProblem({
      context: "Voyages",
      answer: morning + afternoon,
      working: `${morning} + ${afternoon}`,
      text: {
        fr: `Pour aller à la mer, papa conduit ${morning} km le matin et ${afternoon} km l’après-midi. Combien de kilomètres fait-il en tout ?`,
        en: `On the way to the seaside, Dad drives ${morning} km in the morning and ${afternoon} km in the afternoon. How many kilometres does he drive altogether?`,
        es: `Para ir a la playa, papá conduce ${morning} km por la mañana y ${afternoon} km por la tarde. ¿Cuántos kilómetros hace en total?`,
        zh: `爸爸开车去海边，上午开了${morning}千米，下午开了${afternoon}千米。一共开了多少千米？`,
      },
      unit: { fr: "km", en: "km", es: "km", zh: "千米" },
      hint: {
        fr: "Additionne les deux trajets.",
        en: "Add the two parts of the journey.",
        es: "Suma los dos trayectos.",
        zh: "把两段路程加起来。",
      },
    });
  },
  () => {
    const portions = randomInt(4, 8);
    // Only 2 or 3 eggs per portion, so the answer lies between 8 (2 × 4) and at most 24 (3 × 8).
    const eggs = randomInt(2, 3);
    // As in the omelette problem, the working begins with the amount for one portion, so 3 eggs
    // for 6 portions is shown as "3 × 6" while the answer is computed as 6 * 3.
    return wordProblem({
      context: "Cuisine",
      answer: portions * eggs,
      working: `${eggs} × ${portions}`,
      text: {
        fr: `Il faut ${eggs} œufs pour une part d’œufs brouillés. Combien d’œufs faut-il pour ${portions} parts ?`,
        en: `One portion of scrambled eggs takes ${eggs} eggs. How many eggs do you need for ${portions} portions?`,
        es: `Una ración de huevos revueltos lleva ${eggs} huevos. ¿Cuántos huevos necesitas para ${portions} raciones?`,
        zh: `炒一份鸡蛋要用${eggs}个鸡蛋。炒${portions}份要用多少个鸡蛋？`,
      },
      unit: { fr: "œufs", en: "eggs", es: "huevos", zh: "个" },
      hint: {
        fr: "Multiplie les œufs d’une part par le nombre de parts.",
        en: "Multiply the eggs in one portion by the number of portions.",
        es: "Multiplica los huevos de una ración por el número de raciones.",
        zh: "每份的鸡蛋数乘以份数。",
      },
    });
  },
];
