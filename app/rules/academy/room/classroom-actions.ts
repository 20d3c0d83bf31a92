// Actions of the classroom that need exercises: missions, upgrades, and the projects of apprentices, researchers and
// visitors.
import { refusal } from "../action.ts";
import { AcademyClassroom } from "../classroom/classroom.ts";
import type { FurnitureId } from "../furniture.ts";
import { apprentice, order as findOrder, research as findResearch } from "../journey/journey-catalogues.ts";
import { storyStatus } from "../journey/progress.ts";
import { change, entryOf, LIMIT } from "../values.ts";
import { type ActionKind, gain } from "./action-kind.ts";
import { mission as findMission, upgrade as findUpgrade } from "./room-catalogues.ts";
import { type AcademyRoom, stats, TOTAL_LIMIT } from "./room-record.ts";

/** The reward for one step with an apprentice or one series of a research. */
const STEP = { knowledge: 4, wood: 1 };
/**
 * Paid on top of STEP for every third series of a research.
 */
const EXHIBITION = { crystal: 3 };

/**
 * The level of the teacher's desk is kept in the classroom part, all other levels in upgrades.
 * Reading upgrades directly would miss the desk.
 */
const levelOf = ({ upgrades, classroom }: AcademyRoom, id: string): number =>
  id === "teacherDesk" ? AcademyClassroom.level(classroom) : upgrades[id as FurnitureId];

/**
 * Without a running expedition the optional chain gives undefined, which becomes false here.
 */
const isAway = ({ journey }: AcademyRoom, id: string) => journey.expedition?.team.includes(id) ?? false;

/** From the chosen story branch, or from the apprentice's first project while no branch is chosen. */
const stepOf = (room: AcademyRoom, id: string, position: number): string =>
  entryOf((storyStatus(room, id)!.selected ?? apprentice(id)!).stages, position);

/**
 * A known mission is never refused and can be repeated without limit; only its counter stops at
 * TOTAL_LIMIT.
 */
export const mission: ActionKind = {
  check(_, { target }) {
    const found = findMission(target);
    return (
      found && { error: "", questions: 3, description: `Réussissez 3 exercices pour ${found.name.toLowerCase()}.` }
    );
  },
  perform(room, { target }, { quality }) {
    const { name, reward, bonus } = findMission(target)!;
    gain(room, reward);
    gain(room, { knowledge: stats(room).knowledgeBonus });
    // The extra unit is given only when all three exercises were solved at the first try. The
    // bonus is the name of a resource, hence the computed key.
    if (quality === 3) gain(room, { [bonus]: 1 });
    room.totals.missions = Math.min(room.totals.missions + 1, TOTAL_LIMIT);
    return `${name} : mission terminée.`;
  },
};

export const upgrade: ActionKind = {
  check(room, { target }) {
    const found = findUpgrade(target);
    if (!found) return;
    const level = levelOf(room, target);
    const isDesk = target === "teacherDesk";
    // The current level is also the index of the next price: costs[0] pays for level 1. The board
    // must be strictly above the desk, so a desk at level 1 needs a board at level 2. At the
    // maximum level a missing price spreads to an empty object, and check still returns its
    // refusal.
    return {
      error: refusal(
        [level >= found.maxLevel, "Cet équipement a atteint son niveau maximal."],
        [isDesk && room.upgrades.board <= level, "Améliorez le tableau au même niveau avant le bureau du maître."],
      ),
      questions: 3,
      cost: { ...found.costs[level] },
      description: `${found.name} : réussissez 3 exercices pour passer au niveau ${level + 1}.`,
      ...(isDesk && { requiredBoardLevel: Math.min(level + 1, found.maxLevel) }),
    };
  },
  perform(room, { target }) {
    if (target === "teacherDesk") {
      // The classroom must exist before its desk can be raised, and rooms without one are
      // possible.
      room.classroom ??= AcademyClassroom.create();
      room.classroom.teacherDesk += 1;
    } else room.upgrades[target as FurnitureId] += 1;
    room.totals.upgraded = Math.min(room.totals.upgraded + 1, TOTAL_LIMIT);
    // levelOf runs after the increase, so the sentence names the new level.
    return `${findUpgrade(target)!.name} : niveau ${levelOf(room, target)} atteint.`;
  },
};

export const mentor: ActionKind = {
  check(room, { target }) {
    const found = apprentice(target);
    if (!found) return;
    const rank = entryOf(room.journey.mentors, target);
    // Ranks 0 to 2 point at the step to come. A finished apprentice has rank 3, which is held at 2
    // so that the description can still be built beside the refusal.
    const step = stepOf(room, target, Math.min(rank, 2)).toLowerCase();
    return {
      error: refusal(
        [found.index >= stats(room).apprentices, "Améliorez votre salle et ses pupitres pour accueillir cet apprenti."],
        [
          isAway(room, target),
          "Cet apprenti est en expédition. Terminez ou rappelez son équipe avant de l’accompagner.",
        ],
        [rank >= 3, "Cet apprenti a terminé les trois étapes de son projet."],
      ),
      questions: 3,
      description: `Accompagnez ${found.name} avec 3 exercices : ${step}. Récompense : 4 savoirs et 1 bois.`,
    };
  },
  perform(room, { target }) {
    const { mentors } = room.journey;
    change(mentors, target);
    gain(room, STEP);
    const { name, quotes } = apprentice(target)!;
    // The entry has already been raised, so the step just finished is one lower: after the first
    // series the entry is 1 and the position 0.
    const position = entryOf(mentors, target) - 1;
    // The status must be read after the change, since the third step can complete the story.
    // Before that, the apprentice's quote for this step closes the sentence.
    const { complete, selected } = storyStatus(room, target)!;
    const end = complete
      ? `Nouvelle création dans votre salle : ${selected!.creation.name.toLowerCase()}.`
      : quotes[position];
    return `${name} : ${stepOf(room, target, position)}. ${end}`;
  },
};

export const research: ActionKind = {
  check(room, { target }) {
    const found = findResearch(target);
    if (!found) return;
    const done = entryOf(room.journey.research, target);
    // Looks ahead to the series about to be played: with 2 done, the next is the third and brings
    // the crystals.
    const more = (done + 1) % 3 === 0 ? ", plus 3 cristaux et une nouvelle exposition" : "";
    return {
      error: refusal(
        [stats(room).upgradeCount < 1, "Améliorez un premier meuble pour ouvrir les recherches."],
        [done >= 9, "Cette recherche est achevée et son exposition est acquise."],
      ),
      questions: 3,
      description: `Avancez ${found.title.toLowerCase()} avec 3 exercices. Récompense : 4 savoirs et 1 bois${more}.`,
    };
  },
  perform(room, { target }) {
    const progress = room.journey.research;
    change(progress, target);
    gain(room, STEP);
    const { name, stages } = findResearch(target)!;
    const done = entryOf(progress, target);
    const exhibitions = done / 3;
    // After 4 series, 4 / 3 is no whole number and rounds up to 2, so the next exhibition is
    // announced at 6.
    if (!Number.isInteger(exhibitions))
      return `${name} : série ${done}/9 terminée. Prochaine exposition à ${Math.ceil(exhibitions) * 3}/9.`;
    gain(room, EXHIBITION);
    // After 6 series the quotient is 2, and stages[1] names the second exhibition.
    return `${stages[exhibitions - 1]} : exposition débloquée dans votre salle, avec 3 cristaux.`;
  },
};

/**
 * Cost and reward are handed out as copies, so changing the details can't alter the catalogue. An
 * order can be repeated until its count reaches LIMIT.
 */
export const order: ActionKind = {
  check(room, { target }) {
    const found = findOrder(target);
    if (!found) return;
    const { title, minUpgrades, cost, reward } = found;
    return {
      error: refusal(
        [
          stats(room).upgradeCount < minUpgrades,
          `Il faut ${minUpgrades} ${minUpgrades > 1 ? "améliorations" : "amélioration"} de la salle pour cette commande.`,
        ],
        [entryOf(room.journey.orders, target) >= LIMIT, "Le carnet de ce visiteur est complet."],
      ),
      questions: 3,
      cost: { ...cost },
      reward: { ...reward },
      description: `Réussissez trois exercices pour ${title.toLowerCase()}. Les matériaux sont débités seulement à la validation finale.`,
    };
  },
  perform(room, { target }, { details }) {
    // The reward comes from the details and not from a new lookup. The cost has already left the
    // room at this point, so it must not be deducted here.
    gain(room, details.reward);
    change(room.journey.orders, target);
    return `${findOrder(target)!.visitorName} : commande terminée et récompense enregistrée.`;
  },
};
