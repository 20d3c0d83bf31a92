// Texts of the nine lessons and their explanations, in French, English, Spanish and Chinese.
import type { Translations } from "../../core/language/text-pack.ts";

/**
 * Each row holds one text in the fixed order French, English, Spanish, Chinese, and placeholders
 * such as {carry} keep the same name in all four columns. The French rules, reasons and
 * prerequisites repeat the strings of lessons.ts word for word, so change both together.
 * Prerequisites are stored piece by piece: times5 joins two pieces with a space, and no row holds
 * that joined text, so it must be handled as the pieces from prerequisitesOf. Multipliers 8 and 3
 * share one complement row. The title is a template here, but a finished string such as
 * "Multiplier par 11" in a lesson.
 */
export const lessonRows = (): readonly Translations[] => [
  ["Multiplier par {multiplier}", "Multiply by {multiplier}", "Multiplicar por {multiplier}", "乘以 {multiplier}"],

  // ---- rules
  [
    "On additionne chaque chiffre et son voisin de droite. Le chiffre des unités n’a pas de voisin : on ajoute 0. Tout à gauche, on recopie le premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "Add each digit to its right-hand neighbour. The units digit has no neighbour: add 0. At the far left, copy the first digit. At every step, add the carry too.",
    "Suma cada cifra y su vecina de la derecha. La cifra de las unidades no tiene vecina: suma 0. En el extremo izquierdo, copia la primera cifra. En cada paso, suma también la llevada.",
    "把每个数字和它右边的邻居相加。个位右边没有邻居，就加 0。到了最左边，照抄第一个数字。每一步都别忘了加上进位。",
  ],
  [
    "On double chaque chiffre, puis on ajoute son voisin de droite. Le chiffre des unités n’a pas de voisin : on ajoute 0. Tout à gauche, on recopie le premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "Double each digit, then add its right-hand neighbour. The units digit has no neighbour: add 0. At the far left, copy the first digit. At every step, add the carry too.",
    "Dobla cada cifra y suma su vecina de la derecha. La cifra de las unidades no tiene vecina: suma 0. En el extremo izquierdo, copia la primera cifra. En cada paso, suma también la llevada.",
    "把每个数字翻倍，再加上它右边的邻居。个位右边没有邻居，就加 0。到了最左边，照抄第一个数字。每一步都别忘了加上进位。",
  ],
  [
    "On prend la moitié entière du voisin de droite, et 5 de plus si le chiffre lui-même est impair. Le chiffre des unités n’a pas de voisin : sa moitié compte 0. Tout à gauche, on écrit la moitié entière du premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "Take the integer half of the right-hand neighbour, and 5 more if the digit itself is odd. The units digit has no neighbour: that half counts as 0. At the far left, write the integer half of the first digit. At every step, add the carry too.",
    "Toma la mitad entera de la vecina de la derecha, y 5 más si la propia cifra es impar. La cifra de las unidades no tiene vecina: esa mitad cuenta 0. En el extremo izquierdo, escribe la mitad entera de la primera cifra. En cada paso, suma también la llevada.",
    "取右边邻居的一半（取整）；如果这个数字本身是奇数，再加 5。个位右边没有邻居，那一半就算 0。到了最左边，写上第一个数字的一半（取整）。每一步都别忘了加上进位。",
  ],
  [
    "On prend chaque chiffre et on ajoute la moitié entière de son voisin de droite, plus 5 si le chiffre est impair. Le chiffre des unités n’a pas de voisin : cette moitié compte 0. Tout à gauche, on écrit la moitié entière du premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "Take each digit and add the integer half of its right-hand neighbour, plus 5 if the digit is odd. The units digit has no neighbour: that half counts as 0. At the far left, write the integer half of the first digit. At every step, add the carry too.",
    "Toma cada cifra y suma la mitad entera de su vecina de la derecha, más 5 si la cifra es impar. La cifra de las unidades no tiene vecina: esa mitad cuenta 0. En el extremo izquierdo, escribe la mitad entera de la primera cifra. En cada paso, suma también la llevada.",
    "取这个数字，加上右边邻居的一半（取整）；如果这个数字是奇数，再加 5。个位右边没有邻居，那一半就算 0。到了最左边，写上第一个数字的一半（取整）。每一步都别忘了加上进位。",
  ],
  [
    "On double chaque chiffre et on ajoute la moitié entière de son voisin de droite, plus 5 si le chiffre est impair. Le chiffre des unités n’a pas de voisin : cette moitié compte 0. Tout à gauche, on écrit la moitié entière du premier chiffre. À chaque étape, on ajoute aussi la retenue.",
    "Double each digit and add the integer half of its right-hand neighbour, plus 5 if the digit is odd. The units digit has no neighbour: that half counts as 0. At the far left, write the integer half of the first digit. At every step, add the carry too.",
    "Dobla cada cifra y suma la mitad entera de su vecina de la derecha, más 5 si la cifra es impar. La cifra de las unidades no tiene vecina: esa mitad cuenta 0. En el extremo izquierdo, escribe la mitad entera de la primera cifra. En cada paso, suma también la llevada.",
    "把这个数字翻倍，加上右边邻居的一半（取整）；如果这个数字是奇数，再加 5。个位右边没有邻居，那一半就算 0。到了最左边，写上第一个数字的一半（取整）。每一步都别忘了加上进位。",
  ],
  [
    "Aux unités, on écrit ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on prend ce qui manque pour faire 9 et on ajoute le voisin de droite. Tout à gauche, on écrit le premier chiffre moins 1. À chaque étape, on ajoute aussi la retenue.",
    "In the units, write what the digit needs to make 10. For the other digits, take what they need to make 9 and add the right-hand neighbour. At the far left, write the first digit minus 1. At every step, add the carry too.",
    "En las unidades, escribe lo que le falta a la cifra para llegar a 10. En las demás cifras, toma lo que falta para llegar a 9 y suma la vecina de la derecha. En el extremo izquierdo, escribe la primera cifra menos 1. En cada paso, suma también la llevada.",
    "个位上，写出这个数字差多少到 10。其他数字，先看它差多少到 9，再加上右边的邻居。到了最左边，写上第一个数字减 1。每一步都别忘了加上进位。",
  ],
  [
    "Aux unités, on double ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on double ce qui manque pour faire 9 et on ajoute le voisin de droite. Tout à gauche, on écrit le premier chiffre moins 2. À chaque étape, on ajoute aussi la retenue.",
    "In the units, double what the digit needs to make 10. For the other digits, double what they need to make 9 and add the right-hand neighbour. At the far left, write the first digit minus 2. At every step, add the carry too.",
    "En las unidades, dobla lo que le falta a la cifra para llegar a 10. En las demás cifras, dobla lo que falta para llegar a 9 y suma la vecina de la derecha. En el extremo izquierdo, escribe la primera cifra menos 2. En cada paso, suma también la llevada.",
    "个位上，把这个数字到 10 的差翻倍。其他数字，把它到 9 的差翻倍，再加上右边的邻居。到了最左边，写上第一个数字减 2。每一步都别忘了加上进位。",
  ],
  [
    "Aux unités, on prend ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on prend ce qui manque pour faire 9 et on ajoute la moitié entière du voisin de droite. Un chiffre impair donne toujours 5 de plus. Tout à gauche, on écrit la moitié entière du premier chiffre moins 1 ; à chaque étape, on ajoute aussi la retenue.",
    "In the units, take what the digit needs to make 10. For the other digits, take what they need to make 9 and add the integer half of the right-hand neighbour. An odd digit always gives 5 more. At the far left, write the integer half of the first digit minus 1; at every step, add the carry too.",
    "En las unidades, toma lo que le falta a la cifra para llegar a 10. En las demás cifras, toma lo que falta para llegar a 9 y suma la mitad entera de la vecina de la derecha. Una cifra impar siempre da 5 más. En el extremo izquierdo, escribe la mitad entera de la primera cifra menos 1; en cada paso, suma también la llevada.",
    "个位上，看这个数字差多少到 10。其他数字，先看它差多少到 9，再加上右边邻居的一半（取整）。遇到奇数，总要再加 5。到了最左边，写上第一个数字的一半（取整）减 1；每一步都别忘了加上进位。",
  ],
  [
    "Aux unités, on double ce qui manque au chiffre pour faire 10. Pour les autres chiffres, on double ce qui manque pour faire 9 et on ajoute la moitié entière du voisin de droite. Un chiffre impair donne toujours 5 de plus. Tout à gauche, on écrit la moitié entière du premier chiffre moins 2 ; à chaque étape, on ajoute aussi la retenue.",
    "In the units, double what the digit needs to make 10. For the other digits, double what they need to make 9 and add the integer half of the right-hand neighbour. An odd digit always gives 5 more. At the far left, write the integer half of the first digit minus 2; at every step, add the carry too.",
    "En las unidades, dobla lo que le falta a la cifra para llegar a 10. En las demás cifras, dobla lo que falta para llegar a 9 y suma la mitad entera de la vecina de la derecha. Una cifra impar siempre da 5 más. En el extremo izquierdo, escribe la mitad entera de la primera cifra menos 2; en cada paso, suma también la llevada.",
    "个位上，把这个数字到 10 的差翻倍。其他数字，把它到 9 的差翻倍，再加上右边邻居的一半（取整）。遇到奇数，总要再加 5。到了最左边，写上第一个数字的一半（取整）减 2；每一步都别忘了加上进位。",
  ],

  // ---- reasons for the rules
  [
    "11, c’est 10 + 1. Dix fois le nombre, ce sont les mêmes chiffres décalés d’un rang vers la gauche. Quand on ajoute encore une fois le nombre, chaque chiffre rencontre donc son voisin de droite.",
    "11 is 10 + 1. Ten times the number is the same digits, moved one place to the left. Add the number once more, and each digit meets its right-hand neighbour.",
    "11 es 10 + 1. Diez veces el número son las mismas cifras, movidas un lugar a la izquierda. Al sumar el número una vez más, cada cifra se encuentra con su vecina de la derecha.",
    "11 就是 10 + 1。一个数的 10 倍，就是同样的数字整体向左移一位。再加上这个数一次，每个数字就正好遇到它右边的邻居。",
  ],
  [
    "12, c’est 10 + 2. Dix fois le nombre décale les chiffres d’un rang : le voisin de droite arrive dans la colonne. Les deux fois qui restent doublent le chiffre lui-même.",
    "12 is 10 + 2. Ten times the number moves the digits one place: the right-hand neighbour arrives in the column. The two times that are left double the digit itself.",
    "12 es 10 + 2. Diez veces el número mueve las cifras un lugar: la vecina de la derecha llega a la columna. Las dos veces que quedan doblan la propia cifra.",
    "12 就是 10 + 2。10 倍让数字整体移一位，右边的邻居就来到这一列。剩下的 2 倍，就是把这个数字本身翻倍。",
  ],
  [
    "5, c’est 10 ÷ 2 : on prend la moitié de dix fois le nombre. Dans chaque colonne arrive donc la moitié du voisin de droite. Si un chiffre est impair, il reste 1 à partager ; un rang plus à droite, ce 1 vaut 10, et sa moitié est 5.",
    "5 is 10 ÷ 2: take half of ten times the number. So half of the right-hand neighbour arrives in each column. If a digit is odd, there is 1 left to share; one place further right this 1 is worth 10, and half of that is 5.",
    "5 es 10 ÷ 2: tomamos la mitad de diez veces el número. Así llega a cada columna la mitad de la vecina de la derecha. Si una cifra es impar, queda 1 por repartir; un lugar más a la derecha, ese 1 vale 10, y su mitad es 5.",
    "5 就是 10 ÷ 2，也就是取这个数 10 倍的一半。所以每一列都会来到右边邻居的一半。如果一个数字是奇数，分完还剩 1；往右一位，这个 1 就当 10 用，它的一半是 5。",
  ],
  [
    "6, c’est 5 + 1. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Une fois de plus, et le chiffre lui-même s’ajoute.",
    "6 is 5 + 1. Five times the number gives half of the neighbour, and 5 more for an odd digit. One more time, and the digit itself is added.",
    "6 es 5 + 1. Cinco veces el número da la mitad de la vecina, y 5 más para una cifra impar. Una vez más, y se suma la propia cifra.",
    "6 就是 5 + 1。5 倍得到邻居的一半，遇到奇数再加 5。还有 1 倍，就是加上这个数字本身。",
  ],
  [
    "7, c’est 5 + 2. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Deux fois de plus, et le double du chiffre s’ajoute.",
    "7 is 5 + 2. Five times the number gives half of the neighbour, and 5 more for an odd digit. Two more times, and double the digit is added.",
    "7 es 5 + 2. Cinco veces el número da la mitad de la vecina, y 5 más para una cifra impar. Dos veces más, y se suma el doble de la cifra.",
    "7 就是 5 + 2。5 倍得到邻居的一半，遇到奇数再加 5。还有 2 倍，就是加上这个数字的两倍。",
  ],
  [
    "9, c’est 10 − 1 : pour 23 × 9, on part de 230 et on retire 23. Au lieu de retirer 23, on ajoute 77, ce qui lui manque pour faire 100, puis on rend les 100. C’est le « moins 1 » tout à gauche.",
    "9 is 10 − 1: for 23 × 9, start from 230 and take away 23. Instead of taking away 23, add 77, which is what it needs to make 100, then give the 100 back. That is the “minus 1” at the far left.",
    "9 es 10 − 1: para 23 × 9, partimos de 230 y quitamos 23. En lugar de quitar 23, sumamos 77, que es lo que le falta para llegar a 100, y luego devolvemos los 100. Es el «menos 1» del extremo izquierdo.",
    "9 就是 10 − 1：算 23 × 9，先有 230，再减去 23。不减 23，改成加 77（23 差 77 到 100），最后把多出来的 100 还回去。这就是最左边的“减 1”。",
  ],
  [
    "8, c’est 10 − 2 : pour 23 × 8, on part de 230 et on retire deux fois 23. À la place, on ajoute deux fois 77, ce qui manque à 23 pour faire 100, puis on rend les 200 : c’est le « moins 2 » tout à gauche. Ici, pas de moitié du voisin ni de 5 en plus.",
    "8 is 10 − 2: for 23 × 8, start from 230 and take away 23 twice. Instead, add 77 twice, which is what 23 needs to make 100, then give the 200 back: that is the “minus 2” at the far left. There is no half of the neighbour here, and no extra 5.",
    "8 es 10 − 2: para 23 × 8, partimos de 230 y quitamos 23 dos veces. En su lugar, sumamos dos veces 77, que es lo que le falta a 23 para llegar a 100, y luego devolvemos los 200: es el «menos 2» del extremo izquierdo. Aquí no hay mitad de la vecina ni 5 de más.",
    "8 就是 10 − 2：算 23 × 8，先有 230，再减去两个 23。不减 23，改成加两个 77（23 差 77 到 100），最后把多出来的 200 还回去，这就是最左边的“减 2”。这里不用邻居的一半，也不用额外加 5。",
  ],
  [
    "4, c’est 5 − 1. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Au lieu de retirer 23 une fois, on ajoute 77, ce qui lui manque pour faire 100, puis on rend les 100 : c’est le « moins 1 » tout à gauche.",
    "4 is 5 − 1. Five times the number gives half of the neighbour, and 5 more for an odd digit. Instead of taking away 23 once, add 77, which is what it needs to make 100, then give the 100 back: that is the “minus 1” at the far left.",
    "4 es 5 − 1. Cinco veces el número da la mitad de la vecina, y 5 más para una cifra impar. En lugar de quitar 23 una vez, sumamos 77, que es lo que le falta para llegar a 100, y luego devolvemos los 100: es el «menos 1» del extremo izquierdo.",
    "4 就是 5 − 1。5 倍得到邻居的一半，遇到奇数再加 5。不减 23，改成加 77（23 差 77 到 100），最后把多出来的 100 还回去，这就是最左边的“减 1”。",
  ],
  [
    "3, c’est 5 − 2. Cinq fois le nombre donne la moitié du voisin, et 5 de plus pour un chiffre impair. Au lieu de retirer deux fois 23, on ajoute deux fois 77, ce qui lui manque pour faire 100, puis on rend les 200 : c’est le « moins 2 » tout à gauche.",
    "3 is 5 − 2. Five times the number gives half of the neighbour, and 5 more for an odd digit. Instead of taking away 23 twice, add 77 twice, which is what it needs to make 100, then give the 200 back: that is the “minus 2” at the far left.",
    "3 es 5 − 2. Cinco veces el número da la mitad de la vecina, y 5 más para una cifra impar. En lugar de quitar 23 dos veces, sumamos dos veces 77, que es lo que le falta para llegar a 100, y luego devolvemos los 200: es el «menos 2» del extremo izquierdo.",
    "3 就是 5 − 2。5 倍得到邻居的一半，遇到奇数再加 5。不减两个 23，改成加两个 77（23 差 77 到 100），最后把多出来的 200 还回去，这就是最左边的“减 2”。",
  ],

  // ---- prerequisites
  [
    "Savoir additionner deux chiffres et garder une retenue.",
    "Be able to add two digits and carry.",
    "Saber sumar dos cifras y guardar una llevada.",
    "会把两个数字相加，并会进位。",
  ],
  [
    "Savoir additionner, doubler un chiffre et garder une retenue. On avance de droite à gauche.",
    "Be able to add, double a digit and carry. Work from right to left.",
    "Saber sumar, doblar una cifra y guardar una llevada. Se avanza de derecha a izquierda.",
    "会加法，会把一个数字翻倍，并会进位。从右往左算。",
  ],
  [
    "La moitié entière de 7 est 3 : on oublie ce qui vient après la virgule. On ajoute 5 quand le chiffre lui-même est impair, pas quand son voisin l’est.",
    "The integer half of 7 is 3: ignore the fractional part. Add 5 when the current digit is odd, not when its neighbour is odd.",
    "La mitad entera de 7 es 3: olvida lo que viene después de la coma. Suma 5 cuando la propia cifra es impar, no cuando lo es su vecina.",
    "7 的一半取整是 3：小数部分不要。数字本身是奇数时加 5，而不是看它的邻居。",
  ],
  [
    "Savoir trouver un complément à 9 ou à 10 et retirer 1.",
    "Find complements to 9 or 10 and subtract 1.",
    "Encontrar complementos a 9 o a 10 y restar 1.",
    "会找到 9 或 10 的补数，并会减 1。",
  ],
  [
    "Savoir trouver et doubler un complément à 9 ou à 10.",
    "Find and double complements to 9 or 10.",
    "Encontrar y doblar complementos a 9 o a 10.",
    "会找到 9 或 10 的补数，并把它翻倍。",
  ],
  [
    "Savoir trouver un complément à 9 ou à 10.",
    "Find complements to 9 or 10.",
    "Encontrar complementos a 9 o a 10.",
    "会找到 9 或 10 的补数。",
  ],

  // ---- terms
  ["Chiffre courant", "Current digit", "Cifra actual", "当前数字"],
  ["Double du chiffre courant", "Double the current digit", "Doble de la cifra actual", "当前数字的两倍"],
  ["Voisin de droite", "Right-hand neighbour", "Vecina de la derecha", "右边的邻居"],
  [
    "Moitié entière du voisin de droite",
    "Integer half of the right-hand neighbour",
    "Mitad entera de la vecina de la derecha",
    "右边邻居的一半取整",
  ],
  [
    "Supplément car le chiffre courant est impair",
    "Extra 5 because the current digit is odd",
    "5 más porque la cifra actual es impar",
    "当前数字是奇数，多加 5",
  ],
  ["Complément à 10", "Complement to 10", "Complemento a 10", "到 10 的补数"],
  ["Complément à 9", "Complement to 9", "Complemento a 9", "到 9 的补数"],
  ["Double du complément à 10", "Double the complement to 10", "Doble del complemento a 10", "到 10 的补数的两倍"],
  ["Double du complément à 9", "Double the complement to 9", "Doble del complemento a 9", "到 9 的补数的两倍"],
  ["Premier chiffre du nombre", "First digit of the number", "Primera cifra del número", "这个数的第一个数字"],
  [
    "Moitié entière du premier chiffre",
    "Integer half of the first digit",
    "Mitad entera de la primera cifra",
    "第一个数字的一半取整",
  ],
  ["Correction de gauche", "Left-hand correction", "Corrección de la izquierda", "左端修正"],
  ["moitié entière de {digit}", "integer half of {digit}", "mitad entera de {digit}", "{digit} 的一半取整"],

  // ---- explanations of a column
  [
    "Ajoute la retenue {carry} : on obtient {total}.",
    "Add the carry {carry}: the total is {total}.",
    "Añade la llevada {carry}: el total es {total}.",
    "加进位 {carry}，得到 {total}。",
  ],
  [
    "Ajoute la retenue {carry}, puis retire {correction} : {calculation}.",
    "Add the carry {carry}, then subtract {correction}: {calculation}.",
    "Añade la llevada {carry} y resta {correction}: {calculation}.",
    "加进位 {carry}，再减 {correction}：{calculation}。",
  ],
  [
    "Écris {digit} et garde {carryOut} en retenue pour la colonne suivante.",
    "Write {digit} and carry {carryOut} to the next column.",
    "Escribe {digit} y lleva {carryOut} a la columna siguiente.",
    "写 {digit}，向下一列进 {carryOut}。",
  ],
  [
    "Écris {written} à gauche.",
    "Write {written} on the left.",
    "Escribe {written} a la izquierda.",
    "在左边写 {written}。",
  ],
  [
    "Écris {written} à gauche, en conservant tous ses chiffres.",
    "Write {written} on the left, keeping every digit.",
    "Escribe {written} a la izquierda, conservando todas sus cifras.",
    "在左边写 {written}，每个数字都要保留。",
  ],
  [
    "Le zéro de tête n’est pas écrit.",
    "Do not write the leading zero.",
    "No escribas el cero inicial.",
    "最前面的 0 不用写。",
  ],
  [
    "Les zéros ajoutés aux extrémités servent de repères. On lit les colonnes de droite à gauche ; à la dernière étape, on écrit la totalité du nombre obtenu.",
    "The added zeros mark the ends. Read columns from right to left; at the last step, write the entire number obtained.",
    "Los ceros añadidos marcan los extremos. Lee las columnas de derecha a izquierda; en el último paso, escribe todo el número obtenido.",
    "两端添上的 0 只是标记。从右往左一列一列地看；最后一步，把得到的数完整写下来。",
  ],
];
