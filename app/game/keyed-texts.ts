// Texts that the classic game asks for by key.
import { type LegacyKeyTable, mergeKeyedTexts } from "../core/legacy-text.ts";

/**
 * One row for each key, with the languages in the order of the tuple type. Names in braces are
 * placeholders and must be spelt the same in all four texts, but their order is free: the Chinese
 * recaps put {t} before {c}. The hints show a calculation step by step. In "v046_hint_sub_round",
 * 52 − 38 has round 40, ajout 2 and diff 12: (52 − 40) + 2 = 12 + 2 = 14. Recaps with strong tags
 * must be inserted as markup for the bold type to appear. A repeated key would silently replace
 * the earlier row.
 */
const ROWS: readonly (readonly [key: string, fr: string, en: string, es: string, zh: string])[] = [
  ["v046_feedback_correct", "Correct !", "Correct!", "¡Correcto!", "正确！"],
  ["v046_feedback_incorrect", "Incorrect", "Incorrect", "Incorrecto", "不正确"],
  ["v046_feedback_game_over", "Partie terminée !", "Game over!", "¡Partida terminada!", "游戏结束！"],
  ["v046_feedback_next", "Suivant →", "Next →", "Siguiente →", "下一题 →"],
  ["v046_feedback_see_results", "Voir les résultats →", "See the results →", "Ver los resultados →", "查看成绩 →"],
  ["v046_feedback_press_enter", "Appuie sur Entrée", "Press Enter", "Pulsa Intro", "按回车键"],
  [
    "v046_beforeunload_msg",
    "Tu as une partie en cours. Vraiment quitter ?",
    "You have a game in progress. Really leave?",
    "Tienes una partida en curso. ¿Salir de verdad?",
    "游戏正在进行。确定要离开吗？",
  ],
  ["v046_hint_kicker", "💡 Astuce mentale", "💡 Mental shortcut", "💡 Truco mental", "💡 心算窍门"],
  [
    "v046_hint_table_of",
    "Table de {n} : {a} × {b} = {res}",
    "{n} times table: {a} × {b} = {res}",
    "Tabla del {n}: {a} × {b} = {res}",
    "{n} 的乘法表：{a} × {b} = {res}",
  ],
  ["v046_hint_mult_table5", ...everywhere("{a} × {b} = ({s} × 5) + ({s} × {r}) = {p1} + {p2} = {res}")],
  [
    "v046_hint_mult_byte",
    "{a} × {b} = {x} × {y} = {res} (multiplication par dizaines)",
    "{a} × {b} = {x} × {y} = {res} (multiplying by tens)",
    "{a} × {b} = {x} × {y} = {res} (multiplicación por decenas)",
    "{a} × {b} = {x} × {y} = {res}（按整十相乘）",
  ],
  ["v046_hint_mult_decompose", ...everywhere("{a} × {b} = ({s} × {d}) + ({s} × {u}) = {p1} + {p2} = {res}")],
  ["v046_hint_add_carry", ...everywhere("{a} + {b} = ({l} + {ajout}) + {restant} = {im} + {restant} = {res}")],
  ["v046_hint_add_full", ...everywhere("{a} + {b} = ({ad} + {bd}) + ({au} + {bu}) = {sd} + {su} = {res}")],
  ["v046_hint_sub_round", ...everywhere("{a} − {b} = ({a} − {round}) + {ajout} = {diff} + {ajout} = {res}")],
  [
    "v046_hint_div_inverse",
    "Inverse : {b} × {res} = {a}, donc {a} ÷ {b} = {res}",
    "The other way round: {b} × {res} = {a}, so {a} ÷ {b} = {res}",
    "Al revés: {b} × {res} = {a}, así que {a} ÷ {b} = {res}",
    "反过来想：{b} × {res} = {a}，所以 {a} ÷ {b} = {res}",
  ],
  [
    "v046_recap_table_dominante",
    "Tu as travaillé la <strong>table de {table}</strong> — {c} multiplications réussies sur {t}.",
    "You practised the <strong>{table} times table</strong> — {c} of {t} multiplications right.",
    "Has practicado la <strong>tabla del {table}</strong>: {c} multiplicaciones correctas de {t}.",
    "你练习了 <strong>{table} 的乘法表</strong>：{t} 道乘法答对 {c} 道。",
  ],
  [
    "v046_recap_mults_simple",
    "Tu as travaillé <strong>{n} multiplications</strong> — {c} réussies.",
    "You practised <strong>{n} multiplications</strong> — {c} right.",
    "Has practicado <strong>{n} multiplicaciones</strong>: {c} correctas.",
    "你练习了 <strong>{n} 道乘法</strong>，答对 {c} 道。",
  ],
  [
    "v046_recap_mixed",
    "Tu as travaillé <strong>{types}</strong> — {c} bonnes réponses sur {t}.",
    "You practised <strong>{types}</strong> — {c} of {t} answers right.",
    "Has practicado <strong>{types}</strong>: {c} respuestas correctas de {t}.",
    "你练习了 <strong>{types}</strong>：{t} 题答对 {c} 题。",
  ],
  ["v046_recap_op_addition_p", "{n} additions", "{n} additions", "{n} sumas", "{n} 道加法"],
  ["v046_recap_op_soustraction_p", "{n} soustractions", "{n} subtractions", "{n} restas", "{n} 道减法"],
  [
    "v046_recap_op_multiplication_p",
    "{n} multiplications",
    "{n} multiplications",
    "{n} multiplicaciones",
    "{n} 道乘法",
  ],
  ["v046_recap_op_division_p", "{n} divisions", "{n} divisions", "{n} divisiones", "{n} 道除法"],
  ["v046_recap_join_and", " et ", " and ", " y ", "和"],
  [
    "solomenu_stats_reset_confirm",
    "Effacer tous les résultats, les réglages et la progression de cet appareil ? C’est définitif.",
    "Erase all results, settings and progress on this device? This cannot be undone.",
    "¿Borrar todos los resultados, ajustes y progresos de este dispositivo? No se puede deshacer.",
    "清除此设备上的所有成绩、设置和进度？此操作无法撤销。",
  ],
];

/** A calculation reads the same in every language. */
function everywhere(text: string): [string, string, string, string] {
  // Four equal texts, one for each language column. The fixed length of the return type lets a row
  // spread them after its key; a plain list of strings would not fit the type of ROWS.
  return [text, text, text, text];
}

/**
 * Builds the table of one language by pairing the key in column 0 with the text in the given
 * column. For example, table(2) contains " and " under "v046_recap_join_and". The type leaves out
 * 0, which would give each key itself as its text.
 */
const table = (column: 1 | 2 | 3 | 4): LegacyKeyTable => Object.fromEntries(ROWS.map((row) => [row[0], row[column]]));

// Runs as soon as the module is imported. The numbers must follow the column order of ROWS. All
// columns are strings, so the compiler would not notice two languages that are swapped. When a
// language is added, it needs a column in ROWS, a fifth text from `everywhere`, a number in the
// type of `table` and an entry here.
mergeKeyedTexts({ fr: table(1), en: table(2), es: table(3), zh: table(4) });
