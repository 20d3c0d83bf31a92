/*
 * Builds the word problems of the ce1 list, in which a pupil adds, subtracts or multiplies small
 * whole numbers. Each entry is a function that draws its numbers when it is called, then hands
 * wordProblem the answer, the working and the wording in four languages, all made from those same
 * numbers. bank.ts picks one function and calls it, and it also falls back on this list for a
 * level it does not know. The ranges of the draws keep the answers positive and the plural nouns
 * in the sentences correct.
 */
import { count, countFr, type ProblemFactory, pickFrom, randomInt, wordProblem } from "./problem.ts";
import * as units from "./units.ts";

/**
 * bank.ts remembers recent problems by their place in this list, so the order must be the same at
 * each call, and the list must not be empty. With these 28 entries, it leaves out the last 14
 * drawn. No entry carries a minimum level, so all are offered.
 */
export const ce1Problems = (): ProblemFactory[] => [
  () => {
    // Starts at 2 because the sentences write "billes" and "marbles" in the plural after this
    // number.
    const owned = randomInt(2, 9);
    // Can be 1, so the noun goes through countFr and count instead of being written out. The
    // Chinese text has the same form for any number.
    const won = randomInt(1, 9);
    // With 6 owned and 3 won, the working is "6 + 3" and the answer 9. The total is at least 3, so
    // the unit can stay plural.
    return wordProblem({
      context: "Vie de classe",
      answer: owned + won,
      working: `${owned} + ${won}`,
      text: {
        fr: `Léo a ${owned} billes. À la récréation, il gagne ${countFr(won, "bille")}. Combien de billes a-t-il maintenant ?`,
        en: `Jack has ${owned} marbles. At playtime, he wins ${count(won, "marble")}. How many marbles does he have now?`,
        es: `Hugo tiene ${owned} canicas. En el recreo gana ${count(won, "canica")}. ¿Cuántas canicas tiene ahora?`,
        zh: `小明有${owned}颗弹珠，课间又赢了${won}颗。他现在有多少颗弹珠？`,
      },
      unit: { fr: "billes", en: "marbles", es: "canicas", zh: "颗" },
      hint: {
        fr: "Il en a plus qu’avant : additionne.",
        en: "He has more than before, so add.",
        es: "Ahora tiene más que antes: suma.",
        zh: "弹珠变多了，用加法。",
      },
    });
  },
  () => {
    const total = randomInt(8, 18);
    // The upper bound depends on the total, so at least 2 sweets remain and the plural unit fits.
    // With 8 sweets, at most 6 are taken.
    const taken = randomInt(2, total - 2);
    // For 15 sweets with 6 taken, the working reads "15 − 6" and the answer is 9.
    return wordProblem({
      context: "Partage",
      answer: total - taken,
      working: `${total} − ${taken}`,
      text: {
        fr: `Il y a ${total} bonbons dans un sachet. Inès en prend ${taken}. Combien de bonbons reste-t-il ?`,
        en: `There are ${total} sweets in a bag. Ella takes ${taken} of them. How many sweets are left?`,
        es: `Hay ${total} caramelos en una bolsa. Lucía saca ${taken}. ¿Cuántos caramelos quedan?`,
        zh: `袋子里有${total}颗糖，丽丽拿走了${taken}颗。还剩多少颗糖？`,
      },
      unit: { fr: "bonbons", en: "sweets", es: "caramelos", zh: "颗" },
      hint: {
        fr: "On enlève des bonbons : soustrais.",
        en: "Some sweets are taken away, so subtract.",
        es: "Se quitan caramelos: resta.",
        zh: "拿走了一些，用减法。",
      },
    });
  },
  () => {
    // Both draws start above 1 because the two nouns are written in the plural in the sentence.
    const apples = randomInt(3, 8);
    const pears = randomInt(2, 8);
    // The answer counts fruit, not apples or pears, so the unit is the common name of both. 5
    // apples and 4 pears give 9, and the total stays between 5 and 16.
    return wordProblem({
      context: "Au marché",
      answer: apples + pears,
      working: `${apples} + ${pears}`,
      text: {
        fr: `Au marché, papa achète ${apples} pommes et ${pears} poires. Combien de fruits achète-t-il ?`,
        en: `At the market, Dad buys ${apples} apples and ${pears} pears. How many pieces of fruit does he buy?`,
        es: `En el mercado, papá compra ${apples} manzanas y ${pears} peras. ¿Cuántas frutas compra?`,
        zh: `爸爸在市场买了${apples}个苹果和${pears}个梨。他一共买了多少个水果？`,
      },
      unit: { fr: "fruits", en: "pieces of fruit", es: "frutas", zh: "个" },
      hint: {
        fr: "Additionne les pommes et les poires.",
        en: "Add the apples and the pears.",
        es: "Suma las manzanas y las peras.",
        zh: "把苹果和梨加起来。",
      },
    });
  },
  () => {
    const pages = randomInt(10, 18);
    // The bound of pages - 2 leaves at least 2 pages to read. A book of 10 pages has at most 8
    // read, so the answer is neither zero nor negative.
    const read = randomInt(3, pages - 2);
    // With 16 pages of which 9 are read, the working is "16 − 9" and the answer 7.
    return wordProblem({
      context: "Lecture",
      answer: pages - read,
      working: `${pages} − ${read}`,
      text: {
        fr: `Le livre de Zoé a ${pages} pages. Elle en a déjà lu ${read}. Combien de pages lui reste-t-il à lire ?`,
        en: `Zoe’s book has ${pages} pages. She has already read ${read}. How many pages does she still have to read?`,
        es: `El libro de Sara tiene ${pages} páginas. Ya ha leído ${read}. ¿Cuántas páginas le quedan por leer?`,
        zh: `小雨的书有${pages}页，她已经读了${read}页。还有多少页没读？`,
      },
      unit: { fr: "pages", en: "pages", es: "páginas", zh: "页" },
      hint: {
        fr: "Enlève les pages déjà lues.",
        en: "Take away the pages she has read.",
        es: "Quita las páginas que ya ha leído.",
        zh: "从总页数里减去读过的页数。",
      },
    });
  },
  () => {
    // The smallest draw is 2 for both animals, which keeps "poules" and "lapins" right in the
    // plural.
    const hens = randomInt(2, 8);
    const rabbits = randomInt(2, 8);
    // As with the fruit, the unit names the whole group: 7 hens and 5 rabbits are 12 animals. The
    // largest total is 16.
    return wordProblem({
      context: "Animaux",
      answer: hens + rabbits,
      working: `${hens} + ${rabbits}`,
      text: {
        fr: `À la ferme, il y a ${hens} poules et ${rabbits} lapins. Combien d’animaux y a-t-il en tout ?`,
        en: `There are ${hens} hens and ${rabbits} rabbits on the farm. How many animals are there altogether?`,
        es: `En la granja hay ${hens} gallinas y ${rabbits} conejos. ¿Cuántos animales hay en total?`,
        zh: `农场里有${hens}只母鸡和${rabbits}只兔子。一共有多少只动物？`,
      },
      unit: { fr: "animaux", en: "animals", es: "animales", zh: "只" },
      hint: {
        fr: "Compte tous les animaux ensemble : additionne.",
        en: "Count all the animals together: add.",
        es: "Cuenta todos los animales juntos: suma.",
        zh: "把两种动物合起来，用加法。",
      },
    });
  },
  () => {
    const total = randomInt(10, 20);
    // Both sides of the split are at least 3: the lower bound sees to the cards given away, the
    // upper bound to those kept. With 10 cards, at most 7 are given.
    const given = randomInt(3, total - 3);
    // 14 cards less 5 given away leave 9, with the working "14 − 5".
    return wordProblem({
      context: "Récréation",
      answer: total - given,
      working: `${total} − ${given}`,
      text: {
        fr: `Adam a ${total} images. Il en donne ${given} à un copain. Combien d’images lui reste-t-il ?`,
        en: `Ben has ${total} picture cards. He gives ${given} to a friend. How many cards does he have left?`,
        es: `Mateo tiene ${total} cromos. Le regala ${given} a una amiga. ¿Cuántos cromos le quedan?`,
        zh: `小刚有${total}张卡片，送给好朋友${given}张。他还剩多少张卡片？`,
      },
      unit: { fr: "images", en: "cards", es: "cromos", zh: "张" },
      hint: {
        fr: "Il donne des images, il en a donc moins : soustrais.",
        en: "He gives cards away, so he has fewer: subtract.",
        es: "Regala cromos, así que tiene menos: resta.",
        zh: "送出去就变少了，用减法。",
      },
    });
  },
  () => {
    // At least 2, since "pièces" and "billets" are written in the plural.
    const coins = randomInt(2, 5);
    // Limited to values that exist as a single euro coin or note; a 3 or a 4 would make the
    // sentence untrue. The small values also allow counting in steps, as the hint proposes.
    const value = pickFrom([1, 2, 5]);
    // In France, 5 euros are a banknote, not a coin.
    const isNote = value === 5;
    // 4 coins of 2 € give "4 × 2" and 8; the largest sum is 5 notes of 5 €, or 25 €. The unit is
    // the shared one for euros, because the wording asks for an amount of money and not for a
    // number of coins.
    return wordProblem({
      context: "Monnaie",
      answer: coins * value,
      working: `${coins} × ${value}`,
      text: {
        fr: `Dans sa poche, Sami a ${coins} ${isNote ? "billets" : "pièces"} de ${value} €. Combien d’argent a-t-il ?`,
        en: `Sam has ${coins} ${isNote ? "notes" : "coins"} in his pocket, each worth €${value}. How much money does he have?`,
        es: `Marcos tiene en el bolsillo ${coins} ${isNote ? "billetes" : "monedas"} de ${value} €. ¿Cuánto dinero tiene?`,
        zh: `小军的口袋里有${coins}${isNote ? "张纸币" : "枚硬币"}，每${isNote ? "张" : "枚"}${value}欧元。他一共有多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: `Compte de ${value} en ${value}, ou multiplie.`,
        en: `Count in ${value}s, or multiply.`,
        es: `Cuenta de ${value} en ${value}, o multiplica.`,
        zh: `${value}欧元${value}欧元地数，或者用乘法。`,
      },
    });
  },
  () => {
    // The price and the change are drawn, and the sum paid is derived from them. The money given
    // therefore exceeds the price in each case, without a bound that depends on another draw.
    const price = randomInt(3, 10);
    const change = randomInt(2, 8);
    // With a price of 7 and change of 5, the sentence says that 12 € are given, the working is "12
    // − 7" and the answer 5. The sum paid must be the same expression in the working and in all
    // four texts.
    return wordProblem({
      context: "Monnaie",
      answer: change,
      working: `${price + change} − ${price}`,
      text: {
        fr: `Un jouet coûte ${price} €. Nina donne ${price + change} € au vendeur. Combien le vendeur lui rend-il ?`,
        en: `A toy costs €${price}. Nina gives the shopkeeper €${price + change}. How much change does she get?`,
        es: `Un juguete cuesta ${price} €. Nora le da ${price + change} € al vendedor. ¿Cuánto dinero le devuelve?`,
        zh: `一个玩具${price}欧元，小芳给了售货员${price + change}欧元。应该找回多少欧元？`,
      },
      unit: units.EUROS,
      hint: {
        fr: "Pars du prix et compte jusqu’à la somme donnée.",
        en: "Start from the price and count up to the money she gave.",
        es: "Empieza en el precio y cuenta hasta el dinero que da.",
        zh: "用付的钱减去价钱。",
      },
    });
  },
  () => {
    // The two lengths are independent, so either ribbon may be the longer one. Nothing in the
    // question depends on which it is.
    const first = randomInt(5, 15);
    const second = randomInt(3, 10);
    // Both lengths are in centimetres, so they are added without conversion: 12 cm and 8 cm make
    // 20 cm. The total lies between 8 and 25.
    return wordProblem({
      context: "Mesures",
      answer: first + second,
      working: `${first} + ${second}`,
      text: {
        fr: `Un ruban rouge mesure ${first} cm. Un ruban vert mesure ${second} cm. On les met bout à bout. Quelle est la longueur totale ?`,
        en: `A red ribbon is ${first} cm long. A green ribbon is ${second} cm long. They are laid end to end. How long are they altogether?`,
        es: `Una cinta roja mide ${first} cm. Una cinta verde mide ${second} cm. Las ponemos una detrás de otra. ¿Cuánto miden en total?`,
        zh: `红丝带长${first}厘米，绿丝带长${second}厘米。把它们首尾相接，一共长多少厘米？`,
      },
      unit: units.CENTIMETRES,
      hint: {
        fr: "Additionne les deux longueurs.",
        en: "Add the two lengths.",
        es: "Suma las dos longitudes.",
        zh: "把两段长度加起来。",
      },
    });
  },
  () => {
    const more = randomInt(10, 19);
    // Bounded by the larger number, so that the first child really has more, as the question says.
    // The difference is at least 2: against 10 sweets, the other child has at most 8.
    const fewer = randomInt(2, more - 2);
    // The question says "more", yet the operation is a subtraction: 17 against 9 gives "17 − 9"
    // and 8. The hint must go on naming the operation for that reason.
    return wordProblem({
      context: "Comparaison",
      answer: more - fewer,
      working: `${more} − ${fewer}`,
      text: {
        fr: `Lina a ${more} bonbons. Noé en a ${fewer}. Combien de bonbons Lina a-t-elle de plus que Noé ?`,
        en: `Lily has ${more} sweets. Noah has ${fewer}. How many more sweets does Lily have than Noah?`,
        es: `Carmen tiene ${more} caramelos. Leo tiene ${fewer}. ¿Cuántos caramelos más tiene Carmen que Leo?`,
        zh: `红红有${more}颗糖，亮亮有${fewer}颗糖。红红比亮亮多多少颗？`,
      },
      unit: { fr: "bonbons", en: "sweets", es: "caramelos", zh: "颗" },
      hint: {
        fr: "Cherche l’écart entre les deux nombres : soustrais.",
        en: "Find the difference between the two numbers: subtract.",
        es: "Busca la diferencia entre los dos números: resta.",
        zh: "求相差多少，用减法。",
      },
    });
  },
  () => {
    // Counts the boxes, not the eggs. The factor 2 is fixed in the sentence, so it is also fixed
    // in the answer and the working.
    const pairs = randomInt(3, 10);
    // 8 boxes give "8 × 2" and 16 eggs. The answer is even and at most 20.
    return wordProblem({
      context: "Groupement",
      answer: 2 * pairs,
      working: `${pairs} × 2`,
      text: {
        fr: `Le fermier range ses œufs par deux dans de petites boîtes. Il remplit ${pairs} boîtes. Combien d’œufs a-t-il rangés ?`,
        en: `The farmer packs her eggs in pairs, two to a box. She fills ${pairs} boxes. How many eggs has she packed?`,
        es: `La granjera guarda los huevos de dos en dos. Llena ${pairs} cajitas. ¿Cuántos huevos ha guardado?`,
        zh: `农夫把鸡蛋每两个装一盒，装满了${pairs}盒。一共装了多少个鸡蛋？`,
      },
      unit: { fr: "œufs", en: "eggs", es: "huevos", zh: "个" },
      hint: {
        fr: "Compte de deux en deux, ou cherche le double.",
        en: "Count in twos, or double the number of boxes.",
        es: "Cuenta de dos en dos, o busca el doble.",
        zh: "两个两个地数，或者乘以二。",
      },
    });
  },
  () => {
    const butterflies = randomInt(3, 10);
    // Keeps the total near 10. With 3 butterflies there are 2 to 7 ladybirds; with 8 there are 2.
    // With 9, 10 - 9 would fall below the lower bound, so Math.max raises it to 2 and the total is
    // 11. With 10 there is a single ladybird, again 11.
    const ladybirds = butterflies === 10 ? 1 : randomInt(2, Math.max(2, 10 - butterflies));
    // That single ladybird is why its noun goes through countFr and count, while the butterflies,
    // at least 3, have a written plural.
    return wordProblem({
      context: "Nature",
      answer: butterflies + ladybirds,
      working: `${butterflies} + ${ladybirds}`,
      text: {
        fr: `Dans le jardin, Emma voit ${butterflies} papillons et ${countFr(ladybirds, "coccinelle")}. Combien d’insectes voit-elle ?`,
        en: `In the garden, Emma sees ${butterflies} butterflies and ${count(ladybirds, "ladybird")}. How many insects does she see?`,
        es: `En el jardín, Emma ve ${butterflies} mariposas y ${count(ladybirds, "mariquita")}. ¿Cuántos insectos ve?`,
        zh: `小梅在花园里看到${butterflies}只蝴蝶和${ladybirds}只瓢虫。她一共看到多少只昆虫？`,
      },
      unit: { fr: "insectes", en: "insects", es: "insectos", zh: "只" },
      hint: {
        fr: "Les papillons et les coccinelles sont des insectes : additionne.",
        en: "Butterflies and ladybirds are both insects, so add.",
        es: "Las mariposas y las mariquitas son insectos: suma.",
        zh: "蝴蝶和瓢虫都是昆虫，用加法。",
      },
    });
  },
  () => {
    const made = randomInt(10, 18);
    // Leaves at least 3 pancakes: of 10 made, at most 7 are eaten. Without the link to the number
    // made, the family could eat more than there are.
    const eaten = randomInt(2, made - 3);
    // 15 pancakes less 6 eaten gives "15 − 6" and 9.
    return wordProblem({
      context: "Cuisine",
      answer: made - eaten,
      working: `${made} − ${eaten}`,
      text: {
        fr: `Papi prépare ${made} crêpes. La famille en mange ${eaten}. Combien de crêpes reste-t-il ?`,
        en: `Grandad makes ${made} pancakes. The family eats ${eaten}. How many pancakes are left?`,
        es: `El abuelo prepara ${made} tortitas. La familia se come ${eaten}. ¿Cuántas tortitas quedan?`,
        zh: `爷爷做了${made}张煎饼，全家吃了${eaten}张。还剩多少张煎饼？`,
      },
      unit: { fr: "crêpes", en: "pancakes", es: "tortitas", zh: "张" },
      hint: {
        fr: "Enlève les crêpes mangées.",
        en: "Take away the pancakes they ate.",
        es: "Quita las tortitas que se han comido.",
        zh: "减去吃掉的煎饼。",
      },
    });
  },
  () => {
    // From 2, because "buts" and "goals" follow this number directly in the sentence.
    const firstHalf = randomInt(2, 8);
    // May be 1: no noun follows it in the French, English and Spanish texts, so there is nothing
    // to agree with it. A noun added there would need countFr and count.
    const secondHalf = randomInt(1, 8);
    // 4 goals and then 3 make 7. The total is at least 3, which suits the plural unit.
    return wordProblem({
      context: "Sport",
      answer: firstHalf + secondHalf,
      working: `${firstHalf} + ${secondHalf}`,
      text: {
        fr: `Au match de foot, les Bleus marquent ${firstHalf} buts en première mi-temps et ${secondHalf} en seconde. Combien de buts marquent-ils en tout ?`,
        en: `In a football match, the Blues score ${firstHalf} goals in the first half and ${secondHalf} in the second. How many goals do they score altogether?`,
        es: `En un partido de fútbol, los Azules marcan ${firstHalf} goles en la primera parte y ${secondHalf} en la segunda. ¿Cuántos goles marcan en total?`,
        zh: `足球比赛中，蓝队上半场进了${firstHalf}个球，下半场进了${secondHalf}个球。蓝队一共进了多少个球？`,
      },
      unit: { fr: "buts", en: "goals", es: "goles", zh: "个" },
      hint: {
        fr: "Additionne les buts des deux mi-temps.",
        en: "Add the goals of the two halves.",
        es: "Suma los goles de las dos partes.",
        zh: "把上半场和下半场的进球加起来。",
      },
    });
  },
  () => {
    const stars = randomInt(8, 16);
    // At least 2 stars are lost and at least 2 are left. With the smallest draw of 8 stars, the
    // loss is at most 6.
    const lost = randomInt(2, stars - 2);
    // For 13 stars and 5 lost, the working is "13 − 5" and the answer 8.
    return wordProblem({
      context: "Jeux vidéo",
      answer: stars - lost,
      working: `${stars} − ${lost}`,
      text: {
        fr: `Dans son jeu, Malo a ${stars} étoiles. Il tombe à l’eau et en perd ${lost}. Combien d’étoiles lui reste-t-il ?`,
        en: `Max has ${stars} stars in his video game. He falls into the water and loses ${lost}. How many stars does he have left?`,
        es: `En su videojuego, Bruno tiene ${stars} estrellas. Se cae al agua y pierde ${lost}. ¿Cuántas estrellas le quedan?`,
        zh: `小宇在游戏里有${stars}颗星星。他掉进水里，丢了${lost}颗。还剩多少颗星星？`,
      },
      unit: { fr: "étoiles", en: "stars", es: "estrellas", zh: "颗" },
      hint: {
        fr: "Il perd des étoiles : soustrais.",
        en: "He loses stars, so subtract.",
        es: "Pierde estrellas: resta.",
        zh: "星星变少了，用减法。",
      },
    });
  },
  () => {
    // The draws for girls and boys are independent, and both stay above 1 for the plural nouns.
    const girls = randomInt(4, 12);
    const boys = randomInt(3, 8);
    // 9 girls and 6 boys give 15 children. The answer lies between 7 and 20, and its unit covers
    // both groups.
    return wordProblem({
      context: "Musique",
      answer: girls + boys,
      working: `${girls} + ${boys}`,
      text: {
        fr: `Dans la chorale, il y a ${girls} filles et ${boys} garçons. Combien d’enfants chantent ?`,
        en: `There are ${girls} girls and ${boys} boys in the choir. How many children sing in it?`,
        es: `En el coro cantan ${girls} niñas y ${boys} niños. ¿Cuántos son en total?`,
        zh: `合唱团里有${girls}个女孩和${boys}个男孩。一共有多少个孩子唱歌？`,
      },
      unit: { fr: "enfants", en: "children", es: "niños", zh: "个" },
      hint: {
        fr: "Additionne les filles et les garçons.",
        en: "Add the girls and the boys.",
        es: "Suma las niñas y los niños.",
        zh: "把女孩和男孩的人数加起来。",
      },
    });
  },
  () => {
    const birds = randomInt(6, 15);
    // The lower bound of 2 also serves the verbs: "s’envolent", "fly away" and "salen volando" are
    // plural. The upper bound leaves at least 2 birds on the branch.
    const flown = randomInt(2, birds - 2);
    // 11 birds less 4 that fly away leave 7, written "11 − 4".
    return wordProblem({
      context: "Nature",
      answer: birds - flown,
      working: `${birds} − ${flown}`,
      text: {
        fr: `Il y a ${birds} oiseaux sur une branche. Soudain, ${flown} s’envolent. Combien d’oiseaux reste-t-il ?`,
        en: `There are ${birds} birds on a branch. Suddenly, ${flown} fly away. How many birds are left?`,
        es: `Hay ${birds} pájaros en una rama. De repente, ${flown} salen volando. ¿Cuántos pájaros quedan?`,
        zh: `树枝上有${birds}只小鸟，忽然飞走了${flown}只。还剩多少只小鸟？`,
      },
      unit: { fr: "oiseaux", en: "birds", es: "pájaros", zh: "只" },
      hint: {
        fr: "Des oiseaux partent : soustrais.",
        en: "Some birds leave, so subtract.",
        es: "Algunos pájaros se van: resta.",
        zh: "飞走了一些，用减法。",
      },
    });
  },
  () => {
    // Both colours have at least 2 cubes, since the adjectives "rouges" and "bleus" are plural
    // too.
    const red = randomInt(2, 7);
    const blue = randomInt(2, 7);
    // The tower is made of the two colours alone, so its cubes are the plain sum: 6 red and 5 blue
    // give 11. The largest tower has 14.
    return wordProblem({
      context: "Construction",
      answer: red + blue,
      working: `${red} + ${blue}`,
      text: {
        fr: `Jules empile ${red} cubes rouges et ${blue} cubes bleus. Combien de cubes sa tour a-t-elle ?`,
        en: `Oliver builds a tower with ${red} red cubes and ${blue} blue cubes. How many cubes are in his tower?`,
        es: `Marco apila ${red} cubos rojos y ${blue} cubos azules. ¿Cuántos cubos tiene su torre?`,
        zh: `乐乐用${red}块红积木和${blue}块蓝积木搭了一座塔。这座塔用了多少块积木？`,
      },
      unit: { fr: "cubes", en: "cubes", es: "cubos", zh: "块" },
      hint: {
        fr: "Additionne les cubes des deux couleurs.",
        en: "Add the cubes of both colours.",
        es: "Suma los cubos de los dos colores.",
        zh: "把两种颜色的积木加起来。",
      },
    });
  },
  () => {
    const owned = randomInt(5, 14);
    // At least 2, although the sentence puts no noun after it. The larger starting number and the
    // small addition make it possible to count on: from 13, 4 more lead to 17.
    const received = randomInt(2, 6);
    // The answer is the new number of stickers, from 7 to 20, not the number received.
    return wordProblem({
      context: "Collection",
      answer: owned + received,
      working: `${owned} + ${received}`,
      text: {
        fr: `Rose a ${owned} autocollants. Son amie lui en donne ${received}. Combien d’autocollants a-t-elle maintenant ?`,
        en: `Rosie has ${owned} stickers. Her friend gives her ${received} more. How many stickers does she have now?`,
        es: `Alba tiene ${owned} pegatinas. Su amiga le regala ${received}. ¿Cuántas pegatinas tiene ahora?`,
        zh: `小兰有${owned}张贴纸，朋友又送给她${received}张。她现在有多少张贴纸？`,
      },
      unit: { fr: "autocollants", en: "stickers", es: "pegatinas", zh: "张" },
      hint: {
        fr: "Elle en reçoit, elle en a donc plus : additionne.",
        en: "She is given some, so she has more: add.",
        es: "Le regalan algunas, así que tiene más: suma.",
        zh: "贴纸变多了，用加法。",
      },
    });
  },
  () => {
    const total = randomInt(10, 20);
    // Leaves at least 3 green strawberries, and at least 3 are red, so the plural adjectives and
    // verbs hold for both parts. Of 10 strawberries, at most 7 are red.
    const red = randomInt(3, total - 3);
    // The total is given first and one part is missing: 16 strawberries with 9 red leave "16 − 9",
    // or 7 green ones.
    return wordProblem({
      context: "Cuisine",
      answer: total - red,
      working: `${total} − ${red}`,
      text: {
        fr: `Dans un bol, il y a ${total} fraises. Parmi elles, ${red} sont rouges. Les autres sont encore vertes. Combien de fraises sont vertes ?`,
        en: `There are ${total} strawberries in a bowl. Of these, ${red} are red. The others are still green. How many are green?`,
        es: `En un bol hay ${total} fresas. De ellas, ${red} están rojas. Las demás siguen verdes. ¿Cuántas fresas están verdes?`,
        zh: `碗里有${total}颗草莓，其中${red}颗已经红了，其余的还是绿的。绿草莓有多少颗？`,
      },
      unit: { fr: "fraises", en: "strawberries", es: "fresas", zh: "颗" },
      hint: {
        fr: "Enlève les fraises rouges.",
        en: "Take away the red strawberries.",
        es: "Quita las fresas rojas.",
        zh: "减去红草莓的颗数。",
      },
    });
  },
  () => {
    const morning = randomInt(3, 9);
    // At least 2, because "autres", "others" and "otros" need a plural.
    const afternoon = randomInt(2, 8);
    // The afternoon monkeys are said to be others, which is what allows the two numbers to be
    // added: 6 and 5 make 11 without counting a monkey twice.
    return wordProblem({
      context: "Voyage",
      answer: morning + afternoon,
      working: `${morning} + ${afternoon}`,
      text: {
        fr: `Au zoo, Maël voit ${morning} singes le matin et ${afternoon} autres l’après-midi. Combien de singes voit-il en tout ?`,
        en: `At the zoo, Maya sees ${morning} monkeys in the morning and ${afternoon} others in the afternoon. How many monkeys does she see altogether?`,
        es: `En el zoo, Vega ve ${morning} monos por la mañana y otros ${afternoon} por la tarde. ¿Cuántos monos ve en total?`,
        zh: `在动物园，小杰上午看到${morning}只猴子，下午又看到${afternoon}只。他一共看到多少只猴子？`,
      },
      unit: { fr: "singes", en: "monkeys", es: "monos", zh: "只" },
      hint: {
        fr: "Additionne les singes du matin et ceux de l’après-midi.",
        en: "Add the monkeys of the morning and those of the afternoon.",
        es: "Suma los monos de la mañana y los de la tarde.",
        zh: "把上午和下午看到的猴子加起来。",
      },
    });
  },
  () => {
    // Stays below 60, so the text is a proper duration of hours and minutes, and above 1, so
    // "minutes" is plural.
    const extra = randomInt(5, 55);
    // The hour is fixed at one, so the sentence can say "1 heure" and the working can start with
    // 60. With 25 extra minutes the answer is 85; the range runs from 65 to 115.
    return wordProblem({
      context: "Durées",
      answer: 60 + extra,
      working: `60 + ${extra}`,
      text: {
        fr: `La promenade dure 1 heure et ${extra} minutes. Combien de minutes cela fait-il en tout ?`,
        en: `The walk takes 1 hour and ${extra} minutes. How many minutes is that altogether?`,
        es: `El paseo dura 1 hora y ${extra} minutos. ¿Cuántos minutos son en total?`,
        zh: `散步用了1小时${extra}分钟。一共是多少分钟？`,
      },
      unit: { fr: "minutes", en: "minutes", es: "minutos", zh: "分钟" },
      hint: {
        fr: "1 heure, c’est 60 minutes. Ajoute les autres minutes.",
        en: "1 hour is 60 minutes. Add the other minutes.",
        es: "1 hora son 60 minutos. Suma los otros minutos.",
        zh: "1小时是60分钟，再加上其余的分钟。",
      },
    });
  },
  () => {
    // Between 1 and 2 hours, since the question states that the film lasts 1 hour and some
    // minutes. From 120 on, the remainder would hold another full hour.
    const minutes = randomInt(65, 90);
    // The reverse of the problem before it: 80 minutes give "80 − 60" and 20. The lower bound of
    // 65 leaves at least 5 minutes.
    return wordProblem({
      context: "Durées",
      answer: minutes - 60,
      working: `${minutes} − 60`,
      text: {
        fr: `Un dessin animé dure ${minutes} minutes. C’est 1 heure et combien de minutes ?`,
        en: `A cartoon lasts ${minutes} minutes. That is 1 hour and how many minutes?`,
        es: `Una película de dibujos dura ${minutes} minutos. Es 1 hora y ¿cuántos minutos más?`,
        zh: `一部动画片长${minutes}分钟，也就是1小时再加多少分钟？`,
      },
      unit: { fr: "minutes", en: "minutes", es: "minutos", zh: "分钟" },
      hint: {
        fr: "1 heure, c’est 60 minutes. Enlève-les.",
        en: "1 hour is 60 minutes. Take them away.",
        es: "1 hora son 60 minutos. Quítalos.",
        zh: "1小时是60分钟，把它减去。",
      },
    });
  },
  () => {
    // At least 2 points for both teams, as "points" is written in the plural after the numbers.
    const red = randomInt(2, 8);
    const blue = randomInt(2, 8);
    // Here the theme brings its own four translations, while the other entries pass the French
    // name alone; wordProblem takes both forms. 7 points and 6 points give 13.
    return wordProblem({
      context: { fr: "Sport", en: "Sport", es: "Deporte", zh: "运动" },
      answer: red + blue,
      working: `${red} + ${blue}`,
      text: {
        fr: `À la course de relais, l’équipe rouge gagne ${red} points et l’équipe bleue ${blue} points. Combien de points ont-elles à elles deux ?`,
        en: `In the relay race, the red team wins ${red} points and the blue team wins ${blue}. How many points do the two teams have together?`,
        es: `En la carrera de relevos, el equipo rojo gana ${red} puntos y el azul gana ${blue}. ¿Cuántos puntos tienen entre los dos?`,
        zh: `接力赛中，红队得了${red}分，蓝队得了${blue}分。两队一共得了多少分？`,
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
    const lives = randomInt(3, 5);
    // At least one life is lost and at least one is left. With 3 lives, at most 2 are lost.
    const lost = randomInt(1, lives - 1);
    // Kept in a variable because both the answer and the choice of unit need it. The unit must
    // agree with the lives left, not with the lives at the start: 3 − 2 leaves 1 and asks for
    // "vie", 5 − 2 leaves 3 and asks for "vies". Chinese uses the same word in both cases.
    const left = lives - lost;
    return wordProblem({
      context: "Jeu vidéo",
      answer: left,
      working: `${lives} − ${lost}`,
      text: {
        fr: `Yanis commence le jeu avec ${lives} vies. Il en perd ${lost}. Combien de vies lui reste-t-il ?`,
        en: `Ryan starts the game with ${lives} lives. He loses ${lost}. How many lives does he have left?`,
        es: `Adrián empieza el juego con ${lives} vidas. Pierde ${lost}. ¿Cuántas vidas le quedan?`,
        zh: `小龙开始游戏时有${lives}条命，丢了${lost}条。他还剩几条命？`,
      },
      unit:
        left === 1
          ? { fr: "vie", en: "life", es: "vida", zh: "条" }
          : { fr: "vies", en: "lives", es: "vidas", zh: "条" },
      hint: {
        fr: "Enlève les vies perdues.",
        en: "Take away the lives he has lost.",
        es: "Quita las vidas que ha perdido.",
        zh: "减去丢掉的命。",
      },
    });
  },
  () => {
    // Bottles and boxes both start above 1, for the plural nouns and adjectives.
    const bottles = randomInt(4, 9);
    const boxes = randomInt(3, 8);
    // Different things are added under the common unit "objets": 8 bottles and 5 boxes make 13.
    // The total lies between 7 and 17.
    return wordProblem({
      context: "Écologie",
      answer: bottles + boxes,
      working: `${bottles} + ${boxes}`,
      text: {
        fr: `À l’école, on trie ${bottles} bouteilles en plastique et ${boxes} boîtes en carton. Combien d’objets seront recyclés ?`,
        en: `At school, the children sort ${bottles} plastic bottles and ${boxes} cardboard boxes. How many items will be recycled?`,
        es: `En el colegio separamos ${bottles} botellas de plástico y ${boxes} cajas de cartón. ¿Cuántos objetos vamos a reciclar?`,
        zh: `同学们在学校整理出${bottles}个塑料瓶和${boxes}个纸盒。一共可以回收多少件物品？`,
      },
      unit: { fr: "objets", en: "items", es: "objetos", zh: "件" },
      hint: {
        fr: "Additionne les bouteilles et les boîtes.",
        en: "Add the bottles and the boxes.",
        es: "Suma las botellas y las cajas.",
        zh: "把塑料瓶和纸盒加起来。",
      },
    });
  },
  () => {
    // The two draws need no common bound, because a sum cannot become negative.
    const dogs = randomInt(3, 9);
    const cats = randomInt(2, 9);
    // 7 dogs and 4 cats make 11 animals, and the largest total is 18. The unit is "animaux", since
    // neither "chiens" nor "chats" would describe the answer.
    return wordProblem({
      context: "Animaux",
      answer: dogs + cats,
      working: `${dogs} + ${cats}`,
      text: {
        fr: `Au refuge, ${dogs} chiens et ${cats} chats attendent une famille. Combien d’animaux attendent ?`,
        en: `At the animal shelter, ${dogs} dogs and ${cats} cats are waiting for a new home. How many animals are waiting?`,
        es: `En el refugio, ${dogs} perros y ${cats} gatos esperan una familia. ¿Cuántos animales esperan?`,
        zh: `动物收容所里有${dogs}只狗和${cats}只猫等着被领养。一共有多少只动物在等？`,
      },
      unit: { fr: "animaux", en: "animals", es: "animales", zh: "只" },
      hint: {
        fr: "Additionne les chiens et les chats.",
        en: "Add the dogs and the cats.",
        es: "Suma los perros y los gatos.",
        zh: "把狗和猫的只数加起来。",
      },
    });
  },
  () => {
    const wagons = randomInt(8, 18);
    // At least 2, because the English verb in "more are added" is plural.
    const added = randomInt(2, 6);
    // 14 carriages and 3 added at noon give "14 + 3" and 17. The largest answer is 24.
    return wordProblem({
      context: "Voyages",
      answer: wagons + added,
      working: `${wagons} + ${added}`,
      text: {
        fr: `Le matin, un train a ${wagons} wagons. À midi, on en ajoute ${added}. Combien de wagons a-t-il maintenant ?`,
        en: `In the morning, a train has ${wagons} carriages. At noon, ${added} more are added. How many carriages does it have now?`,
        es: `Por la mañana, un tren tiene ${wagons} vagones. A mediodía le añaden ${added}. ¿Cuántos vagones tiene ahora?`,
        zh: `早上，一列火车有${wagons}节车厢。中午又加了${added}节。火车现在有多少节车厢？`,
      },
      unit: { fr: "wagons", en: "carriages", es: "vagones", zh: "节" },
      hint: {
        fr: "Le train devient plus long : additionne.",
        en: "The train gets longer, so add.",
        es: "El tren se hace más largo: suma.",
        zh: "火车变长了，用加法。",
      },
    });
  },
];
