// What the parents' screens say besides the texts with keys.
import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const parentsUiRows = (): readonly Translations[] => [
  ["La date de cet appareil a reculé. Un parent peut la vérifier dans l’espace parents.", "The date of this device has gone back. A parent can check it in the parent area.", "La fecha de este dispositivo ha retrocedido. Un padre o una madre puede comprobarla en el espacio de padres.", "此设备的日期被调回去了。家长可以在家长空间里检查。"],
];
