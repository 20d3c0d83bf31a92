/** The literal parts of a text. There is a value between each two of them. */
export type CodeText = readonly string[];

const TOKEN = /\/\/.*|\/\*[\s\S]*?\*\/|"(?:[^"\\\n]|\\.)*"|'(?:[^'\\\n]|\\.)*'|[`{}/]/g;
const PATTERN = /\/(?:[^\\/[\n]|\\.|\[(?:[^\]\\\n]|\\.)*\])+\//y;
/** Characters that may precede a regular expression, but never a division sign. */
const BEFORE_PATTERN = /(?:[(,=:[!&|?{};>]|\breturn)\s*$/;
const PLUS = /^\s*\+\s*$/;
const PART = /(?:[^`\\$]|\\[\s\S]|\$(?!\{))*/y;

const unescaped = (raw: string): string =>
  raw.includes("\\")
    ? raw.replace(/\\(?:u\{([\da-f]+)\}|u([\da-f]{4})|x([\da-f]{2})|([\s\S]))/gi, (_, long, short, byte, sign) =>
        sign === undefined
          ? String.fromCodePoint(Number.parseInt(long ?? short ?? byte, 16))
          : ({ n: "\n", t: "\t", "\n": "" }[sign as string] ?? sign),
      )
    : raw;

/** All texts in a source file, including those inside the values of others. Texts joined by a plus count as one. */
export function textsOf(source: string): CodeText[] {
  const texts: string[][] = [];
  let at = 0;

  function template(): string[] {
    const parts: string[] = [];
    for (;;) {
      PART.lastIndex = at;
      const [part] = PART.exec(source)!;
      parts.push(unescaped(part));
      at += part.length + 1;
      if (source[at - 1] !== "$") break;
      at += 1;
      code();
    }
    return parts;
  }

  /** Reads code up to the closing bracket. */
  function code(): void {
    let depth = 0;
    let last: string[] | undefined;
    let end = 0;
    const add = (parts: string[], start: number) => {
      if (last && PLUS.test(source.slice(end, start))) {
        last[last.length - 1] += parts[0]!;
        last.push(...parts.slice(1));
      } else {
        last = parts;
        texts.push(parts);
      }
      end = at;
    };
    for (;;) {
      TOKEN.lastIndex = at;
      const found = TOKEN.exec(source);
      if (!found) {
        at = source.length;
        return;
      }
      const [token] = found;
      at = found.index + token.length;
      if (token === "`") add(template(), found.index);
      else if (token === "{") depth++;
      else if (token === "}") {
        if (depth-- === 0) return;
      } else if (token === "/") {
        PATTERN.lastIndex = found.index;
        if (BEFORE_PATTERN.test(source.slice(Math.max(0, found.index - 20), found.index)) && PATTERN.test(source))
          at = PATTERN.lastIndex;
      } else if (token[0] !== "/") add([unescaped(token.slice(1, -1))], found.index);
    }
  }

  while (at < source.length) code();
  return texts;
}
