// Memory pairs: find each calculation and its result.

import { NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { spokenMaths } from "../../core/language/spoken-maths.ts";
import { renderUiLabel } from "../../core/look/icons.ts";
import { offerScreens } from "../../core/page.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup } from "../../core/screen/markup.ts";
import { selectField } from "../../core/screen/select-field.ts";
import {
  drawShortGame,
  newShortSession,
  type ShortGame,
  type ShortSession,
  shortStatus,
  showShortIntro,
  showShortResult,
  startShortGame,
  tfxMiniLevel,
} from "../session/short-game.ts";
import { generateMemoryCalculations, type MemoryCard } from "./memory-cards.ts";

/**
 * Runs the memory game, where the player turns two cards per attempt to bring a calculation and
 * its result together. flip handles the first and second card of an attempt: a pair goes to match,
 * while a failure leaves both cards open until turnBack closes them. These functions update the
 * session and then call draw, which rebuilds the grid from it; after the last pair, match goes to
 * the results instead. Cards are compared as objects, so open and matched must hold the very
 * objects from the deck.
 */
interface Session extends ShortSession {
  /** In discovery mode all cards are face up. */
  discovery: boolean;
  /**
   * The order stays fixed during a game, because the index of a card gives its number on screen
   * and the selector for its focus.
   */
  deck: readonly MemoryCard[];
  /**
   * Rises on the second card of an attempt, whether or not the cards match.
   */
  attempts: number;
  /**
   * Holds both cards of each found pair, so its length reaches that of the deck when the game is
   * complete.
   */
  matched: readonly MemoryCard[];
  /** The cards turned in this attempt, at most two. */
  open: readonly MemoryCard[];
  /** Pairs that were part of a failed attempt. */
  attemptedPairs: Set<number>;
  message: () => string;
}

const game: ShortGame = { id: "memo_calculs", title: () => runtimeUi("Mémo calculs") };

/**
 * A given level skips the introduction and uses the other two arguments. Otherwise the
 * introduction supplies these settings from its own fields.
 */
export function menuMemoCalculs(niveau?: string, discovery = false, pairCount = 4): boolean {
  if (niveau) return start(tfxMiniLevel(niveau), discovery, pairCount);
  showShortIntro(game, {
    subtitle: runtimeUi("Retrouvez chaque calcul et son résultat."),
    heroBadge: runtimeUi("Mémoire et calcul"),
    heading: runtimeUi("Deux cartes qui vont ensemble."),
    lines: [
      runtimeUi("Retournez une carte calcul et la carte de son résultat. Il n’y a ni chronomètre, ni vie à perdre."),
      runtimeUi("Le mode Découverte laisse les cartes visibles pour apprendre avant de travailler la mémoire."),
    ],
    settings: html`${selectField({
      id: "memoryPairCount",
      label: runtimeUi("Taille du jeu"),
      options: [
        [4, runtimeUi("Initiation · 4 paires")],
        [6, runtimeUi("6 paires")],
        [8, runtimeUi("8 paires")],
      ],
    })}
<label><input type="checkbox" id="memoryDiscovery">${runtimeUi("Découverte : cartes visibles")}</label>`,
    startLabel: runtimeUi("Commencer le mémo"),
    start: (chosen) =>
      start(
        chosen,
        document.querySelector<HTMLInputElement>("#memoryDiscovery")!.checked,
        Number(document.querySelector<HTMLSelectElement>("#memoryPairCount")!.value),
      ),
  });
  return true;
}

function start(niveau: Niveau, discovery: boolean, pairCount: number): boolean {
  // The generator limits the number of pairs, so the total below is taken from the deck rather
  // than from pairCount: a request for 20 gives 16 cards and a total of 8.
  const deck = generateMemoryCalculations(niveau, pairCount);
  const session: Session = {
    ...newShortSession(niveau, deck.length / 2, discovery ? "decouverte" : "calme"),
    discovery,
    deck,
    attempts: 0,
    matched: [],
    open: [],
    attemptedPairs: new Set(),
    message: () => runtimeUi("Choisissez une carte pour commencer."),
  };
  // Nothing is drawn when the start is refused, and the caller receives false.
  if (!startShortGame(game, () => session)) return false;
  draw(session);
  return true;
}

function flip(session: Session, card: MemoryCard): void {
  const [first] = session.open;
  // No open card means this is the first of an attempt. It is opened without counting anything
  // yet.
  if (!first) {
    session.open = [card];
    session.message = () =>
      card.kind === "calculation"
        ? runtimeUi("Cherchez la carte de son résultat.")
        : runtimeUi("Cherchez le calcul qui donne ce résultat.");
    return void draw(session, card);
  }
  session.attempts += 1;
  // Cards that are already open or matched do not reach this function through their buttons, so
  // equal pair numbers mean two different cards, one of each kind.
  if (first.pair === card.pair) return void match(session, first, card);
  session.open = [first, card];
  // Both pairs are marked, because both cards took part in the failure. This lowers the points for
  // either pair when it is found later.
  session.attemptedPairs.add(first.pair).add(card.pair);
  session.message = failure(session, first, card);
  // The second card is passed on so that it keeps the focus, from where a further press can close
  // the attempt.
  draw(session, card);
}

function match(session: Session, first: MemoryCard, second: MemoryCard): void {
  session.matched = [...session.matched, first, second];
  // Clears the attempt at once, so a found pair does not need turnBack before play goes on.
  session.open = [];
  session.correctes += 1;
  // A pair without an earlier failure is worth 10 points, otherwise 5. In a game of four pairs
  // where one failed attempt touched two of them, the score is 10 + 10 + 5 + 5 = 30.
  session.score += session.attemptedPairs.has(first.pair) ? 5 : 10;
  const [v0, v1] = textsOf(session, first.pair);
  session.message = () => runtimeUi("✓ {v0} = {v1}. Paire trouvée !", { v0, v1 });
  // The last pair skips the redraw. Its message is not lost, since showResults uses it as the
  // verdict.
  if (session.matched.length < session.deck.length) draw(session, second);
  else showResults(session);
}

/** The texts of both cards of a pair. */
const textsOf = ({ deck }: Session, pair: number): [string, string] => {
  // Each pair index has one card of each kind in the deck, so the search finds a card.
  const textOf = (kind: MemoryCard["kind"]) => deck.find((card) => card.pair === pair && card.kind === kind)!.text;
  return [textOf("calculation"), textOf("result")];
};

function failure(session: Session, first: MemoryCard, second: MemoryCard): () => string {
  // Two cards of the same kind get a rule of the game instead of a solution, because neither is
  // the partner of the other.
  if (first.kind === second.kind)
    return () =>
      runtimeUi("Choisissez un calcul et un résultat. Deux calculs ou deux résultats ne forment pas une paire.");
  // Takes the pair of the calculation card, whichever card was turned first, and names its right
  // result. Opening 3 + 4 and 12 therefore shows 3 + 4 = 7.
  const [v0, v1] = textsOf(session, (first.kind === "calculation" ? first : second).pair);
  return () =>
    runtimeUi("À retenir : {v0} = {v1}. Cette carte résultat ne correspond pas encore. Vous pouvez réessayer.", {
      v0,
      v1,
    });
}

/** Called by the player, so the cards of a failed attempt stay open as long as needed. */
function turnBack(session: Session): void {
  // Read before the list is emptied, so that the focus can return to the first card of the failed
  // attempt.
  const [first] = session.open;
  session.open = [];
  session.message = () => runtimeUi("Cherchez une nouvelle paire. Les paires déjà trouvées restent visibles.");
  draw(session, first);
}

function showResults(session: Session): void {
  const { message, niveau, discovery, total, attempts } = session;
  const summary = runtimeUi("{v0} paires retrouvées en {v1} essais.", { v0: total, v1: attempts });
  const advice = runtimeUi("Vous pouvez essayer avec les cartes cachées à la prochaine partie.");
  showShortResult(game, session, {
    headline: runtimeUi("{v0} paires retrouvées", { v0: total }),
    verdict: message(),
    closing: discovery ? `${summary} ${advice}` : summary,
    answered: attempts,
    difficulty: total,
    discovery,
    // Passes the total on as the number of pairs, so the next game keeps its size, level and mode
    // but gets a new deck.
    again: () => start(niveau, discovery, total),
  });
}

// ---- screen

function draw(session: Session, focus?: MemoryCard): void {
  const { niveau, discovery, deck, total, correctes, attempts, open, message } = session;
  // Two open cards mean a failed attempt, since a found pair is removed from the list straight
  // away. Only then does the button for turning them back appear.
  const waits = open.length === 2;
  drawShortGame(game, {
    subtitle: runtimeUi("{v0} / {v1} paires · {v2} · {v3}", {
      v0: correctes,
      v1: total,
      v2: NIVEAUX[niveau].label,
      v3: discovery ? runtimeUi("Découverte") : runtimeUi("Sans chronomètre"),
    }),
    heroBadge: runtimeUi("Une paire à la fois"),
    content: html`<h2>${runtimeUi("Associez le calcul à son résultat.")}</h2>
<div class="tfx-play-memory-grid" style="--cards:${deck.length}">${deck.map((card, i) => cardButton(session, card, i, card === focus))}</div>
${shortStatus(message())}
<div class="network-actions">${waits && html`<button type="button" class="validate-btn short-next" ${uiActionAttrs(() => turnBack(session))}>${runtimeUi("Retourner les cartes et continuer")}</button>`}</div>
<p class="panel-desc">${runtimeUi("Paires trouvées : {v3} · Essais : {v4}. Prenez votre temps.", { v3: correctes, v4: attempts })}</p>`,
    task: runtimeUi("Associez le calcul à son résultat."),
    message,
    focus: [...(focus ? [`[data-memory-index="${deck.indexOf(focus)}"]`] : []), ".short-next", ".tfx-play-memory-card"],
  });
}

/** The last turned card keeps the focus. Pressing it again turns back the cards of a failed attempt. */
function cardButton(session: Session, card: MemoryCard, index: number, hasFocus: boolean): Markup {
  const { discovery, open, matched } = session;
  const [isOpen, isMatched] = [open.includes(card), matched.includes(card)];
  // In discovery mode the text is visible from the start, but a card still has to be pressed to
  // become part of an attempt.
  const isVisible = discovery || isOpen || isMatched;
  const isCalculation = card.kind === "calculation";
  const kind = isCalculation ? runtimeUi("Calcul") : runtimeUi("Résultat");
  const named = { v0: index + 1, v1: spokenMaths(card.text) };
  const turned = isCalculation
    ? runtimeUi("Carte {v0}, calcul : {v1}", named)
    : runtimeUi("Carte {v0}, résultat : {v1}", named);
  const label = isVisible
    ? turned + (isMatched ? runtimeUi(", paire trouvée") : "")
    : runtimeUi("Carte {v0}, masquée", { v0: index + 1 });
  const waits = open.length === 2;
  // While a failed attempt is open, the whole grid is blocked for new cards.
  const isOff = isMatched || isOpen || waits;
  // A disabled button cannot hold the focus, so the focused card gets aria-disabled instead. The
  // value is false while it belongs to a failed attempt, because pressing it then still does
  // something.
  const off = isOff && (hasFocus ? html`aria-disabled="${String(!waits || isMatched)}"` : "disabled");
  // A card with aria-disabled still receives presses, so the state is checked again here. An open
  // card of a failed attempt closes the attempt; a matched card, or a lone open one, does nothing.
  const press = () => {
    if (!isOff) flip(session, card);
    else if (waits && isOpen) turnBack(session);
  };
  const face = isVisible
    ? html`<strong>${card.text}</strong><small>${isMatched ? renderUiLabel(runtimeUi("✓ Paire trouvée")) : kind}</small>`
    : "?";
  // The spoken label carries the card number, its kind and its state, so the visible face is
  // hidden from screen readers to avoid reading the card twice.
  return html`<button type="button" class="tfx-play-memory-card ${isVisible && "is-visible"} ${isMatched && "is-matched"}" data-memory-index="${index}" aria-pressed="${String(isOpen)}" ${off} ${uiActionAttrs(press)}><span class="sr-only">${label}</span><span aria-hidden="true">${face}</span></button>`;
}

offerScreens({ menuMemoCalculs });
