// The QR code and the link of a result open the page with a friend's challenge in its address.

import { getLevelLabel, getOperationLabel, getStyleLabel } from "../../core/language/labels.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { type Modal, openModal } from "../../core/screen/modal.ts";
import { type Challenge, decodeChallengeCode, playChallenge } from "../../core/sharing/challenge-code.ts";
import { whenAtHome } from "../notices/quiet-moment.ts";

/** A new player first chooses a language and a level, and can then play this challenge instead of a first game. */
const isStartOver = (): boolean => document.querySelector("#app :is([data-hub-role], .first-game)") !== null;

export function takeLinkedChallenge(): void {
  const challenge = decodeChallengeCode(new URLSearchParams(location.search).get("defi"));
  if (challenge) whenAtHome(() => offerChallenge(challenge), isStartOver);
}

function offerChallenge(challenge: Challenge): void {
  // The code is removed from the address, so that a reloaded page does not ask again.
  const address = new URL(location.href);
  address.searchParams.delete("defi");
  history.replaceState(history.state, "", address);

  const { niveau, operation, style, targetScore } = challenge;
  const play = () => {
    modal.close();
    playChallenge(challenge);
  };
  const modal: Modal = openModal(html`<dialog class="dialog message" aria-labelledby="challengeTitle">
<h2 id="challengeTitle">${runtimeUi("Un défi entre amis")}</h2>
<p>${[getLevelLabel(niveau), getOperationLabel(operation), getStyleLabel(style)].join(" • ")}</p>
${targetScore > 0 && html`<p>${runtimeUi("Score à battre : {score} pts", { score: targetScore })}</p>`}
<button type="button" class="validate-btn" autofocus ${uiActionAttrs(play)}>${runtimeUi("Jouer le défi")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => modal.close())}>${runtimeUi("Annuler")}</button></dialog>`);
}
