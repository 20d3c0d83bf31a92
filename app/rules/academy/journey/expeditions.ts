/*
 * Works out what an expedition would bring before it starts, and describes the one already under
 * way. Both functions read the room through journeyOf, so they work on a normalized copy of the
 * journey and write nothing back. The preview derives its terms from boss, route and team and then
 * looks for a reason to refuse. The status reads a stored expedition and compares its end with a
 * moment in time. Both return a complete object in every case, so a caller reads the same fields
 * whether or not an expedition is possible or running.
 */
import { MAX_DATE } from "../../../core/durations.ts";
import { isCount } from "../../../core/record/record-shapes.ts";
import { FURNITURE, welcomedApprentices } from "../furniture.ts";
import { type Resources, total } from "../resources.ts";
import { entryOf, partOf, sum } from "../values.ts";
import type { Boss, ExpeditionRole, ExpeditionRoute } from "./expedition-rows.ts";
import { type Apprentice, apprentice, boss, role, route } from "./journey-catalogues.ts";
import { journeyOf } from "./progress.ts";
import { type ExpeditionRecord, hintBonusOf, type TripTerms, teamRoles, tripTerms, validTeam } from "./trip.ts";

/**
 * The terms are filled in as soon as boss and route are known, even when ok is false, so a refused
 * plan can still show a duration and a reward.
 */
interface ExpeditionPlan extends TripTerms {
  ok: boolean;
  error: string;
  roles: ExpeditionRole[];
  route: ExpeditionRoute | null;
  boss: Boss | null;
  knowledgeBonus: number;
}

interface ExpeditionStatus {
  active: boolean;
  ready: boolean;
  /**
   * Milliseconds until readyAt, held at 0 once that moment has passed.
   */
  remainingMs: number;
  boss: Boss | null;
  team: string[];
  members: Apprentice[];
  reward: Resources;
  expedition: ExpeditionRecord | null;
  startedAt: number | null;
  readyAt: number | null;
  knowledgeBonus: number;
  roleIds: string[];
  roles: ExpeditionRole[];
  route: ExpeditionRoute | null;
  /** True for an expedition in the first stored format, without route and roles. */
  legacy: boolean;
  durationMs: number;
  hintBonus: number;
}

/** The reward of an expedition, and the reason why it cannot start. The default route is the easy one. */
export function expeditionPreview(
  room: unknown,
  action: { target?: unknown; team?: unknown; routeId?: unknown },
): ExpeditionPlan {
  const { mentors, expedition } = journeyOf(room);
  // The default applies only when routeId is undefined. An explicit null stays null and is refused
  // as an unknown route.
  const { target, team, routeId = "grove" } = action;
  const guardian = boss(target) ?? null;
  const way = route(routeId) ?? null;
  // An invalid team counts as an empty one here, so roles and bonus come from nobody instead of
  // from unknown or repeated ids.
  const travellers = validTeam(team) ? team : [];
  const roles = teamRoles(travellers);
  const knowledgeBonus = sum(travellers.map((id) => entryOf(mentors, id)));
  const terms =
    guardian && way
      ? tripTerms(guardian, way, roles, knowledgeBonus)
      : { durationMs: 0, reward: total(), hintBonus: 0 };

  // A level that is not a count from 0 to 3 becomes 0; a stored 4 is worth nothing rather than 3.
  const levelOf = (id: string) => {
    const level = partOf(partOf(room, "upgrades"), id);
    return isCount(level, 3) ? level : 0;
  };
  const upgrades = sum(FURNITURE.map(levelOf));
  // The order matters: the first failing rule gives the message, and later rules rely on earlier
  // ones. Reading minTeam needs a known boss, and looking up the apprentices needs a valid team.
  const refusal = () => {
    if (!guardian) return "Ce gardien est inconnu.";
    if (!way) return "Ce chemin est inconnu.";
    if (expedition) return "Une équipe est déjà en expédition. Terminez ou rappelez-la avant un autre départ.";
    const { minUpgrades, minTeam } = guardian;
    if (upgrades < minUpgrades)
      return `Il faut ${minUpgrades} ${minUpgrades > 1 ? "améliorations" : "amélioration"} de la salle pour ce trajet.`;
    // This second check adds the minimum of the boss. One apprentice sent to a boss with minTeam 2
    // passes the check above but is refused here.
    if (!validTeam(team, minTeam)) return `Choisissez ${minTeam} à 3 apprentis différents.`;
    const welcomed = welcomedApprentices(levelOf("desks"), upgrades);
    // Apprentices are welcomed in catalogue order, so with 4 welcomed only the indexes 0 to 3 may
    // travel.
    return team.every((id) => apprentice(id)!.index < welcomed)
      ? ""
      : "Un apprenti choisi n’est pas encore accueilli dans votre salle.";
  };
  const error = refusal();
  return { ok: error === "", error, ...terms, roles, route: way, boss: guardian, knowledgeBonus };
}

export function expeditionStatus(room: unknown, options: { now?: unknown } = {}): ExpeditionStatus {
  const { expedition } = journeyOf(room);
  if (!expedition)
    return {
      active: false,
      ready: false,
      remainingMs: 0,
      boss: null,
      team: [],
      members: [],
      reward: total(),
      expedition,
      startedAt: null,
      readyAt: null,
      knowledgeBonus: 0,
      roleIds: [],
      roles: [],
      route: null,
      legacy: false,
      durationMs: 0,
      hintBonus: 0,
    };

  const { bossId, team, startedAt, readyAt, knowledgeBonus } = expedition;
  // A missing or unusable now falls back to the system clock; passing one makes the result
  // repeatable.
  const moment = isCount(options.now, MAX_DATE) ? options.now : Date.now();
  const guardian = boss(bossId)!;
  // The first stored format has no format key. Its roles, route and duration were not stored, so
  // the fields below take them from the boss or leave them empty.
  const legacy = !("format" in expedition);
  const roles = legacy ? [] : expedition.roleIds.map((id) => role(id)!);
  // With readyAt 301000, a moment of 300999 gives ready false and 1 ms remaining, and 301000 gives
  // ready true and 0. Team and reward are copied, so changing them leaves the returned expedition
  // as it is.
  return {
    active: true,
    ready: moment >= readyAt,
    remainingMs: Math.max(readyAt - moment, 0),
    boss: guardian,
    team: [...team],
    members: team.map((id) => apprentice(id)!),
    reward: legacy ? total(guardian.reward, { knowledge: knowledgeBonus }) : { ...expedition.reward },
    expedition,
    startedAt,
    readyAt,
    knowledgeBonus,
    roleIds: roles.map(({ id }) => id),
    roles,
    route: legacy ? null : route(expedition.routeId)!,
    legacy,
    durationMs: legacy ? guardian.durationMs : expedition.durationMs,
    hintBonus: hintBonusOf(roles),
  };
}
