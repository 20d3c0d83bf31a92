// Actions without exercises: the choices of the player.
import { refusal } from "../action.ts";
import { AcademyClassroom, type ClassroomPart } from "../classroom/classroom.ts";
import { AcademyLife } from "../classroom/duties.ts";
import type { FurnitureId } from "../furniture.ts";
import { apprentice, ambience as findAmbience, chapter as findChapter } from "../journey/journey-catalogues.ts";
import { chapterStatus, storyStatus } from "../journey/progress.ts";
import type { StoryBranchId } from "../journey/story-rows.ts";
import type { SpecialtyId } from "../resources.ts";
import type { ActionKind } from "./action-kind.ts";
import { canPlace } from "./floor-plan.ts";
import { specialty as findSpecialty, upgrade } from "./room-catalogues.ts";
import { stats } from "./room-record.ts";

/**
 * Only the specialty field is replaced, so a player can switch at any time and keeps all upgrades.
 * As in the other kinds here, perform repeats no condition of check and relies on an accepted
 * target.
 */
export const specialty: ActionKind = {
  check(room, { target }) {
    const found = findSpecialty(target);
    return (
      found && {
        error: room.specialty === target ? "Cette spécialité est déjà choisie." : "",
        description: `Choisir la spécialité ${found.name.toLowerCase()} sans perdre les améliorations.`,
      }
    );
  },
  perform(room, { target }) {
    room.specialty = target as SpecialtyId;
    return `Votre salle se spécialise en ${findSpecialty(target)!.name.toLowerCase()}.`;
  },
};

/**
 * Unlike most kinds here, an unknown target or choice gives an error text instead of undefined.
 */
export const classroomStyle: ActionKind = {
  check(room, { target, choice }) {
    if (!AcademyClassroom.style(target, choice))
      return { error: "Choisissez une décoration proposée pour cette partie de la salle." };
    // The room may have no classroom yet. Normalizing gives a current style to compare with, and
    // check leaves the room itself unchanged.
    const current = AcademyClassroom.normalize(room.classroom)[target as ClassroomPart];
    return {
      error: current === choice ? "Cette décoration est déjà choisie." : "",
      description: "Choisir cette décoration sans dépenser de ressources ni gagner d’XP.",
    };
  },
  perform(room, { target, choice }) {
    // Created only when missing, so that the styles of the other parts and the level of the desk
    // stay.
    room.classroom ??= AcademyClassroom.create();
    room.classroom[target as ClassroomPart] = choice!;
    return "Décoration de la salle enregistrée, sans dépense de ressources.";
  },
};

/**
 * The rules about posts and apprentices sit in AcademyLife.canAssign, whose text becomes the error
 * as it is.
 */
export const assignStaff: ActionKind = {
  check: (room, { target, choice }) => ({
    error: AcademyLife.canAssign(room, target, choice),
    description:
      "Affectez un apprenti à un poste visible dans la classe. Cette organisation ne fabrique aucun objet automatiquement.",
  }),
  perform(room, { target, choice }) {
    // Without this, the first assignment in a room that has no life part would throw.
    room.life ??= AcademyLife.create();
    room.life.assignments[target] = choice!;
    return "Affectation enregistrée dans votre classe, sans dépense de ressources.";
  },
};

export const arrange: ActionKind = {
  check(room, { target, x, z, rotation }) {
    const found = upgrade(target);
    if (!found) return;
    const id = target as FurnitureId;
    const current = room.layout[id];
    // All three values must match, so turning a piece on the spot counts as a move.
    const isThere = current?.x === x && current?.z === z && current?.rotation === rotation;
    // canPlace swaps the new position into the plan before testing it, so a piece never collides
    // with its own old cells. Desks on (2,4) and (3,4) may move to x = 3 and take (3,4) and (4,4).
    const collision = canPlace(room, { id, x, z, rotation }).error;
    // The collision serves as both condition and message, since canPlace returns an empty text
    // when the piece fits.
    return {
      error: refusal(
        [!room.upgrades[id], "Installez d’abord ce meuble grâce aux exercices."],
        [collision, collision],
        [isThere, "Ce meuble est déjà à cet emplacement et dans cette orientation."],
      ),
      description: `Déplacer ou tourner sans dépenser de ressources : ${found.name.toLowerCase()}.`,
    };
  },
  perform(room, { target, x, z, rotation }) {
    room.layout[target as FurnitureId] = { x: x!, z: z!, rotation: rotation! };
    return `${upgrade(target)!.name} : nouvel emplacement enregistré.`;
  },
};

/**
 * A choice is final: once a branch is selected, check refuses another. It is also refused while
 * the apprentice is on an expedition.
 */
export const storyChoice: ActionKind = {
  check(room, { target, choice }) {
    const found = apprentice(target);
    if (!found) return;
    const { selected, choices } = storyStatus(room, target)!;
    // The index counts from 0, so a room with 2 apprentices has welcomed those with index 0 and 1,
    // and index 2 is refused.
    return {
      error: refusal(
        [found.index >= stats(room).apprentices, "Accueillez cet apprenti pour découvrir son histoire."],
        [
          room.journey.expedition?.team.includes(target),
          "Attendez le retour de cet apprenti pour choisir son histoire.",
        ],
        [selected, "La direction de cette histoire est déjà choisie."],
        [!choices.some(({ id }) => id === choice), "Choisissez une direction proposée pour cette histoire."],
      ),
      description:
        "Choisissez la direction de cette histoire. Le choix est gratuit et conserve les étapes déjà acquises.",
    };
  },
  perform(room, { target, choice }) {
    room.journey.storyChoices[target] = choice as StoryBranchId;
    // Read after the choice is stored, because only then does the status contain the selected
    // branch. It can be complete at once, and the sentence then announces the exhibition.
    const { selected, complete } = storyStatus(room, target)!;
    const { title, creation } = selected!;
    const end = complete
      ? `Exposition dans la salle : ${creation.name.toLowerCase()}.`
      : "Les prochaines étapes donneront vie à cette création.";
    return `${apprentice(target)!.name} : ${title}. ${end}`;
  },
};

export const chapter: ActionKind = {
  check(room, { target }) {
    // The status, not the bare catalogue entry, is searched, since it knows what this room has
    // claimed and unlocked.
    const found = chapterStatus(room).find(({ id }) => id === target);
    if (!found) return;
    const { claimed, unlocked, ready, title, rewardLabel } = found;
    return {
      error: refusal(
        [claimed, "Ce chapitre a déjà été célébré."],
        [!unlocked, "Célébrez d’abord le chapitre précédent."],
        [!ready, "Terminez les objectifs de ce chapitre pour le célébrer."],
      ),
      description: `Célébrer ${title.toLowerCase()}. ${rewardLabel}.`,
    };
  },
  perform(room, { target }) {
    // Nothing here looks for a duplicate. The claimed condition in check is what keeps a chapter
    // from being listed twice.
    room.journey.chapters.push(target);
    const { title, rewardLabel } = findChapter(target)!;
    return `${title} : chapitre célébré. ${rewardLabel}.`;
  },
};

/**
 * An ambience without a chapterId is open from the start; any other needs its chapter celebrated,
 * not merely finished.
 */
export const ambience: ActionKind = {
  check({ journey }, { target }) {
    const found = findAmbience(target);
    if (!found) return;
    const { chapterId, name } = found;
    return {
      error: refusal(
        [
          chapterId && !journey.chapters.includes(chapterId),
          "Célébrez le chapitre correspondant pour débloquer cette ambiance.",
        ],
        [journey.ambience === target, "Cette ambiance est déjà choisie."],
      ),
      description: `Choisir l’ambiance ${name.toLowerCase()}, sans dépenser de ressources.`,
    };
  },
  perform(room, { target }) {
    room.journey.ambience = target;
    return `Ambiance ${findAmbience(target)!.name} équipée dans votre salle.`;
  },
};
