// The style sheets as browsers before 2024 read them. They know no colour that is made from others, and the oldest no
// container, no height without the address bar and no "not" in a media query either. All of it is written out here, so
// that the sheets themselves need no second way of saying anything; only such a browser loads the result.

/** Red, green, blue and opacity, each as something that may stand inside `calc()`. */
type Channels = readonly [string, string, string, string];
const NAMES = ["r", "g", "b", "a"] as const;

const NAMED: Readonly<Record<string, Channels>> = {
  white: ["255", "255", "255", "1"],
  black: ["0", "0", "0", "1"],
  transparent: ["0", "0", "0", "0"],
};

/** Older browsers measure the window in place of the container. */
const UNITS = { cqi: "vw", cqw: "vw", cqb: "vh", cqh: "vh", dvh: "vh" };
const UNIT = new RegExp(`(-?[\\d.]+)(${Object.keys(UNITS).join("|")})\\b`, "g");

/** "a, b(c, d), e" in its three parts. */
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

/** What stands between the brackets, and where they end. */
function inBrackets(text: string, open: number, [left, right]: "()" | "{}" | string = "()"): [string, number] {
  let depth = 0;
  for (let i = open; i < text.length; i++) {
    if (text[i] === left) depth++;
    if (text[i] === right && --depth === 0) return [text.slice(open + 1, i), i + 1];
  }
  throw new Error(`A bracket stays open: ${text.slice(open, open + 80)}`);
}

const times = (value: string, share: string) => (share === "1" ? value : `${value} * ${share}`);

/** Mixed in sRGB, whatever the sheet asks for: nobody sees the difference without the other beside it. */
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
  // A share that is known at run time only is a percentage: it may stand beside an opacity, but no colour is made with it.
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
  // Made from another colour: its hue is what counts, and how much of the ground it leaves.
  if (inner.startsWith("from ")) {
    const [made, opacity] = parted(inner, "/");
    const origin = channelsOf(parted(made!, " ")[1]!);
    return origin && [origin[0], origin[1], origin[2], opacity ?? origin[3]];
  }
  return;
}

const MADE = /(?:color-mix|oklch|rgb|hsl)\((?=in |from )/g;

/** Every colour that is made from others, by its channels. */
function plainColors(css: string): string {
  let plain = "";
  let done = 0;
  for (const { index, 0: call } of css.matchAll(MADE)) {
    if (index < done) continue;
    const [, end] = inBrackets(css, index + call.length - 1);
    const color = css.slice(index, end);
    const channels = channelsOf(color);
    if (!channels && !color.includes("currentcolor")) throw new Error(`No older browser can be shown ${color}`);
    const [r, g, b, a] = channels ?? [];
    plain += css.slice(done, index);
    plain += channels ? `rgb(calc(${r}) calc(${g}) calc(${b}) / calc(${a}))` : "currentcolor";
    done = end;
  }
  return plain + css.slice(done);
}

const DEFINITION = /(?<=[{;]\s*)(--[\w-]+):([^;{}]+)(?=[;}])/g;

/** Beside each colour that has a name stand its channels. */
const withChannels = (css: string): string =>
  css.replace(DEFINITION, (definition, name, value) => {
    const channels = channelsOf(value) ?? [];
    return [definition, ...channels.map((channel, i) => `${name}_${NAMES[i]}:calc(${channel})`)].join(";");
  });

/** "width < 36rem" as it was always written. */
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

/** Measures that have no fallback of their own in a declaration with a variable. */
function plainUnits(css: string): string {
  const units = Object.entries(UNITS);
  const roots = units.map(([unit, older]) => `--${unit}:1${older}`).join(";");
  const newer = units.map(([unit]) => `@supports (width: 1${unit}) { :root { --${unit}: 1${unit} } }`).join("\n");
  return `:root {${roots}}\n${newer}\n${css.replace(UNIT, "calc($1 * var(--$2))")}`;
}

/** Signs that are seen and not read aloud: an older browser would leave them out, so it reads them too. */
const plainSigns = (css: string): string => css.replace(/(content:\s*"[^"]*") \/ "[^"]*"/g, "$1");

/** `css` is what esbuild writes: without nested rules and without ranges in its media queries. */
export function olderLook(css: string): string {
  const read = css.replace(/\/\*.*?\*\//gs, "");
  return plainUnits(plainQueries(plainColors(withChannels(plainSigns(read)))));
}
