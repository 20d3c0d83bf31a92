// Each apprentice's story has two branches. The player chooses one, and its creation appears in the room.

import { quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { startAction } from "../../modes/session/kept-exercises/acting.ts";
import type { StoryBranch } from "../../rules/academy/journey/journey-catalogues.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { academyError, academyText, mentorStage, storyIntro } from "../session/academy-text.ts";
import { type AcademyView, fillPlace } from "../session/tabs.ts";
import { folded } from "../workshop/tab-parts.ts";

/**
 * Draws one of two states. Before the choice it offers the branches, and afterwards it follows the
 * chosen one. The branches are not shown again once one is selected, because the choice is final.
 */
export function storySection(view: AcademyView, id: string): Markup {
  const { room } = view;
  const { name } = AcademyRules.apprentice(id)!;
  // `selected` is null until the player has chosen. `rank` is the number of accompanied steps and
  // serves both as the index of the next step and as the count shown out of 3.
  const { selected, complete, rank, choices } = AcademyRules.storyStatus(room, id)!;
  if (selected) {
    const creation = academyText(selected.creation.name);
    // A finished story names the creation instead of a step. Otherwise the rank picks the line:
    // after one step, index 1 gives the second.
    const line = complete
      ? runtimeUi("{v0} a terminé sa création : {v1}.", { v0: name, v1: creation })
      : mentorStage(room, id, rank);
    return html`<section class="pupil-story"><p class="panel-kicker">${runtimeUi("Son aventure personnelle")}</p><h4>${academyText(selected.title)}</h4><p>${storyIntro(selected, name)}</p><p>${quoted(line)}</p>
<p class="academy-note">${
      complete
        ? html`${renderUiIcon("star")} ${creation} · ${runtimeUi("Cette création est exposée dans votre salle.")}`
        : runtimeUi(
            "{v0}/3 étapes accompagnées. Sa création apparaîtra à la troisième étape ; les erreurs corrigées permettent aussi d’avancer.",
            { v0: rank },
          )
    }</p></section>`;
  }
  return html`<section class="pupil-story"><p class="panel-kicker">${runtimeUi("Deux façons de réaliser son rêve")}</p><h4>${runtimeUi("Quelle aventure pour {v0} ?", { v0: name })}</h4>
<div class="pupil-ways">${choices.map((branch) => storyChoice(view, id, branch))}</div>
<p class="academy-note">${runtimeUi("Choisissez la direction de son histoire. Ce choix est conservé et ne change ni son niveau ni vos ressources.")}</p>
<p class="academy-note">${runtimeUi("Un seul choix par apprenti. Aucun exercice ni XP pour ce choix ; sa création se gagne en terminant son accompagnement.")}</p></section>`;
}

/**
 * Draws one branch with its button. The branch id goes into the action as `choice`, while `target`
 * remains the apprentice.
 */
function storyChoice({ session, room, does }: AcademyView, target: string, branch: StoryBranch): Markup {
  const action = { type: "storyChoice", target, choice: branch.id } as const;
  // Asks the rules without changing the room. The same action object is later given to
  // `startAction`, so the button is enabled for exactly what it will send.
  const { ok, error } = AcademyRules.canAction(room, action);
  // An open series also disables the button, but without a note. The message appears only when the
  // rules themselves refuse the choice.
  return html`<article><h5>${academyText(branch.title)}</h5><p>${storyIntro(branch, AcademyRules.apprentice(target)!.name)}</p><p class="academy-note">${runtimeUi("Création finale : {v0}.", { v0: academyText(branch.creation.name) })}</p>
<button type="button" class="mini-action-btn" data-academy-action="storyChoice" data-academy-target="${target}" data-academy-choice="${branch.id}" ${(session.run || !ok) && "disabled"} ${does((open) => startAction(open, action))}>${runtimeUi("Choisir cette histoire")}</button>${error && html`<p class="academy-note">${academyError(error)}</p>`}</article>`;
}

/** The list also shows the creations to players without the 3D view. */
fillPlace("keepsakes", (view) => {
  // `flatMap` filters and converts in one pass: an unfinished story gives an empty list and
  // disappears. The `!` relies on a complete story having a selected branch. The branch is spread
  // after `name`, so a field called `name` on a branch would replace the apprentice's name.
  const told = AcademyRules.APPRENTICES.flatMap(({ id, name }) => {
    const { complete, selected } = AcademyRules.storyStatus(view.room, id)!;
    return complete ? [{ name, ...selected! }] : [];
  });
  // With no finished story the result is false, which avoids an empty fold. Three finished ones
  // give a title ending in (3/8).
  return (
    told.length > 0 &&
    folded(
      view,
      "creations",
      runtimeUi("Les créations de votre promotion ({v0}/8)", { v0: told.length }),
      html`<ul class="academy-kept">${told.map(({ creation, name, title }) => html`<li>${renderUiIcon("star")} <strong>${academyText(creation.name)}</strong> <small>${name} · ${academyText(title)}</small></li>`)}</ul>`,
    )
  );
});
