// Asks for name, avatar, kind of user and school level, which the home screen needs.

import { isNiveau, NIVEAUX, type Niveau } from "../../core/catalogue/tables.ts";
import { getLevelAges, getLevelLabel } from "../../core/language/labels.ts";
import { t } from "../../core/language/legacy-text.ts";
import { getLevelGroupUiLabel, runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon, renderUiLabel } from "../../core/look/icons.ts";
import { offer, page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import {
  getMascotGender,
  lancerConfettis,
  mascotPicture,
  mascotPortrait,
  showMascot,
} from "../../core/screen/effects.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import { lancerDecouverteRapide } from "../../game/setup/quick-games.ts";
import { getCosmeticUiLabel } from "../../texts/cosmetic-labels.ts";
import { menuChoixRole } from "../pages/homes.ts";
import { commitLocalProfileChanges } from "./profile-write.ts";
import { renderWelcome } from "./welcome.ts";

/** These avatars are available to every player. */
const STARTER_AVATARS = [
  { id: "avatar_h01", label: "Garçon 1", src: "assets/avatars/avatar-h01.png" },
  { id: "avatar_h02", label: "Garçon 2", src: "assets/avatars/avatar-h02.png" },
  { id: "avatar_a01", label: "Animal 1", src: "assets/avatars/avatar-a01.png" },
  { id: "avatar_a02", label: "Animal 2", src: "assets/avatars/avatar-a02.png" },
  { id: "avatar_f01", label: "Fille 1", src: "assets/avatars/avatar-f01.png" },
  { id: "avatar_f02", label: "Fille 2", src: "assets/avatars/avatar-f02.png" },
] as const;

/**
 * The keys are the values of getMascotGender. The name found here goes into the speech bubble and
 * the picture's alt text.
 */
const GUIDES = { F: "Léa", M: "Max" } as const;

/**
 * Looked up on each call, because every drawing of the screen creates a new field. It gives null
 * when another screen is shown.
 */
const nameField = () => document.querySelector<HTMLInputElement>("#onboardName");

/**
 * Shows step 3. The two answers are stored at different times: an avatar as soon as it is picked,
 * the name only when the form is confirmed. Someone who leaves in between keeps the avatar but not
 * the name.
 */
export function menuOnboarding(): void {
  const { profile } = loadData();
  const name = GUIDES[getMascotGender()];
  // Without a stored avatar, the first one is shown as checked. Showing it stores nothing; that
  // takes a click or an arrow key.
  const chosen = profile.avatarId || STARTER_AVATARS[0].id;
  // `chosen` decides which avatar is checked, `reached` which one the Tab key stops at. They
  // differ when the stored avatar is not in this list: then none is checked, but the first still
  // gets tabindex 0. Otherwise all six would have -1 and the keyboard could not enter the group.
  const reached = STARTER_AVATARS.some(({ id }) => id === chosen) ? chosen : STARTER_AVATARS[0].id;
  const avatars = STARTER_AVATARS.map(({ id, label, src: picture }) => {
    const said = getCosmeticUiLabel({ id, label }, "avatar");
    return html`<button type="button" class="choice" role="radio" aria-checked="${String(id === chosen)}" tabindex="${id === reached ? 0 : -1}" aria-label="${said}" data-avatar="${id}" ${uiActionAttrs(() => selectionnerAvatarOnboarding(id))}><span class="player-avatar"><img src="${picture}" alt=""></span></button>`;
  });

  renderWelcome({
    step: 3,
    title: html`${renderUiIcon("handshake")} ${renderUiLabel(t("onboardTitle"))}`,
    subtitle: t("onboardSub"),
    badge: runtimeUi("Premier lancement"),
    content: html`<form class="welcome-form">
<div class="field"><label for="onboardName">${t("onboardName")}</label><input class="form-input" id="onboardName" maxlength="40" placeholder="${runtimeUi("Ton prénom")}" autocomplete="off" aria-describedby="onboardNameHint"><small id="onboardNameHint">${runtimeUi("En classe, les autres verront ce nom. En ligne, ils verront le pseudo de ton profil.")}</small><p class="is-wrong-text" id="onboardNameError" role="alert"></p></div>
<div class="field"><h2 id="onboardAvatars">${runtimeUi("Choisis ton avatar")}</h2><div class="choices" role="radiogroup" aria-labelledby="onboardAvatars">${avatars}</div></div>
<button class="validate-btn" ${uiActionAttrs(submitName)}>${renderUiIcon("rocket")}${renderUiLabel(t("onboardGo"))}</button>
</form>
${page.menuRecupererCompte && html`<p class="welcome-recover">${t("onboardRecover")} <button type="button" class="text-btn" ${uiActionAttrs(() => page.menuRecupererCompte?.("onboarding"))}>${renderUiIcon("key")}${runtimeUi("Récupérer mon compte")}</button></p>`}`,
    guide: html`<p class="bubble">${runtimeUi("Salut ! Je m’appelle {name}, je vais t’accompagner. Écris ton prénom et choisis ton avatar pour commencer !", { name })}</p><img class="welcome-fox" src="${mascotPortrait()}" alt="${runtimeUi("Mascotte {v0}", { v0: name })}">`,
  });
  // The buttons exist only after renderWelcome, so the listener is added here. One on the group is
  // enough, because keydown bubbles up from the focused avatar.
  document.querySelector<HTMLElement>(".choices")?.addEventListener("keydown", moveBetweenAvatars);
  // Must come after renderWelcome, which gives the focus to the title from step 2 on. In the other
  // order the title would take it away from the field.
  nameField()?.focus();
}

/** The Tab key stops once at the whole group, and the arrow keys choose, as with radio buttons. */
function moveBetweenAvatars(event: KeyboardEvent): void {
  // Any other key gives undefined and is left to the browser, so Tab and Enter keep their usual
  // effect. No entry is 0, so the falsy test below is enough.
  const step = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 }[event.key];
  if (!step) return;
  // Without this, the arrow keys would also scroll the page.
  event.preventDefault();
  const avatars = [...document.querySelectorAll<HTMLElement>("[data-avatar]")];
  // Wraps around at both ends. With six avatars, going right from the last gives (5 + 1) % 6 = 0,
  // the first. Going left from the first gives -1 % 6 = -1, which at() reads as the last; plain
  // indexing would give undefined.
  const next = avatars.at((avatars.indexOf(event.target as HTMLElement) + step) % avatars.length)!;
  next.focus();
  // The click runs the button's own action, so each arrow press saves the avatar. It comes after
  // focus(), so that a failed save can still move the focus to its error message.
  next.click();
}

/** The button and Enter in the name field call this function. The form itself must not be sent. */
function submitName(event: MouseEvent): unknown {
  // The button has no type, so it is the submit button of the form, and the browser turns Enter in
  // the field into a click on it. Without this line the browser would then send the form and load
  // the page anew.
  event.preventDefault();
  return validerOnboarding();
}

/**
 * Changes the marks on the existing buttons instead of drawing the screen again. The name field is
 * drawn without a value, so a new drawing would lose a name that is typed but not yet confirmed.
 */
function selectionnerAvatarOnboarding(avatarId: string): boolean {
  // Saved before the marks change, so that after a failure the screen still shows the avatar
  // chosen before.
  if (!commitLocalProfileChanges({ avatarId })) return false;
  for (const avatar of document.querySelectorAll<HTMLElement>("[data-avatar]")) {
    const isChosen = avatar.dataset["avatar"] === avatarId;
    avatar.setAttribute("aria-checked", String(isChosen));
    // Exactly one avatar stays in the Tab order, and it moves along with the choice.
    avatar.tabIndex = isChosen ? 0 : -1;
  }
  return true;
}

/** The message stays until a name is typed. */
function showNameMissing(field: HTMLInputElement | null): void {
  const error = document.getElementById("onboardNameError");
  if (!field || !error) return;
  // Tells screen readers that the field is wrong; the text set below appears in an element with
  // the role "alert", which they read out.
  field.setAttribute("aria-invalid", "true");
  error.textContent = runtimeUi("Écris ton prénom pour continuer.");
  field.focus();
  const forget = () => {
    field.removeAttribute("aria-invalid");
    error.textContent = "";
  };
  // Any input ends the message, even a space, since the next confirmation checks the name again.
  // Confirming several times without typing adds several listeners, but each runs once and
  // clearing twice changes nothing.
  field.addEventListener("input", forget, { once: true });
}

/**
 * Gives undefined if the name is missing, false if saving failed, and true once the next screen is
 * open.
 */
function validerOnboarding(): boolean | undefined {
  const field = nameField();
  const studentName = field?.value.trim();
  // A name of spaces is trimmed to "" and counts as missing. Without this check
  // commitLocalProfileChanges would accept it and store the default name instead.
  if (!studentName) {
    showNameMissing(field);
    return;
  }
  // After a failure this screen stays, with the typed name and the error message, so that the
  // player can try again.
  if (!commitLocalProfileChanges({ studentName })) return false;
  menuOnboardingProfil();
  return true;
}

/**
 * A function, so that the text is looked up when a screen is drawn and not once when the module
 * loads.
 */
const configuration = () => runtimeUi("Configuration");

export function menuOnboardingProfil(): void {
  // `type` is handed to setOnboardProfile. It must be "eleve" or a key of GROWN_UP_LEVELS; with
  // another value the button would do nothing.
  const kind = (icon: string, label: string, type: string) =>
    html`<button type="button" class="card" ${uiActionAttrs(() => setOnboardProfile(type))}>${renderUiIcon(icon)}<span class="card-title">${label}</span></button>`;
  renderWelcome({
    step: 4,
    title: renderUiLabel(runtimeUi("🎓 Ton profil")),
    subtitle: runtimeUi("Pour adapter les exercices et l'expérience"),
    badge: configuration(),
    content: html`<h2>${runtimeUi("Tu es…")}</h2>
<div class="welcome-choices">
${kind("school", runtimeUi("Un élève"), "eleve")}
${kind("group", runtimeUi("Un parent"), "parent")}
${kind("profile", runtimeUi("Un adulte (sans enfants)"), "adulte")}
${kind("teacher", runtimeUi("Un enseignant"), "enseignant")}
</div>
<div class="panel-desc"><p>${runtimeUi("Parent : tu vas suivre la progression de tes enfants et leur donner des exercices.")}</p><p>${runtimeUi("Adulte : tu joues pour toi, sans profils d’enfants à gérer.")}</p></div>`,
  });
}

/** Adults have no school level of their own. This one decides which content is available to them. */
const GROWN_UP_LEVELS: Readonly<Record<string, Niveau>> = { parent: "6eme", adulte: "6eme", enseignant: "cm1" };

export function setOnboardProfile(type: string): boolean {
  // Nothing is stored for a pupil yet. The kind of user is saved together with the level in
  // setOnboardLevel, so leaving before that does not mark the first start as completed.
  if (type === "eleve") {
    menuOnboardingNiveau();
    return true;
  }
  // hasOwn comes first, so that inherited names such as "toString" are refused and the lookup
  // after it surely finds a level. "parent", for example, is stored with "6eme". Confetti and the
  // next screen follow only a successful save.
  if (!Object.hasOwn(GROWN_UP_LEVELS, type) || !storePlayer(type, GROWN_UP_LEVELS[type]!)) return false;
  lancerConfettis(20);
  menuChoixRole();
  return true;
}

/** The last save of the first start. Afterwards the home screen opens. */
const storePlayer = (userType: string, level: Niveau): boolean =>
  commitLocalProfileChanges(
    {
      isTeacherHost: userType === "enseignant",
      isFamilyParent: userType === "parent",
      teacherClassLevel: level,
    },
    // The next device gets the same choices with the first synchronisation.
    {
      onboardingCompleted: true,
      userType,
      defaultLevel: level,
      darkMode: document.documentElement.dataset["theme"] !== "light",
    },
  );

function menuOnboardingNiveau(): void {
  // "concours" is not offered as a player's own level, and setOnboardLevel refuses it as well.
  const levels = Object.entries(NIVEAUX).filter(([niveau]) => niveau !== "concours");
  // A Set keeps the order of first appearance, so the stages follow the order of NIVEAUX: groups
  // A, A, B, C give A, B, C. Below, each level is listed under its own group.
  const stages = [...new Set(levels.map(([, { groupe }]) => groupe))];
  const ages = (niveau: Niveau) => html`${getLevelAges(niveau) && html`<small>${getLevelAges(niveau)}</small>`}`;
  const choice = ([niveau]: (typeof levels)[number]) =>
    html`<button type="button" class="mini-action-btn" ${uiActionAttrs(() => setOnboardLevel(niveau))}>${getLevelLabel(niveau)}${ages(niveau as Niveau)}</button>`;
  renderWelcome({
    step: 5,
    title: renderUiLabel(runtimeUi("🎓 Ton niveau scolaire")),
    subtitle: runtimeUi("Les exercices seront adaptés à ton niveau"),
    badge: configuration(),
    content: html`<h2>${runtimeUi("En quelle classe es-tu ?")}</h2>
${stages.map((stage) => html`<div class="stage"><h3>${getLevelGroupUiLabel(stage)}</h3><div>${levels.filter(([, { groupe }]) => groupe === stage).map(choice)}</div></div>`)}`,
  });
}

function setOnboardLevel(niveau: string): boolean {
  // isNiveau narrows the string to a Niveau, which storePlayer requires, so it must be tested
  // first. If one of the three conditions fails, the level screen stays open.
  if (!isNiveau(niveau) || niveau === "concours" || !storePlayer("eleve", niveau)) return false;
  lancerConfettis(30);
  menuPremiereDecouverte();
  showMascot("celebrate");
  return true;
}

export function menuPremiereDecouverte(): void {
  const { settings, profile } = loadData();
  // storePlayer writes the same level to both places. The profile's value is used only when the
  // settings have none.
  const niveau = settings.defaultLevel || profile.teacherClassLevel;
  // A level that is not in the table is shown as it is stored, instead of failing on the missing
  // entry.
  const level = isNiveau(niveau) ? NIVEAUX[niveau].label : niveau;
  // Both ways on, the quick game and the later button, come after the save in storePlayer, so
  // leaving here does not bring the questions back.
  renderScreen({
    title: renderUiLabel(t("v046_welcome_title")),
    subtitle: t("v046_welcome_subtitle"),
    heroBadge: t("v046_welcome_first_partie"),
    navSection: "home",
    showHome: false,
    content: html`<section class="spotlight first-game"><div class="spotlight-copy">
<span class="chip is-lit">${renderUiLabel(t("v046_welcome_quick_kicker"))}</span>
<h2>${t("v046_welcome_quick_title").replace("{level}", level)}</h2>
<p>${t("v046_welcome_quick_desc")}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(lancerDecouverteRapide)}>${renderUiLabel(t("v046_welcome_start_button"))}</button>
</div><img class="spotlight-figure" src="${mascotPicture("celebrate")}" alt=""></section>
<div class="network-actions"><button type="button" class="text-btn" ${uiActionAttrs(menuChoixRole)}>${t("v046_welcome_later_button")}</button></div>`,
  });
}

// Used on the home screen of a player who has not finished the first start, for example after deleting all data. It is replaced
// by the assistant of the online area once that is loaded.
offer({ ouvrirAssistantDemarrage: menuOnboarding });
