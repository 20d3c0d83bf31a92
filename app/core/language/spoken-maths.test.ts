/*
 * Checks the spoken form of calculations in French, English, Spanish and Chinese against complete
 * expected sentences. Each row goes through `spokenMaths` with its language set as the saved one,
 * which is removed afterwards so that it does not reach the next row. Several rows guard text that
 * must stay as written, such as dates, units and ordinary questions.
 */
import { expect, test } from "vitest";
import { page } from "../page.ts";
import { spokenMaths } from "./spoken-maths.ts";

// In "vient après ? −3, −1, ?, 3" the first "?" follows a word, so it ends a question and stays;
// the one after a comma is a gap and becomes "combien". The date 12/05/2027 stays because a
// fraction may not touch another slash.
test.each([
  ["fr", "2/6 + 1/6 = ?/6", "deux sixièmes + un sixième = combien de sixièmes"],
  ["fr", "-1/2 − 3/4 = ?/8", "moins un demi − trois quarts = combien de huitièmes"],
  ["fr", "2/4 = 10/? et 7/450", "deux quarts = 10 sur combien et 7 sur 450"],
  ["fr", "1/9, 4/5, 2/3, 9/100", "un neuvième, quatre cinquièmes, deux tiers, neuf centièmes"],
  [
    "fr",
    "e^8 ÷ e^(x + 5) = e^?",
    "e puissance 8 ÷ e puissance parenthèse ouvrante x + 5 parenthèse fermante = e puissance combien",
  ],
  ["fr", "f(x) = 5x² + 2x³, f′(2) = ?", "f de x = 5x au carré + 2x au cube, f prime de 2 = combien"],
  ["fr", "ln(e^7) + √16 × 10⁴", "logarithme népérien de e puissance 7 + racine carrée de 16 × 10 puissance 4"],
  ["fr", "sin²(π/2) + cos(−π)", "sinus au carré de π sur 2 + cosinus de −π"],
  [
    "fr",
    "? + 7 × (3  −  ?) = 12, 1 h = ? min, 2 jours = ? heures",
    "combien + 7 × parenthèse ouvrante 3  −  combien parenthèse fermante = 12, 1 h = combien de min, 2 jours = combien d’heures",
  ],
  ["fr", "Quel nombre vient après ? −3, −1, ?, 3", "Quel nombre vient après ? −3, −1, combien, 3"],
  ["fr", "Le 12/05/2027 : 90 km/h, 3 cm², f (voir ici)", "Le 12/05/2027 : 90 km/h, 3 cm², f (voir ici)"],
  [
    "en",
    "2 × (8 ÷ (5 − 1)) = 4, e^(-3), √(x + 1) (6 × 7 = 42)",
    "2 × open bracket 8 ÷ open bracket 5 − 1 close bracket close bracket = 4, e to the power of −3, the square root of open bracket x + 1 close bracket (6 × 7 = 42)",
  ],
  ["en", "1/2 + 3/2 = ?/12, 5/21, 4²", "one half + three halves = how many twelfths, 5 over 21, 4 squared"],
  ["es", "1/3 + 5/12 + 7/15 + 3/17", "un tercio + cinco doceavos + siete quinceavos + tres diecisieteavos"],
  [
    "es",
    "62 min = 1 h y ? min, 2 días = ? horas, 1 semana = ? días",
    "62 min = 1 h y cuántos min, 2 días = cuántas horas, 1 semana = cuántos días",
  ],
  ["es", "e^8, sin(0), f'(2)", "e elevado a 8, seno de 0, f prima de 2"],
  ["zh", "2/6 = ?/3, -1/2, 6^3, √9", "六分之二 = 三分之几, 负二分之一, 6的3次方, 根号9"],
  ["zh", "93 分钟 = 1 小时 ? 分钟", "93 分钟 = 1 小时 几分钟"],
  ["zh", "sin(π/2), ln(e^7), f’(2)", "2分之π的正弦, e的7次方的自然对数, f在2处的导数"],
  ["zh", "e^(ln 10) = ?", "e的10的自然对数次方 = 几"],
])("%s: %s", (language, written, said) => {
  // `spokenMaths` takes no language argument, so the row's language has to be set before the call.
  page.savedLanguage = () => language;
  expect(spokenMaths(written)).toBe(said);
  delete page.savedLanguage;
});
