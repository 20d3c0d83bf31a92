// Ways to reach somebody outside the game: no stranger may leave them where children read. What numbers a maths lesson needs,
// dates, school years and long sums, are none. The oldest browsers cannot look behind a sign, so each pattern takes it along.

const HARMLESS = [
  // 2026-2027, 01/09/2026
  /(^|\D)(?:19|20)\d\d ?[-/–] ?(?:19|20)\d\d(?!\d)/g,
  /(^|\D)\d\d?(?:-\d\d?-|\/\d\d?\/|\.\d\d?\.)(?:19|20)\d\d(?!\d)/g,
  /(^|\D)0?123456789?0?(?!\d)/g,
  // π
  /(^|\D)3[.,]14159265\d*/g,
  // Compter jusqu’à 1000000000
  /(^|\D)[1-9]\d{0,2}0{6,}(?!\d)/g,
];

const SITES = "insta(?:gram)?|snap(?:chat)?|whatsapp|telegram|tiktok|discord";

const DETAILS = [
  // 06 12 34 56 78, 06.12.34.56.78, +33 (0)6 12 34 56 78; not 9 + 1234 - 5678
  /(?:(?:^|[^\d\s)]) *\+ ?|(?:^|\D)00?)[1-9](?:[\s./()_*-]{0,3}\d){7,}/,
  // Not the decimals of a number.
  /(?:^|[^\p{Nd}.,]|(?:^|\P{Nd})[.,])\p{Nd}{9,}/u,
  /(?:^|\D)\d{3}([-.])\d{3}\1\d{3,4}(?!\d)/,
  /\S@[\p{L}\d-]+\.\p{L}{2,}/u,
  // Two signs are enough of a name: with all of them, a long text would take seconds.
  /https?:|www\.|[\p{L}\d_-]{2}\.(?:com|net|org|info|xyz)(?![\p{L}\d])/iu,
  // "Lucas.Be" is how a teacher tells two pupils apart.
  /[\p{L}\d_-]{2}\.(?:fr|be|ch|ca|eu|io|gg|tv|me|ly|uk|ru|lu|ma|dz|tn)(?![\p{L}\d])/u,
  /[\p{L}\d]\.[a-z]{2,4}\/[\p{L}\d]/u,
  // 06•12•34•56•78, 0 6 1 2 3 4 5 6 7 8
  /(?:^|\D)0[1-9](?:[^\p{L}\p{N}]{1,4}\d\d){4}(?!\d)/u,
  /(?:^|\D)0([^\p{L}\p{N}]{1,3})[67](?:\1\d){8}(?!\d)/u,
  // Snap : lea, insta lea_12
  new RegExp(`(?:^|\\P{L})(?:${SITES})(?: ?[:@=]|[ _.-]+(?=[\\w.-]*[a-z])[\\w.-]*[\\d_])`, "iu"),
  // lea arobase gmail point com
  /(?:^|\P{L})(?:gmail|hotmail|icloud|www|(?:point|dot|[.,。]) ?com)(?!\p{L})|[\p{L}\d] ?(?:arobase?|[([]at[)\]]) ?[\p{L}\d]/iu,
];

/** Nearly every name. */
const ORDINARY = /^[\p{L} '-]*\d{0,7}$/u;
const SPELLED = new RegExp(`mail|icloud|www|com\\b|arobas|${SITES}`, "i");

const plainOf = (text: string): string =>
  text
    .normalize("NFKC")
    // 0️⃣ is a 0 with two signs behind it.
    .replace(/\p{Cf}|\p{Me}|\ufe0f/gu, "")
    // O6 12 34 56 78
    .replace(/(^|[^\p{L}\d])o(?=\d)/giu, "$10");

const withoutNumbers = (plain: string): string =>
  HARMLESS.reduce((left, pattern) => left.replace(pattern, "$1 "), plain);

export function containsContact(text: string): boolean {
  if (ORDINARY.test(text) && !SPELLED.test(text)) return false;
  const rest = withoutNumbers(plainOf(text));
  return DETAILS.some((pattern) => pattern.test(rest));
}

/** For names, which are short and hold no sum: whatever stands between the digits of a number, or looks like one, only hides it. */
export function hidesNumber(name: string): boolean {
  const plain = plainOf(name).replace(/(^|\P{L})[ils](?=\d)|(\d)[oils](?!\p{L})/giu, "$1$20");
  return (withoutNumbers(plain).match(/\p{Nd}/gu)?.length ?? 0) >= 9;
}
