// Facts for the last school years and for adults. Ids and order must not change, because the position of a fact decides its
// days.
import type { FactRow } from "./fact-rows.ts";

/**
 * Each row starts with id, type and emoji, followed by the pairs of title and body in French,
 * English, Spanish and Chinese, and an optional author. factsFor reads them by position, so
 * swapped languages would still compile. The spread with as const keeps the type a literal and the
 * three values a tuple; without it the row would not fit FactRow. In a body, a single line break
 * only sets a formula apart, as in lyc_euler_identite, while an empty line belongs to riddles
 * alone. Even a row added at the end changes the remainder and so moves the facts of most days.
 */
export const lyceeFactRows = (): readonly FactRow[] => [
  [
    ...(["lyc_cartes_factorielle", "saviez", "🃏"] as const),
    [
      "Un ordre jamais vu",
      "Il existe environ 8 × 10⁶⁷ façons de ranger 52 cartes. Après un bon mélange, l’ordre obtenu n’a donc presque certainement jamais existé dans toute l’histoire des jeux de cartes.",
    ],
    [
      "An order never seen before",
      "There are about 8 × 10⁶⁷ ways to arrange 52 cards. So after a good shuffle, the order in your hands has almost certainly never existed before in the whole history of card games.",
    ],
    [
      "Un orden nunca visto",
      "Hay unas 8 × 10⁶⁷ maneras de ordenar 52 cartas. Así que, tras barajar bien, el orden que sale casi seguro que no ha existido nunca en toda la historia de los juegos de cartas.",
    ],
    [
      "从未出现过的顺序",
      "52 张牌大约有 8 × 10⁶⁷ 种排法。所以好好洗一次牌，得到的顺序在整个扑克牌的历史上几乎肯定从未出现过。",
    ],
  ],
  [
    ...(["lyc_euler_identite", "identite", "💎"] as const),
    [
      "Cinq célébrités dans une formule",
      "e^(iπ) + 1 = 0\nLes nombres 0, 1, π, e et i, venus de branches différentes des mathématiques, se retrouvent dans une seule égalité.",
    ],
    [
      "Five celebrities in one formula",
      "e^(iπ) + 1 = 0\nThe numbers 0, 1, π, e and i come from different branches of mathematics, and they all meet in a single equation.",
    ],
    [
      "Cinco famosos en una fórmula",
      "e^(iπ) + 1 = 0\nLos números 0, 1, π, e e i, llegados de ramas distintas de las matemáticas, se encuentran en una sola igualdad.",
    ],
    ["五位明星同框", "e^(iπ) + 1 = 0\n0、1、π、e 和 i 来自数学的不同分支，却在一个等式里相遇。"],
    "Leonhard Euler (1707–1783)",
  ],
  [
    ...(["lyc_wald_avions", "anecdote", "🛡"] as const),
    [
      "Les avions qui ne sont pas revenus",
      "Pendant la Seconde Guerre mondiale, on notait les impacts sur les avions rentrés de mission. Fallait-il blinder les endroits les plus touchés ? Non, selon Abraham Wald : ces avions-là étaient revenus. Il fallait protéger les endroits où l’on ne voyait presque rien.",
    ],
    [
      "The planes that did not come back",
      "In the Second World War, the bullet holes in planes that had returned were counted. Should the most damaged places be armoured? No, said Abraham Wald: those planes had come back. The places to protect were those where hardly any holes were seen.",
    ],
    [
      "Los aviones que no volvieron",
      "En la Segunda Guerra Mundial se contaban los impactos en los aviones que regresaban. ¿Había que blindar las zonas más dañadas? No, según Abraham Wald: esos aviones habían vuelto. Había que proteger las zonas donde apenas se veían impactos.",
    ],
    [
      "没有飞回来的飞机",
      "第二次世界大战中，人们统计返航飞机上的弹孔。应该加固弹孔最多的地方吗？亚伯拉罕·瓦尔德说不：这些飞机都回来了。真正要保护的，是几乎看不到弹孔的地方。",
    ],
    "Abraham Wald (1902–1950)",
  ],
  [
    ...(["lyc_test_positif", "enigme", "🧪"] as const),
    [
      "Un test presque parfait",
      "Une maladie touche 1 personne sur 1 000. Un test donne la bonne réponse dans 99 % des cas. Il est positif. Quelle est la probabilité d’être malade ?\n\nEnviron 9 %. Sur 1 000 personnes, le test désigne 1 malade, mais aussi une dizaine de personnes en bonne santé.",
    ],
    [
      "A nearly perfect test",
      "A disease affects 1 person in 1,000. A test gives the right answer 99% of the time. It comes out positive. What is the probability of being ill?\n\nAbout 9%. Out of 1,000 people, the test picks out the 1 who is ill, but also about ten who are well.",
    ],
    [
      "Una prueba casi perfecta",
      "Una enfermedad afecta a 1 persona de cada 1000. Una prueba acierta el 99 % de las veces. Da positivo. ¿Cuál es la probabilidad de estar enfermo?\n\nAlrededor del 9 %. De 1000 personas, la prueba señala a 1 enferma, pero también a unas diez sanas.",
    ],
    [
      "近乎完美的检测",
      "某种病每 1000 人中有 1 人得。一种检测的准确率是 99%。结果呈阳性，真正患病的概率是多少？\n\n大约 9%。1000 人里，检测会找出那 1 个病人，但也会误指大约 10 个健康的人。",
    ],
  ],
  [
    ...(["lyc_mirzakhani_patience", "citation", "🎨"] as const),
    [
      "Il faut un peu de patience",
      "« La beauté des mathématiques ne se montre qu’à ceux qui les suivent avec patience. » En 2014, elle fut la première femme à recevoir la médaille Fields. Elle dessinait tant que sa fille croyait qu’elle peignait.",
    ],
    [
      "It takes a little patience",
      "“The beauty of mathematics only shows itself to more patient followers.” In 2014 she was the first woman to receive the Fields Medal. She drew so much that her daughter thought she was painting.",
    ],
    [
      "Hace falta un poco de paciencia",
      "«La belleza de las matemáticas solo se muestra a los seguidores más pacientes». En 2014 fue la primera mujer en recibir la medalla Fields. Dibujaba tanto que su hija creía que pintaba.",
    ],
    [
      "需要一点耐心",
      "“数学之美，只向更有耐心的追随者展现。”2014 年，她成为第一位获得菲尔兹奖的女性。她总在画图，女儿还以为她在画画。",
    ],
    "Maryam Mirzakhani (1977–2017)",
  ],
  [
    ...(["lyc_carte_brouwer", "saviez", "🗺"] as const),
    [
      "Le point qui ne ment pas",
      "Dépliez la carte d’une ville sur le sol, quelque part dans cette ville. Il y a toujours un point de la carte posé exactement sur l’endroit qu’il représente. C’est encore vrai si la carte est froissée !",
    ],
    [
      "The point that never lies",
      "Lay a map of a town on the ground, somewhere in that town. There is always a point of the map that lies exactly on the place it shows. It is still true if the map is crumpled!",
    ],
    [
      "El punto que no miente",
      "Extiende el plano de una ciudad en el suelo, en algún lugar de esa ciudad. Siempre hay un punto del plano que está justo encima del lugar que representa. ¡Y sigue siendo cierto si el plano está arrugado!",
    ],
    [
      "永不说谎的点",
      "把一座城市的地图平放在这座城市的地面上，地图上总有一个点，正好落在它所表示的地方。就算把地图揉皱了，也是这样！",
    ],
  ],
  [
    ...(["lyc_monty_hall", "enigme", "🔑"] as const),
    [
      "Changer de porte ?",
      "Derrière l’une de trois portes se cache un prix. On en choisit une. L’animateur, qui sait où est le prix, ouvre une autre porte, vide, et propose de changer. Faut-il accepter ?\n\nOui : en changeant, on gagne deux fois sur trois. Le premier choix n’était bon qu’une fois sur trois.",
    ],
    [
      "Change doors?",
      "A prize is hidden behind one of three doors. You pick one. The host, who knows where the prize is, opens another door, an empty one, and offers you a change. Should you accept?\n\nYes: by changing you win two times out of three. Your first choice was right only one time in three.",
    ],
    [
      "¿Cambiar de puerta?",
      "Detrás de una de tres puertas hay un premio. Eliges una. El presentador, que sabe dónde está, abre otra puerta, vacía, y te ofrece cambiar. ¿Conviene aceptar?\n\nSí: cambiando se gana dos de cada tres veces. La primera elección solo era buena una de cada tres.",
    ],
    [
      "要不要换门？",
      "三扇门后面有一份奖品。你选了一扇。主持人知道奖品在哪儿，他打开另一扇空的门，问你换不换。该换吗？\n\n该换：换了以后，三次里能赢两次。最初的选择，三次里只有一次是对的。",
    ],
  ],
  [
    ...(["lyc_noether_bains", "anecdote", "🎓"] as const),
    [
      "Pas un établissement de bains",
      "À Göttingen, en 1915, des professeurs refusaient qu’une femme, Emmy Noether, enseigne à l’université. Hilbert aurait répondu que celle-ci n’était pas un établissement de bains. En attendant, elle donna ses cours sous son nom à lui.",
    ],
    [
      "Not a bathhouse",
      "In Göttingen in 1915, professors refused to let a woman, Emmy Noether, teach at the university. Hilbert is said to have replied that it was not a bathhouse. In the meantime she gave her lectures under his name.",
    ],
    [
      "Esto no es una casa de baños",
      "En Gotinga, en 1915, unos profesores se negaban a que una mujer, Emmy Noether, enseñara en la universidad. Se cuenta que Hilbert respondió que aquello no era una casa de baños. Mientras tanto, ella dio sus clases con el nombre de él.",
    ],
    [
      "大学又不是澡堂",
      "1915 年，哥廷根大学的一些教授反对让女性埃米·诺特任教。据说希尔伯特回答：大学又不是澡堂。在那段时间里，她用希尔伯特的名义讲课。",
    ],
    "Emmy Noether (1882–1935)",
  ],
  [
    ...(["lyc_benford_un", "saviez", "📈"] as const),
    [
      "Le 1 arrive en tête",
      "Dans beaucoup de listes tirées du monde réel, comme les populations des villes ou les longueurs des fleuves, environ 30 % des nombres commencent par 1 et moins de 5 % par 9. Cette loi de Benford aide à repérer des comptes truqués.",
    ],
    [
      "The 1 comes first",
      "In many lists of real-life figures, such as the populations of towns or the lengths of rivers, about 30% begin with 1 and fewer than 5% with 9. This is Benford’s law, and it helps to spot faked accounts.",
    ],
    [
      "El 1 va en cabeza",
      "En muchas listas de datos reales, como las poblaciones de las ciudades o las longitudes de los ríos, cerca del 30 % de los números empiezan por 1 y menos del 5 % por 9. Es la ley de Benford, y ayuda a descubrir cuentas falsas.",
    ],
    [
      "1 总是领先",
      "在许多真实的数据里，比如城市人口或河流长度，大约 30% 的数以 1 开头，以 9 开头的不到 5%。这就是本福特定律，它能帮人发现假账。",
    ],
  ],
  [
    ...(["lyc_bale_inverse_carres", "identite", "⚛"] as const),
    [
      "D’où vient ce π ?",
      "1 + 1/4 + 1/9 + 1/16 + 1/25 + … = π²/6\nRien que des inverses de carrés, et voilà π, sans le moindre cercle en vue. Euler trouva ce résultat en 1734, alors que beaucoup d’autres avaient échoué.",
    ],
    [
      "Where does this π come from?",
      "1 + 1/4 + 1/9 + 1/16 + 1/25 + … = π²/6\nNothing but reciprocals of squares, and there is π, with no circle in sight. Euler found this result in 1734, where many others had failed.",
    ],
    [
      "¿De dónde sale este π?",
      "1 + 1/4 + 1/9 + 1/16 + 1/25 + … = π²/6\nSolo inversos de cuadrados, y ahí está π, sin ningún círculo a la vista. Euler halló este resultado en 1734, donde muchos otros habían fracasado.",
    ],
    [
      "这个 π 从哪儿来？",
      "1 + 1/4 + 1/9 + 1/16 + 1/25 + … = π²/6\n全是平方数的倒数，看不到一个圆，却出现了 π。很多人都没能算出来，欧拉在 1734 年找到了答案。",
    ],
    "Leonhard Euler (1707–1783)",
  ],
  [
    ...(["lyc_hotel_hilbert", "saviez", "🏠"] as const),
    [
      "L’hôtel complet qui a de la place",
      "Un hôtel a une infinité de chambres, toutes occupées. Un client arrive. Il suffit que chacun passe dans la chambre suivante : la chambre 1 est libre ! Même une infinité de nouveaux clients pourraient entrer, si chacun passe de la chambre n à la chambre 2n.",
    ],
    [
      "The full hotel with room to spare",
      "A hotel has infinitely many rooms, all taken. A guest arrives. Everybody just moves to the next room, and room 1 is free! Even infinitely many new guests could come in, if everybody moves from room n to room 2n.",
    ],
    [
      "El hotel lleno que tiene sitio",
      "Un hotel tiene infinitas habitaciones, todas ocupadas. Llega un cliente. Basta con que cada uno pase a la habitación siguiente: ¡la 1 queda libre! Incluso cabrían infinitos clientes nuevos, si cada uno pasa de la habitación n a la 2n.",
    ],
    [
      "客满却还有空房的旅馆",
      "一家旅馆有无穷多个房间，全都住满了。又来了一位客人。只要每位客人都搬到下一间，1 号房就空出来了！就算再来无穷多位客人也行：让大家从 n 号房搬到 2n 号房。",
    ],
  ],
  [
    ...(["lyc_galois_nuit", "anecdote", "✍"] as const),
    [
      "« Je n’ai pas le temps »",
      "À 20 ans, la veille d’un duel, Évariste Galois relit ses travaux et note en marge d’une preuve : « Je n’ai pas le temps. » Il meurt peu après. Ses idées, comprises des années plus tard, ont transformé l’algèbre.",
    ],
    [
      "“I have no time”",
      "At 20, on the eve of a duel, Évariste Galois went over his work and wrote in the margin of a proof: “I have no time.” He died soon after. His ideas, understood years later, transformed algebra.",
    ],
    [
      "«No tengo tiempo»",
      "A los 20 años, la víspera de un duelo, Évariste Galois repasó sus trabajos y anotó al margen de una demostración: «No tengo tiempo». Murió poco después. Sus ideas, comprendidas años más tarde, transformaron el álgebra.",
    ],
    [
      "“我没有时间了”",
      "20 岁那年，决斗前夜，埃瓦里斯特·伽罗瓦重读自己的论文，在一处证明旁边写下：“我没有时间了。”不久后他就去世了。多年以后，人们才读懂他的思想，代数学从此改变。",
    ],
    "Évariste Galois (1811–1832)",
  ],
  [
    ...(["lyc_meches_quarante_cinq", "enigme", "🔥"] as const),
    [
      "Mesurer 45 minutes avec deux mèches",
      "Deux mèches brûlent chacune en une heure, mais de façon irrégulière. Comment mesurer 45 minutes ?\n\nOn allume la première par les deux bouts et la seconde par un seul. La première dure 30 minutes. On allume alors l’autre bout de la seconde : il reste 15 minutes.",
    ],
    [
      "45 minutes with two fuses",
      "Two fuses each burn for one hour, but unevenly. How can you measure 45 minutes?\n\nLight the first at both ends and the second at one end. The first lasts 30 minutes. Then light the other end of the second: 15 minutes are left.",
    ],
    [
      "45 minutos con dos mechas",
      "Dos mechas arden una hora cada una, pero de forma irregular. ¿Cómo medir 45 minutos?\n\nSe enciende la primera por los dos extremos y la segunda por uno solo. La primera dura 30 minutos. Entonces se enciende el otro extremo de la segunda: quedan 15 minutos.",
    ],
    [
      "用两根引线量 45 分钟",
      "两根引线各能烧一小时，但烧得时快时慢。怎样量出 45 分钟？\n\n第一根两头同时点燃，第二根只点一头。第一根烧完是 30 分钟，这时点燃第二根的另一头，还能烧 15 分钟。",
    ],
  ],
  [
    ...(["lyc_harmonique_lente", "saviez", "🕰"] as const),
    [
      "La somme la plus paresseuse",
      "1 + 1/2 + 1/3 + 1/4 + … dépasse n’importe quel nombre, mais avec une lenteur extrême. Pour dépasser 10, il faut 12 367 termes. Pour dépasser 100, il en faut environ 1,5 × 10⁴³.",
    ],
    [
      "The laziest sum",
      "1 + 1/2 + 1/3 + 1/4 + … grows beyond any number, but extremely slowly. To pass 10 it needs 12,367 terms. To pass 100 it needs about 1.5 × 10⁴³.",
    ],
    [
      "La suma más perezosa",
      "1 + 1/2 + 1/3 + 1/4 + … supera cualquier número, pero con una lentitud extrema. Para pasar de 10 hacen falta 12 367 términos. Para pasar de 100, unos 1,5 × 10⁴³.",
    ],
    [
      "最慢的求和",
      "1 + 1/2 + 1/3 + 1/4 + … 能超过任何数，但慢得惊人。要超过 10，得加 12367 项；要超过 100，大约得加 1.5 × 10⁴³ 项。",
    ],
  ],
  [
    ...(["lyc_poincare_noms", "citation", "💬"] as const),
    ["L’art de bien nommer", "« La mathématique est l’art de donner le même nom à des choses différentes. »"],
    ["The art of naming", "“Mathematics is the art of giving the same name to different things.”"],
    ["El arte de poner nombres", "«La matemática es el arte de dar el mismo nombre a cosas distintas»."],
    ["命名的艺术", "“数学是给不同的事物起相同名字的艺术。”"],
    "Henri Poincaré (1854–1912)",
  ],
  [
    ...(["lyc_vent_nul", "saviez", "🌊"] as const),
    [
      "Il y a toujours un endroit sans vent",
      "On ne peut pas coiffer une boule de poils sans laisser d’épi. Pour la même raison, il existe à chaque instant au moins un point de la Terre où le vent horizontal est nul.",
    ],
    [
      "Somewhere the air is always still",
      "You cannot comb a hairy ball flat without leaving a tuft. For the same reason there is, at every moment, at least one point on Earth where there is no horizontal wind.",
    ],
    [
      "Siempre hay un lugar sin viento",
      "No se puede peinar una bola peluda sin dejar un remolino. Por la misma razón, en cada instante hay al menos un punto de la Tierra donde el viento horizontal es nulo.",
    ],
    [
      "总有一个地方没有风",
      "一个毛茸茸的球，怎么梳都会留下一个旋。同样的道理，任何时刻地球上至少有一个点，水平方向没有风。",
    ],
  ],
  [
    ...(["lyc_fermat_wiles", "anecdote", "📜"] as const),
    [
      "Une marge trop étroite",
      "Vers 1637, Fermat écrivit dans un livre qu’il avait une merveilleuse démonstration, mais que la marge était trop petite pour la contenir. Il a fallu plus de 350 ans pour en trouver une : Andrew Wiles y travailla sept ans, presque en secret.",
    ],
    [
      "The margin was too narrow",
      "Around 1637 Fermat wrote in a book that he had a marvellous proof which the margin was too small to hold. It took more than 350 years to find one: Andrew Wiles worked on it for seven years, almost in secret.",
    ],
    [
      "Un margen demasiado estrecho",
      "Hacia 1637, Fermat escribió en un libro que tenía una demostración maravillosa, pero que no cabía en el margen. Hicieron falta más de 350 años para encontrar una: Andrew Wiles trabajó en ella siete años, casi en secreto.",
    ],
    [
      "太窄的页边",
      "1637 年前后，费马在书上写道：他有一个绝妙的证明，只是页边太窄写不下。350 多年后，人们才找到证明：安德鲁·怀尔斯几乎秘密地研究了七年。",
    ],
  ],
  [
    ...(["lyc_ramanujan_racines", "identite", "🌿"] as const),
    [
      "Des racines à l’infini",
      "√(1 + 2√(1 + 3√(1 + 4√(1 + …)))) = 3\nEn 1911, Ramanujan proposa cette énigme aux lecteurs d’une revue. Personne ne trouva : il donna lui-même la réponse.",
    ],
    [
      "Roots without end",
      "√(1 + 2√(1 + 3√(1 + 4√(1 + …)))) = 3\nIn 1911 Ramanujan set this puzzle to the readers of a journal. Nobody solved it, so he gave the answer himself.",
    ],
    [
      "Raíces sin fin",
      "√(1 + 2√(1 + 3√(1 + 4√(1 + …)))) = 3\nEn 1911, Ramanujan propuso este acertijo a los lectores de una revista. Nadie lo resolvió, y él mismo dio la respuesta.",
    ],
    [
      "无穷无尽的根号",
      "√(1 + 2√(1 + 3√(1 + 4√(1 + …)))) = 3\n1911 年，拉马努金在一本杂志上把它作为谜题。没有读者解出来，最后由他自己公布了答案。",
    ],
    "Srinivasa Ramanujan (1887–1920)",
  ],
  [
    ...(["lyc_prisonniers_cent", "saviez", "🔓"] as const),
    [
      "Cent prisonniers et cent tiroirs",
      "Cent prisonniers doivent chacun retrouver leur numéro dans un tiroir sur cent, en ouvrant la moitié au plus. Au hasard, ils n’ont pratiquement aucune chance de réussir tous. Mais si chacun ouvre le tiroir de son numéro, puis suit les numéros trouvés, ils réussissent tous 31 fois sur 100.",
    ],
    [
      "A hundred prisoners, a hundred drawers",
      "Each of a hundred prisoners must find their number in one of a hundred drawers, opening half of them at most. By pure luck they have almost no chance of all succeeding. But if each opens the drawer with their own number, then follows the numbers found, they all succeed 31 times in 100.",
    ],
    [
      "Cien presos y cien cajones",
      "Cada uno de cien presos debe encontrar su número en uno de cien cajones, abriendo la mitad como mucho. Al azar es casi imposible que lo logren todos. Pero si cada uno abre el cajón de su número y luego sigue los números que encuentra, lo logran todos 31 veces de cada 100.",
    ],
    [
      "一百个囚犯和一百个抽屉",
      "一百个囚犯各自要在一百个抽屉里找到自己的号码，每人最多打开一半。全靠运气，几乎不可能人人成功。可是如果每人先打开自己号码的抽屉，再按里面的号码找下一个，全体成功的机会就有大约 31%。",
    ],
  ],
  [
    ...(["lyc_domino_coins", "enigme", "🔲"] as const),
    [
      "L’échiquier aux coins coupés",
      "On retire deux coins opposés d’un échiquier. Peut-on couvrir les 62 cases restantes avec 31 dominos de deux cases ?\n\nNon. Chaque domino couvre une case blanche et une noire. Or les deux coins retirés étaient de la même couleur : il reste 30 cases d’une couleur et 32 de l’autre.",
    ],
    [
      "The chessboard without corners",
      "Two opposite corners are removed from a chessboard. Can the 62 squares that are left be covered by 31 dominoes of two squares each?\n\nNo. Each domino covers one white square and one black one. But the two corners had the same colour: 30 squares of one colour are left and 32 of the other.",
    ],
    [
      "El tablero sin dos esquinas",
      "Se quitan dos esquinas opuestas de un tablero de ajedrez. ¿Se pueden cubrir las 62 casillas restantes con 31 fichas de dominó de dos casillas?\n\nNo. Cada ficha cubre una casilla blanca y una negra. Pero las dos esquinas eran del mismo color: quedan 30 casillas de un color y 32 del otro.",
    ],
    [
      "缺了两角的棋盘",
      "国际象棋棋盘去掉相对的两个角，剩下 62 格。能用 31 块占两格的骨牌铺满吗？\n\n不能。每块骨牌盖住一个白格和一个黑格，而去掉的两个角颜色相同：剩下的一种颜色 30 格，另一种 32 格。",
    ],
  ],
  [
    ...(["lyc_cantor_infinis", "saviez", "🔁"] as const),
    [
      "Des infinis plus grands que d’autres",
      "Il y a autant de nombres pairs que de nombres entiers : on peut les ranger par paires, n avec 2n. Mais les nombres réels entre 0 et 1 sont plus nombreux encore. Aucune liste, même infinie, ne peut les contenir tous : Cantor l’a prouvé.",
    ],
    [
      "Some infinities are larger",
      "There are as many even numbers as whole numbers: you can pair them up, n with 2n. But the real numbers between 0 and 1 are more numerous still. No list, not even an infinite one, can hold them all: Cantor proved it.",
    ],
    [
      "Infinitos mayores que otros",
      "Hay tantos números pares como números enteros: se pueden emparejar, n con 2n. Pero los números reales entre 0 y 1 son todavía más. Ninguna lista, ni siquiera infinita, puede contenerlos todos: lo demostró Cantor.",
    ],
    [
      "有的无穷更大",
      "偶数和整数一样多：让 n 和 2n 一一配对就行。可是 0 和 1 之间的实数更多，任何一张表，哪怕无限长，也列不全。康托尔证明了这一点。",
    ],
    "Georg Cantor (1845–1918)",
  ],
  [
    ...(["lyc_student_guinness", "anecdote", "📊"] as const),
    [
      "Des statistiques à la brasserie",
      "Le célèbre test de Student ne doit pas son nom à un étudiant. William Gosset travaillait pour la brasserie Guinness, à Dublin. Comme l’entreprise ne voulait pas que son nom paraisse, il publia en 1908 sous celui de « Student ».",
    ],
    [
      "Statistics from the brewery",
      "Student’s famous t-test was not made by a student. William Gosset worked for the Guinness brewery in Dublin. As the company did not want his name in print, he published in 1908 as “Student”.",
    ],
    [
      "Estadística en la cervecería",
      "La famosa prueba t de Student no la inventó un estudiante. William Gosset trabajaba para la cervecera Guinness, en Dublín. Como la empresa no quería que apareciera su nombre, publicó en 1908 como «Student».",
    ],
    [
      "啤酒厂里的统计学",
      "著名的“学生 t 检验”并不是学生发明的。威廉·戈塞特在都柏林的健力士啤酒厂工作，公司不愿意让他用真名发表，他就在 1908 年署名“Student”（学生）。",
    ],
    "William Gosset (1876–1937)",
  ],
  [
    ...(["lyc_kovalevskaya_poete", "citation", "🌹"] as const),
    ["Être poète dans l’âme", "« Il est impossible d’être mathématicien sans être poète dans l’âme. »"],
    ["A poet at heart", "“It is impossible to be a mathematician without being a poet in soul.”"],
    ["Ser poeta en el alma", "«Es imposible ser matemático sin ser poeta en el alma»."],
    ["心中要有诗", "“没有诗人的心灵，就不可能成为数学家。”"],
    "Sofia Kovalevskaya (1850–1891)",
  ],
  [
    ...(["lyc_torricelli_trompette", "saviez", "🎺"] as const),
    [
      "La trompette impossible à peindre",
      "Faites tourner la courbe y = 1/x autour de son axe, à partir de x = 1. La trompette infinie obtenue a un volume de π seulement, mais une surface infinie : on peut la remplir de peinture, pas la peindre !",
    ],
    [
      "The trumpet you cannot paint",
      "Turn the curve y = 1/x about its axis, from x = 1 on. The endless trumpet that you get has a volume of only π, but an infinite surface: you can fill it with paint, but not paint it!",
    ],
    [
      "La trompeta imposible de pintar",
      "Haz girar la curva y = 1/x alrededor de su eje, a partir de x = 1. La trompeta infinita que resulta tiene un volumen de solo π, pero una superficie infinita: ¡se puede llenar de pintura, pero no pintar!",
    ],
    [
      "刷不完油漆的小号",
      "让曲线 y = 1/x 从 x = 1 起绕横轴旋转，会得到一只无限长的“小号”。它的体积只有 π，表面积却是无穷大：能用油漆灌满，却刷不完！",
    ],
    "Evangelista Torricelli (1608–1647)",
  ],
  [
    ...(["lyc_nash_lettre", "anecdote", "✉"] as const),
    [
      "Une lettre très courte",
      "En 1948, un professeur recommanda un étudiant à l’université de Princeton en quelques lignes, qui se terminaient par : « C’est un génie des mathématiques. » L’étudiant, John Nash, reçut le prix Nobel d’économie en 1994.",
    ],
    [
      "A very short letter",
      "In 1948 a professor recommended a student to Princeton University in a few lines that ended: “He is a mathematical genius.” The student, John Nash, received the Nobel prize for economics in 1994.",
    ],
    [
      "Una carta muy corta",
      "En 1948, un profesor recomendó a un estudiante a la Universidad de Princeton en unas pocas líneas que terminaban así: «Es un genio de las matemáticas». El estudiante, John Nash, recibió el Premio Nobel de Economía en 1994.",
    ],
    [
      "一封很短的推荐信",
      "1948 年，一位教授向普林斯顿大学推荐一名学生，信只有短短几行，最后一句是：“他是数学天才。”这名学生就是约翰·纳什，1994 年获得诺贝尔经济学奖。",
    ],
    "John Nash (1928–2015)",
  ],
  [
    ...(["lyc_buffon_aiguille", "saviez", "🎲"] as const),
    [
      "Trouver π en lançant des aiguilles",
      "Tracez des lignes parallèles, écartées d’une longueur d’aiguille, et lancez une aiguille au hasard. La probabilité qu’elle touche une ligne est 2/π, soit environ 64 %. Avec assez de lancers, on retrouve π !",
    ],
    [
      "Finding π by dropping needles",
      "Draw parallel lines one needle’s length apart and drop a needle at random. The probability that it touches a line is 2/π, about 64%. With enough throws you can work out π!",
    ],
    [
      "Hallar π lanzando agujas",
      "Traza líneas paralelas separadas por la longitud de una aguja y lanza una aguja al azar. La probabilidad de que toque una línea es 2/π, un 64 % más o menos. ¡Con bastantes lanzamientos se obtiene π!",
    ],
    [
      "投针求 π",
      "画一组平行线，间距和针一样长，再随意投针。针碰到线的概率是 2/π，大约 64%。投的次数够多，就能算出 π！",
    ],
    "Georges-Louis Leclerc de Buffon (1707–1788)",
  ],
  [
    ...(["lyc_phi_fraction", "identite", "🌟"] as const),
    [
      "Le nombre d’or se contient lui-même",
      "φ = 1 + 1/(1 + 1/(1 + 1/(1 + …))) ≈ 1,618\nRien que des 1, à l’infini. C’est aussi le seul nombre positif dont le carré vaut exactement lui-même plus 1.",
    ],
    [
      "The golden ratio contains itself",
      "φ = 1 + 1/(1 + 1/(1 + 1/(1 + …))) ≈ 1.618\nNothing but 1s, for ever. It is also the only positive number whose square is exactly itself plus 1.",
    ],
    [
      "El número áureo se contiene a sí mismo",
      "φ = 1 + 1/(1 + 1/(1 + 1/(1 + …))) ≈ 1,618\nSolo unos, hasta el infinito. También es el único número positivo cuyo cuadrado es exactamente él mismo más 1.",
    ],
    [
      "黄金比包含它自己",
      "φ = 1 + 1/(1 + 1/(1 + 1/(1 + …))) ≈ 1.618\n全是 1，无穷无尽。它也是唯一一个平方正好等于自己加 1 的正数。",
    ],
  ],
  [
    ...(["lyc_erdos_valise", "anecdote", "🎒"] as const),
    [
      "Une valise et 1 500 articles",
      "Paul Erdős n’avait pas de maison. Il voyageait avec une valise d’un collègue à l’autre et annonçait : « Mon cerveau est ouvert. » Il a publié environ 1 500 articles avec plus de 500 personnes.",
    ],
    [
      "A suitcase and 1,500 papers",
      "Paul Erdős had no home. He travelled with a suitcase from one colleague to the next and announced: “My brain is open.” He published about 1,500 papers with more than 500 people.",
    ],
    [
      "Una maleta y 1500 artículos",
      "Paul Erdős no tenía casa. Viajaba con una maleta de un colega a otro y anunciaba: «Mi cerebro está abierto». Publicó unos 1500 artículos con más de 500 personas.",
    ],
    [
      "一只箱子，1500 篇论文",
      "保罗·埃尔德什没有自己的家。他提着箱子，从一位同行家走到另一位同行家，进门就说：“我的大脑敞开了。”他和 500 多人合作，发表了大约 1500 篇论文。",
    ],
    "Paul Erdős (1913–1996)",
  ],
  [
    ...(["lyc_cote_bretagne", "saviez", "🏔"] as const),
    [
      "Quelle est la longueur d’une côte ?",
      "Plus la règle est courte, plus la côte est longue : on suit alors les baies, puis les rochers, puis les cailloux. Cette question sur la côte de Grande-Bretagne, posée en 1967, a conduit Benoît Mandelbrot vers les fractales.",
    ],
    [
      "How long is a coast?",
      "The shorter your ruler, the longer the coast: you follow the bays, then the rocks, then the pebbles. This question about the coast of Britain, asked in 1967, led Benoit Mandelbrot to fractals.",
    ],
    [
      "¿Cuánto mide una costa?",
      "Cuanto más corta es la regla, más larga es la costa: se siguen las bahías, luego las rocas, luego los guijarros. Esta pregunta sobre la costa de Gran Bretaña, planteada en 1967, llevó a Benoît Mandelbrot hacia los fractales.",
    ],
    [
      "海岸线有多长？",
      "尺子越短，海岸线就越长：要沿着海湾走，再沿着岩石走，再沿着石子走。1967 年，曼德勃罗提出了英国海岸线有多长的问题，由此走向了分形。",
    ],
    "Benoît Mandelbrot (1924–2010)",
  ],
  [
    ...(["lyc_condorcet_vote", "saviez", "🗣"] as const),
    [
      "Un vote qui tourne en rond",
      "Trois personnes classent trois films : ABC, BCA, CAB. Deux sur trois préfèrent A à B, deux sur trois préfèrent B à C… et deux sur trois préfèrent C à A ! Chaque film est battu par un autre.",
    ],
    [
      "A vote that goes in circles",
      "Three people rank three films: ABC, BCA, CAB. Two out of three prefer A to B, two out of three prefer B to C… and two out of three prefer C to A! Every film is beaten by another.",
    ],
    [
      "Una votación que da vueltas",
      "Tres personas ordenan tres películas: ABC, BCA, CAB. Dos de cada tres prefieren A a B, dos de cada tres prefieren B a C… ¡y dos de cada tres prefieren C a A! Cada película pierde contra otra.",
    ],
    [
      "绕圈的投票",
      "三个人给三部电影排名：ABC、BCA、CAB。三人中有两人认为 A 比 B 好，有两人认为 B 比 C 好……还有两人认为 C 比 A 好！每部电影都输给另一部。",
    ],
    "Nicolas de Condorcet (1743–1794)",
  ],
  [
    ...(["lyc_hilbert_savoir", "citation", "🎤"] as const),
    [
      "Nous saurons",
      "« Nous devons savoir. Nous saurons. » Hilbert conclut ainsi un discours en 1930. La veille, dans la même ville, le jeune Gödel avait annoncé que les règles habituelles des mathématiques ne suffisent pas à démontrer toutes les vérités.",
    ],
    [
      "We will know",
      "“We must know. We will know.” So Hilbert ended a speech in 1930. The day before, in the same city, young Gödel had announced that the usual rules of mathematics are not enough to prove every truth.",
    ],
    [
      "Sabremos",
      "«Debemos saber. Sabremos». Así terminó Hilbert un discurso en 1930. La víspera, en la misma ciudad, el joven Gödel había anunciado que las reglas habituales de las matemáticas no bastan para demostrar todas las verdades.",
    ],
    [
      "我们必将知道",
      "“我们必须知道，我们必将知道。”1930 年，希尔伯特这样结束了一次演讲。就在前一天，年轻的哥德尔在同一座城市宣布：数学的常用规则不足以证明所有真理。",
    ],
    "David Hilbert (1862–1943)",
  ],
  [
    ...(["lyc_pi_impairs", "identite", "🎯"] as const),
    [
      "π caché dans les nombres impairs",
      "1 − 1/3 + 1/5 − 1/7 + 1/9 − … = π/4\nLa formule porte le nom de Leibniz, mais des savants du Kerala, en Inde, la connaissaient déjà avant lui.",
    ],
    [
      "π hidden in the odd numbers",
      "1 − 1/3 + 1/5 − 1/7 + 1/9 − … = π/4\nThe formula is named after Leibniz, but scholars in Kerala, in India, knew it before him.",
    ],
    [
      "π escondido en los impares",
      "1 − 1/3 + 1/5 − 1/7 + 1/9 − … = π/4\nLa fórmula lleva el nombre de Leibniz, pero unos sabios de Kerala, en la India, ya la conocían antes que él.",
    ],
    [
      "藏在奇数里的 π",
      "1 − 1/3 + 1/5 − 1/7 + 1/9 − … = π/4\n这个公式以莱布尼茨命名，可是印度喀拉拉的学者比他更早就知道了。",
    ],
  ],
  [
    ...(["lyc_simpson_admissions", "saviez", "🏫"] as const),
    [
      "Quand le total dit le contraire",
      "À Berkeley, en 1973, l’université semblait admettre moins de femmes que d’hommes. Mais, dans la plupart des départements, on ne voyait rien de tel. L’explication : les femmes demandaient plus souvent les filières les plus sélectives.",
    ],
    [
      "When the total says the opposite",
      "In 1973 the university at Berkeley seemed to admit fewer women than men. But in most departments nothing of the kind was found. The explanation: women applied more often to the departments that were hardest to get into.",
    ],
    [
      "Cuando el total dice lo contrario",
      "En 1973, la Universidad de Berkeley parecía admitir a menos mujeres que hombres. Pero en la mayoría de los departamentos no se veía nada parecido. La explicación: las mujeres solicitaban más a menudo los departamentos más selectivos.",
    ],
    [
      "总数说的是反话",
      "1973 年，伯克利的录取率看上去女生比男生低。可是大多数院系里并没有这种情况。原因是：女生更多地报考了最难进的院系。",
    ],
  ],
  [
    ...(["lyc_perelman_refus", "anecdote", "🏅"] as const),
    [
      "Non merci pour le million",
      "Grigori Perelman a résolu un problème vieux de près de cent ans, la conjecture de Poincaré. En 2006, il refusa la médaille Fields ; en 2010, un prix d’un million de dollars.",
    ],
    [
      "No thanks for the million",
      "Grigori Perelman solved a problem that was nearly a hundred years old, the Poincaré conjecture. In 2006 he turned down the Fields Medal; in 2010, a prize of a million dollars.",
    ],
    [
      "No, gracias, al millón",
      "Grigori Perelmán resolvió un problema de casi cien años, la conjetura de Poincaré. En 2006 rechazó la medalla Fields; en 2010, un premio de un millón de dólares.",
    ],
    [
      "一百万？不要",
      "格里戈里·佩雷尔曼解决了一个有近百年历史的难题——庞加莱猜想。2006 年他拒绝了菲尔兹奖，2010 年又拒绝了一百万美元的奖金。",
    ],
  ],
  [
    ...(["lyc_antipodes_temperature", "saviez", "🌐"] as const),
    [
      "Deux points opposés, même temps",
      "À chaque instant, il existe sur Terre deux points exactement opposés où la température et la pression sont toutes deux les mêmes. On ne sait pas où, mais un théorème garantit qu’ils existent.",
    ],
    [
      "Opposite points, same weather",
      "At every moment there are two exactly opposite points on Earth with the same temperature and the same pressure. Nobody knows where, but a theorem guarantees that they exist.",
    ],
    [
      "Puntos opuestos, el mismo tiempo",
      "En cada instante hay en la Tierra dos puntos exactamente opuestos con la misma temperatura y la misma presión. No sabemos dónde, pero un teorema garantiza que existen.",
    ],
    [
      "两个相对的点，天气一样",
      "任何时刻，地球上总有两个正好相对的点，气温和气压都一样。不知道它们在哪儿，但有一条定理保证它们存在。",
    ],
  ],
  [
    ...(["lyc_hardy_beaute", "citation", "🎨"] as const),
    [
      "Pas de place pour le laid",
      "« La beauté est le premier critère : il n’y a pas de place durable dans le monde pour des mathématiques laides. »",
    ],
    [
      "No place for ugliness",
      "“Beauty is the first test: there is no permanent place in the world for ugly mathematics.”",
    ],
    [
      "No hay sitio para lo feo",
      "«La belleza es la primera prueba: no hay lugar permanente en el mundo para unas matemáticas feas».",
    ],
    ["丑陋无处容身", "“美是第一道检验：丑陋的数学在世上没有长久的位置。”"],
    "G. H. Hardy (1877–1947)",
  ],
  [
    ...(["lyc_secretaire_regle", "saviez", "🏠"] as const),
    [
      "La règle des 37 %",
      "On visite 100 logements, un par un, et il faut répondre aussitôt oui ou non. Le mieux est d’en regarder 37 sans choisir, puis de prendre le premier qui les dépasse tous. On obtient ainsi le meilleur de tous dans 37 % des cas.",
    ],
    [
      "The 37% rule",
      "You view 100 flats, one by one, and must say yes or no at once. The best plan is to look at 37 without choosing, then take the first that beats them all. That gets you the very best one 37% of the time.",
    ],
    [
      "La regla del 37 %",
      "Visitas 100 pisos, uno a uno, y tienes que decir sí o no al momento. Lo mejor es ver 37 sin elegir y quedarte luego con el primero que los supere a todos. Así consigues el mejor de todos el 37 % de las veces.",
    ],
    [
      "37% 法则",
      "一套一套地看 100 套房子，每套都得当场决定要不要。最好的办法是：前 37 套只看不选，之后遇到第一套比前面都好的就定下来。这样选中最好那套的机会是 37%。",
    ],
  ],
  [
    ...(["lyc_bourbaki_personne", "anecdote", "👥"] as const),
    [
      "Le mathématicien qui n’existait pas",
      "Nicolas Bourbaki a publié des milliers de pages de mathématiques, mais il n’a jamais existé. C’est le nom d’un groupe, fondé dans les années 1930 par de jeunes mathématiciens, surtout français.",
    ],
    [
      "The mathematician who never was",
      "Nicolas Bourbaki published thousands of pages of mathematics, but he never existed. It is the name of a group, founded in the 1930s by young mathematicians, most of them French.",
    ],
    [
      "El matemático que no existió",
      "Nicolas Bourbaki publicó miles de páginas de matemáticas, pero nunca existió. Es el nombre de un grupo fundado en los años treinta por jóvenes matemáticos, sobre todo franceses.",
    ],
    [
      "从未存在过的数学家",
      "尼古拉·布尔巴基出版了几千页数学著作，可是这个人从来没有存在过。它是一个团体的名字，20 世纪 30 年代由一群年轻数学家创立，大多是法国人。",
    ],
  ],
  [
    ...(["lyc_rsa_facteurs", "saviez", "🔐"] as const),
    [
      "Un secret protégé par une multiplication",
      "Multiplier deux nombres premiers de 300 chiffres prend un instant à un ordinateur. Retrouver ces deux nombres à partir du résultat dépasse tous les ordinateurs d’aujourd’hui. Depuis 1977, des messages sont protégés ainsi.",
    ],
    [
      "A secret kept by a multiplication",
      "A computer multiplies two prime numbers of 300 digits in an instant. Finding those two numbers again from the result is beyond all the computers of today. Messages have been protected like this since 1977.",
    ],
    [
      "Un secreto guardado por una multiplicación",
      "Un ordenador multiplica dos números primos de 300 cifras en un instante. Hallar esos dos números a partir del resultado supera a todos los ordenadores de hoy. Desde 1977 se protegen mensajes así.",
    ],
    [
      "用乘法守住秘密",
      "两个 300 位的质数相乘，计算机一瞬间就能算好。可是要从得数找回这两个数，今天所有的计算机都做不到。从 1977 年起，人们就用这种方法保护信息。",
    ],
  ],
  [
    ...(["lyc_collatz_question", "enigme", "❓"] as const),
    [
      "Toujours jusqu’à 1 ?",
      "Prenez un nombre entier positif. S’il est pair, divisez-le par 2 ; sinon, multipliez-le par 3 et ajoutez 1. Recommencez. Arrive-t-on toujours à 1 ?\n\nPersonne ne le sait ! Tous les nombres essayés y arrivent, mais il n’existe aucune preuve. Essayez 27 : il lui faut 111 étapes.",
    ],
    [
      "Always down to 1?",
      "Take a positive whole number. If it is even, halve it; if not, multiply it by 3 and add 1. Repeat. Do you always get to 1?\n\nNobody knows! All the numbers tried so far get there, but there is no proof. Try 27: it takes 111 steps.",
    ],
    [
      "¿Siempre hasta el 1?",
      "Toma un número entero positivo. Si es par, divídelo entre 2; si no, multiplícalo por 3 y suma 1. Repite. ¿Se llega siempre a 1?\n\n¡Nadie lo sabe! Todos los números probados llegan, pero no hay demostración. Prueba con el 27: necesita 111 pasos.",
    ],
    [
      "总会回到 1 吗？",
      "取一个正整数。是偶数就除以 2，是奇数就乘 3 再加 1，不断重复。最后总会到 1 吗？\n\n没有人知道！试过的数都能到 1，但至今没有证明。试试 27：它要走 111 步。",
    ],
  ],
  [
    ...(["lyc_gauss_apprendre", "citation", "📖"] as const),
    [
      "Le plaisir est en chemin",
      "« Ce n’est pas le savoir, mais l’apprentissage, ce n’est pas la possession, mais la conquête, ce n’est pas d’être là, mais d’y parvenir, qui donne le plus grand plaisir. » Gauss l’écrivit à un ami en 1808.",
    ],
    [
      "The joy is on the way",
      "“It is not knowledge but learning, not possessing but acquiring, not being there but getting there, that gives the greatest pleasure.” Gauss wrote this to a friend in 1808.",
    ],
    [
      "El placer está en el camino",
      "«No es el saber, sino el aprender; no es el poseer, sino el adquirir; no es el estar allí, sino el llegar, lo que da el mayor placer». Gauss se lo escribió a un amigo en 1808.",
    ],
    [
      "乐趣在路上",
      "“带来最大快乐的，不是知识，而是学习；不是拥有，而是获得；不是已经到达，而是走向那里。”这是高斯 1808 年写给朋友的话。",
    ],
    "Carl Friedrich Gauss (1777–1855)",
  ],
  [
    ...(["lyc_banach_tarski", "saviez", "🔮"] as const),
    [
      "Une boule devient deux",
      "En théorie, on peut découper une boule en cinq morceaux, les déplacer sans les déformer et obtenir deux boules identiques à la première. Les morceaux sont si compliqués qu’ils n’ont pas de volume : avec une orange, inutile d’essayer !",
    ],
    [
      "One ball becomes two",
      "In theory you can cut a ball into five pieces, move them without bending them and get two balls just like the first. The pieces are so complicated that they have no volume: do not try it with an orange!",
    ],
    [
      "Una bola se convierte en dos",
      "En teoría, se puede cortar una bola en cinco trozos, moverlos sin deformarlos y obtener dos bolas iguales a la primera. Los trozos son tan complicados que no tienen volumen: ¡con una naranja, ni lo intentes!",
    ],
    [
      "一个球变成两个",
      "理论上，可以把一个球分成五块，不改变形状，只移动位置，就拼成两个和原来一样的球。这些碎块复杂得连体积都没有，所以别拿橙子去试！",
    ],
  ],
  [
    ...(["lyc_shannon_monocycle", "anecdote", "📡"] as const),
    [
      "Le père du bit jonglait",
      "Claude Shannon a montré en 1948 que tout message peut se mesurer en « bits », des 0 et des 1. Aux Bell Labs, on le voyait parfois parcourir les couloirs sur un monocycle, en jonglant.",
    ],
    [
      "The father of the bit could juggle",
      "In 1948 Claude Shannon showed that every message can be measured in “bits”, in 0s and 1s. At Bell Labs he was sometimes seen riding down the corridors on a unicycle, juggling.",
    ],
    [
      "El padre del bit hacía malabares",
      "En 1948, Claude Shannon mostró que todo mensaje se puede medir en «bits», en ceros y unos. En los Laboratorios Bell se le veía a veces por los pasillos en monociclo, haciendo malabares.",
    ],
    [
      "会杂耍的“比特之父”",
      "1948 年，克劳德·香农指出，任何信息都可以用“比特”（0 和 1）来衡量。在贝尔实验室，人们有时会看到他骑着独轮车穿过走廊，手里还抛着球。",
    ],
    "Claude Shannon (1916–2001)",
  ],
  [
    ...(["lyc_polya_probleme", "citation", "💡"] as const),
    [
      "Commencer par plus simple",
      "« Si vous ne pouvez pas résoudre le problème proposé, essayez d’abord de résoudre un problème qui lui ressemble. »",
    ],
    [
      "Begin with something simpler",
      "“If you cannot solve the proposed problem, try to solve first some related problem.”",
    ],
    [
      "Empezar por algo más sencillo",
      "«Si no puedes resolver el problema propuesto, intenta resolver primero algún problema relacionado con él».",
    ],
    ["先做一道相近的题", "“如果你解不出这道题，就先试着解一道和它有关的题。”"],
    "George Pólya (1887–1985)",
  ],
  [
    ...(["lyc_turing_arret", "saviez", "🤖"] as const),
    [
      "Ce qu’aucun programme ne saura faire",
      "Un programme pourrait-il lire n’importe quel autre programme et dire s’il finira par s’arrêter ? Non, jamais. Alan Turing l’a prouvé en 1936, avant même qu’il existe de vrais ordinateurs.",
    ],
    [
      "What no program will ever do",
      "Could a program read any other program and tell whether it will ever stop? No, never. Alan Turing proved it in 1936, before there were any real computers.",
    ],
    [
      "Lo que ningún programa podrá hacer",
      "¿Podría un programa leer cualquier otro y decir si acabará parándose? No, nunca. Alan Turing lo demostró en 1936, antes de que existieran los ordenadores de verdad.",
    ],
    [
      "任何程序都做不到的事",
      "有没有一个程序，能读懂任何别的程序，并说出它最后会不会停下来？永远没有。1936 年，真正的计算机还没出现，艾伦·图灵就证明了这一点。",
    ],
    "Alan Turing (1912–1954)",
  ],
  [
    ...(["lyc_halmos_faire", "citation", "🏃"] as const),
    ["Une seule façon d’apprendre", "« La seule façon d’apprendre les mathématiques est de faire des mathématiques. »"],
    ["Only one way to learn", "“The only way to learn mathematics is to do mathematics.”"],
    ["Una sola manera de aprender", "«La única manera de aprender matemáticas es hacer matemáticas»."],
    ["只有一种学法", "“学数学唯一的方法，就是做数学。”"],
    "Paul Halmos (1916–2006)",
  ],
  [
    ...(["lyc_mouche_trains", "enigme", "⏱"] as const),
    [
      "La mouche entre deux trains",
      "Deux trains distants de 100 km roulent l’un vers l’autre à 50 km/h. Une mouche fait l’aller-retour entre eux à 75 km/h jusqu’à leur rencontre. Quelle distance parcourt-elle ?\n\n75 km. Inutile d’additionner les trajets : les trains se croisent au bout d’une heure, et la mouche vole pendant une heure.",
    ],
    [
      "The fly between two trains",
      "Two trains 100 km apart travel towards each other at 50 km/h. A fly goes back and forth between them at 75 km/h until they meet. How far does it fly?\n\n75 km. There is no need to add up the trips: the trains meet after one hour, and the fly flies for one hour.",
    ],
    [
      "La mosca entre dos trenes",
      "Dos trenes separados por 100 km van uno hacia el otro a 50 km/h. Una mosca va y viene entre ellos a 75 km/h hasta que se encuentran. ¿Qué distancia recorre?\n\n75 km. No hace falta sumar los trayectos: los trenes se cruzan al cabo de una hora, y la mosca vuela una hora.",
    ],
    [
      "两列火车之间的苍蝇",
      "两列火车相距 100 千米，都以每小时 50 千米相向而行。一只苍蝇以每小时 75 千米在它们之间来回飞，直到两车相遇。它一共飞了多远？\n\n75 千米。不用把每一段加起来：两车一小时后相遇，苍蝇也就飞了一小时。",
    ],
  ],
  [
    ...(["lyc_einstein_realite", "citation", "🌟"] as const),
    [
      "Pourquoi cela marche-t-il si bien ?",
      "« Comment se fait-il que les mathématiques, qui sont un produit de la pensée humaine indépendant de toute expérience, s’adaptent si admirablement aux objets de la réalité ? »",
    ],
    [
      "Why does it work so well?",
      "“How can it be that mathematics, being after all a product of human thought which is independent of experience, is so admirably appropriate to the objects of reality?”",
    ],
    [
      "¿Por qué funciona tan bien?",
      "«¿Cómo es posible que las matemáticas, que son un producto del pensamiento humano independiente de la experiencia, se adapten tan admirablemente a los objetos de la realidad?».",
    ],
    ["为什么这么好用？", "“数学是人类思想的产物，并不依赖经验，为什么却能这样绝妙地符合现实中的事物呢？”"],
    "Albert Einstein (1879–1955)",
  ],
  [
    ...(["lyc_galilee_livre", "citation", "🔭"] as const),
    [
      "La langue de l’Univers",
      "L’Univers est un grand livre, ouvert devant nos yeux, écrivait Galilée en 1623. Mais « il est écrit en langue mathématique » : pour le lire, il faut d’abord apprendre ses lettres, les triangles, les cercles et les autres figures.",
    ],
    [
      "The language of the Universe",
      "The Universe is a great book, open before our eyes, wrote Galileo in 1623. But “it is written in the language of mathematics”: to read it, you must first learn its letters, which are triangles, circles and other figures.",
    ],
    [
      "La lengua del Universo",
      "El Universo es un gran libro abierto ante nuestros ojos, escribió Galileo en 1623. Pero «está escrito en lengua matemática»: para leerlo, primero hay que aprender sus letras, que son triángulos, círculos y otras figuras.",
    ],
    [
      "宇宙的语言",
      "1623 年，伽利略写道：宇宙是一本大书，就打开在我们眼前。但“它是用数学的语言写成的”：要读懂它，先得认识它的字母，也就是三角形、圆和其他图形。",
    ],
    "Galileo Galilei (1564–1642)",
  ],
  [
    ...(["lyc_zipf_mots", "saviez", "💭"] as const),
    [
      "Les mots suivent une règle",
      "Dans un long texte, le deuxième mot le plus fréquent apparaît environ deux fois moins que le premier, le troisième environ trois fois moins, et ainsi de suite. Cette loi de Zipf se vérifie à peu près dans de nombreuses langues.",
    ],
    [
      "Words follow a rule",
      "In a long text, the second most common word appears about half as often as the first, the third about a third as often, and so on. This is Zipf’s law, and it holds roughly in many languages.",
    ],
    [
      "Las palabras siguen una regla",
      "En un texto largo, la segunda palabra más frecuente aparece más o menos la mitad de veces que la primera, la tercera un tercio, y así sucesivamente. Es la ley de Zipf, y se cumple aproximadamente en muchas lenguas.",
    ],
    [
      "词语也守规则",
      "在一篇长文章里，第二常见的词出现的次数大约是第一名的一半，第三名大约是三分之一，依此类推。这就是齐普夫定律，很多语言大致都符合。",
    ],
  ],
];
