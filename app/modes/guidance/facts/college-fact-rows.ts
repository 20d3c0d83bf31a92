// Facts for pupils from eleven to fifteen. Ids and order must not change, because the position of a fact decides its days.
import type { FactRow } from "./fact-rows.ts";

/**
 * Each row holds an id, a kind and an emoji, then four pairs of title and text in a fixed order:
 * French, English, Spanish, Chinese. A last string is optional and names a person with the years
 * of birth and death. The languages are told apart by position alone, so a missing or swapped pair
 * would show the wrong one. `as const` keeps the exact literals in the spread, where plain strings
 * would widen the kind to string. In an "enigme" a blank line separates the question from its
 * answer, in all four languages.
 */
export const collegeFactRows = (): readonly FactRow[] => [
  [
    ...(["col_anniversaire_vingt_trois", "saviez", "🎉"] as const),
    [
      "Deux anniversaires le même jour",
      "Dans une classe de 23 élèves, il y a plus d’une chance sur deux que deux d’entre eux aient leur anniversaire le même jour. C’est qu’on peut y former 253 paires d’élèves !",
    ],
    [
      "Two birthdays on one day",
      "In a class of 23 pupils, the chance that two of them share a birthday is better than one in two. That is because you can form 253 pairs of pupils!",
    ],
    [
      "Dos cumpleaños el mismo día",
      "En una clase de 23 alumnos, hay más de un 50 % de probabilidades de que dos cumplan años el mismo día. ¡Es que se pueden formar 253 parejas de alumnos!",
    ],
    [
      "两个人同一天过生日",
      "一个班有 23 名学生，其中有两个人同一天过生日的可能性就超过一半。因为 23 个人能配成 253 对！",
    ],
  ],
  [
    ...(["col_cigales_premiers", "saviez", "🌳"] as const),
    [
      "Des cigales fortes en nombres premiers",
      "En Amérique du Nord, certaines cigales restent sous terre 13 ou 17 ans, puis sortent toutes ensemble. Ce sont deux nombres premiers. Selon une hypothèse, cela les aide à éviter les ennemis qui reviennent tous les 2, 3 ou 4 ans.",
    ],
    [
      "Cicadas that like prime numbers",
      "In North America, some cicadas stay underground for 13 or 17 years, then all come out together. Both are prime numbers. One idea is that this helps them to avoid enemies that come back every 2, 3 or 4 years.",
    ],
    [
      "Cigarras amigas de los números primos",
      "En América del Norte, algunas cigarras pasan 13 o 17 años bajo tierra y luego salen todas a la vez. Son dos números primos. Según una hipótesis, así evitan a los enemigos que vuelven cada 2, 3 o 4 años.",
    ],
    [
      "喜欢质数的蝉",
      "北美有些蝉在地下待 13 年或 17 年，然后一起钻出来。13 和 17 都是质数。有一种猜想认为，这样能避开每隔 2、3、4 年出现一次的天敌。",
    ],
  ],
  [
    ...(["col_taxi_1729", "anecdote", "🔢"] as const),
    [
      "Un taxi pas si banal",
      "Le mathématicien Hardy, venu voir son ami Ramanujan à l’hôpital, trouvait son taxi numéro 1729 sans intérêt. « Mais non ! répondit Ramanujan. C’est le plus petit nombre qui soit de deux façons la somme de deux cubes. » 1³ + 12³ = 9³ + 10³.",
    ],
    [
      "Not such a dull taxi",
      "The mathematician Hardy, visiting his friend Ramanujan in hospital, thought his taxi’s number, 1729, rather dull. “No!” said Ramanujan. “It is the smallest number that is the sum of two cubes in two different ways.” 1³ + 12³ = 9³ + 10³.",
    ],
    [
      "Un taxi nada aburrido",
      "El matemático Hardy, que visitaba en el hospital a su amigo Ramanujan, dijo que el número de su taxi, el 1729, era aburrido. «¡No! —contestó Ramanujan—. Es el menor número que es suma de dos cubos de dos maneras distintas». 1³ + 12³ = 9³ + 10³.",
    ],
    [
      "不平凡的出租车",
      "数学家哈代去医院看望朋友拉马努金，说自己坐的出租车号码 1729 很没意思。拉马努金说：“不！它是能用两种方法写成两个立方数之和的最小的数。”1³ + 12³ = 9³ + 10³。",
    ],
    "Srinivasa Ramanujan (1887–1920)",
  ],
  [
    ...(["col_nenuphar_lac", "enigme", "🌿"] as const),
    [
      "Les nénuphars du lac",
      "Des nénuphars doublent de surface chaque jour. En 30 jours, ils couvrent tout le lac. Quel jour en couvraient-ils la moitié ?\n\nLe 29e jour : la veille du lac plein, il était à moitié couvert.",
    ],
    [
      "Water lilies on the lake",
      "Water lilies double their area every day. After 30 days they cover the whole lake. On which day did they cover half of it?\n\nOn day 29: the day before the lake was full, it was half covered.",
    ],
    [
      "Los nenúfares del lago",
      "Unos nenúfares doblan su superficie cada día. En 30 días cubren todo el lago. ¿Qué día cubrían la mitad?\n\nEl día 29: la víspera de estar lleno, el lago estaba medio cubierto.",
    ],
    [
      "湖上的睡莲",
      "湖里的睡莲每天面积翻一倍，30 天盖满整个湖。哪一天盖住了半个湖？\n\n第 29 天：盖满的前一天，正好是一半。",
    ],
  ],
  [
    ...(["col_eratosthene_terre", "anecdote", "🌍"] as const),
    [
      "Mesurer la Terre avec une ombre",
      "Il y a plus de 2 200 ans, Ératosthène apprit qu’à Syène, un certain jour à midi, le Soleil éclairait le fond d’un puits. À Alexandrie, au même moment, les objets avaient une ombre. Avec cet angle et la distance des deux villes, il calcula le tour de la Terre.",
    ],
    [
      "Measuring the Earth with a shadow",
      "More than 2,200 years ago, Eratosthenes heard that at noon on a certain day the Sun lit up the bottom of a well in Syene. In Alexandria, at the same moment, things cast a shadow. From that angle and the distance between the cities he worked out the way round the Earth.",
    ],
    [
      "Medir la Tierra con una sombra",
      "Hace más de 2200 años, Eratóstenes supo que en Siena, en Egipto, cierto día a mediodía el Sol iluminaba el fondo de un pozo. En Alejandría, a la misma hora, las cosas daban sombra. Con ese ángulo y la distancia entre las dos ciudades calculó la vuelta a la Tierra.",
    ],
    [
      "用影子量地球",
      "2200 多年前，埃拉托色尼听说，每年有一天的正午，太阳能照到赛伊尼城一口井的井底；而同一时刻，亚历山大城里的东西却有影子。他用这个角度和两座城的距离，算出了地球一圈有多长。",
    ],
  ],
  [
    ...(["col_cyclique_142857", "identite", "🔄"] as const),
    [
      "Le nombre qui tourne en rond",
      "142 857 × 2 = 285 714\n142 857 × 3 = 428 571\n142 857 × 4 = 571 428\nCe sont toujours les mêmes chiffres, dans le même ordre. Et si l’on multiplie par 7 ? 999 999 !",
    ],
    [
      "The number that goes in circles",
      "142,857 × 2 = 285,714\n142,857 × 3 = 428,571\n142,857 × 4 = 571,428\nAlways the same digits, in the same order. And if you multiply by 7? 999,999!",
    ],
    [
      "El número que da vueltas",
      "142 857 × 2 = 285 714\n142 857 × 3 = 428 571\n142 857 × 4 = 571 428\nSiempre las mismas cifras y en el mismo orden. ¿Y si se multiplica por 7? ¡999 999!",
    ],
    [
      "转圈的数",
      "142857 × 2 = 285714\n142857 × 3 = 428571\n142857 × 4 = 571428\n总是这几个数字，连顺序都一样。那乘 7 呢？999999！",
    ],
  ],
  [
    ...(["col_germain_monsieur", "anecdote", "🎓"] as const),
    [
      "Monsieur Le Blanc était une femme",
      "Vers 1800, les femmes n’étaient pas admises à l’École polytechnique. Sophie Germain se procura les cours et rendit ses travaux sous le nom de « Monsieur Le Blanc ». Elle écrivit sous ce nom au grand Gauss, qui l’admira encore plus en découvrant la vérité.",
    ],
    [
      "Monsieur Le Blanc was a woman",
      "Around 1800, women were not admitted to the École polytechnique in Paris. Sophie Germain got hold of the lecture notes and handed in her work as “Monsieur Le Blanc”. She wrote to the great Gauss under that name; when he learnt the truth, he admired her all the more.",
    ],
    [
      "Monsieur Le Blanc era una mujer",
      "Hacia 1800, la Escuela Politécnica de París no admitía mujeres. Sophie Germain consiguió los apuntes y entregó sus trabajos como «Monsieur Le Blanc». Con ese nombre escribió al gran Gauss, que la admiró todavía más al saber la verdad.",
    ],
    [
      "“勒布朗先生”是位女士",
      "1800 年前后，巴黎综合理工学院不收女生。索菲·热尔曼弄到讲义，用“勒布朗先生”的名字交作业，还用这个名字给大数学家高斯写信。高斯知道真相后，更加佩服她。",
    ],
    "Sophie Germain (1776–1831)",
  ],
  [
    ...(["col_corde_terre", "enigme", "🌐"] as const),
    [
      "Une corde autour de la Terre",
      "Une corde entoure la Terre bien serrée, sur 40 000 km. On l’allonge de 1 mètre seulement et on l’écarte partout de la même façon. Un chat peut-il passer dessous ?\n\nUn petit chat, oui : la corde se soulève de 16 cm environ. Avec un ballon à la place de la Terre, ce serait pareil !",
    ],
    [
      "A rope around the Earth",
      "A rope is tied tightly around the Earth: 40,000 km of it. You make it just 1 metre longer and lift it evenly all the way round. Can a cat get under it?\n\nA small cat can: the rope rises by about 16 cm. With a football instead of the Earth it would be the same!",
    ],
    [
      "Una cuerda alrededor de la Tierra",
      "Una cuerda rodea la Tierra bien apretada: 40 000 km. La alargamos solo 1 metro y la separamos por igual en todas partes. ¿Puede pasar un gato por debajo?\n\nUn gato pequeño, sí: la cuerda sube unos 16 cm. ¡Con un balón en lugar de la Tierra pasaría lo mismo!",
    ],
    [
      "绕地球一圈的绳子",
      "一根绳子紧紧绕地球一圈，长 4 万千米。把它只加长 1 米，再让它处处离地一样高。一只猫能从下面钻过去吗？\n\n小猫可以：绳子会升高大约 16 厘米。把地球换成足球，结果也一样！",
    ],
  ],
  [
    ...(["col_kaprekar_6174", "saviez", "🔮"] as const),
    [
      "Tous les chemins mènent à 6174",
      "Choisis quatre chiffres, pas tous égaux. Forme le plus grand nombre et le plus petit, puis soustrais. Recommence avec le résultat, avec un 0 devant s’il est trop court. En sept fois au plus, tu arrives à 6174, et tu n’en sors plus !",
    ],
    [
      "All roads lead to 6174",
      "Choose four digits, not all the same. Make the largest number and the smallest, and subtract. Do it again with the result, with a 0 in front if it is too short. After seven rounds at most you reach 6174, and there you stay!",
    ],
    [
      "Todos los caminos llevan a 6174",
      "Elige cuatro cifras que no sean todas iguales. Forma el número mayor y el menor, y resta. Repite con el resultado, con un 0 delante si se queda corto. En siete veces como mucho llegas a 6174, ¡y de ahí ya no sales!",
    ],
    [
      "条条大路通 6174",
      "选四个不全相同的数字，排成最大的数和最小的数，相减；再用得数重复做（不够四位就在前面补 0）。最多七次，你一定会得到 6174，而且再也出不来！",
    ],
    "D. R. Kaprekar (1905–1986)",
  ],
  [
    ...(["col_dantzig_devoirs", "anecdote", "📝"] as const),
    [
      "Les devoirs impossibles",
      "En 1939, l’étudiant George Dantzig arriva en retard et recopia deux problèmes au tableau. Il les trouva un peu plus durs que d’habitude et les rendit quelques jours après. Ce n’étaient pas des devoirs : personne n’avait encore su les résoudre !",
    ],
    [
      "The impossible homework",
      "In 1939 a student, George Dantzig, came late to class and copied two problems from the board. He found them a little harder than usual and handed them in some days later. They were not homework: nobody had been able to solve them before!",
    ],
    [
      "Los deberes imposibles",
      "En 1939, el estudiante George Dantzig llegó tarde a clase y copió dos problemas de la pizarra. Le parecieron algo más difíciles de lo normal y los entregó unos días después. No eran deberes: ¡nadie había sabido resolverlos!",
    ],
    [
      "不可能的作业",
      "1939 年，大学生乔治·丹齐格上课迟到，抄下了黑板上的两道题。他觉得比平时难一点，几天后交了上去。其实那不是作业，而是当时还没有人解出来的难题！",
    ],
    "George Dantzig (1914–2005)",
  ],
  [
    ...(["col_main_trente_et_un", "saviez", "👋"] as const),
    [
      "Compter jusqu’à 31 sur une main",
      "Donne à tes doigts les valeurs 1, 2, 4, 8 et 16. En levant les bons, tu fais tous les nombres de 0 à 31 : pour 19, c’est 16 + 2 + 1. Les ordinateurs comptent ainsi, avec seulement « levé » ou « baissé ».",
    ],
    [
      "Counting to 31 on one hand",
      "Give your fingers the values 1, 2, 4, 8 and 16. By raising the right ones you can make every number from 0 to 31: for 19 it is 16 + 2 + 1. Computers count like this, with nothing but “up” or “down”.",
    ],
    [
      "Contar hasta 31 con una mano",
      "Da a tus dedos los valores 1, 2, 4, 8 y 16. Levantando los adecuados haces todos los números del 0 al 31: para 19, son 16 + 2 + 1. Así cuentan los ordenadores, solo con «arriba» o «abajo».",
    ],
    [
      "一只手数到 31",
      "让五根手指分别代表 1、2、4、8 和 16。伸出合适的手指，就能表示 0 到 31 的每个数：19 就是 16 + 2 + 1。计算机也是这样数数的，只用“伸”和“弯”两种状态。",
    ],
  ],
  [
    ...(["col_balle_batte", "enigme", "🎯"] as const),
    [
      "La raquette et la balle",
      "Une raquette et une balle coûtent 11 € ensemble. La raquette coûte 10 € de plus que la balle. Combien coûte la balle ?\n\n50 centimes, et non 1 € : 10,50 € + 0,50 € = 11 €. Beaucoup de gens se trompent la première fois.",
    ],
    [
      "The bat and the ball",
      "A bat and a ball cost £11 together. The bat costs £10 more than the ball. How much is the ball?\n\n50p, not £1: £10.50 + £0.50 = £11. Many people get it wrong the first time.",
    ],
    [
      "La raqueta y la pelota",
      "Una raqueta y una pelota cuestan 11 € en total. La raqueta cuesta 10 € más que la pelota. ¿Cuánto cuesta la pelota?\n\n50 céntimos, y no 1 €: 10,50 € + 0,50 € = 11 €. Mucha gente falla la primera vez.",
    ],
    [
      "球拍和球",
      "一支球拍和一个球一共 11 元，球拍比球贵 10 元。球多少钱？\n\n5 角，不是 1 元：10.5 元 + 0.5 元 = 11 元。很多人第一次都会答错。",
    ],
  ],
  [
    ...(["col_infini_wallis", "anecdote", "🔁"] as const),
    [
      "Le huit couché",
      "Le signe ∞ apparaît en 1655 dans un livre de John Wallis. Il n’a jamais dit pourquoi il l’avait choisi ! Il venait peut-être d’une ancienne façon d’écrire 1 000 en chiffres romains.",
    ],
    [
      "The eight lying down",
      "The sign ∞ appears in 1655 in a book by John Wallis. He never said why he chose it! It may have come from an old way to write 1,000 in Roman numerals.",
    ],
    [
      "El ocho tumbado",
      "El signo ∞ aparece en 1655 en un libro de John Wallis. ¡Nunca dijo por qué lo eligió! Quizá venga de una forma antigua de escribir 1000 en números romanos.",
    ],
    [
      "躺下的 8",
      "无穷大的符号 ∞ 出现在约翰·沃利斯 1655 年的一本书里。他从来没说过为什么选它！它也许来自罗马数字里 1000 的一种古老写法。",
    ],
    "John Wallis (1616–1703)",
  ],
  [
    ...(["col_papier_douze_plis", "anecdote", "📄"] as const),
    [
      "Le record des plis",
      "On disait qu’il était impossible de plier un papier en deux plus de 7 ou 8 fois. En 2002, une lycéenne américaine, Britney Gallivan, a calculé la longueur qu’il fallait, puis a plié 12 fois un immense rouleau de papier toilette.",
    ],
    [
      "The folding record",
      "People said that you cannot fold a piece of paper in half more than 7 or 8 times. In 2002 an American schoolgirl, Britney Gallivan, worked out how long it would have to be, then folded a huge roll of toilet paper 12 times.",
    ],
    [
      "El récord de los pliegues",
      "Se decía que era imposible doblar un papel por la mitad más de 7 u 8 veces. En 2002, una estudiante estadounidense de secundaria, Britney Gallivan, calculó la longitud necesaria y dobló 12 veces un enorme rollo de papel higiénico.",
    ],
    [
      "对折纸的纪录",
      "人们常说，一张纸最多只能对折 7 次或 8 次。2002 年，美国高中生布里特妮·加利文算出了需要的长度，然后把一卷超长的卫生纸对折了 12 次。",
    ],
  ],
  [
    ...(["col_annee_carres", "identite", "📅"] as const),
    [
      "365 de deux façons",
      "10² + 11² + 12² = 365\n13² + 14² = 365\nCinq carrés qui se suivent, et deux fois le nombre de jours d’une année !",
    ],
    [
      "365 in two ways",
      "10² + 11² + 12² = 365\n13² + 14² = 365\nFive squares in a row, and twice the number of days in a year!",
    ],
    [
      "365 de dos maneras",
      "10² + 11² + 12² = 365\n13² + 14² = 365\nCinco cuadrados seguidos, ¡y dos veces los días de un año!",
    ],
    ["365 的两种写法", "10² + 11² + 12² = 365\n13² + 14² = 365\n五个连续的平方数，两次得到一年的天数！"],
  ],
  [
    ...(["col_feuille_a4", "saviez", "📄"] as const),
    [
      "Pourquoi une feuille A4 a cette taille",
      "Plie une feuille A4 en deux : tu obtiens une feuille A5 de la même forme, juste plus petite. Cela ne marche que si la longueur vaut √2 fois la largeur, soit environ 1,414 fois.",
    ],
    [
      "Why A4 paper has its size",
      "Fold a sheet of A4 in half: you get A5, which has the same shape and is just smaller. That only works if the length is √2 times the width, which is about 1.414 times.",
    ],
    [
      "Por qué el papel A4 mide lo que mide",
      "Dobla por la mitad una hoja A4: obtienes una A5, con la misma forma, solo que más pequeña. Eso solo funciona si el largo es √2 veces el ancho, unas 1,414 veces.",
    ],
    [
      "A4 纸为什么这么大",
      "把 A4 纸对折，就得到 A5 纸：形状一样，只是小一些。只有当长是宽的 √2 倍（大约 1.414 倍）时，才会这样。",
    ],
  ],
  [
    ...(["col_lovelace_programme", "anecdote", "🤖"] as const),
    [
      "Un programme sans ordinateur",
      "En 1843, Ada Lovelace publia les étapes d’un calcul destiné à une machine qui ne fut jamais construite. On y voit souvent le premier programme informatique, un siècle avant les ordinateurs.",
    ],
    [
      "A program with no computer",
      "In 1843 Ada Lovelace published the steps of a calculation for a machine that was never built. Many call it the first computer program, a hundred years before computers.",
    ],
    [
      "Un programa sin ordenador",
      "En 1843, Ada Lovelace publicó los pasos de un cálculo para una máquina que nunca se llegó a construir. Muchos lo consideran el primer programa informático, un siglo antes de los ordenadores.",
    ],
    [
      "没有计算机的程序",
      "1843 年，阿达·洛芙莱斯发表了一串计算步骤，是写给一台从来没有造出来的机器的。很多人把它称为第一个计算机程序，比计算机早了一百年。",
    ],
    "Ada Lovelace (1815–1852)",
  ],
  [
    ...(["col_huit_billes", "enigme", "🔮"] as const),
    [
      "La bille trop lourde",
      "Parmi 8 billes identiques, une seule est un peu plus lourde. Avec une balance à deux plateaux, combien de pesées suffisent pour la trouver à coup sûr ?\n\n2. On pèse 3 billes contre 3. On sait alors dans quel groupe elle se cache, et une seconde pesée, une bille contre une, suffit.",
    ],
    [
      "The heavy marble",
      "Among 8 marbles that look the same, just one is a little heavier. With a pair of scales, how many weighings are enough to be sure of finding it?\n\n2. Weigh 3 marbles against 3. That tells you which group it hides in, and a second weighing, one marble against one, is enough.",
    ],
    [
      "La canica más pesada",
      "Entre 8 canicas iguales, una sola pesa un poco más. Con una balanza de dos platos, ¿cuántas pesadas bastan para encontrarla con seguridad?\n\n2. Se pesan 3 canicas contra 3. Así se sabe en qué grupo está, y basta una segunda pesada, una canica contra otra.",
    ],
    [
      "重一点的弹珠",
      "8 颗弹珠看起来一样，其中只有一颗稍重。用一架天平，称几次就一定能找到它？\n\n2 次。先称 3 颗对 3 颗，就知道它藏在哪一组；再用一颗对一颗称一次就够了。",
    ],
  ],
  [
    ...(["col_parfaits_six", "saviez", "💎"] as const),
    [
      "Des nombres parfaits",
      "Les diviseurs de 6, sans lui-même, sont 1, 2 et 3 ; et 1 + 2 + 3 = 6. On dit que 6 est parfait. Le suivant est 28, puis 496. Personne n’a encore trouvé de nombre parfait impair, ni prouvé qu’il n’y en a pas.",
    ],
    [
      "Perfect numbers",
      "The divisors of 6, apart from 6 itself, are 1, 2 and 3; and 1 + 2 + 3 = 6. So 6 is called perfect. The next one is 28, then 496. Nobody has yet found an odd perfect number, or proved that there is none.",
    ],
    [
      "Números perfectos",
      "Los divisores de 6, sin contar el propio 6, son 1, 2 y 3; y 1 + 2 + 3 = 6. Se dice que 6 es perfecto. El siguiente es 28, y luego 496. Nadie ha encontrado aún un número perfecto impar, ni ha demostrado que no exista.",
    ],
    [
      "完全数",
      "6 的因数，除了它自己，有 1、2、3，而 1 + 2 + 3 = 6，所以 6 叫作完全数。下一个是 28，再下一个是 496。至今没有人找到奇数的完全数，也没有人证明它不存在。",
    ],
  ],
  [
    ...(["col_descartes_parcelles", "citation", "🧩"] as const),
    [
      "Couper un problème en morceaux",
      "« Diviser chacune des difficultés que j’examinerais en autant de parcelles qu’il se pourrait. » Voilà l’une des quatre règles que Descartes se donnait, en 1637, pour bien réfléchir.",
    ],
    [
      "Cutting a problem into pieces",
      "“To divide each of the difficulties I examined into as many parts as possible.” This is one of the four rules that Descartes gave himself in 1637 for thinking well.",
    ],
    [
      "Cortar un problema en trozos",
      "«Dividir cada una de las dificultades que examinara en tantas partes como fuera posible». Es una de las cuatro reglas que Descartes se puso en 1637 para pensar bien.",
    ],
    [
      "把难题切成小块",
      "“把我要研究的每个难题，尽可能分成许多小部分。”这是笛卡尔在 1637 年给自己定下的四条思考规则之一。",
    ],
    "René Descartes (1596–1650)",
  ],
  [
    ...(["col_ponts_konigsberg", "anecdote", "🗺"] as const),
    [
      "La promenade impossible",
      "À Königsberg, on cherchait une promenade qui passe une seule fois sur chacun des sept ponts. En 1736, Euler montra que c’était impossible : il suffit de compter les ponts de chaque quartier. De cette idée sont nés les graphes, qui aident les GPS à trouver leur chemin.",
    ],
    [
      "The impossible walk",
      "In Königsberg, people looked for a walk that crossed each of the seven bridges just once. In 1736 Euler showed that there is none: you only need to count the bridges of each part of the town. His idea grew into graph theory, which helps satnavs to find their way.",
    ],
    [
      "El paseo imposible",
      "En Königsberg buscaban un paseo que cruzara una sola vez cada uno de los siete puentes. En 1736, Euler demostró que no existe: basta con contar los puentes de cada barrio. De esa idea nacieron los grafos, que ayudan a los GPS a encontrar el camino.",
    ],
    [
      "走不通的散步路线",
      "柯尼斯堡有七座桥，人们想找一条路，每座桥都正好走一次。1736 年，欧拉证明了这不可能：只要数一数每块陆地连着几座桥就知道了。这个想法后来发展成图论，今天的导航软件就靠它找路。",
    ],
    "Leonhard Euler (1707–1783)",
  ],
  [
    ...(["col_carres_cinq", "identite", "⚡"] as const),
    [
      "Les carrés des nombres en 5",
      "Pour 35², multiplie 3 par le nombre suivant, 4 : cela fait 12. Écris 25 derrière : 1 225 ! De même, 65² = 4 225, car 6 × 7 = 42.",
    ],
    [
      "Squares of numbers ending in 5",
      "For 35², multiply 3 by the next number, 4: that makes 12. Write 25 after it: 1,225! In the same way, 65² = 4,225, because 6 × 7 = 42.",
    ],
    [
      "Cuadrados de números acabados en 5",
      "Para 35², multiplica 3 por el número siguiente, 4: son 12. Escribe 25 detrás: ¡1225! Del mismo modo, 65² = 4225, porque 6 × 7 = 42.",
    ],
    [
      "末尾是 5 的数的平方",
      "算 35²，先用 3 乘它后面的数 4，得 12，再在后面写上 25：1225！同样，6 × 7 = 42，所以 65² = 4225。",
    ],
  ],
  [
    ...(["col_rubik_vingt", "saviez", "🎮"] as const),
    [
      "Vingt mouvements suffisent",
      "Un Rubik’s Cube peut être mélangé de plus de 43 milliards de milliards de façons. Et pourtant, on peut toujours le remettre en ordre en 20 mouvements au plus ! Des ordinateurs l’ont vérifié en 2010.",
    ],
    [
      "Twenty moves are enough",
      "A Rubik’s Cube can be mixed up in more than 43 quintillion ways: 43 followed by 18 zeros. And yet it can always be solved in 20 moves or fewer! Computers checked this in 2010.",
    ],
    [
      "Bastan veinte movimientos",
      "Un cubo de Rubik se puede mezclar de más de 43 trillones de maneras: un 43 seguido de 18 ceros. Y, sin embargo, ¡siempre se puede resolver en 20 movimientos o menos! Unos ordenadores lo comprobaron en 2010.",
    ],
    [
      "二十步就够",
      "魔方能打乱成 4300 亿亿种以上的样子。可是不管怎么乱，最多 20 步就能还原！这是 2010 年用计算机验证的。",
    ],
  ],
  [
    ...(["col_nombres_rouges", "saviez", "🧮"] as const),
    [
      "Les nombres négatifs étaient noirs",
      "En Chine, il y a plus de 1 700 ans, on calculait avec des baguettes : rouges pour les nombres positifs, noires pour les négatifs. À la banque, aujourd’hui, c’est le contraire : être « dans le rouge », c’est devoir de l’argent !",
    ],
    [
      "Negative numbers used to be black",
      "In China, more than 1,700 years ago, people calculated with rods: red ones for positive numbers, black ones for negative. At the bank today it is the other way round: being “in the red” means owing money!",
    ],
    [
      "Los números negativos eran negros",
      "En China, hace más de 1700 años, se calculaba con varillas: rojas para los números positivos y negras para los negativos. En el banco, hoy, es al revés: ¡estar «en números rojos» es deber dinero!",
    ],
    [
      "负数曾经是黑色的",
      "1700 多年前，中国人用算筹计算：红色的表示正数，黑色的表示负数。今天的账本正好相反：出现“赤字”，说明欠钱了！",
    ],
  ],
  [
    ...(["col_moyenne_vitesse", "enigme", "⏱"] as const),
    [
      "L’aller et le retour",
      "Un cycliste monte un col à 10 km/h et redescend par la même route à 30 km/h. Quelle est sa vitesse moyenne ?\n\n15 km/h, et non 20. Pour 30 km de montée, il met 3 heures, puis 1 heure pour descendre : 60 km en 4 heures.",
    ],
    [
      "There and back",
      "A cyclist rides up a pass at 10 km/h and down the same road at 30 km/h. What is the average speed?\n\n15 km/h, not 20. For 30 km uphill it takes 3 hours, then 1 hour down: 60 km in 4 hours.",
    ],
    [
      "La ida y la vuelta",
      "Un ciclista sube un puerto a 10 km/h y baja por la misma carretera a 30 km/h. ¿Cuál es su velocidad media?\n\n15 km/h, y no 20. Para 30 km de subida tarda 3 horas, y 1 hora en bajar: 60 km en 4 horas.",
    ],
    [
      "上山和下山",
      "一个人骑车上山，每小时 10 千米；沿原路下山，每小时 30 千米。他的平均速度是多少？\n\n每小时 15 千米，不是 20 千米。假如山路长 30 千米，上山要 3 小时，下山要 1 小时：4 小时走 60 千米。",
    ],
  ],
  [
    ...(["col_zu_chongzhi", "anecdote", "🎯"] as const),
    [
      "Neuf siècles de record",
      "Au Ve siècle, le savant chinois Zu Chongzhi trouva pour π la fraction 355/113. Elle est juste jusqu’à la sixième décimale : 3,141592… Pendant environ neuf siècles, personne au monde ne fit mieux.",
    ],
    [
      "A record for nine centuries",
      "In the 5th century, the Chinese scholar Zu Chongzhi found the fraction 355/113 for π. It is right to the sixth decimal place: 3.141592… For about nine centuries nobody in the world did better.",
    ],
    [
      "Un récord de nueve siglos",
      "En el siglo V, el sabio chino Zu Chongzhi encontró para π la fracción 355/113. Es exacta hasta el sexto decimal: 3,141592… Durante unos nueve siglos, nadie en el mundo lo hizo mejor.",
    ],
    [
      "保持九百年的纪录",
      "公元 5 世纪，祖冲之求出圆周率 π 的近似分数 355/113，精确到小数点后第六位：3.141592……此后大约九百年里，世界上没有人算得更准。",
    ],
  ],
  [
    ...(["col_algebre_mot", "saviez", "📚"] as const),
    [
      "Un livre, deux mots",
      "Vers l’an 820, à Bagdad, al-Khwarizmi écrivit un livre dont le titre contient « al-jabr ». Ce mot a donné « algèbre ». Et son propre nom, traduit en latin, a donné « algorithme » !",
    ],
    [
      "One book, two words",
      "Around the year 820, in Baghdad, al-Khwarizmi wrote a book with “al-jabr” in its title. That word became “algebra”. And his own name, put into Latin, became “algorithm”!",
    ],
    [
      "Un libro, dos palabras",
      "Hacia el año 820, en Bagdad, al-Juarismi escribió un libro cuyo título contiene «al-yabr». De ahí viene «álgebra». Y de su propio nombre, pasado al latín, ¡viene «algoritmo»!",
    ],
    [
      "一本书，两个词",
      "公元 820 年前后，花拉子米在巴格达写了一本书，书名里有“al-jabr”。这个词后来变成了“代数”（algebra）。他自己的名字译成拉丁文，又变成了“算法”（algorithm）！",
    ],
  ],
  [
    ...(["col_truc_1089", "enigme", "🪞"] as const),
    [
      "Le tour du 1089",
      "Choisis un nombre de trois chiffres dont le premier dépasse le dernier d’au moins 2, par exemple 732. Retourne-le et soustrais : 732 − 237 = 495. Retourne le résultat et ajoute : que trouves-tu ?\n\n495 + 594 = 1 089. Toujours 1 089, quel que soit le nombre choisi !",
    ],
    [
      "The 1089 trick",
      "Choose a three-digit number whose first digit is at least 2 more than its last, such as 732. Turn it round and subtract: 732 − 237 = 495. Turn the result round and add: what do you get?\n\n495 + 594 = 1,089. Always 1,089, whichever number you choose!",
    ],
    [
      "El truco del 1089",
      "Elige un número de tres cifras cuya primera cifra supere a la última en 2 o más, por ejemplo 732. Dale la vuelta y resta: 732 − 237 = 495. Da la vuelta al resultado y suma: ¿qué sale?\n\n495 + 594 = 1089. ¡Siempre 1089, elijas el número que elijas!",
    ],
    [
      "1089 的戏法",
      "选一个三位数，第一个数字至少比最后一个大 2，比如 732。把它倒过来再相减：732 − 237 = 495。再把得数倒过来，相加，你得到什么？\n\n495 + 594 = 1089。不管选哪个数，总是 1089！",
    ],
  ],
  [
    ...(["col_braille_points", "anecdote", "📖"] as const),
    [
      "Six points pour tout lire",
      "Louis Braille, aveugle depuis l’enfance, n’avait que 15 ans quand il mit au point son écriture. Chaque signe tient dans six points, en relief ou non : cela fait 64 combinaisons, assez pour les lettres, les chiffres et même la musique.",
    ],
    [
      "Six dots to read everything",
      "Louis Braille, blind since childhood, was only 15 when he worked out his writing. Each sign fits into six dots, raised or not: that makes 64 combinations, enough for letters, digits and even music.",
    ],
    [
      "Seis puntos para leerlo todo",
      "Louis Braille, ciego desde niño, solo tenía 15 años cuando ideó su escritura. Cada signo cabe en seis puntos, en relieve o no: son 64 combinaciones, suficientes para las letras, las cifras e incluso la música.",
    ],
    [
      "六个点读懂一切",
      "路易·布拉耶从小失明，15 岁时就设计出了盲文。每个符号只有六个点，凸起或不凸起，一共 64 种组合，足够表示字母、数字，甚至乐谱。",
    ],
    "Louis Braille (1809–1852)",
  ],
  [
    ...(["col_corde_douze_noeuds", "saviez", "📐"] as const),
    [
      "Un angle droit avec une corde",
      "Fais une boucle de corde avec 12 espaces égaux entre les nœuds. Tends-la en triangle de côtés 3, 4 et 5 : tu obtiens un angle droit parfait, sans équerre ! C’est que 3² + 4² = 5².",
    ],
    [
      "A right angle with a rope",
      "Make a loop of rope with 12 equal spaces between the knots. Stretch it into a triangle with sides 3, 4 and 5: you get a perfect right angle with no set square! That is because 3² + 4² = 5².",
    ],
    [
      "Un ángulo recto con una cuerda",
      "Haz un lazo de cuerda con 12 espacios iguales entre los nudos. Ténsalo en un triángulo de lados 3, 4 y 5: ¡obtienes un ángulo recto perfecto sin escuadra! Es porque 3² + 4² = 5².",
    ],
    [
      "用绳子做直角",
      "用绳子围成一圈，打上结，分成 12 段一样长的。把它拉成边长 3、4、5 的三角形，不用三角尺，就有了一个标准的直角！因为 3² + 4² = 5²。",
    ],
  ],
  [
    ...(["col_pascal_machine", "anecdote", "🧮"] as const),
    [
      "Une machine pour aider son père",
      "Le père de Blaise Pascal passait des heures à calculer des impôts. Pour l’aider, son fils commença à construire, avant d’avoir vingt ans, une machine à roues qui additionnait et gardait les retenues toute seule.",
    ],
    [
      "A machine to help his father",
      "Blaise Pascal’s father spent long hours working out taxes. To help him, his son, not yet twenty, began to build a machine with wheels that added up and carried all by itself.",
    ],
    [
      "Una máquina para ayudar a su padre",
      "El padre de Blaise Pascal se pasaba horas calculando impuestos. Para ayudarlo, su hijo, que aún no tenía veinte años, empezó a construir una máquina de ruedas que hacía ella sola las sumas con llevadas.",
    ],
    [
      "为爸爸造的机器",
      "布莱兹·帕斯卡的父亲常常要花很长时间计算税款。为了帮他，还不到二十岁的帕斯卡开始造一台带齿轮的机器，它会自己做加法，还会自动进位。",
    ],
    "Blaise Pascal (1623–1662)",
  ],
  [
    ...(["col_somme_cubes", "identite", "✨"] as const),
    [
      "Des cubes qui font un carré",
      "1³ + 2³ + 3³ = (1 + 2 + 3)² = 36\n1³ + 2³ + 3³ + 4³ = (1 + 2 + 3 + 4)² = 100\nCela reste vrai aussi loin que l’on va !",
    ],
    [
      "Cubes that make a square",
      "1³ + 2³ + 3³ = (1 + 2 + 3)² = 36\n1³ + 2³ + 3³ + 4³ = (1 + 2 + 3 + 4)² = 100\nIt stays true however far you go!",
    ],
    [
      "Cubos que hacen un cuadrado",
      "1³ + 2³ + 3³ = (1 + 2 + 3)² = 36\n1³ + 2³ + 3³ + 4³ = (1 + 2 + 3 + 4)² = 100\n¡Y es cierto por lejos que llegues!",
    ],
    [
      "立方数拼成平方数",
      "1³ + 2³ + 3³ = (1 + 2 + 3)² = 36\n1³ + 2³ + 3³ + 4³ = (1 + 2 + 3 + 4)² = 100\n不管加到多远，都成立！",
    ],
  ],
  [
    ...(["col_fibonacci_tournesol", "saviez", "🌸"] as const),
    [
      "Les spirales du tournesol",
      "Compte les spirales de graines d’un tournesol, dans un sens puis dans l’autre. Tu trouves le plus souvent 34 et 55, ou 55 et 89. Ces nombres se suivent dans la suite 1, 1, 2, 3, 5, 8, 13… où chacun est la somme des deux d’avant.",
    ],
    [
      "The spirals of a sunflower",
      "Count the spirals of seeds in a sunflower, one way and then the other. You will mostly find 34 and 55, or 55 and 89. These numbers follow each other in the sequence 1, 1, 2, 3, 5, 8, 13… where each is the sum of the two before it.",
    ],
    [
      "Las espirales del girasol",
      "Cuenta las espirales de semillas de un girasol, en un sentido y en el otro. Casi siempre salen 34 y 55, o 55 y 89. Esos números van seguidos en la sucesión 1, 1, 2, 3, 5, 8, 13…, donde cada uno es la suma de los dos anteriores.",
    ],
    [
      "向日葵的螺旋",
      "数一数向日葵花盘上籽的螺旋线，先数一个方向，再数另一个方向。多半是 34 和 55，或者 55 和 89。它们是数列 1、1、2、3、5、8、13……里相邻的两个数，每个数都是前两个数的和。",
    ],
  ],
  [
    ...(["col_premier_geant", "saviez", "🚀"] as const),
    [
      "Un nombre premier géant",
      "En 2024, on a découvert un nombre premier de plus de 41 millions de chiffres : c’est 2 à la puissance 136 279 841, moins 1. Imprimé en entier, il remplirait des milliers de pages.",
    ],
    [
      "A giant prime number",
      "In 2024 a prime number with more than 41 million digits was discovered: 2 to the power of 136,279,841, minus 1. Printed in full, it would fill thousands of pages.",
    ],
    [
      "Un número primo gigante",
      "En 2024 se descubrió un número primo de más de 41 millones de cifras: 2 elevado a 136 279 841, menos 1. Impreso entero, llenaría miles de páginas.",
    ],
    [
      "巨大的质数",
      "2024 年，人们发现了一个有 4100 多万位的质数：2 的 136279841 次方减 1。把它全部印出来，要好几千页纸。",
    ],
  ],
  [
    ...(["col_euclide_premiers", "saviez", "🔑"] as const),
    [
      "Il y en a toujours un autre",
      "Les nombres premiers ne s’arrêtent jamais. Euclide l’a prouvé il y a 2 300 ans : multiplie tous ceux que tu connais et ajoute 1. Aucun d’eux ne divise le résultat, donc il en existe forcément un autre !",
    ],
    [
      "There is always another one",
      "Prime numbers never end. Euclid proved it 2,300 years ago: multiply all those you know and add 1. None of them divides the result, so there has to be another one!",
    ],
    [
      "Siempre hay otro más",
      "Los números primos no se acaban nunca. Euclides lo demostró hace 2300 años: multiplica todos los que conoces y suma 1. Ninguno de ellos divide el resultado, así que tiene que haber otro.",
    ],
    [
      "总会有下一个",
      "质数永远数不完。2300 年前，欧几里得就证明了：把你知道的质数全部相乘，再加 1，它们都不能整除这个得数，所以一定还有别的质数！",
    ],
  ],
  [
    ...(["col_pasteque_eau", "enigme", "☀"] as const),
    [
      "La pastèque au soleil",
      "Une pastèque de 10 kg contient 99 % d’eau. Au soleil, elle sèche un peu : il n’y a plus que 98 % d’eau. Combien pèse-t-elle ?\n\n5 kg seulement ! Les 100 g qui ne sont pas de l’eau sont restés. Ils faisaient 1 % du poids, ils en font 2 % maintenant.",
    ],
    [
      "The melon in the sun",
      "A 10 kg watermelon is 99% water. In the sun it dries a little: now it is only 98% water. How much does it weigh?\n\nOnly 5 kg! The 100 g that are not water are still there. They were 1% of the weight, and now they are 2%.",
    ],
    [
      "La sandía al sol",
      "Una sandía de 10 kg tiene un 99 % de agua. Al sol se seca un poco: ahora solo tiene un 98 % de agua. ¿Cuánto pesa?\n\n¡Solo 5 kg! Los 100 g que no son agua siguen ahí. Eran el 1 % del peso y ahora son el 2 %.",
    ],
    [
      "太阳下的西瓜",
      "一个西瓜重 10 千克，含水 99%。在太阳下晒干了一点，含水变成 98%。它现在多重？\n\n只有 5 千克！不是水的那 100 克还在，原来占 1%，现在占 2%。",
    ],
  ],
  [
    ...(["col_nightingale_graphique", "anecdote", "📊"] as const),
    [
      "Sauver des vies avec un graphique",
      "L’infirmière Florence Nightingale voulait convaincre le gouvernement britannique : à l’armée, les maladies tuaient bien plus que les blessures. Elle dessina un diagramme en pétales que tout le monde pouvait comprendre, et les hôpitaux furent améliorés.",
    ],
    [
      "Saving lives with a chart",
      "The nurse Florence Nightingale wanted to convince the British government: in the army, disease killed far more people than wounds did. She drew a chart with petals that anybody could understand, and the hospitals were improved.",
    ],
    [
      "Salvar vidas con un gráfico",
      "La enfermera Florence Nightingale quería convencer al Gobierno británico: en el ejército, las enfermedades mataban mucho más que las heridas. Dibujó un gráfico con pétalos que cualquiera podía entender, y los hospitales mejoraron.",
    ],
    [
      "用图表救人",
      "护士弗洛伦斯·南丁格尔想说服英国政府：军队里死于疾病的人，比死于伤口的多得多。她画了一张像花瓣一样的图，人人都看得懂，医院也因此得到了改善。",
    ],
    "Florence Nightingale (1820–1910)",
  ],
  [
    ...(["col_trente_sept", "identite", "🎵"] as const),
    ["Le refrain de 37", "37 × 3 = 111\n37 × 6 = 222\n37 × 9 = 333\n37 × 12 = 444\nEt ainsi jusqu’à 37 × 27 = 999."],
    ["The tune of 37", "37 × 3 = 111\n37 × 6 = 222\n37 × 9 = 333\n37 × 12 = 444\nAnd so on, up to 37 × 27 = 999."],
    ["La canción del 37", "37 × 3 = 111\n37 × 6 = 222\n37 × 9 = 333\n37 × 12 = 444\nY así hasta 37 × 27 = 999."],
    ["37 的旋律", "37 × 3 = 111\n37 × 6 = 222\n37 × 9 = 333\n37 × 12 = 444\n一直到 37 × 27 = 999。"],
  ],
  [
    ...(["col_kovalevskaya_murs", "anecdote", "📜"] as const),
    [
      "Des formules sur les murs",
      "Quand Sofia Kovalevskaïa était petite, le papier peint manqua pour sa chambre. On colla au mur de vieilles feuilles d’un cours de mathématiques. Elle passa des heures à les regarder, et devint la première femme professeure de mathématiques à l’université de Stockholm.",
    ],
    [
      "Formulas on the walls",
      "When Sofia Kovalevskaya was little, there was not enough wallpaper for her room. Old sheets of a mathematics course were pasted on the wall instead. She looked at them for hours, and became the first woman to be professor of mathematics at Stockholm University.",
    ],
    [
      "Fórmulas en las paredes",
      "Cuando Sofia Kovalévskaya era pequeña, faltó papel pintado para su cuarto. Pegaron en la pared hojas viejas de un curso de matemáticas. Ella las miraba durante horas, y llegó a ser la primera mujer catedrática de matemáticas de la Universidad de Estocolmo.",
    ],
    [
      "墙上的公式",
      "索菲娅·柯瓦列夫斯卡娅小时候，家里的墙纸不够用，她的房间就糊上了旧的数学讲义。她常常一看就是几个小时，后来成为斯德哥尔摩大学第一位女数学教授。",
    ],
    "Sofia Kovalevskaya (1850–1891)",
  ],
  [
    ...(["col_portes_cent", "enigme", "🔑"] as const),
    [
      "Les cent portes",
      "100 portes sont fermées. Un premier élève les ouvre toutes. Le deuxième change une porte sur 2, le troisième une sur 3, et ainsi jusqu’au centième. Combien restent ouvertes ?\n\n10 : les portes 1, 4, 9, 16… 100. Seuls les carrés ont un nombre impair de diviseurs.",
    ],
    [
      "The hundred doors",
      "100 doors are shut. A first pupil opens them all. The second changes every 2nd door, the third every 3rd, and so on up to the hundredth. How many stay open?\n\n10: doors 1, 4, 9, 16… 100. Only square numbers have an odd number of divisors.",
    ],
    [
      "Las cien puertas",
      "Hay 100 puertas cerradas. Un primer alumno las abre todas. El segundo cambia una de cada 2, el tercero una de cada 3, y así hasta el centésimo. ¿Cuántas quedan abiertas?\n\n10: las puertas 1, 4, 9, 16… 100. Solo los cuadrados tienen un número impar de divisores.",
    ],
    [
      "一百扇门",
      "100 扇门都关着。第一个学生把门全部打开；第二个学生每隔一扇改变一次（第 2、4、6……扇），第三个学生改变第 3、6、9……扇，一直到第一百个学生。最后有几扇门开着？\n\n10 扇：第 1、4、9、16……100 扇。只有平方数的因数个数是奇数。",
    ],
  ],
  [
    ...(["col_pavage_chapeau", "saviez", "🎨"] as const),
    [
      "Le chapeau qui ne se répète jamais",
      "En 2023, on a annoncé la découverte d’une forme en chapeau à 13 côtés. Elle couvre un sol aussi grand qu’on veut, sans trou, mais le motif ne se répète jamais régulièrement. Son découvreur, David Smith, cherchait des formes par plaisir !",
    ],
    [
      "The hat that never repeats",
      "In 2023 the discovery of a hat-shaped tile with 13 sides was announced. It covers a floor of any size without gaps, but the pattern never repeats regularly. David Smith, who found it, looks for shapes as a hobby!",
    ],
    [
      "El sombrero que nunca se repite",
      "En 2023 se anunció el descubrimiento de una pieza de 13 lados con forma de sombrero. Cubre un suelo de cualquier tamaño sin huecos, pero el dibujo nunca se repite con regularidad. Su descubridor, David Smith, ¡buscaba formas por afición!",
    ],
    [
      "永不重复的“帽子”",
      "2023 年，人们公布了一种新发现的形状，像顶帽子，有 13 条边。用它铺地，铺多大都没有缝隙，图案却永远不会有规律地重复。发现它的大卫·史密斯，只是喜欢琢磨形状！",
    ],
  ],
  [
    ...(["col_enigme_fratrie", "enigme", "👨‍👩‍👧‍👦"] as const),
    [
      "Frères et sœurs",
      "Une fille a autant de frères que de sœurs. Mais chacun de ses frères a deux fois plus de sœurs que de frères. Combien d’enfants y a-t-il ?\n\n7 : quatre filles et trois garçons.",
    ],
    [
      "Brothers and sisters",
      "A girl has as many brothers as sisters. But each of her brothers has twice as many sisters as brothers. How many children are there?\n\n7: four girls and three boys.",
    ],
    [
      "Hermanos y hermanas",
      "Una niña tiene tantos hermanos como hermanas. Pero cada uno de sus hermanos tiene el doble de hermanas que de hermanos. ¿Cuántos niños son en total?\n\n7: cuatro niñas y tres niños.",
    ],
    [
      "兄弟姐妹",
      "一个女孩的兄弟和姐妹一样多。可是她的每个兄弟，姐妹都是兄弟的两倍。这家一共有几个孩子？\n\n7 个：四个女孩，三个男孩。",
    ],
  ],
  [
    ...(["col_zero_neuf", "identite", "💯"] as const),
    [
      "0,999… et 1",
      "1 ÷ 3 = 0,333…\nMultiplie les deux côtés par 3 : 1 = 0,999…\nCe n’est pas « presque » 1. Avec des 9 qui ne s’arrêtent jamais, c’est exactement 1 !",
    ],
    [
      "0.999… and 1",
      "1 ÷ 3 = 0.333…\nMultiply both sides by 3: 1 = 0.999…\nIt is not “nearly” 1. With 9s that never end, it is exactly 1!",
    ],
    [
      "0,999… y 1",
      "1 ÷ 3 = 0,333…\nMultiplica los dos lados por 3: 1 = 0,999…\nNo es «casi» 1. Con nueves que no se acaban nunca, ¡es exactamente 1!",
    ],
    [
      "0.999…… 和 1",
      "1 ÷ 3 = 0.333……\n两边都乘 3：1 = 0.999……\n它不是“差不多”等于 1。9 一直写下去，永不停止，就正好等于 1！",
    ],
  ],
  [
    ...(["col_pi_jour", "saviez", "🎉"] as const),
    [
      "Le jour de π",
      "Dans certains pays, on écrit le 14 mars 3/14. Comme π vaut 3,14 environ, ce jour est devenu sa fête. Depuis 2020, c’est aussi la Journée internationale des mathématiques.",
    ],
    [
      "Pi Day",
      "In some countries, 14 March is written 3/14. As π is about 3.14, that day has become its party. Since 2020 it has also been the International Day of Mathematics.",
    ],
    [
      "El día de π",
      "En algunos países, el 14 de marzo se escribe 3/14. Como π vale 3,14 aproximadamente, ese día se ha convertido en su fiesta. Desde 2020 es también el Día Internacional de las Matemáticas.",
    ],
    [
      "π 的节日",
      "有些国家把 3 月 14 日写成 3/14。π 大约等于 3.14，所以这一天就成了它的节日。从 2020 年起，这天也是国际数学日。",
    ],
  ],
  [
    ...(["col_qr_abime", "saviez", "📱"] as const),
    [
      "Lisible même abîmé",
      "Certains QR codes restent lisibles même quand près d’un tiers du dessin est sale ou déchiré. Ils contiennent des nombres en plus, qui permettent de retrouver par le calcul ce qui manque.",
    ],
    [
      "Readable even when damaged",
      "Some QR codes can still be read when nearly a third of the pattern is dirty or torn. They hold extra numbers from which the missing part can be worked out.",
    ],
    [
      "Legible aunque esté roto",
      "Algunos códigos QR se pueden leer aunque casi un tercio del dibujo esté sucio o roto. Contienen números de más, con los que se calcula lo que falta.",
    ],
    [
      "破了也能扫",
      "有些二维码就算将近三分之一弄脏或撕破了，也还能扫出来。因为里面多存了一些数，缺掉的部分可以用它们算回来。",
    ],
  ],
  [
    ...(["col_quatre_couleurs", "saviez", "🗺"] as const),
    [
      "Quatre couleurs suffisent",
      "Pour colorier une carte sans que deux pays voisins aient la même couleur, quatre couleurs suffisent toujours, si chaque pays est d’un seul tenant. On l’a deviné en 1852, mais il a fallu attendre 1976 et un ordinateur pour le prouver.",
    ],
    [
      "Four colours are enough",
      "To colour a map so that no two neighbouring countries have the same colour, four colours are always enough, if every country is in one piece. Somebody guessed it in 1852, but it took until 1976, and a computer, to prove it.",
    ],
    [
      "Bastan cuatro colores",
      "Para colorear un mapa sin que dos países vecinos tengan el mismo color, siempre bastan cuatro colores, si cada país es de una sola pieza. Alguien lo adivinó en 1852, pero hubo que esperar a 1976, y a un ordenador, para demostrarlo.",
    ],
    [
      "四种颜色就够",
      "给地图涂色，让相邻的国家颜色不同：只要每个国家都连成一片，四种颜色总是够用。1852 年就有人猜到了，可是直到 1976 年，才借助计算机证明出来。",
    ],
  ],
  [
    ...(["col_johnson_orbite", "anecdote", "🛸"] as const),
    [
      "« Demandez-lui de vérifier »",
      "En 1962, avant de s’envoler autour de la Terre, l’astronaute John Glenn se méfiait des calculs de l’ordinateur. Il demanda que Katherine Johnson les refasse à la main. Les nombres étaient bons : il partit.",
    ],
    [
      "“Get Katherine to check the numbers”",
      "In 1962, before he flew around the Earth, the astronaut John Glenn did not quite trust the computer’s calculations. He asked for Katherine Johnson to do them again by hand. The numbers were right, and off he went.",
    ],
    [
      "«Que lo compruebe ella»",
      "En 1962, antes de volar alrededor de la Tierra, el astronauta John Glenn no se fiaba del todo de los cálculos del ordenador. Pidió que Katherine Johnson los repitiera a mano. Los números eran correctos, y despegó.",
    ],
    [
      "“请她再算一遍”",
      "1962 年，宇航员约翰·格伦要绕地球飞行。他不太放心计算机的结果，请凯瑟琳·约翰逊用手再算一遍。数字都对，他才出发。",
    ],
    "Katherine Johnson (1918–2020)",
  ],
  [
    ...(["col_amis_220", "saviez", "🤝"] as const),
    [
      "Des nombres amis",
      "Additionne tous les diviseurs de 220 plus petits que lui : tu trouves 284. Fais pareil avec 284 : tu retombes sur 220 ! Depuis l’Antiquité, on les appelle des nombres amis.",
    ],
    [
      "Friendly numbers",
      "Add up all the divisors of 220 that are smaller than itself: you get 284. Do the same with 284: you are back at 220! Since ancient times they have been called amicable, or friendly, numbers.",
    ],
    [
      "Números amigos",
      "Suma todos los divisores de 220 menores que él: sale 284. Haz lo mismo con 284: ¡vuelves a 220! Desde la Antigüedad se llaman números amigos.",
    ],
    [
      "亲和数",
      "把 220 的所有比它小的因数加起来，得 284。再对 284 这样做，又回到 220！从古代起，人们就把它们叫作“亲和数”。",
    ],
  ],
  [
    ...(["col_goldbach_pairs", "saviez", "❓"] as const),
    [
      "Une question facile, sans réponse",
      "8 = 3 + 5, 20 = 7 + 13, 100 = 3 + 97… Chaque nombre pair à partir de 4 semble être la somme de deux nombres premiers. On l’a vérifié pour des milliards de milliards de nombres, mais personne n’a pu le prouver depuis 1742 !",
    ],
    [
      "An easy question with no answer",
      "8 = 3 + 5, 20 = 7 + 13, 100 = 3 + 97… Every even number from 4 on seems to be the sum of two primes. It has been checked for billions of billions of numbers, but nobody has been able to prove it since 1742!",
    ],
    [
      "Una pregunta fácil sin respuesta",
      "8 = 3 + 5, 20 = 7 + 13, 100 = 3 + 97… Cada número par a partir del 4 parece ser la suma de dos números primos. Se ha comprobado con trillones de números, ¡pero nadie ha podido demostrarlo desde 1742!",
    ],
    [
      "简单却没有答案的问题",
      "8 = 3 + 5，20 = 7 + 13，100 = 3 + 97……从 4 开始，每个偶数好像都是两个质数的和。人们已经验证了亿亿个数，可是从 1742 年到现在，还没有人能证明它！",
    ],
  ],
  [
    ...(["col_echecs_debuts", "saviez", "👑"] as const),
    [
      "Cent millions de débuts",
      "Aux échecs, quand chaque joueur n’a joué que trois coups, il existe déjà plus de 100 millions de débuts de partie différents. Une longue partie n’est donc presque jamais la copie d’une autre !",
    ],
    [
      "A hundred million beginnings",
      "In chess, when each player has made only three moves, there are already more than 100 million different ways for the game to have begun. So a long game is hardly ever a copy of another!",
    ],
    [
      "Cien millones de comienzos",
      "En el ajedrez, cuando cada jugador solo ha hecho tres jugadas, ya hay más de 100 millones de comienzos distintos. ¡Por eso una partida larga casi nunca es copia de otra!",
    ],
    ["一亿种开局", "下国际象棋时，双方各走三步，就已经有一亿多种不同的走法。所以一盘长棋几乎不会和别的棋完全一样！"],
  ],
];
