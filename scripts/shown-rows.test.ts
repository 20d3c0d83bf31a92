// biome-ignore-all lint/suspicious/noTemplateCurlyInString: the code under test
import { expect, test } from "vitest";
import { textsOf } from "./code-texts.ts";
import { findRowFaults } from "./shown-rows.ts";

test("finds texts in code in any context", () => {
  // The apostrophe in the comment and the quote and backtick in the regular expression must not
  // open a text, or all that follows would be misread.
  const source = [
    "// it's a comment",
    'const clean = text.replace(/["`]/g, "") / 2;',
    'const line = `Salle ${codes.map((code) => `n° ${code}`).join(" et ")} : ${`{`}`;',
    "const long = 'Une phrase ' +\n  `de ${n} mots.`;",
    "const end = `\\u{1f3c6} l\\u2019or`;",
  ].join("\n");
  // Texts nested in a gap come before the template around them, so " et " precedes "Salle ". Two
  // gaps give three parts, even if one is empty, and literals joined with `+` merge into one text.
  expect(textsOf(source)).toEqual([
    [""],
    ["n° ", ""],
    [" et "],
    ["{"],
    ["Salle ", " : ", ""],
    ["Une phrase de ", " mots."],
    ["🏆 l’or"],
  ]);
});

const UI = "app/trial-ui-rows.ts";
const KEYED = "app/texts/keyed/trial-rows.ts";

// A gap right after a letter may be empty: `meuble${…}` is read as "meuble", one of the two forms
// in the row. Numbers need not be known, so 40 may fill `${LIMIT}`.
test.each<[code: string, french: string]>([
  ['runtimeUi("Salle {code}", { code })', "Salle {code}"],
  ["tell(`Maximum ${LIMIT} élèves par classe`)", "Maximum 40 élèves par classe"],
  ['tell(`Il manque ${n} ${n > 1 ? "meubles" : "meuble"}.`)', "Il manque {v0} {v0|meuble|meubles}."],
  ['tell(`Il manque ${n} meuble${n > 1 ? "s" : ""}.`)', "Il manque {v0} {v0|meuble|meubles}."],
  ['const to = "à la dizaine"; tell(`Arrondi de ${n} ${to}`)', "Arrondi de {n} à la dizaine"],
  ["tell(`<p>Bravo !</p>`)", "Bravo !"],
])("%s shows its row, and no other", (text, french) => {
  // The second row is shown nowhere and proves that unused rows are still noticed.
  const rows = [french, "Plus personne ne dit cela."].map((french) => ({ path: UI, french }));
  expect(findRowFaults(rows, [{ path: "app/trial.ts", text }])).toEqual([
    `  ${UI}: unused row "Plus personne ne dit cela."`,
  ]);
});

test("keys can be joined from parts", () => {
  const text = 't("back"); t(`profile_${part}_title`); const texts = { age: 1, name: 2 }; award(`chain_level_${n}`);';
  // `age` is a property name in the code, so it may fill the gap of `profile_${part}_title`, but
  // `town` occurs nowhere. "chain_level.name" is split at its dot: the first half begins a
  // template, the second is a property name.
  const keys = ["back", "profile_age_title", "chain_level.name", "profile_town_title", "bakc"];
  const rows = keys.map((key) => ({ path: KEYED, key, french: "Retour" }));
  expect(findRowFaults(rows, [{ path: "app/trial.ts", text }])).toEqual([
    `  ${KEYED}: unused row profile_town_title, "Retour"`,
    `  ${KEYED}: unused row bakc, "Retour"`,
  ]);
});

test("a sentence that was only changed in a rule or on the server is reported together with its row", () => {
  const rows = ["{v0} : passez au niveau {v1}.", "Encore {v0}.", "Maximum {v0} classes"].map((french) => ({
    path: UI,
    french,
  }));
  // The logged sentence has no row either, but in server files only a template passed to `refuse`
  // needs one.
  const faults = (rule: string, refusal: string) =>
    findRowFaults(rows, [
      { path: "app/rules/trial.ts", text: `say(\`Encore \${name}.\`, \`${rule}\`);` },
      { path: "app/server/trial.ts", text: `log(\`Démarrage de \${name}\`); refuse(400, \`${refusal}\`);` },
    ]);
  expect(faults("${name} : passez au niveau ${n + 1}.", "Maximum ${LIMIT} classes")).toEqual([]);
  // The row "Encore {v0}." does not cover "Encore … au niveau ….", because its value would contain
  // the words "au niveau", which have no row.
  expect(
    faults("Encore ${name} au niveau ${n + 1}.`, `${name} monte au niveau ${n + 1}.", "Pas plus de ${LIMIT} classes"),
  ).toEqual([
    `  ${UI}: unused row "{v0} : passez au niveau {v1}."`,
    `  ${UI}: unused row "Maximum {v0} classes"`,
    '  app/rules/trial.ts: no row for "Encore … au niveau …."',
    '  app/rules/trial.ts: no row for "… monte au niveau …."',
    '  app/server/trial.ts: no row for "Pas plus de … classes"',
  ]);
});
