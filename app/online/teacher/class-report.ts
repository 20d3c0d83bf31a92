// A class on one sheet: participation, one line for each pupil, and recommendations.

import { withTenths } from "../../core/language/answer-text.ts";
import { getOperationLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { givenName } from "../../core/record/saved-data.ts";
import { viewData } from "../../core/record/storage.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { printHtmlDocument } from "../../core/screen/report.ts";
import { SITE_URL } from "../../core/sharing/addresses.ts";
import { percentOf } from "../../game/progress/game-sums.ts";
import type { PupilProgress, TeacherClassView } from "../../rules/replies/class-replies.ts";
import { isStaleRequest } from "../client/reauth.ts";
import { reportDate } from "./assessment-report.ts";
import { classProgress, findClass } from "./class-progress.ts";
import { lastDays, rightOf, totalOf } from "./pupil-figures.ts";
import { teacherRequest, tellFailure } from "./teacher-request.ts";

/**
 * Fetches the class, then the progress of its pupils, and prints both as one document.
 */
export async function genererRapportClasse(classId: string): Promise<void> {
  const request = teacherRequest();
  try {
    const entry = await findClass(request, classId);
    // A class that was not found and one without pupils get the same message. The check also
    // protects the means in `classReport`, which divide by the number of pupils.
    if (!entry?.students.length) return showMessage(runtimeUi("Aucun élève dans cette classe."));
    // The result has one place for each pupil, in the same order, with undefined where a request
    // failed. One failure therefore costs a few cells and not the report.
    const progress = await classProgress(request, entry.students);
    const title = runtimeUi("Rapport {v0} - {v1}", { v0: entry.className, v1: reportDate() });
    await printHtmlDocument(title, classReport(entry, progress));
  } catch (error) {
    // A stale request ends silently; other errors, including those from printing, are told to the
    // teacher.
    if (!isStaleRequest(error)) tellFailure(error, runtimeUi("Impossible de générer le rapport"));
  }
}

/** The success column is the mean of the latest games, which are first in the list. */
const GAMES_THAT_COUNT = 3;

/**
 * Averages the rates of the games and does not pool their answers, so a short game weighs as much
 * as a long one. Example: 1 right of 1 and 0 of 9 give (1 + 0) / 2 = 50%, where pooling would give
 * 10%.
 */
function recentSuccess(progress: PupilProgress | undefined): string {
  const games = (progress?.recentHistorique ?? []).slice(0, GAMES_THAT_COUNT);
  // A dash, because 0% would claim that the pupil had played and failed. It also avoids dividing
  // by zero below.
  if (games.length === 0) return "-";
  // A game without questions counts as 0 instead of producing NaN.
  const rates = games.map((game) => (totalOf(game) > 0 ? rightOf(game) / totalOf(game) : 0));
  return `${Math.round((100 * rates.reduce((sum, rate) => sum + rate, 0)) / rates.length)}%`;
}

/**
 * `progress[i]` must belong to `students[i]`; the figures are matched by position alone.
 */
function classReport(
  { className, students }: TeacherClassView,
  progress: readonly (PupilProgress | undefined)[],
): Markup {
  // Divides by the size of the class, so pupils who have not played lower the mean. The list must
  // not be empty.
  const mean = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / students.length;
  const week = lastDays(7, Date.now());
  // A pupil is active if either source names a day of the past week. `lastPlayedDate` comes with
  // the class, so it still counts when the progress of that pupil could not be loaded. It is cut
  // to its first ten characters to compare days without the time.
  const active = students.filter(({ lastPlayedDate }, i) =>
    [...(progress[i]?.activityDays ?? []), (lastPlayedDate || "").slice(0, 10)].some((day) => week.includes(day)),
  ).length;
  const participation = percentOf(active, students.length);
  // A missing level counts as 1, as in the table below, so that the mean agrees with the rows.
  const level = withTenths(mean(students.map((student) => student.level || 1)));
  const operation = (i: number, which: "strongest" | "weakest") => progress[i]?.[which]?.opId ?? "";
  // Looks for the name anywhere in the id of the weakest operation, so variants whose id contains
  // it are counted too. A pupil without a weakest operation gives an empty id and is not counted.
  const weakIn = (name: string) =>
    students.filter((_, i) => operation(i, "weakest").toLowerCase().includes(name)).length;
  const [inDivision, inFractions] = [weakIn("division"), weakIn("fraction")];
  const { profile } = viewData();
  const teacher = String(profile.teacherName || givenName(profile) || profile.onlinePseudo);
  // An empty teacher name is filtered out together with its separator.
  const meta = [
    runtimeUi("Généré le {date}", { date: reportDate() }),
    runtimeUi("{v0} {v0|élève|élèves}", { v0: students.length }),
    teacher && runtimeUi("Enseignant : {name}", { name: teacher }),
  ]
    .filter(Boolean)
    .join(" • ");
  const box = (label: string, value: string | number, more = "") =>
    html`<div class="card"><h2>${value}</h2>${label}${more && html`<br><span class="meta">${more}</span>`}</div>`;
  const hint = (title: string, text: string) => html`<li><strong>${title}</strong> — ${text}</li>`;
  // The hint on participation appears below 50%: with 4 active pupils of 10 it speaks of the 6
  // others, while 5 of 10 give none. The hints on division and fractions need one pupil each, and
  // the wording changes with the number. The last two items of the list do not depend on the
  // figures.
  return html`<h1>${runtimeUi("Rapport de classe — {name}", { name: className })}</h1><p class="meta">${meta}</p>
<h2>${runtimeUi("Synthèse")}</h2><div class="grid">${box(runtimeUi("Élèves inscrits"), students.length)}
${box(runtimeUi("Participation"), `${participation}%`, runtimeUi("{n} {n|élève a joué|élèves ont joué} ces 7 derniers jours", { n: active }))}
${box(runtimeUi("XP moyen"), Math.round(mean(students.map(({ xp }) => xp || 0))))}${box(runtimeUi("Niveau moyen"), level)}</div>
<h2>${runtimeUi("Détail par élève")}</h2><table><thead><tr>${[
    runtimeUi("Élève"),
    runtimeUi("Niveau de jeu"),
    "XP",
    runtimeUi("Jours de suite"),
    runtimeUi("Réussite"),
    runtimeUi("Point fort"),
    runtimeUi("Point faible"),
  ].map((title) => html`<th>${title}</th>`)}</tr></thead><tbody>${students.map((student, i) => {
    const days = progress[i]?.streakDays ?? 0;
    const point = (which: "strongest" | "weakest") => {
      const id = operation(i, which);
      return id ? getOperationLabel(id) : "-";
    };
    return html`<tr><td><strong>${student.playerName || runtimeUi("Inconnu")}</strong></td><td>${student.level || 1}</td><td>${student.xp || 0}</td><td>${days > 0 ? runtimeUi("{n}j", { n: days }) : "-"}</td><td>${recentSuccess(progress[i])}</td><td>${point("strongest")}</td><td>${point("weakest")}</td></tr>`;
  })}</tbody></table>
<h2>${runtimeUi("Recommandations")}</h2><ul>${
    participation < 50 &&
    hint(
      runtimeUi("Participation faible"),
      runtimeUi("encouragez {n|l’élève inactif|les élèves inactifs} à jouer au moins 3 parties par semaine.", {
        n: students.length - active,
      }),
    )
  }${
    inDivision > 0 &&
    hint(
      runtimeUi("Division"),
      runtimeUi(
        "{n|un élève a|plusieurs élèves ont} des difficultés en division. Prévoir {n|un moment avec cet élève|une séance ciblée}.",
        { n: inDivision },
      ),
    )
  }${
    inFractions > 0 &&
    hint(
      runtimeUi("Fractions"),
      runtimeUi("les fractions posent problème à {n|un élève|certains élèves}. Envisager un atelier manipulations.", {
        n: inFractions,
      }),
    )
  }<li>${runtimeUi("Une série d’au moins 7 jours reflète une pratique régulière ; elle ne mesure pas à elle seule la progression.")}</li>
<li>${runtimeUi("Utilisez les Batailles de Classes pour stimuler l'émulation collective.")}</li></ul>
<p class="meta">Tallyfox — ${runtimeUi("Rapport généré automatiquement")} • ${SITE_URL}</p>`;
}
