// Facts for primary school. Ids and order must not change, because the position of a fact decides its days.
import type { FactRow } from "./fact-rows.ts";

/**
 * Builds a new array on each call, so callers share no row objects. A row is positional: id,
 * category and icon, then title and text pairs in French, English, Spanish and Chinese, and last
 * an optional attribution, as for Gauss, Einstein and Carroll. Swapping two pairs would show the
 * wrong language. `as const` makes the spread head a fixed three-element tuple of literals instead
 * of a `string[]` of unknown length. Icons may repeat (🏃 occurs twice), so they can't identify a
 * row. An "enigme" text holds question and answer in one string, split by a blank line (`\n\n`);
 * keep that break in all four languages.
 */
export const primaryFactRows = (): readonly FactRow[] => [
  [
    ...(["pri_papier_lune", "saviez", "🌙"] as const),
    [
      "Plier jusqu’à la Lune",
      "Une feuille de papier est très fine. Mais chaque pli double l’épaisseur ! Si on pouvait la plier 42 fois, le paquet serait plus haut que le chemin de la Terre à la Lune.",
    ],
    [
      "Folding all the way to the Moon",
      "A sheet of paper is very thin. But each fold doubles its thickness! If you could fold it 42 times, the pile would be taller than the way from the Earth to the Moon.",
    ],
    [
      "Doblar hasta la Luna",
      "Una hoja de papel es muy fina. ¡Pero cada pliegue dobla su grosor! Si se pudiera doblar 42 veces, el montón sería más alto que el camino de la Tierra a la Luna.",
    ],
    [
      "一直折到月亮上",
      "一张纸很薄，可是每对折一次，厚度就翻一倍！要是能对折 42 次，这叠纸就会比地球到月亮的路还要长。",
    ],
  ],
  [
    ...(["pri_abeilles_hexagones", "saviez", "🌸"] as const),
    [
      "Les abeilles aiment le 6",
      "Les alvéoles des abeilles ont six côtés. Ces formes se rangent sans laisser de trou, et il faut moins de cire que pour des carrés ou des triangles aussi grands.",
    ],
    [
      "Bees love the number 6",
      "The cells of a honeycomb have six sides. These shapes fit together without a gap, and they need less wax than squares or triangles of the same size.",
    ],
    [
      "A las abejas les gusta el 6",
      "Las celdas de un panal tienen seis lados. Estas formas encajan sin dejar huecos, y necesitan menos cera que cuadrados o triángulos igual de grandes.",
    ],
    ["蜜蜂喜欢数字 6", "蜂巢的小格子有六条边。这种形状拼在一起没有缝隙，比同样大的正方形或三角形更省蜂蜡。"],
  ],
  [
    ...(["pri_gauss_cent", "anecdote", "🎓"] as const),
    [
      "Le calcul le plus rapide de la classe",
      "On raconte que, pour avoir la paix, un maître demanda d’additionner tous les nombres de 1 à 100. Le petit Carl trouva vite : 1 + 100, 2 + 99, 3 + 98… cela fait 50 fois 101, donc 5 050 !",
    ],
    [
      "The quickest sum in the class",
      "The story goes that a teacher who wanted some peace asked for the sum of all the numbers from 1 to 100. Little Carl soon had it: 1 + 100, 2 + 99, 3 + 98… that makes 50 times 101, so 5,050!",
    ],
    [
      "La suma más rápida de la clase",
      "Cuentan que un maestro, para estar tranquilo, pidió sumar todos los números del 1 al 100. El pequeño Carl lo vio enseguida: 1 + 100, 2 + 99, 3 + 98… son 50 veces 101, o sea, ¡5050!",
    ],
    [
      "全班算得最快的人",
      "传说有位老师想清静一会儿，就让全班把 1 到 100 都加起来。小高斯很快就算好了：1 + 100、2 + 99、3 + 98……一共 50 个 101，就是 5050！",
    ],
    "Carl Friedrich Gauss (1777–1855)",
  ],
  [
    ...(["pri_fourmis_pas", "saviez", "🏃"] as const),
    [
      "Les fourmis qui comptent leurs pas",
      "Dans le désert, certaines fourmis retrouvent leur nid comme si elles comptaient leurs pas. Des chercheurs leur ont collé de petites échasses : avec leurs grands pas, elles sont allées trop loin !",
    ],
    [
      "Ants that count their steps",
      "In the desert, some ants find their way home as if they were counting their steps. Scientists glued tiny stilts to their legs: with their long strides, they walked too far!",
    ],
    [
      "Las hormigas que cuentan sus pasos",
      "En el desierto, algunas hormigas vuelven al nido como si contaran sus pasos. Unos científicos les pegaron unos zancos diminutos: con sus pasos largos, ¡se pasaron de largo!",
    ],
    [
      "会数步子的蚂蚁",
      "沙漠里有些蚂蚁回家时，好像在数自己的步子。科学家给它们粘上小小的高跷，步子变大了，结果它们走过了头！",
    ],
  ],
  [
    ...(["pri_moutons_neuf", "enigme", "🌿"] as const),
    [
      "Les moutons du fermier",
      "Un fermier a 17 moutons. Tous s’échappent, sauf 9. Combien lui en reste-t-il ?\n\nIl en reste 9 : « sauf 9 » veut dire que ces 9-là sont restés.",
    ],
    [
      "The farmer’s sheep",
      "A farmer has 17 sheep. All but 9 run away. How many are left?\n\n9 are left: “all but 9” means that those 9 stayed.",
    ],
    [
      "Las ovejas del granjero",
      "Un granjero tiene 17 ovejas. Se escapan todas menos 9. ¿Cuántas le quedan?\n\nLe quedan 9: «todas menos 9» quiere decir que esas 9 se quedaron.",
    ],
    [
      "农夫的羊",
      "农夫有 17 只羊，除了 9 只，其他的都跑了。还剩几只？\n\n还剩 9 只：“除了 9 只”，就是说这 9 只没有跑。",
    ],
  ],
  [
    ...(["pri_palindromes_uns", "identite", "✨"] as const),
    [
      "Le miroir des 1",
      "11 × 11 = 121\n111 × 111 = 12 321\n1 111 × 1 111 = 1 234 321\nLe résultat monte, puis redescend, comme dans un miroir.",
    ],
    [
      "The mirror of ones",
      "11 × 11 = 121\n111 × 111 = 12,321\n1,111 × 1,111 = 1,234,321\nThe result climbs up and comes down again, as in a mirror.",
    ],
    [
      "El espejo de los unos",
      "11 × 11 = 121\n111 × 111 = 12 321\n1111 × 1111 = 1 234 321\nEl resultado sube y luego baja, como en un espejo.",
    ],
    ["1 的镜子", "11 × 11 = 121\n111 × 111 = 12321\n1111 × 1111 = 1234321\n结果先升上去，再降下来，就像照镜子一样。"],
  ],
  [
    ...(["pri_googol_enfant", "anecdote", "🗣"] as const),
    [
      "Un nom inventé par un enfant",
      "Le nombre qui s’écrit 1 suivi de cent zéros s’appelle un « googol ». C’est un garçon de 9 ans, Milton Sirotta, qui a trouvé ce nom pour son oncle mathématicien.",
    ],
    [
      "A name made up by a child",
      "The number written as 1 followed by a hundred zeros is called a “googol”. A nine-year-old boy, Milton Sirotta, thought up the name for his uncle, a mathematician.",
    ],
    [
      "Un nombre inventado por un niño",
      "El número que se escribe con un 1 seguido de cien ceros se llama «gúgol». El nombre se lo inventó un niño de 9 años, Milton Sirotta, para su tío, que era matemático.",
    ],
    [
      "小孩起的名字",
      "1 后面跟着一百个 0 的数，叫作“古戈尔”（googol）。这个名字是 9 岁的男孩米尔顿·西罗塔替他的数学家舅舅想出来的。",
    ],
  ],
  [
    ...(["pri_signe_egal", "anecdote", "✏"] as const),
    [
      "Pourquoi deux petits traits ?",
      "Le signe = a été inventé en 1557 par un Gallois, Robert Recorde. Il en avait assez d’écrire « est égal à ». Il a choisi deux traits jumeaux, car rien ne se ressemble davantage.",
    ],
    [
      "Why two little lines?",
      "The sign = was invented in 1557 by a Welshman, Robert Recorde. He was tired of writing “is equal to”. He chose twin lines, because no two things can be more alike.",
    ],
    [
      "¿Por qué dos rayitas?",
      "El signo = lo inventó en 1557 un galés, Robert Recorde. Estaba cansado de escribir «es igual a». Eligió dos rayas gemelas, porque no hay dos cosas más iguales.",
    ],
    [
      "为什么是两条小横线？",
      "等号 = 是威尔士人罗伯特·雷科德在 1557 年发明的。他不想老是写“等于”，就选了两条一样长的线，因为没有什么比它们更相像了。",
    ],
  ],
  [
    ...(["pri_million_secondes", "saviez", "⏱"] as const),
    [
      "Un million de secondes",
      "Un million de secondes, c’est presque 12 jours. Et un milliard de secondes ? Plus de 31 ans !",
    ],
    ["A million seconds", "A million seconds is nearly 12 days. And a billion seconds? More than 31 years!"],
    ["Un millón de segundos", "Un millón de segundos son casi 12 días. ¿Y mil millones de segundos? ¡Más de 31 años!"],
    ["一百万秒有多久", "一百万秒差不多是 12 天。那十亿秒呢？要 31 年多！"],
  ],
  [
    ...(["pri_pizza_trois_coups", "enigme", "➗"] as const),
    [
      "La pizza en trois coups",
      "Tu coupes une pizza ronde en trois coups bien droits, sans bouger les morceaux. Combien de parts peux-tu obtenir au plus ?\n\n7 parts. Chaque coup doit croiser les deux autres, mais pas tous au même endroit.",
    ],
    [
      "A pizza in three cuts",
      "You cut a round pizza with three straight cuts, without moving the pieces. How many pieces can you get at most?\n\n7 pieces. Each cut must cross the other two, but not all at the same place.",
    ],
    [
      "La pizza en tres cortes",
      "Cortas una pizza redonda con tres cortes rectos, sin mover los trozos. ¿Cuántos trozos puedes conseguir como mucho?\n\n7 trozos. Cada corte debe cruzar los otros dos, pero no todos en el mismo punto.",
    ],
    [
      "三刀切披萨",
      "用三刀直直地切一个圆披萨，切的时候不移动披萨，最多能切成几块？\n\n7 块。每一刀都要和另外两刀相交，但三刀不能交在同一个点上。",
    ],
  ],
  [
    ...(["pri_impairs_carres", "identite", "🔲"] as const),
    [
      "Les nombres impairs font des carrés",
      "1 + 3 = 4, c’est 2 × 2.\n1 + 3 + 5 = 9, c’est 3 × 3.\n1 + 3 + 5 + 7 = 16, c’est 4 × 4.\nEt cela continue toujours !",
    ],
    [
      "Odd numbers make squares",
      "1 + 3 = 4, which is 2 × 2.\n1 + 3 + 5 = 9, which is 3 × 3.\n1 + 3 + 5 + 7 = 16, which is 4 × 4.\nAnd it goes on for ever!",
    ],
    [
      "Los impares hacen cuadrados",
      "1 + 3 = 4, que es 2 × 2.\n1 + 3 + 5 = 9, que es 3 × 3.\n1 + 3 + 5 + 7 = 16, que es 4 × 4.\n¡Y sigue así para siempre!",
    ],
    [
      "奇数拼成正方形",
      "1 + 3 = 4，就是 2 × 2。\n1 + 3 + 5 = 9，就是 3 × 3。\n1 + 3 + 5 + 7 = 16，就是 4 × 4。\n一直加下去都是这样！",
    ],
  ],
  [
    ...(["pri_ruban_mobius", "saviez", "🔁"] as const),
    [
      "Le ruban qui n’a qu’un côté",
      "Prends une bande de papier, tourne un bout d’un demi-tour et colle les deux bouts. Ton crayon peut maintenant suivre toute la bande sans passer par le bord : elle n’a plus qu’un seul côté !",
    ],
    [
      "The strip with only one side",
      "Take a strip of paper, give one end a half turn and glue the ends together. Now your pencil can follow the whole strip without crossing an edge: it has only one side left!",
    ],
    [
      "La cinta de una sola cara",
      "Toma una tira de papel, gira un extremo media vuelta y pega los dos extremos. Ahora tu lápiz puede recorrer toda la tira sin cruzar el borde: ¡solo le queda una cara!",
    ],
    [
      "只有一个面的纸带",
      "拿一条纸带，把一头拧半圈，再把两头粘起来。现在，铅笔不用越过边，就能画遍整条纸带：它只剩一个面了！",
    ],
  ],
  [
    ...(["pri_einstein_lettre", "citation", "📨"] as const),
    [
      "Einstein aussi avait du mal",
      "« Ne t’inquiète pas de tes difficultés en mathématiques ; je peux t’assurer que les miennes sont encore plus grandes. » Il a écrit ces mots en 1943 à Barbara, une élève qui lui avait envoyé une lettre.",
    ],
    [
      "Einstein found it hard too",
      "“Do not worry about your difficulties in mathematics; I can assure you that mine are still greater.” He wrote these words in 1943 to Barbara, a schoolgirl who had sent him a letter.",
    ],
    [
      "A Einstein también le costaba",
      "«No te preocupes por tus dificultades con las matemáticas; te aseguro que las mías son todavía mayores». Se lo escribió en 1943 a Barbara, una alumna que le había mandado una carta.",
    ],
    [
      "爱因斯坦也觉得难",
      "“不要为你在数学上的困难担心，我可以向你保证，我的困难比你的更大。”1943 年，他给写信来的女学生芭芭拉这样回信。",
    ],
    "Albert Einstein (1879–1955)",
  ],
  [
    ...(["pri_de_sept", "saviez", "🎲"] as const),
    [
      "Le secret du dé",
      "Regarde un dé ordinaire : les points de deux faces opposées font toujours 7. Tu vois un 6 sur le dessus ? Alors il y a un 1 caché dessous.",
    ],
    [
      "The secret of the dice",
      "Look at an ordinary dice: the dots on two opposite faces always make 7. Can you see a 6 on top? Then there is a 1 hiding underneath.",
    ],
    [
      "El secreto del dado",
      "Mira un dado normal: los puntos de dos caras opuestas siempre suman 7. ¿Ves un 6 arriba? Entonces hay un 1 escondido debajo.",
    ],
    ["骰子的秘密", "看看普通的骰子：相对的两个面，点数加起来总是 7。上面是 6 吗？那下面一定藏着 1。"],
  ],
  [
    ...(["pri_kilo_plumes", "enigme", "🤔"] as const),
    [
      "Plumes ou cailloux ?",
      "Qu’est-ce qui est le plus lourd : un kilo de plumes ou un kilo de cailloux ?\n\nC’est pareil : un kilo, c’est un kilo ! Mais il faut un bien plus grand sac pour les plumes.",
    ],
    [
      "Feathers or stones?",
      "Which is heavier: a kilo of feathers or a kilo of stones?\n\nThey weigh the same: a kilo is a kilo! But the feathers need a much bigger bag.",
    ],
    [
      "¿Plumas o piedras?",
      "¿Qué pesa más: un kilo de plumas o un kilo de piedras?\n\nPesan lo mismo: ¡un kilo es un kilo! Pero para las plumas hace falta un saco mucho más grande.",
    ],
    ["羽毛还是石头？", "一千克羽毛和一千克石头，哪个更重？\n\n一样重：都是一千克！不过装羽毛的袋子要大得多。"],
  ],
  [
    ...(["pri_abeilles_zero", "saviez", "🧠"] as const),
    [
      "Les abeilles comprennent zéro",
      "Des chercheurs ont appris à des abeilles à choisir l’image avec le moins de points. Devant une image vide, elles ont compris toutes seules : rien, c’est moins que un !",
    ],
    [
      "Bees understand zero",
      "Scientists taught bees to choose the picture with the fewest dots. When they met an empty picture, the bees understood by themselves: nothing is less than one!",
    ],
    [
      "Las abejas entienden el cero",
      "Unos científicos enseñaron a unas abejas a elegir la imagen con menos puntos. Ante una imagen vacía, lo entendieron ellas solas: ¡nada es menos que uno!",
    ],
    ["蜜蜂懂得 0", "科学家教蜜蜂挑选点数最少的图片。遇到一张空白的图片时，它们自己就明白了：什么都没有，比一个还少！"],
  ],
  [
    ...(["pri_quinze_vingts", "anecdote", "🏛"] as const),
    [
      "L’hôpital qui compte par vingt",
      "En français, on dit « quatre-vingts » : quatre fois vingt. Autrefois, on comptait ainsi plus loin encore. À Paris, l’hôpital des Quinze-Vingts a été fondé pour 300 aveugles : 15 × 20 !",
    ],
    [
      "The hospital that counts in twenties",
      "In French, eighty is “quatre-vingts”: four twenties. Long ago people counted even further like this. In Paris, the Quinze-Vingts hospital (“fifteen twenties”) was founded for 300 blind people: 15 × 20!",
    ],
    [
      "El hospital que cuenta de veinte en veinte",
      "En francés, ochenta se dice «quatre-vingts»: cuatro veces veinte. Antes se contaba así también con números mayores. En París, el hospital de los Quinze-Vingts («quince veintes») se fundó para 300 ciegos: ¡15 × 20!",
    ],
    [
      "二十个二十个数的医院",
      "法语里，“八十”说成“四个二十”。很久以前，人们还会这样数到更大的数。巴黎有一家医院叫“十五个二十”，因为它当初是为 300 位盲人建的：15 × 20！",
    ],
  ],
  [
    ...(["pri_neuf_doigts", "saviez", "👋"] as const),
    [
      "La table de 9 dans tes mains",
      "Pour 4 × 9, lève tes dix doigts et plie le quatrième en partant de la gauche. Il reste 3 doigts avant et 6 doigts après : 36 ! Cela marche de 1 × 9 à 10 × 9.",
    ],
    [
      "The 9 times table in your hands",
      "For 4 × 9, hold up ten fingers and bend the fourth one from the left. There are 3 fingers before it and 6 after it: 36! It works from 1 × 9 to 10 × 9.",
    ],
    [
      "La tabla del 9 en tus manos",
      "Para 4 × 9, levanta los diez dedos y dobla el cuarto empezando por la izquierda. Quedan 3 dedos antes y 6 después: ¡36! Funciona de 1 × 9 a 10 × 9.",
    ],
    [
      "手指上的 9 的乘法",
      "算 4 × 9，先伸出十个手指，从左边数，把第四个弯下来。它前面有 3 个手指，后面有 6 个：36！从 1 × 9 到 10 × 9 都行。",
    ],
  ],
  [
    ...(["pri_mois_vingt_huit", "enigme", "📅"] as const),
    [
      "Les mois de 28 jours",
      "Combien de mois de l’année ont 28 jours ?\n\nTous les douze ! Onze d’entre eux ont même deux ou trois jours de plus.",
    ],
    [
      "Months with 28 days",
      "How many months of the year have 28 days?\n\nAll twelve! Eleven of them just go on for two or three days more.",
    ],
    [
      "Los meses de 28 días",
      "¿Cuántos meses del año tienen 28 días?\n\n¡Los doce! Once de ellos tienen incluso dos o tres días más.",
    ],
    ["有 28 天的月份", "一年里有几个月有 28 天？\n\n十二个月都有！只是其中十一个月还要多两三天。"],
  ],
  [
    ...(["pri_douze_trois_quatre", "identite", "🚀"] as const),
    [
      "L’escalier des chiffres",
      "1 × 8 + 1 = 9\n12 × 8 + 2 = 98\n123 × 8 + 3 = 987\n1 234 × 8 + 4 = 9 876\nÀ ton avis, quelle est la marche suivante ?",
    ],
    [
      "The staircase of digits",
      "1 × 8 + 1 = 9\n12 × 8 + 2 = 98\n123 × 8 + 3 = 987\n1,234 × 8 + 4 = 9,876\nWhat do you think the next step is?",
    ],
    [
      "La escalera de cifras",
      "1 × 8 + 1 = 9\n12 × 8 + 2 = 98\n123 × 8 + 3 = 987\n1234 × 8 + 4 = 9876\n¿Cuál crees que es el siguiente escalón?",
    ],
    ["数字楼梯", "1 × 8 + 1 = 9\n12 × 8 + 2 = 98\n123 × 8 + 3 = 987\n1234 × 8 + 4 = 9876\n你猜，下一级台阶是什么？"],
  ],
  [
    ...(["pri_caillou_calcul", "saviez", "🪨"] as const),
    [
      "Calculer avec des cailloux",
      "Le mot « calcul » vient du latin « calculus », qui veut dire petit caillou. Les Romains comptaient en déplaçant des cailloux sur une table.",
    ],
    [
      "Calculating with pebbles",
      "The word “calculate” comes from the Latin “calculus”, which means little stone. The Romans counted by moving pebbles on a board.",
    ],
    [
      "Calcular con piedrecitas",
      "La palabra «cálculo» viene del latín «calculus», que quiere decir piedrecita. Los romanos contaban moviendo piedrecitas sobre una tabla.",
    ],
    [
      "用小石子计算",
      "很多欧洲语言里的“计算”一词，来自拉丁语的“calculus”，意思是小石子。古罗马人在板子上移动小石子来数数。",
    ],
  ],
  [
    ...(["pri_mot_quatre_lettres", "saviez", "💬"] as const),
    [
      "Le mot qui se compte lui-même",
      "En anglais, 4 se dit « four » : un mot de 4 lettres ! C’est le seul nombre anglais qui réussit ce tour. En espagnol, c’est « cinco », le 5.",
    ],
    [
      "The word that counts itself",
      "The word “four” has 4 letters! It is the only number in English that can do this trick. In Spanish it is “cinco”, which is 5.",
    ],
    [
      "La palabra que se cuenta a sí misma",
      "¡La palabra «cinco» tiene 5 letras! Es el único número que lo consigue en español. En inglés es «four», el 4.",
    ],
    ["会数自己的单词", "英语里 4 是“four”，正好有 4 个字母！英语里只有这个数能做到。西班牙语里是“cinco”，也就是 5。"],
  ],
  [
    ...(["pri_puits_escargot", "enigme", "⛰"] as const),
    [
      "L’escargot au fond du puits",
      "Un escargot est au fond d’un puits de 10 mètres. Le jour, il monte de 3 mètres ; la nuit, il glisse de 2 mètres. Quel jour sort-il ?\n\nLe 8e jour. Après 7 nuits, il est à 7 mètres : il monte de 3 mètres et il est dehors, sans glisser.",
    ],
    [
      "The snail in the well",
      "A snail is at the bottom of a 10-metre well. By day it climbs 3 metres; by night it slides down 2 metres. On which day does it get out?\n\nOn day 8. After 7 nights it is at 7 metres: it climbs 3 metres and is out, with no more sliding.",
    ],
    [
      "El caracol en el pozo",
      "Un caracol está en el fondo de un pozo de 10 metros. De día sube 3 metros; de noche resbala 2 metros. ¿Qué día sale?\n\nEl octavo día. Tras 7 noches está a 7 metros: sube 3 metros y ya está fuera, sin resbalar.",
    ],
    [
      "井底的蜗牛",
      "一口井深 10 米，井底有只蜗牛。它白天爬上 3 米，晚上滑下 2 米。第几天能爬出来？\n\n第 8 天。过了 7 个晚上，它在 7 米高的地方，再爬 3 米就出来了，不会再滑下去。",
    ],
  ],
  [
    ...(["pri_carre_magique", "saviez", "🔮"] as const),
    [
      "Le carré magique",
      "4 9 2\n3 5 7\n8 1 6\nAdditionne une ligne, une colonne ou une diagonale : tu trouves toujours 15. Une légende chinoise raconte qu’une tortue portait ce carré sur son dos.",
    ],
    [
      "The magic square",
      "4 9 2\n3 5 7\n8 1 6\nAdd up a row, a column or a diagonal: you always get 15. A Chinese legend says that a turtle carried this square on its back.",
    ],
    [
      "El cuadrado mágico",
      "4 9 2\n3 5 7\n8 1 6\nSuma una fila, una columna o una diagonal: siempre da 15. Una leyenda china cuenta que una tortuga llevaba este cuadrado en su caparazón.",
    ],
    [
      "神奇的方阵",
      "4 9 2\n3 5 7\n8 1 6\n把一行、一列或一条斜线加起来，总是 15。中国古代传说，洛水里的一只神龟背上就有这个方阵。",
    ],
  ],
  [
    ...(["pri_ishango_os", "anecdote", "🔎"] as const),
    [
      "Des encoches vieilles de 20 000 ans",
      "En Afrique, près du lac Édouard, on a trouvé un os couvert de petites encoches, rangées par groupes. Il a environ 20 000 ans : quelqu’un comptait peut-être déjà !",
    ],
    [
      "Notches 20,000 years old",
      "In Africa, near Lake Edward, a bone was found that is covered with little notches in groups. It is about 20,000 years old: perhaps somebody was already counting!",
    ],
    [
      "Muescas de hace 20 000 años",
      "En África, cerca del lago Eduardo, se encontró un hueso lleno de pequeñas muescas puestas en grupos. Tiene unos 20 000 años: ¡quizá alguien ya contaba!",
    ],
    [
      "两万年前的刻痕",
      "在非洲的爱德华湖附近，人们发现了一根骨头，上面有一组一组的小刻痕。它大约有两万年了：也许那时候就有人在数数！",
    ],
  ],
  [
    ...(["pri_heure_soixante", "saviez", "🕐"] as const),
    [
      "Pourquoi 60 minutes ?",
      "Il y a environ 4 000 ans, les Babyloniens comptaient par paquets de 60. Nous avons gardé leur idée : 60 secondes dans une minute, 60 minutes dans une heure.",
    ],
    [
      "Why 60 minutes?",
      "About 4,000 years ago, the Babylonians counted in bundles of 60. We have kept their idea: 60 seconds in a minute, 60 minutes in an hour.",
    ],
    [
      "¿Por qué 60 minutos?",
      "Hace unos 4000 años, los babilonios contaban en grupos de 60. Hemos conservado su idea: 60 segundos en un minuto, 60 minutos en una hora.",
    ],
    [
      "为什么是 60 分钟？",
      "大约 4000 年前，巴比伦人每 60 个算一组。我们一直沿用他们的办法：一分钟 60 秒，一小时 60 分钟。",
    ],
  ],
  [
    ...(["pri_deux_peres", "enigme", "👪"] as const),
    [
      "La partie de pêche",
      "Deux pères et deux fils vont pêcher. Chacun attrape un poisson, et pourtant ils n’en rapportent que trois. Comment est-ce possible ?\n\nIls ne sont que trois : un grand-père, son fils et son petit-fils. Celui du milieu est à la fois père et fils.",
    ],
    [
      "The fishing trip",
      "Two fathers and two sons go fishing. Each of them catches one fish, yet they bring home only three. How can that be?\n\nThere are only three of them: a grandfather, his son and his grandson. The one in the middle is both a father and a son.",
    ],
    [
      "El día de pesca",
      "Dos padres y dos hijos van a pescar. Cada uno pesca un pez, pero solo llevan a casa tres. ¿Cómo puede ser?\n\nSolo son tres: un abuelo, su hijo y su nieto. El del medio es padre e hijo a la vez.",
    ],
    [
      "一起去钓鱼",
      "两个爸爸和两个儿子去钓鱼，每人钓到一条，带回家的却只有三条。这是怎么回事？\n\n他们只有三个人：爷爷、爸爸和孙子。中间那个人既是爸爸，又是儿子。",
    ],
  ],
  [
    ...(["pri_jeu_cartes_annee", "saviez", "🎴"] as const),
    [
      "Une année dans un jeu de cartes",
      "Un jeu a 52 cartes, comme une année a 52 semaines. Si le valet vaut 11, la dame 12 et le roi 13, toutes les cartes font 364. Ajoute un joker pour 1 : voilà les 365 jours !",
    ],
    [
      "A year in a pack of cards",
      "A pack has 52 cards, just as a year has 52 weeks. If a jack counts 11, a queen 12 and a king 13, all the cards add up to 364. Add a joker for 1: there are the 365 days!",
    ],
    [
      "Un año en una baraja",
      "La baraja francesa tiene 52 cartas, como el año tiene 52 semanas. Si la jota vale 11, la reina 12 y el rey 13, todas suman 364. Añade un comodín que valga 1: ¡ahí están los 365 días!",
    ],
    [
      "扑克牌里的一年",
      "一副扑克牌有 52 张，一年也有 52 个星期。J 算 11，Q 算 12，K 算 13，所有的牌加起来是 364。再加一张王算 1，正好是 365 天！",
    ],
  ],
  [
    ...(["pri_huit_manquant", "identite", "💎"] as const),
    [
      "Le nombre à qui il manque un 8",
      "12 345 679 × 9 = 111 111 111\nRegarde bien : le 8 n’y est pas. Et si tu multiplies par 18 au lieu de 9, tu n’obtiens que des 2 !",
    ],
    [
      "The number with a missing 8",
      "12,345,679 × 9 = 111,111,111\nLook closely: the 8 is not there. And if you multiply by 18 instead of 9, you get nothing but 2s!",
    ],
    [
      "El número al que le falta un 8",
      "12 345 679 × 9 = 111 111 111\nFíjate bien: el 8 no está. Y si multiplicas por 18 en lugar de 9, ¡solo salen doses!",
    ],
    ["少了 8 的数", "12345679 × 9 = 111111111\n仔细看：里面没有 8。如果不乘 9，改乘 18，得到的全是 2！"],
  ],
  [
    ...(["pri_chiffres_inde", "saviez", "🌍"] as const),
    [
      "Le long voyage des chiffres",
      "Nos chiffres sont nés en Inde. Des savants de langue arabe les ont appris et transmis jusqu’en Europe, où l’on écrivait encore les nombres avec des lettres : I, V, X…",
    ],
    [
      "The long journey of our digits",
      "Our digits were born in India. Scholars who wrote in Arabic learnt them and passed them on to Europe, where people still wrote numbers with letters: I, V, X…",
    ],
    [
      "El largo viaje de las cifras",
      "Nuestras cifras nacieron en la India. Sabios que escribían en árabe las aprendieron y las llevaron hasta Europa, donde los números aún se escribían con letras: I, V, X…",
    ],
    [
      "数字的长途旅行",
      "0 到 9 这些数字其实诞生在印度。用阿拉伯文写作的学者学会了它们，又传到欧洲。那时欧洲人还在用字母写数：I、V、X……所以大家叫它们“阿拉伯数字”。",
    ],
  ],
  [
    ...(["pri_chaussettes_noir", "enigme", "🌑"] as const),
    [
      "Les chaussettes dans le noir",
      "Dans un tiroir, il y a 10 chaussettes noires et 10 blanches, en vrac. Il fait tout noir. Combien dois-tu en prendre pour être sûr d’avoir une paire de la même couleur ?\n\n3 : avec trois chaussettes et deux couleurs, deux sont forcément pareilles.",
    ],
    [
      "Socks in the dark",
      "In a drawer there are 10 black socks and 10 white ones, all mixed up. It is pitch dark. How many must you take to be sure of a pair of the same colour?\n\n3: with three socks and two colours, two of them have to match.",
    ],
    [
      "Los calcetines a oscuras",
      "En un cajón hay 10 calcetines negros y 10 blancos, revueltos. Está todo oscuro. ¿Cuántos tienes que coger para estar seguro de tener un par del mismo color?\n\n3: con tres calcetines y dos colores, dos tienen que ser iguales.",
    ],
    [
      "黑暗中的袜子",
      "抽屉里乱放着 10 只黑袜子和 10 只白袜子，周围一片漆黑。至少拿几只，才一定能有一双颜色相同的？\n\n3 只：三只袜子只有两种颜色，总有两只是一样的。",
    ],
  ],
  [
    ...(["pri_trefle_chance", "saviez", "🍀"] as const),
    [
      "Une feuille de plus",
      "Presque tous les trèfles ont trois feuilles. Pour en trouver un à quatre feuilles, il faut en regarder des milliers ! Voilà pourquoi on dit qu’il porte chance.",
    ],
    [
      "One more leaf",
      "Nearly all clovers have three leaves. To find one with four, you have to look at thousands of them! That is why people say it brings luck.",
    ],
    [
      "Una hoja más",
      "Casi todos los tréboles tienen tres hojas. Para encontrar uno de cuatro, ¡hay que mirar miles! Por eso se dice que trae suerte.",
    ],
    ["多出来的一片叶子", "三叶草差不多都是三片叶子。想找到一株四片叶子的，得看上好几千株！所以人们说它会带来好运。"],
  ],
  [
    ...(["pri_metre_terre", "saviez", "📏"] as const),
    [
      "Un mètre taillé dans la Terre",
      "Vers 1790, en France, on a choisi la longueur du mètre d’après la Terre : du pôle Nord à l’équateur, il devait y en avoir dix millions. Ainsi, le mètre serait à tout le monde.",
    ],
    [
      "A metre cut out of the Earth",
      "Around 1790, in France, the length of the metre was taken from the Earth: there were to be ten million of them from the North Pole to the equator. That way the metre would belong to everybody.",
    ],
    [
      "Un metro sacado de la Tierra",
      "Hacia 1790, en Francia, se eligió la longitud del metro a partir de la Tierra: del polo norte al ecuador tenía que haber diez millones. Así el metro sería de todos.",
    ],
    [
      "从地球上量出来的一米",
      "1790 年前后，法国人用地球来决定一米有多长：从北极到赤道，要正好是一千万米。这样，“米”就属于所有人。",
    ],
  ],
  [
    ...(["pri_chocolat_carres", "enigme", "🧩"] as const),
    [
      "Casser du chocolat",
      "Une tablette a 24 carrés. À chaque fois, tu casses un seul morceau en deux, le long d’une ligne. Combien de fois dois-tu casser pour séparer tous les carrés ?\n\n23 fois, quelle que soit ta façon de faire : chaque fois, il y a juste un morceau de plus.",
    ],
    [
      "Breaking chocolate",
      "A bar has 24 squares. Each time, you break a single piece in two along a line. How many breaks does it take to separate all the squares?\n\n23, however you do it: each break gives just one more piece.",
    ],
    [
      "Partir chocolate",
      "Una tableta tiene 24 cuadraditos. Cada vez partes un solo trozo en dos, siguiendo una línea. ¿Cuántas veces hay que partir para separar todos los cuadraditos?\n\n23 veces, lo hagas como lo hagas: cada vez hay justo un trozo más.",
    ],
    [
      "掰巧克力",
      "一板巧克力有 24 小格。每次只拿一块，沿着线掰成两块。要掰几次，才能把小格全部分开？\n\n23 次，不管怎么掰都一样：每掰一次，正好多出一块。",
    ],
  ],
  [
    ...(["pri_flocon_six", "saviez", "🌲"] as const),
    [
      "Six branches pour un flocon",
      "Les beaux flocons de neige en étoile ont presque toujours six branches, jamais cinq ni huit. C’est parce que l’eau, en gelant, se range toute seule en formes à six côtés.",
    ],
    [
      "Six arms for a snowflake",
      "The pretty star-shaped snowflakes nearly always have six arms, never five or eight. That is because water, when it freezes, arranges itself in shapes with six sides.",
    ],
    [
      "Seis brazos para un copo",
      "Los copos de nieve en forma de estrella tienen casi siempre seis brazos, nunca cinco ni ocho. Es porque el agua, al helarse, se ordena sola en formas de seis lados.",
    ],
    ["雪花有六个角", "漂亮的星形雪花几乎都有六个角，不会是五个或八个。因为水结冰的时候，会自己排成六边形。"],
  ],
  [
    ...(["pri_quipu_noeuds", "anecdote", "🔗"] as const),
    [
      "Compter avec des nœuds",
      "Les Incas n’avaient pas de chiffres écrits. Ils faisaient des nœuds sur des cordes, les « quipus ». La place du nœud disait si c’étaient des unités, des dizaines ou des centaines.",
    ],
    [
      "Counting with knots",
      "The Incas had no written digits. They tied knots in cords called “quipus”. The place of a knot told whether it stood for units, tens or hundreds.",
    ],
    [
      "Contar con nudos",
      "Los incas no escribían cifras. Hacían nudos en unas cuerdas, los «quipus». El lugar del nudo decía si eran unidades, decenas o centenas.",
    ],
    [
      "用绳结记数",
      "印加人没有写下来的数字。他们在绳子上打结，这种绳子叫“奇普”。看绳结的位置，就知道它是几个、几十还是几百。",
    ],
  ],
  [
    ...(["pri_ballon_pentagones", "saviez", "🎯"] as const),
    [
      "Les 32 morceaux du ballon",
      "Le ballon de football classique, noir et blanc, est fait de 12 pièces à cinq côtés et de 20 pièces à six côtés. Avec des pièces à six côtés seulement, il resterait tout plat !",
    ],
    [
      "The 32 pieces of a football",
      "The classic black and white football is made of 12 pieces with five sides and 20 pieces with six sides. With six-sided pieces only, it would stay flat!",
    ],
    [
      "Las 32 piezas del balón",
      "El balón de fútbol clásico, blanco y negro, está hecho de 12 piezas de cinco lados y 20 piezas de seis lados. Solo con piezas de seis lados, ¡se quedaría plano!",
    ],
    ["足球的 32 块皮", "经典的黑白足球，由 12 块五边形和 20 块六边形拼成。如果全用六边形，它就会是平平的一片！"],
  ],
  [
    ...(["pri_neuf_vingt_fois", "enigme", "🔢"] as const),
    [
      "À la chasse aux 9",
      "Tu écris tous les nombres de 1 à 100. Combien de fois écris-tu le chiffre 9 ?\n\n20 fois : dix fois à la fin (9, 19, 29… 99) et dix fois au début (90, 91, 92… 99).",
    ],
    [
      "Hunting for 9s",
      "You write all the numbers from 1 to 100. How many times do you write the digit 9?\n\n20 times: ten times at the end (9, 19, 29… 99) and ten times at the beginning (90, 91, 92… 99).",
    ],
    [
      "A la caza del 9",
      "Escribes todos los números del 1 al 100. ¿Cuántas veces escribes la cifra 9?\n\n20 veces: diez al final (9, 19, 29… 99) y diez al principio (90, 91, 92… 99).",
    ],
    [
      "寻找数字 9",
      "把 1 到 100 的数都写出来，一共要写几次数字 9？\n\n20 次：在个位上写十次（9、19、29……99），在十位上写十次（90、91、92……99）。",
    ],
  ],
  [
    ...(["pri_bissextile", "saviez", "📆"] as const),
    [
      "Le jour fabriqué avec des heures",
      "La Terre tourne autour du Soleil en 365 jours et presque 6 heures. Tous les quatre ans environ, ces heures forment un jour entier : le 29 février !",
    ],
    [
      "The day made of spare hours",
      "The Earth goes round the Sun in 365 days and nearly 6 hours. About every four years, these hours add up to a whole day: 29 February!",
    ],
    [
      "El día hecho con horas sueltas",
      "La Tierra da la vuelta al Sol en 365 días y casi 6 horas. Más o menos cada cuatro años, esas horas forman un día entero: ¡el 29 de febrero!",
    ],
    [
      "用零碎的小时拼成的一天",
      "地球绕太阳一圈，要 365 天再加将近 6 小时。大约每四年，这些小时就凑成整整一天：2 月 29 日！",
    ],
  ],
  [
    ...(["pri_poussins_comptent", "saviez", "🌱"] as const),
    [
      "Des poussins forts en calcul",
      "Des chercheurs ont caché des balles derrière deux écrans, puis en ont fait passer de l’un à l’autre. Des poussins de quelques jours allaient quand même vers l’écran qui en cachait le plus !",
    ],
    [
      "Chicks that are good at sums",
      "Scientists hid some balls behind two screens, then moved a few from one to the other. Chicks only a few days old still went to the screen that hid the most!",
    ],
    [
      "Pollitos buenos en cálculo",
      "Unos científicos escondieron bolas detrás de dos pantallas y luego pasaron algunas de una a otra. Aun así, ¡unos pollitos de pocos días iban hacia la pantalla que escondía más!",
    ],
    [
      "会算数的小鸡",
      "科学家把一些小球藏在两块挡板后面，又从一边移几个到另一边。出生才几天的小鸡，还是会走向小球更多的那一边！",
    ],
  ],
  [
    ...(["pri_poignees_mains", "enigme", "🤝"] as const),
    [
      "Bonjour, bonjour !",
      "Six amis se retrouvent. Chacun serre une fois la main de tous les autres. Combien de poignées de main cela fait-il ?\n\n15 : le premier en serre 5, le deuxième 4 nouvelles, puis 3, 2 et 1.",
    ],
    [
      "Hello, hello!",
      "Six friends meet. Each shakes hands once with all the others. How many handshakes is that?\n\n15: the first shakes 5 hands, the second 4 new ones, then 3, 2 and 1.",
    ],
    [
      "¡Hola, hola!",
      "Seis amigos se encuentran. Cada uno da la mano una vez a todos los demás. ¿Cuántos apretones de manos son?\n\n15: el primero da 5, el segundo 4 nuevos, y luego 3, 2 y 1.",
    ],
    [
      "你好，你好！",
      "六个朋友见面，每两个人握一次手。一共握了几次？\n\n15 次：第一个人握 5 次，第二个人再握 4 次，接着是 3 次、2 次和 1 次。",
    ],
  ],
  [
    ...(["pri_zero_romain", "saviez", "👑"] as const),
    [
      "Les Romains sans zéro",
      "Avec I, V, X, L, C, D et M, les Romains écrivaient leurs nombres. Mais ils n’avaient aucun signe pour zéro ! Essaie d’écrire 2024 comme eux : MMXXIV.",
    ],
    [
      "The Romans had no zero",
      "With I, V, X, L, C, D and M the Romans wrote their numbers. But they had no sign for zero! Try to write 2024 as they did: MMXXIV.",
    ],
    [
      "Los romanos no tenían cero",
      "Con I, V, X, L, C, D y M escribían los romanos sus números. ¡Pero no tenían ningún signo para el cero! Prueba a escribir 2024 como ellos: MMXXIV.",
    ],
    [
      "没有 0 的罗马数字",
      "古罗马人用 I、V、X、L、C、D 和 M 来写数，却没有表示 0 的符号！试试像他们那样写 2024：MMXXIV。",
    ],
  ],
  [
    ...(["pri_neuf_somme", "identite", "🌟"] as const),
    [
      "Le 9 revient toujours",
      "Prends un résultat de la table de 9 et additionne ses chiffres :\n2 × 9 = 18, et 1 + 8 = 9\n7 × 9 = 63, et 6 + 3 = 9\nCela marche jusqu’à 10 × 9. Essaie !",
    ],
    [
      "The 9 always comes back",
      "Take an answer from the 9 times table and add its digits:\n2 × 9 = 18, and 1 + 8 = 9\n7 × 9 = 63, and 6 + 3 = 9\nIt works up to 10 × 9. Try it!",
    ],
    [
      "El 9 siempre vuelve",
      "Toma un resultado de la tabla del 9 y suma sus cifras:\n2 × 9 = 18, y 1 + 8 = 9\n7 × 9 = 63, y 6 + 3 = 9\nFunciona hasta 10 × 9. ¡Pruébalo!",
    ],
    [
      "9 总会回来",
      "从 9 的乘法里挑一个得数，把它的数字加起来：\n2 × 9 = 18，1 + 8 = 9\n7 × 9 = 63，6 + 3 = 9\n一直到 10 × 9 都是这样，试试看！",
    ],
  ],
  [
    ...(["pri_ble_echiquier", "anecdote", "🏁"] as const),
    [
      "Les grains de blé du roi",
      "Une légende raconte qu’un sage demanda au roi 1 grain de blé sur la première case de l’échiquier, 2 sur la deuxième, puis 4, 8, 16… Pour les 64 cases, il aurait fallu des centaines de récoltes du monde entier !",
    ],
    [
      "The king’s grains of wheat",
      "A legend tells of a wise man who asked the king for 1 grain of wheat on the first square of the chessboard, 2 on the second, then 4, 8, 16… For all 64 squares it would have taken hundreds of harvests of the whole world!",
    ],
    [
      "Los granos de trigo del rey",
      "Cuenta una leyenda que un sabio pidió al rey 1 grano de trigo en la primera casilla del tablero de ajedrez, 2 en la segunda, luego 4, 8, 16… Para las 64 casillas ¡harían falta cientos de cosechas del mundo entero!",
    ],
    [
      "国王的麦粒",
      "传说有位智者向国王要麦粒：棋盘第一格 1 粒，第二格 2 粒，然后 4 粒、8 粒、16 粒……要放满 64 格，全世界得收几百年的麦子！",
    ],
  ],
  [
    ...(["pri_chats_souris", "enigme", "🏃"] as const),
    [
      "Les chats et les souris",
      "3 chats attrapent 3 souris en 3 minutes. Combien de chats faut-il pour attraper 100 souris en 100 minutes ?\n\n3 chats. À trois, ils attrapent une souris par minute, donc 100 souris en 100 minutes.",
    ],
    [
      "Cats and mice",
      "3 cats catch 3 mice in 3 minutes. How many cats does it take to catch 100 mice in 100 minutes?\n\n3 cats. The three of them catch one mouse a minute, so 100 mice in 100 minutes.",
    ],
    [
      "Gatos y ratones",
      "3 gatos cazan 3 ratones en 3 minutos. ¿Cuántos gatos hacen falta para cazar 100 ratones en 100 minutos?\n\n3 gatos. Entre los tres cazan un ratón por minuto, o sea, 100 ratones en 100 minutos.",
    ],
    [
      "猫捉老鼠",
      "3 只猫 3 分钟捉到 3 只老鼠。要在 100 分钟里捉到 100 只老鼠，需要几只猫？\n\n3 只。三只猫一起，一分钟捉一只，100 分钟正好 100 只。",
    ],
  ],
  [
    ...(["pri_coeur_jour", "saviez", "❤"] as const),
    [
      "Ton cœur compte sans s’arrêter",
      "Ton cœur bat plus de 100 000 fois par jour. Pose deux doigts sur ton poignet, compte les battements pendant une minute, puis multiplie par 1 440 : c’est le nombre de minutes d’une journée.",
    ],
    [
      "Your heart never stops counting",
      "Your heart beats more than 100,000 times a day. Put two fingers on your wrist, count the beats for one minute, then multiply by 1,440: that is how many minutes there are in a day.",
    ],
    [
      "Tu corazón no para de contar",
      "Tu corazón late más de 100 000 veces al día. Pon dos dedos en tu muñeca, cuenta los latidos durante un minuto y multiplica por 1440: son los minutos que tiene un día.",
    ],
    [
      "心脏一直在数数",
      "你的心脏一天要跳 10 万多次。把两根手指放在手腕上，数一分钟的心跳，再乘 1440：一天正好有 1440 分钟。",
    ],
  ],
  [
    ...(["pri_maya_vingt", "saviez", "☀"] as const),
    [
      "Un coquillage pour dire zéro",
      "Les Mayas écrivaient les nombres avec trois signes seulement : un point pour 1, un trait pour 5 et un coquillage pour zéro. Et ils comptaient par vingt, comme avec les doigts des mains et des pieds.",
    ],
    [
      "A shell for zero",
      "The Maya wrote numbers with only three signs: a dot for 1, a bar for 5 and a shell for zero. And they counted in twenties, as if with fingers and toes.",
    ],
    [
      "Una concha para decir cero",
      "Los mayas escribían los números con solo tres signos: un punto para el 1, una raya para el 5 y una concha para el cero. Y contaban de veinte en veinte, como con los dedos de las manos y de los pies.",
    ],
    [
      "用贝壳表示 0",
      "玛雅人写数只用三种符号：一个点是 1，一条横线是 5，一个贝壳是 0。他们每二十个算一组，就像手指和脚趾一起数。",
    ],
  ],
  [
    ...(["pri_petite_soeur", "enigme", "🎒"] as const),
    [
      "L’âge de la petite sœur",
      "Quand Tom avait 6 ans, sa sœur avait la moitié de son âge. Aujourd’hui, Tom a 20 ans. Quel âge a sa sœur ?\n\n17 ans : elle a toujours 3 ans de moins que lui.",
    ],
    [
      "The little sister’s age",
      "When Tom was 6, his sister was half his age. Today Tom is 20. How old is his sister?\n\n17: she is always 3 years younger than he is.",
    ],
    [
      "La edad de la hermana pequeña",
      "Cuando Tom tenía 6 años, su hermana tenía la mitad de su edad. Hoy Tom tiene 20. ¿Cuántos años tiene su hermana?\n\n17: siempre tiene 3 años menos que él.",
    ],
    ["妹妹几岁了", "汤姆 6 岁时，妹妹的年龄是他的一半。现在汤姆 20 岁，妹妹几岁？\n\n17 岁：她永远比汤姆小 3 岁。"],
  ],
  [
    ...(["pri_carroll_six_choses", "citation", "💭"] as const),
    [
      "Six choses impossibles",
      "« Il m’est arrivé de croire jusqu’à six choses impossibles avant le petit déjeuner. » C’est la Reine blanche qui parle à Alice. L’auteur du livre était aussi professeur de mathématiques !",
    ],
    [
      "Six impossible things",
      "“Why, sometimes I’ve believed as many as six impossible things before breakfast.” That is the White Queen, talking to Alice. The author of the book also taught mathematics!",
    ],
    [
      "Seis cosas imposibles",
      "«A veces he llegado a creer hasta seis cosas imposibles antes del desayuno». Se lo dice la Reina Blanca a Alicia. ¡El autor del libro también era profesor de matemáticas!",
    ],
    [
      "六件不可能的事",
      "“有时候，早饭前我就能相信六件不可能的事。”这是白王后对爱丽丝说的话。写这本书的人，还是一位数学老师！",
    ],
    "Lewis Carroll (1832–1898)",
  ],
  [
    ...(["pri_secondes_dix_ans", "saviez", "🎉"] as const),
    [
      "Combien de secondes as-tu ?",
      "Le jour de tes 10 ans, tu as vécu plus de 300 millions de secondes. Et pourtant, il te faudrait des années pour les compter une par une !",
    ],
    [
      "How many seconds old are you?",
      "On your 10th birthday, you have lived for more than 300 million seconds. And yet it would take you years to count them one by one!",
    ],
    [
      "¿Cuántos segundos tienes?",
      "El día que cumples 10 años has vivido más de 300 millones de segundos. Y, sin embargo, ¡tardarías años en contarlos uno a uno!",
    ],
    ["你有多少秒大？", "10 岁生日那天，你已经活了 3 亿多秒。要一秒一秒地数完，又得花上好多年！"],
  ],
];
