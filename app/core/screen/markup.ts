/** Finished markup. Only `html` and `trusted` create it, so texts typed by a person are never read as code. */
export interface Markup {
  readonly markup: string;
}

/** The values of a template. Numbers and texts are escaped; null, undefined, false, true and "" add nothing. */
export type Fragment = Markup | string | number | boolean | null | undefined | readonly Fragment[];

const made = new WeakSet<object>();

/**
 * Accepts markup written elsewhere without escaping it. Only for our own markup, such as translations with tags and drawings.
 */
export function trusted(markup: string): Markup {
  const result = { markup };
  made.add(result);
  return result;
}

export const isMarkup = (value: unknown): value is Markup =>
  typeof value === "object" && value !== null && made.has(value);

const SIGNS: Record<string, string> = { "&": "&amp;", "<": "&lt;", ">": "&gt;", '"': "&quot;", "'": "&#39;" };

/** Escapes a text for use between two tags. */
export const escapeHtml = (value: unknown): string => String(value).replace(/[&<>]/g, (sign) => SIGNS[sign]!);

/** Escapes a text for use inside a quoted attribute. */
export const escapeAttr = (value: unknown): string => String(value).replace(/[&<>"']/g, (sign) => SIGNS[sign]!);

function write(value: Fragment): string {
  if (value === null || value === undefined || typeof value === "boolean") return "";
  if (typeof value === "object") {
    if (isMarkup(value)) return value.markup;
    return Array.isArray(value) ? value.map(write).join("") : escapeAttr(value);
  }
  return escapeAttr(value);
}

/** Creates markup and escapes all values that are not markup themselves: html`<li class="${tone}">${name}</li>` */
export function html(parts: TemplateStringsArray, ...values: Fragment[]): Markup {
  let markup = parts[0]!;
  for (let i = 0; i < values.length; i++) markup += write(values[i]) + parts[i + 1]!;
  return trusted(markup);
}

export const NOTHING: Markup = trusted("");
