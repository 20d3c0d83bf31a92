// The parts of the results page that involve other people: sharing the score, a challenge for a friend, and the reply of a
// competition.

import type { Attempt, AttemptReply } from "../../core/activity.ts";
import { chosenForRound } from "../../core/catalogue/round-levels.ts";
import { type SentAttempt, state } from "../../core/game-state.ts";
import { t } from "../../core/language/legacy-text.ts";
import { getUiLanguage } from "../../core/language/localisation.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { loadData } from "../../core/record/storage.ts";
import { redraw, uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { showMessage } from "../../core/screen/modal.ts";
import { SITE_URL } from "../../core/sharing/addresses.ts";
import { genererCodeDefi } from "../../core/sharing/challenge-code.ts";
import { canUsePublicInternet } from "../../core/sharing/network-policy.ts";
import { localQrDataUrl } from "../../core/sharing/qr-make.ts";
import { copyToClipboard, partagerSurReseau, shareOrCopy } from "../../core/sharing/sharing.ts";
import type { PlayedGame } from "./played-game.ts";
import { buildShareScoreText } from "./share-text.ts";

/** Social networks need the internet. A friend can type the code without it. */
export function renderSharePanels(game: PlayedGame): Markup {
  // One answer from the network policy serves the guard, the title of the fold and the choice of
  // panels, so the three cannot disagree within one drawing.
  const isOnline = canUsePublicInternet(game.data);
  // With both panels missing, the fold would open on nothing, so it is left out altogether.
  // Offline with a round that suits a friend, it remains, with the shorter title and the challenge
  // panel alone.
  if (!isOnline && !isForFriends()) return NOTHING;
  return html`<details class="fold"><summary>${renderUiIcon("share")} ${isOnline ? runtimeUi("Partager / défier un ami") : runtimeUi("Défier un ami")}</summary><div class="results-share">
${isOnline && renderScorePanel(game)}
${isForFriends() && renderChallengePanel()}
</div></details>`;
}

/**
 * Builds a link from a base and its query values, in the order in which they are written. Values
 * are encoded, so { text: "a b" } becomes ?text=a%20b and a line break becomes %0A. Keys go in as
 * they are and the ? is always added, so callers must pass plain keys and a base without a query.
 */
const address = (base: string, values: Readonly<Record<string, string>>): string =>
  `${base}?${Object.entries(values)
    .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    .join("&")}`;

/**
 * Works with two versions of the message. Services with a separate field for the link get score,
 * and the address goes into that field. Those with a single text field, the copy buttons and the
 * e-mail get text, which already ends with the address. Mixing them up would show the address
 * twice or not at all.
 */
function renderScorePanel(game: PlayedGame): Markup {
  // The words for the level, operation and style come from game as ready labels, while niveau and
  // style are the raw values from state. Both kinds are passed, and a raw value that is not set
  // becomes an empty string.
  const score = buildShareScoreText({
    score: state.score,
    niveauLabel: game.level,
    opLabel: game.operation,
    styleLabel: game.style,
    nbCorrect: game.right,
    nbTotal: game.total,
    pct: game.pct,
    bestCombo: state.meilleurCombo,
    reponsesRapides: state.reponsesRapides,
    isRecord: game.isRecord,
    niveau: state.niveau ?? "",
    style: state.style ?? "",
  });
  // The address stands on its own line after the score, so a player who pastes this text also
  // pastes the link.
  const text = `${score}\n${SITE_URL}`;
  const copy = renderUiIcon("copy");
  // Opens a new tab, so the results stay on screen behind it. The rel value keeps the opened page
  // from getting a handle on this window or the address it came from.
  const link = (href: string, label: Markup | string) =>
    html`<a class="mini-action-btn" href="${href}" target="_blank" rel="noopener noreferrer">${label}</a>`;
  /** For networks whose share page accepts a link but no text: the player pastes the text. */
  const pasted = (name: string, icon: string, href: string, hint: string) =>
    html`<button type="button" class="mini-action-btn" title="${hint}" ${uiActionAttrs(() => partagerSurReseau(href, text, name))}>${renderUiIcon(icon)} ${name} ${copy}</button>`;

  // The two pasted networks are buttons because an action has to run on the click, while the
  // others are ordinary links whose whole message is in the address. The copy icon beside a pasted
  // network returns in the small print below, where it marks the explanation that belongs to it.
  return html`<section><p class="panel-kicker">${renderUiIcon("share")} ${runtimeUi("Partage ton score")}</p>
<h3 class="results-post">${score}</h3>
<p class="panel-desc">${runtimeUi("Fais briller ton record sur tes réseaux préférés !")}</p>
<div class="network-actions">
${pasted(
  "Facebook",
  "book",
  address("https://www.facebook.com/sharer/sharer.php", { u: SITE_URL }),
  runtimeUi("Copie le texte + ouvre Facebook — il te suffira de coller dans le post"),
)}
${link(address("https://twitter.com/intent/tweet", { text: score, url: SITE_URL }), "𝕏 Twitter")}
${pasted(
  "LinkedIn",
  "folder",
  address("https://www.linkedin.com/sharing/share-offsite/", { url: SITE_URL }),
  runtimeUi("Copie le texte + ouvre LinkedIn — il te suffira de coller dans le post"),
)}
${link(address("https://wa.me/", { text }), html`${renderUiIcon("message")} WhatsApp`)}
${link(address("https://t.me/share/url", { url: SITE_URL, text: score }), html`${renderUiIcon("share")} Telegram`)}
<a class="mini-action-btn" href="${address("mailto:", { subject: runtimeUi("Mon score sur Tallyfox"), body: text })}">${renderUiIcon("mail")} ${runtimeUi("E-mail")}</a>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() =>
    shareOrCopy(text, { title: "Tallyfox", successMessage: runtimeUi("Score copié !") }),
  )}>${renderUiIcon("share")} ${runtimeUi("Plus…")}</button>
</div>
<small>${copy} <strong>${runtimeUi("Facebook et LinkedIn")}</strong> ${copy}${runtimeUi(" — le texte de ton score sera automatiquement copié dans le presse-papiers.")} ${runtimeUi("Il te suffira de faire « Coller »")} ${getUiLanguage() === "zh" ? "（" : "("}<kbd>Ctrl+V</kbd>${runtimeUi(" sur PC, ")}<kbd>Cmd+V</kbd>${runtimeUi(" sur Mac, ou un appui long puis « Coller » sur téléphone) dans la zone de texte du post qui s’ouvre, puis de publier.")}</small></section>`;
}

/** False if a shared round would use another operation than this game. */
const isForFriends = (): boolean => chosenForRound(state.niveau ?? "", state.operation ?? "") === state.operation;

/**
 * Expects a round that isForFriends has accepted, which renderSharePanels checks before the call.
 * From the one code it derives the address, then the QR picture and the invitation from that
 * address. Drawing the panel again calls genererCodeDefi again, so nothing here should be
 * recomputed inside a button's action.
 */
function renderChallengePanel(): Markup {
  // The code is created once, so that the text, the QR code, the copy and the link all lead to the same questions.
  const code = genererCodeDefi();
  // The code travels as the defi value of the query, which is the name the page at the other end
  // has to read.
  const challenge = address(`${SITE_URL}/defi.html`, { defi: code });
  // Where no picture comes back, the image is left out below and the written code still carries
  // the challenge.
  const qr = localQrDataUrl(challenge, 200);
  // Read while drawing, not on the click: the invitation keeps this game's score even if
  // state.score changes later.
  const { score } = state;
  const invitation = `${runtimeUi("Bats mon score de {score} pts ! Code: {code}", { score, code })}\n${challenge}`;

  return html`<section><p class="panel-kicker">${renderUiIcon("target")} ${runtimeUi("Code de défi (cette partie)")}</p>
<div class="results-challenge"><strong class="num">${code}</strong>
${qr && html`<img src="${qr}" alt="${runtimeUi("QR code du défi")}" width="120" height="120" loading="lazy">`}</div>
<p class="panel-desc">${runtimeUi("Envoie ce code (ou scanne le QR) à un ami. Il jouera des questions du même genre et pourra comparer son score.")}</p>
<div class="network-actions">
<button type="button" class="mini-action-btn" ${uiActionAttrs(async () => {
    if (await copyToClipboard(code)) showMessage(runtimeUi("Code copié !"));
  })}>${renderUiIcon("copy")} ${runtimeUi("Copier le code")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(() =>
    shareOrCopy(invitation, { title: runtimeUi("Défi Tallyfox"), successMessage: runtimeUi("Défi copié !") }),
  )}>${renderUiIcon("share")} ${runtimeUi("Partager le défi")}</button>
</div></section>`;
}

/** Whether the player has beaten the friend's score. */
export function renderChallengeOutcome({ revision }: PlayedGame): Markup | false {
  // The target is the friend's score. Undefined, zero and negative values all count as no
  // challenge, and so does a revision, where the score is not compared with anyone's.
  const { score, _challengeTarget: target } = state;
  if (revision || !target || target < 0) return false;
  // Both scores are compared as they are, without a margin. With 100 points, a target of 99 is
  // won, 100 is a draw and 101 is not reached yet.
  const result =
    score > target
      ? runtimeUi("🏆 Bravo, tu as gagné !")
      : score === target
        ? runtimeUi("🤝 Égalité !")
        : runtimeUi("💪 Pas encore, retente ta chance !");
  return html`<section class="notice"><strong>${renderUiLabel(
    runtimeUi("Score à battre : {target} pts — {result} (Toi : {score} pts)", { target, result, score }),
  )}</strong></section>`;
}

// ------------------------------------------------------------------ competitions: the answer may come after the page

/** The attempt in a competition that this game was. */
const attemptShown = (): SentAttempt | undefined =>
  state._attempt?.answers === state.resultats ? state._attempt : undefined;

/**
 * True from the moment the attempt is in the state, even while its reply is still awaited. The
 * test compares the answer arrays by identity, not by content: a copied array would no longer
 * match, and a later game with its own array is not mistaken for the attempt. The results page
 * uses this to withhold the button that retries the mistakes.
 */
export const isAttempt = (): boolean => attemptShown() !== undefined;

/**
 * The span is drawn even when there is no button yet, because showAttemptAnswer looks it up by
 * this id to fill it later.
 */
export const renderAttemptButton = (): Markup => html`<span id="attemptButton">${attemptButton()}</span>`;
/**
 * An empty place is drawn here for the same reason, and its id must match the one in
 * showAttemptAnswer.
 */
export const renderAttemptAnswer = (): Markup => html`<div id="attemptAnswer">${attemptAnswer()}</div>`;

/** Adds the reply to the page that is already shown. */
export function showAttemptAnswer(): void {
  // Both parts are computed again from the current state, so a reply that arrives after another
  // game has taken over gives undefined for both and does not show a foreign result.
  for (const [id, markup] of [
    ["attemptButton", attemptButton()],
    ["attemptAnswer", attemptAnswer()],
  ] as const) {
    // The player may have left the results before the reply came. The place is then gone and that
    // part is skipped.
    const place = document.getElementById(id);
    if (place) redraw(place, html`${markup}`);
  }
}

/**
 * Gives nothing until both the attempt and its reply are there. The reply only has to exist: the
 * way back is offered for a refused attempt as well.
 */
function attemptButton(): Markup | undefined {
  // The empty object lets the destructuring work when this game was no attempt; both names are
  // then undefined and the next line ends the function.
  const { attempt, reply } = attemptShown() ?? {};
  if (!attempt || !reply) return;
  // Everything that is not "schools" gets the words of the class battle, so a further kind of
  // competition would need its own case here.
  const label = attempt.competition === "schools" ? t("res_school_war_back") : t("res_class_battle_back");
  return html`<button type="button" class="mini-action-btn" ${uiActionAttrs(attempt.back)}>${attempt.competition === "classes" && renderUiIcon("battle")} ${renderUiLabel(label)}</button>`;
}

/**
 * Uses attemptWords for both outcomes: as a warning when the attempt was refused, or split into
 * figures when it counted.
 */
function attemptAnswer(): Markup | undefined {
  const { attempt, reply } = attemptShown() ?? {};
  if (!attempt || !reply) return;
  const school = attempt.competition === "schools";
  const words = attemptWords(attempt.competition, reply);
  // A refusal ends here, before the panel that reads newBest and the ranking, so these are shown
  // for accepted attempts only.
  if (!reply.ok) return html`<section class="notice is-warning">${renderUiIcon("warning")}<p>${words}</p></section>`;
  return html`<section class="info-panel">
<p class="panel-kicker">${renderUiIcon(school ? "school" : "battle")} ${school ? runtimeUi("Guerre des Écoles") : runtimeUi("Bataille de Classes")}</p>
<h2>${renderUiLabel(reply.newBest ? runtimeUi("🌟 Nouveau record !") : runtimeUi("✅ Score enregistré"))}</h2>
<p class="num results-figures">${wholeFigures(words)}</p>
${school && renderSchoolRanking(reply)}</section>`;
}

/** The result of an attempt, or why it did not count. */
export function attemptWords(competition: Attempt["competition"], reply: AttemptReply): string {
  // An error for which appErrorUi has no words still gives the general word, so the warning is not
  // left empty.
  if (!reply.ok) return appErrorUi(reply.error) || runtimeUi("Erreur");
  // Figures that the reply lacks are shown as 0, so that no placeholder is left without a value.
  const figures = { score: reply.bestScore ?? 0, attempts: reply.attemptsLeft ?? 0 };
  // The two sentences differ in their total, taken from schoolTotal or classTotal. The • between
  // the figures is also the mark at which wholeFigures cuts, so a translation has to keep it: with
  // two of them the line becomes three spans, without any it stays one.
  return competition === "schools"
    ? runtimeUi("Meilleur score : {score} pts • Essais restants : {attempts} • Total école : {total} pts", {
        ...figures,
        total: reply.schoolTotal ?? 0,
      })
    : runtimeUi("Meilleur score : {score} pts • Essais restants : {attempts} • Total classe : {total} pts", {
        ...figures,
        total: reply.classTotal ?? 0,
      });
}

/** Lines break between two figures, not inside one. */
const wholeFigures = (text: string): Markup => html`${text.split("•").map((figure) => html`<span>${figure}</span>`)}`;

/**
 * The rank and the table are independent, and each is left out when its data is missing. The
 * defaults of 0 turn an absent rank or total into a failed test below, so a line such as 0/0 is
 * not shown.
 */
function renderSchoolRanking({ rank = 0, totalInCategory: total = 0, topSchools }: AttemptReply): Markup {
  // The player's own row is found by comparing the school names exactly, so a different spelling
  // leaves it unmarked.
  const own = loadData().profile.school;
  // A reply without a usable list counts as an empty one, which drops the heading together with
  // the table.
  const schools = Array.isArray(topSchools) ? topSchools : [];
  // The places in the table are the positions in the list, counted from 1. Nothing is sorted here,
  // so the list has to arrive with the best school first, and equal totals still get different
  // places.
  return html`${
    rank > 0 &&
    total > 0 &&
    html`<p class="num">${renderUiIcon("trophy")} ${runtimeUi("Classement de l’école : {rank}/{total}", { rank, total })}</p>`
  }${
    schools.length > 0 &&
    html`<h3>${runtimeUi("Top 5 de ta catégorie :")}</h3><div class="table-scroll"><table class="data-table num">
<thead><tr><th scope="col">#</th><th scope="col">${runtimeUi("École")}</th><th scope="col">${runtimeUi("Joueurs")}</th><th scope="col">${runtimeUi("Score")}</th></tr></thead>
<tbody>${schools.map(
      ({ school, playerCount, weeklyTotal }, i) =>
        html`<tr class="${school === own && "is-me"}"><td>${i + 1}</td><td>${renderUiIcon("school")} ${school}</td><td>${playerCount}</td><td>${weeklyTotal}</td></tr>`,
    )}</tbody></table></div>`
  }`;
}
