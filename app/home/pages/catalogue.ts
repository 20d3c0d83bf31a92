// The page "S’entraîner": all games in tabs, the player's favourites, and games that can be continued.

import { renderEmpty } from "../../core/empty.ts";
import { live } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { html, type Markup, NOTHING } from "../../core/screen/markup.ts";
import { isGoingBack, renderScreen } from "../../core/screen/screen.ts";
import { HUB_GAME_GROUPS, type HubGameEntry, hubGameLibrary, hubGameResumes } from "./game-library.ts";
import { hubButton, hubCard, hubPrepareMenu } from "./hub-kit.ts";

/**
 * Gives nothing at all when no game can be continued, so that the heading does not stand alone.
 */
export function renderHubGameResumes(data: SavedData): Markup {
  const resumes = hubGameResumes(data);
  if (!resumes.length) return NOTHING;
  // The detail is added only if there is one, so a label without it has no dangling dot.
  const buttons = resumes.map(({ label, detail, action }) =>
    hubButton(runtimeUi(label) + (detail ? ` · ${detail}` : ""), action, "mini-action-btn"),
  );
  return html`<section class="network-actions"><h2 class="hub-small-title">${runtimeUi("Reprendre")}</h2>${buttons}</section>`;
}

/**
 * A profile that has no favourites yet gives an empty list.
 */
const favoritesOf = ({ profile }: SavedData): string[] => profile.gameFavorites ?? [];

/** Identifies the player for whom a star was drawn. */
const ownerOf = ({ profile, settings }: SavedData): string =>
  profile.playerId ? `id:${profile.playerId}` : `local:${profile.studentName}:${settings.userType}`;

/** Any other value, such as the click event that opened the page, shows all games. */
export function menuHubTraining(category: unknown = "all"): void {
  const data = loadData();
  const games = hubGameLibrary(data);
  const favorites = new Set(favoritesOf(data));
  // Fixed at drawing time and handed to each star. hubToggleFavorite compares it with the player
  // who is saved when the star is pressed.
  const owner = ownerOf(data);
  // A group without games for this player gets neither a tab nor a section.
  const groups = HUB_GAME_GROUPS.filter(({ id }) => games.some((game) => game.category === id));
  const tabs = [{ id: "all", label: "Tous les jeux" }, { id: "favorites", label: "Favoris" }, ...groups];
  // On the way back, the tab that was open before wins over the argument.
  const wanted = isGoingBack() && live.gamesTab ? live.gamesTab : category;
  // Only ids of existing tabs pass. A click event, or a group that has no games now, falls back to
  // "all".
  const tab = tabs.find(({ id }) => id === wanted)?.id ?? "all";

  const card = (game: HubGameEntry) => {
    const { id, title, minutes } = game;
    const duration = minutes ? runtimeUi("Env. {minutes} min", { minutes }) : runtimeUi("Durée variable");
    const isFavorite = favorites.has(id);
    const star = isFavorite ? "Retirer {game} des favoris" : "Ajouter {game} aux favoris";
    // The "!" relies on each game's category being in HUB_GAME_GROUPS. A new category must be
    // added there too, or drawing the card throws.
    const accent = HUB_GAME_GROUPS.find((group) => group.id === game.category)!.accent;
    return html`<div class="with-star">${hubCard(title, html`${game.description} <span class="card-minutes">${duration}</span>`, game.action, game.image, { accent, data })}<button type="button" class="icon-btn" data-hub-favorite="${id}" aria-pressed="${String(isFavorite)}" aria-label="${runtimeUi(star, { game: title })}" ${uiActionAttrs(() => hubToggleFavorite(id, tab, owner))}>${renderUiIcon("star")}</button></div>`;
  };
  // The text for an empty list speaks of favourites, because only that tab can be empty: groups
  // without games were filtered out above.
  const grid = (shown: readonly HubGameEntry[]) =>
    shown.length
      ? html`<div class="card-list game-list">${shown.map(card)}</div>`
      : renderEmpty("star", runtimeUi("Ajoutez un jeu avec son étoile pour le retrouver ici."));
  const inGroup = (id: string) => games.filter((game) => game.category === id);

  // Forgets the tab when the player leaves for home, so the next visit starts from its own
  // argument.
  const goHome = () => {
    live.gamesTab = "";
    return page.menuPrincipal?.();
  };

  hubPrepareMenu();
  // Remembered so that going back from a game opens the same tab. The checked value is stored, not
  // the raw argument.
  live.gamesTab = tab;
  // Games to continue appear only under "all". Pressing a tab draws the whole page again, which
  // removes the pressed button, so the focus is then set on its replacement.
  renderScreen({
    title: runtimeUi("S’entraîner"),
    subtitle: runtimeUi("Choisissez une activité adaptée à votre niveau."),
    navSection: "home",
    backAction: goHome,
    content: html`${tab === "all" && renderHubGameResumes(data)}
<div class="network-actions" role="group" aria-label="${runtimeUi("Tous les jeux")}">${tabs.map(
      ({ id, label }) =>
        html`<button type="button" class="mini-action-btn" data-hub-game-filter="${id}" aria-pressed="${String(id === tab)}" ${uiActionAttrs(
          () => {
            menuHubTraining(id);
            focusTab();
          },
        )}>${runtimeUi(label)}</button>`,
    )}</div>
<p id="hubGameSaveStatus" role="status"></p>
${
  tab === "all"
    ? groups.map(({ id, label }) => html`<section><h2>${runtimeUi(label)}</h2>${grid(inGroup(id))}</section>`)
    : grid(tab === "favorites" ? games.filter(({ id }) => favorites.has(id)) : inGroup(tab))
}`,
  });
}

/**
 * Finds the active tab by its pressed state, since the elements from before the redraw no longer
 * exist.
 */
const focusTab = () => document.querySelector<HTMLElement>('[data-hub-game-filter][aria-pressed="true"]')?.focus();

/**
 * Returns true when the favourites were stored. The star may have been drawn for another player, who used the device before.
 */
export function hubToggleFavorite(id: string, category: string, owner: string): boolean {
  const data = loadData();
  // Nothing is saved if the player has changed or the game is no longer in the library for the
  // current data.
  if (ownerOf(data) !== owner || !hubGameLibrary(data).some((game) => game.id === id)) return false;
  const favorites = favoritesOf(data);
  const others = favorites.filter((favorite) => favorite !== id);
  // If removing the id made the list shorter, it was a favourite and stays removed, otherwise it
  // goes to the end. With ["a", "b"], pressing "a" gives ["b"] and pressing "c" gives ["a", "b",
  // "c"].
  data.profile.gameFavorites = others.length < favorites.length ? others : [...favorites, id];
  // After a failed save the page is not redrawn, so the star keeps showing the stored state and
  // the status line tells the player why.
  if (!saveData(data)) {
    const status = document.getElementById("hubGameSaveStatus");
    if (status) status.textContent = runtimeUi("Le favori n’a pas pu être enregistré.");
    return false;
  }
  // Must be read before the redraw, which can move the page.
  const place = window.scrollY;
  menuHubTraining(category);
  const star = document.querySelector<HTMLElement>(`[data-hub-favorite="${id}"]`);
  // Under "Favoris" a removed game disappears together with its star, so the focus goes to the tab
  // instead of being lost.
  if (!star) focusTab();
  else {
    // The page keeps its scroll position, so that the pressed star stays under the finger.
    window.scrollTo({ top: place, behavior: "instant" });
    // A normal focus could scroll the page again and undo the line above.
    star.focus({ preventScroll: true });
  }
  return true;
}

offer({ menuHubTraining });
