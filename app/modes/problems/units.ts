// Units that many answers share.
export const NO_UNIT = { fr: "", en: "", es: "", zh: "" };
export const EUROS = { fr: "€", en: "€", es: "€", zh: "欧元" };
export const PERCENT = { fr: "%", en: "%", es: "%", zh: "%" };
export const CENTIMETRES = { fr: "cm", en: "cm", es: "cm", zh: "厘米" };
export const KILOMETRES = { fr: "km", en: "km", es: "km", zh: "千米" };
/**
 * The symbol differs by language: French has a capital L, English and Spanish a small one.
 */
export const MILLILITRES = { fr: "mL", en: "ml", es: "ml", zh: "毫升" };
export const MINUTES = { fr: "min", en: "min", es: "min", zh: "分钟" };
/**
 * The Chinese text begins with the measure word 名, which belongs between the number and the noun.
 */
export const PUPILS = { fr: "élèves", en: "pupils", es: "alumnos", zh: "名同学" };
export const SQUARE_CENTIMETRES = { fr: "cm²", en: "cm²", es: "cm²", zh: "平方厘米" };
export const CUBIC_CENTIMETRES = { fr: "cm³", en: "cm³", es: "cm³", zh: "立方厘米" };
