// Converts the style sheets for browsers before 2024. They do not support colours calculated from others, and the oldest ones
// also lack container units, `dvh` and `not` in media queries. Everything is replaced here, so that the normal style sheets
// need no fallbacks. Only old browsers load the result.

/** Red, green, blue and opacity, each as an expression for `calc()`. */
type Channels = readonly [string, string, string, string];
const NAMES = ["r", "g", "b", "a"] as const;

const NAMED: Readonly<Record<string, Channels>> = {
  white: ["255", "255", "255", "1"],
  black: ["0", "0", "0", "1"],
  transparent: ["0", "0", "0", "0"],
};

/** Container units are replaced by window units. */
const UNITS = { cqi: "vw", cqw: "vw", cqb: "vh", cqh: "vh", dvh: "vh" };
const UNIT = new RegExp(`(-?[\\d.]+)(${Object.keys(UNITS).join("|")})\\b`, "g");

/** Splits "a, b(c, d), e" into its three parts. */
function parted(list: string, separator: string): string[] {
  const parts = [""];
  let depth = 0;
  for (const letter of list) {
    if (letter === "(") depth++;
    if (letter === ")") depth--;
    if (letter === separator && !depth) parts.push("");
    else parts[parts.length - 1] += letter;
  }
  return parts.map((part) => part.trim()).filter(Boolean);
}

/** Returns the text in the brackets and the position after them. */
function inBrackets(text: string, open: number, [left, right]: "()" | "{}" | string = "()"): [string, number] {
  let depth = 0;
  for (let i = open; i < text.length; i++) {
    if (text[i] === left) depth++;
    if (text[i] === right && --depth === 0) return [text.slice(open + 1, i), i + 1];
  }
  throw new Error(`A bracket is not closed: ${text.slice(open, open + 80)}`);
}

const times = (value: string, share: string) => (share === "1" ? value : `${value} * ${share}`);

/** Mixes colours in sRGB, even if the sheet names another colour space. The difference is hardly visible. */
function mixed([, ...colors]: string[]): Channels | undefined {
  const read = colors.map((part) => {
    const words = parted(part, " ");
    const at = words.findIndex((word) => /^[\d.]+%$|^var\(.*%\)$|^var\(--shade\)$/.test(word));
    const [share] = at < 0 ? [] : words.splice(at, 1);
    return { color: channelsOf(words.join(" ")), share, isClear: words[0] === "transparent" };
  });
  const [first, second] = read;
  if (!first?.color || !second?.color) return;
  const shareOf = (share: string) => (share.startsWith("var") ? share : String(Number.parseFloat(share) / 100));
  const share = first.share ? shareOf(first.share) : undefined;
  const other = second.share ? shareOf(second.share) : undefined;
  // A share that is only known at run time is a percentage. It can be used for the opacity, but not to calculate a colour.
  if (second.isClear) {
    const [r, g, b, a] = first.color;
    const kept = share ?? (other ? String(1 - Number(other)) : "0.5");
    return [r, g, b, times(a, kept)];
  }
  const given = Number(share ?? 1 - Number(other ?? 0.5));
  const p = Number.isNaN(given) ? 1 : given;
  const q = Number((1 - p).toFixed(4));
  const pairs = NAMES.map((_, i) => `(${times(first.color![i]!, String(p))} + ${times(second.color![i]!, String(q))})`);
  return pairs as unknown as Channels;
}

function channelsOf(color: string): Channels | undefined {
  const text = color.trim();
  if (NAMED[text]) return NAMED[text];
  const [, hex = ""] = /^#([\da-f]{3,8})$/i.exec(text) ?? [];
  if (hex) {
    const digits = hex.length < 5 ? hex.replace(/./g, "$&$&") : hex;
    const [r, g, b, a = 255] = digits.match(/../g)!.map((pair) => Number.parseInt(pair, 16));
    return [`${r}`, `${g}`, `${b}`, String(Number((a / 255).toFixed(3)))];
  }
  const [, name, inner = ""] = /^([\w-]+)\((.*)\)$/s.exec(text) ?? [];
  if (name === "rgb" || name === "rgba") {
    const [r, g, b, a = "1"] = inner.split(/[\s,/]+/);
    return [r!, g!, b!, a];
  }
  if (name === "var") {
    const [property, instead] = parted(inner, ",");
    const otherwise = instead && channelsOf(instead);
    return NAMES.map((n, i) => `var(${property}_${n}${otherwise ? `, ${otherwise[i]}` : ""})`) as unknown as Channels;
  }
  if (name === "color-mix") return mixed(parted(inner, ","));
  // A colour made from another one. Only its original colour and its opacity are used.
  if (inner.startsWith("from ")) {
    const [made, opacity] = parted(inner, "/");
    const origin = channelsOf(parted(made!, " ")[1]!);
    return origin && [origin[0], origin[1], origin[2], opacity ?? origin[3]];
  }
  return;
}

const MADE = /(?:color-mix|oklch|rgb|hsl)\((?=in |from )/g;

/** Replaces every calculated colour by its channels. */
function plainColors(css: string): string {
  let plain = "";
  let done = 0;
  for (const { index, 0: call } of css.matchAll(MADE)) {
    if (index < done) continue;
    const [, end] = inBrackets(css, index + call.length - 1);
    const color = css.slice(index, end);
    const channels = channelsOf(color);
    if (!channels && !color.includes("currentcolor"))
      throw new Error(`This colour cannot be converted for older browsers: ${color}`);
    const [r, g, b, a] = channels ?? [];
    plain += css.slice(done, index);
    plain += channels ? `rgb(calc(${r}) calc(${g}) calc(${b}) / calc(${a}))` : "currentcolor";
    done = end;
  }
  return plain + css.slice(done);
}

const DEFINITION = /(?<=[{;]\s*)(--[\w-]+):([^;{}]+)(?=[;}])/g;

/** Adds the channels of each named colour as further variables. */
const withChannels = (css: string): string =>
  css.replace(DEFINITION, (definition, name, value) => {
    const channels = channelsOf(value) ?? [];
    return [definition, ...channels.map((channel, i) => `${name}_${NAMES[i]}:calc(${channel})`)].join(";");
  });

/** Replaces ranges such as "width < 36rem" by `min-width` and `max-width`. */
const bounds = (query: string) =>
  query
    .replace(/\bnot \(min-(width|height): ([\d.]+)rem\)/g, (_, side, rem) => `(max-${side}: ${rem - 0.001}rem)`)
    .replace(/\((width|height) < ([\d.]+)rem\)/g, (_, side, rem) => `(max-${side}: ${rem - 0.001}rem)`)
    .replace(/\((width|height) >= ([\d.]+)rem\)/g, "(min-$1: $2rem)")
    .replace(/\((\((?:max|min)-[^()]+\))\)/g, "$1")
    .replaceAll(" or ", ", ");

function plainQueries(css: string): string {
  const queries = css.replace(/@(media|container)[^{]+/g, bounds);
  let plain = "";
  let done = 0;
  for (const { index, 0: head, 1: query } of queries.matchAll(/@container\s+[\w-]*\s*(\([^{]+)(?=\{)/g)) {
    if (index < done) continue;
    const [inner, end] = inBrackets(queries, index + head.length, "{}");
    plain += queries.slice(done, end);
    plain += `\n@supports not (container-type: inline-size) { @media ${query} {${inner}} }`;
    done = end;
  }
  return plain + queries.slice(done);
}

/** An unsupported unit makes a declaration with a variable invalid, so units become variables themselves. */
function plainUnits(css: string): string {
  const units = Object.entries(UNITS);
  const roots = units.map(([unit, older]) => `--${unit}:1${older}`).join(";");
  const newer = units.map(([unit]) => `@supports (width: 1${unit}) { :root { --${unit}: 1${unit} } }`).join("\n");
  return `:root {${roots}}\n${newer}\n${css.replace(UNIT, "calc($1 * var(--$2))")}`;
}

/** Removes the alternative text of generated signs: browsers that do not support it would not show the sign. */
const plainSigns = (css: string): string => css.replace(/(content:\s*"[^"]*") \/ "[^"]*"/g, "$1");

/** `css` must be the output of esbuild, without nested rules and without ranges in media queries. */
export function olderLook(css: string): string {
  const read = css.replace(/\/\*.*?\*\//gs, "");
  return plainUnits(plainQueries(plainColors(withChannels(plainSigns(read)))));
}
