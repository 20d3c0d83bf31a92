// A member contributes to a building of the school, or to the fight against a guardian, with five exercises. The server
// creates and checks them; the page never gets their answers in advance.
import { DAY_MS } from "../../core/durations.ts";
import { isCount } from "../../core/record/record-shapes.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { MAX_ROUNDS, raidOf } from "../../rules/academy/school/raids.ts";
import type { ProjectId } from "../../rules/academy/school/school-view.ts";
import { entryOf, mapOf } from "../../rules/academy/values.ts";
import { presentAcademy } from "../../texts/exercises/present-academy.ts";
import { problem } from "../request/problem.ts";
import { MAX_CHALLENGES, newId } from "./new-school.ts";
import { sha256 } from "./receipt-digests.ts";
import { bump, type Deed, isSafeId, type MemberAction } from "./school-action.ts";
import type { AcademyChallenge, AcademySchool, AnswerReceipt } from "./school-record.ts";

const EXERCISES = 5;
const MAX_ERRORS = 1_000_000;
/**
 * An answer sent again is recognised only while its receipt is among the last 80 attempts of the
 * challenge.
 */
const ATTEMPTS_KEPT = 80;

/** The fields of a challenge that name its target. */
type Aim = Pick<
  AcademyChallenge,
  "kind" | "raidId" | "raidRound" | "contributionApplied" | "alreadyDefeated" | "projectId"
>;

/**
 * Victories stop at MAX_ROUNDS - 1: if MAX_ROUNDS were 4, the third victory would end the
 * guardian's encounters.
 */
const isBeaten = ({ victories }: AcademySchool["raids"]["bramble"]): boolean => victories >= MAX_ROUNDS - 1;

/**
 * Shared start of both kinds of challenge. A player has one challenge at a time: an unfinished one
 * for the same target and level stays as it is, so starting again neither loses progress nor draws
 * new questions, and a finished one is replaced.
 */
function begin({ state, playerId, body, now }: Deed, school: AcademySchool, checkAim: () => Aim): undefined {
  const level = AcademyQuestions.LEVELS.find((name) => name === body.level);
  if (!level) throw problem(400, "Niveau scolaire invalide.");
  const aim = checkAim();
  const current = state.challenges.find((challenge) => challenge.playerId === playerId);
  if (current && current.index < EXERCISES) {
    // For a building both raid ids are undefined, and for a guardian both project ids are, so one
    // comparison serves both kinds. The round is left out: a challenge from an earlier round can
    // still be resumed, and strike decides at the end whether it counts.
    const isSame = current.raidId === aim.raidId && current.projectId === aim.projectId && current.level === level;
    if (!isSame) throw problem(409, "Terminez votre contribution en cours avant d’en commencer une autre.");
    return;
  }
  // The player's own finished challenge is dropped before the limit is tested. With the list
  // exactly full, a player who replaces their own entry still passes, while a newcomer is refused.
  const others = state.challenges.filter((challenge) => challenge !== current);
  if (others.length >= MAX_CHALLENGES) throw problem(503, "Trop de contributions sont en cours. Réessayez plus tard.");
  const questions = Array.from({ length: EXERCISES }, (_, place) => AcademyQuestions.create(level, "project", place));
  const challenge = { id: newId(), playerId, schoolId: school.id, ...aim, level, questions, index: 0, errors: 0 };
  state.challenges = [...others, { ...challenge, attempts: [], startedAt: now, expiresAt: now + DAY_MS }];
}

/**
 * The target is looked up before begin, but its state is checked in the callback, which begin
 * calls once the level is known to be valid.
 */
const project: MemberAction = (deed, school) => {
  const found = AcademyRules.project(deed.body.projectId);
  if (!found) throw problem(400, "Projet inconnu.");
  const projectId = found.id as ProjectId;
  return begin(deed, school, () => {
    if (school.projects[projectId].level >= found.maxLevel)
      throw problem(409, "Ce projet a atteint son dernier niveau.");
    const levels = mapOf(Object.keys(school.projects), (id) => school.projects[id as ProjectId].level);
    if (!AcademyRules.projectUnlocked(levels, projectId))
      throw problem(409, "Terminez d’abord les bâtiments précédents de l’école.");
    return { projectId };
  });
};

const raid: MemberAction = (deed, school) => {
  const raidId = raidOf(deed.body.raidId)?.id;
  if (!raidId) throw problem(400, "Gardien collectif inconnu.");
  return begin(deed, school, () => {
    if (isBeaten(school.raids[raidId]))
      throw problem(409, "Votre école a terminé toutes les rencontres de ce gardien.");
    // The round is remembered now so that strike can tell later whether the guardian has been
    // beaten since.
    const raidRound = school.raids[raidId].round;
    return { kind: "raid", raidId, raidRound, contributionApplied: false, alreadyDefeated: false };
  });
};

/** Counts only in the round for which the challenge was started: other members may have beaten the guardian since. */
function strike(school: AcademySchool, challenge: AcademyChallenge): void {
  const guardian = school.raids[challenge.raidId!];
  // A challenge started in round 2 adds nothing once the guardian is in round 3:
  // contributionApplied becomes false and alreadyDefeated true.
  challenge.contributionApplied = guardian.round === challenge.raidRound && !isBeaten(guardian);
  challenge.alreadyDefeated = !challenge.contributionApplied;
  if (!challenge.contributionApplied) return;
  guardian.progress += 1;
  if (guardian.progress < raidOf(challenge.raidId)!.goal) return;
  // With a goal of 10 and a progress of 9, this blow resets progress to 0 and raises victories and
  // round. From then on, challenges started in the old round no longer count.
  guardian.progress = 0;
  guardian.victories += 1;
  guardian.round += 1;
}

/** Adds nothing when other members have finished the building in the meantime. */
function build(school: AcademySchool, projectId: ProjectId): void {
  const building = school.projects[projectId];
  const goal = AcademyRules.projectGoal(projectId, building.level);
  // Without a goal for the current level there is nothing left to build, so progress stays
  // untouched.
  if (!goal) return;
  building.progress += 1;
  if (building.progress < goal) return;
  building.progress = 0;
  building.level += 1;
}

/** Both fields are undefined for a building. */
const blow = ({ contributionApplied, alreadyDefeated }: AnswerReceipt | AcademyChallenge) => ({
  contributionApplied,
  alreadyDefeated,
});

/** Ends a solved challenge. It counts for the member even when the building or guardian no longer needed it. */
function finish(school: AcademySchool, challenge: AcademyChallenge, now: number): void {
  if (challenge.kind === "raid") strike(school, challenge);
  else build(school, challenge.projectId!);
  // The player must still be a member of this school here, otherwise the lookup finds nothing and
  // this line throws.
  school.members.find(({ playerId }) => playerId === challenge.playerId)!.contributions += 1;
  bump(school, now);
}

/**
 * The order of the steps matters: check the request, replay a known receipt, handle a finished
 * challenge, compare the index, and only then mark the answer and change anything.
 */
const answer: MemberAction = ({ state, playerId, body, lang, now }, school) => {
  const { challengeId, requestId, index, answer: typed } = body;
  // Another player's challenge, or one from a former school, gets the same refusal as an id that
  // does not exist.
  const challenge = state.challenges.find(
    (own) => own.id === challengeId && own.playerId === playerId && own.schoolId === school.id,
  );
  if (!challenge) throw problem(410, "Ce défi a expiré. Rechargez votre école pour en préparer un nouveau.");
  if (!isSafeId(requestId) || !isCount(index, EXERCISES - 1)) throw problem(400, "Réponse de contribution invalide.");
  if (!Number.isFinite(AcademyQuestions.parseAnswer(typed)))
    throw problem(400, "Entrez un nombre ou une fraction valide.");

  // Explanations are built again for each response, so that a repeated request is explained in the
  // language it asks for.
  const explain = (place: number) => presentAcademy(entryOf(challenge.questions, place), lang).explanation;
  // Binds the request id to one index and one text: "3/4" at index 2 gives the digest of "2:3/4".
  // The same id with another answer is refused below.
  const fingerprint = sha256(`${index}:${typed ?? ""}`);
  // This must come before the index is compared. A correct answer has already moved the challenge
  // on, so the same request sent again after a lost response would otherwise be refused as
  // outdated. It gets the result recorded at that time, not the current index.
  const done = challenge.attempts.find((attempt) => attempt.requestId === requestId);
  if (done) {
    if (done.fingerprint !== fingerprint)
      throw problem(409, "Cette réponse a déjà été utilisée pour une autre demande.");
    const { correct, resultIndex, completed } = done;
    return { correct, explanation: explain(index), index: resultIndex, completed, alreadyApplied: true, ...blow(done) };
  }
  // A new request for a finished challenge gets the final result again, without a second call of
  // finish.
  if (challenge.index === EXERCISES) {
    const last = { correct: true, explanation: explain(EXERCISES - 1), index: EXERCISES, completed: true };
    return { ...last, alreadyApplied: true, ...blow(challenge) };
  }
  if (index !== challenge.index) throw problem(409, "Cette étape a déjà changé. Rechargez le défi pour continuer.");

  const question = entryOf(challenge.questions, index);
  // Typing the question back is refused before marking, so it neither counts as an error nor
  // leaves a receipt.
  if (AcademyQuestions.isAskedAgain(question, typed)) throw problem(400, "C’est la question : écris son résultat.");
  const correct = AcademyQuestions.matches(question, typed);
  // A wrong answer leaves the index where it is, so the same question must be answered again.
  if (correct) challenge.index += 1;
  else challenge.errors = Math.min(challenge.errors + 1, MAX_ERRORS);
  const completed = challenge.index === EXERCISES;
  // finish must run before the receipt is made: strike sets the two fields that blow copies into
  // both the receipt and the response. On the fifth correct answer the index goes from 4 to 5,
  // which completes the challenge.
  if (completed) finish(school, challenge, now);
  const { explanation } = question;
  const receipt = { requestId, fingerprint, correct, explanation, resultIndex: challenge.index, completed };
  challenge.attempts = [...challenge.attempts, { ...receipt, ...blow(challenge) }].slice(-ATTEMPTS_KEPT);
  return { correct, explanation: explain(index), index: challenge.index, completed, ...blow(challenge) };
};

export const challengeActions: Readonly<Record<string, MemberAction>> = {
  challenge: project,
  "raid-challenge": raid,
  answer,
};
