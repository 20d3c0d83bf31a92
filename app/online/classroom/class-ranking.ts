import { getLevelLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";

export interface RankedPupil {
  playerId: string;
  studentName: string;
  score: number;
  /** Undefined while the pupil still plays. */
  accuracy?: number | undefined;
  level?: string | undefined;
  teamName?: string | undefined;
}

interface RankingLook {
  /** The row of this player is highlighted. */
  playerId?: string | undefined;
  /** Says beside each name whether the pupil has finished. */
  live?: boolean;
  /** A fifth column with each pupil's level or team. */
  more?: "level" | "teamName";
  /** Text shown when the ranking is empty. */
  empty?: string;
}

/** Best first. Pupils with equal scores keep their order. */
export const byScore = <Pupil extends { score: number }>(pupils: readonly Pupil[]): Pupil[] =>
  [...pupils].sort((a, b) => b.score - a.score);

/** Longer rankings are split into columns, so that the whole class fits on one screen. */
const ONE_COLUMN = 10;
const MOST_COLUMNS = 3;

export function renderClassRanking(pupils: readonly RankedPupil[], look: RankingLook = {}): Markup {
  if (!pupils.length) return html`<p class="panel-desc">${look.empty}</p>`;
  const columns = Math.min(Math.ceil(pupils.length / ONE_COLUMN), look.more ? MOST_COLUMNS - 1 : MOST_COLUMNS);
  const size = Math.ceil(pupils.length / columns);
  return html`<div class="class-ranking ${look.more && "has-more"}">${Array.from({ length: columns }, (_, i) =>
    renderPart(pupils.slice(i * size, (i + 1) * size), i * size, look),
  )}</div>`;
}

function renderPart(pupils: readonly RankedPupil[], first: number, { playerId, live, more }: RankingLook): Markup {
  const mark = (isDone: boolean) =>
    isDone
      ? renderUiIcon("check", { label: runtimeUi("Terminé") })
      : renderUiIcon("timer", { label: runtimeUi("En cours") });
  return html`<table class="data-table"><thead><tr>
<th>#</th><th>${runtimeUi("Élève")}</th><th class="is-number">${runtimeUi("Score")}</th><th class="is-number">${runtimeUi("Réussite")}</th>${more && html`<th>${runtimeUi(more === "level" ? "Niveau" : "Équipe")}</th>`}
</tr></thead><tbody>${pupils.map((pupil, i) => {
    const isDone = pupil.accuracy !== undefined;
    const state = [pupil.playerId === playerId && "is-me", !isDone && "is-running"].filter(Boolean).join(" ");
    const words =
      (more === "level" ? pupil.level && getLevelLabel(pupil.level) : shownName(pupil.teamName ?? "")) || "—";
    return html`<tr class="${state}" ${pupil.playerId === playerId && html`aria-current="true"`} data-key="${pupil.playerId}"><td>${first + i + 1}</td><td>${live && html`${mark(isDone)}\u00a0`}${shownName(pupil.studentName)}${more && html` <small>${words}</small>`}</td>
<td class="is-number"><strong>${pupil.score}</strong></td><td class="is-number">${isDone ? `${pupil.accuracy} %` : "—"}</td>${more && html`<td>${words}</td>`}</tr>`;
  })}</tbody></table>`;
}
