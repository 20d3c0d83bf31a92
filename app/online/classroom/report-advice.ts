// The recommendations of a session report.

import { listed, quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { MASTERED } from "../../rules/mastery.ts";
import { askedText } from "./report-tables.ts";
import type { TeacherReport } from "./session-report.ts";

/** In percent: four results of five pupils. */
const MOST = 80;

/**
 * Each rule gives either a sentence or `false`, and the order of the rules is the order on screen
 * and on paper. The three rules on accuracy exclude each other, and none of them may apply: a
 * mixed round below 65 % gets no advice on its topic. With 50 % accuracy in a single topic, 60 %
 * completion and 2 pupils lost, the topic, the connection and the lost pupils are all mentioned.
 */
export function recommendationsFor(report: TeacherReport): string[] {
  const { averageAccuracy, completionRate, scoreSpread, idleOrLeftParticipants: lost } = report;
  // Lower case because it stands in the middle of a sentence; the first rule puts the label in
  // brackets and keeps its capitals.
  const operation = report.operationLabel.toLowerCase();
  const questions = report.commonErrors.map(({ question, count }) =>
    runtimeUi("{question} ({count} {count|erreur|erreurs})", { question: quoted(askedText(question)), count }),
  );
  const missing = report.withoutResult.map((name) => shownName(name));
  const weak = report.studentsNeedingHelp.map(({ studentName }) => shownName(studentName));
  // Exactly 80 % completion, four of five pupils, counts as enough: the connection rule asks for
  // less than `MOST`, the rule for a harder level for at least `MOST`.
  const advice = [
    // A mixed round has no single topic.
    averageAccuracy < 65 &&
      !report.isMixed &&
      runtimeUi("Revoir la notion ciblée ({operation}) en petit groupe avant une nouvelle manche.", {
        operation: report.operationLabel,
      }),
    averageAccuracy >= 65 &&
      averageAccuracy < MASTERED &&
      runtimeUi("Prévoir une séance d'entraînement guidée sur {operation} pour consolider les automatismes.", {
        operation,
      }),
    // When only a few pupils have finished, their results say nothing about the class.
    averageAccuracy >= MASTERED &&
      completionRate >= MOST &&
      runtimeUi("La classe semble à l'aise sur {operation} : proposer une manche plus rapide ou le niveau supérieur.", {
        operation,
      }),
    missing.length > 0 && runtimeUi("Sans résultat dans cette manche : {names}.", { names: listed(missing) }),
    // Pupils who stayed connected need no help with the connection.
    completionRate < MOST &&
      (lost > 0 || !report.participantCount) &&
      runtimeUi("Accompagner la connexion/reconnexion des élèves avant de relancer une séance collective."),
    scoreSpread >= 20 &&
      runtimeUi("Les écarts de score sont marqués : prévoir des binômes tutorat ou deux niveaux de consignes."),
    lost > 0 &&
      runtimeUi("{count} {count|élève a quitté ou perdu|élèves ont quitté ou perdu} la connexion pendant la séance.", {
        count: lost,
      }),
    weak.length > 0 &&
      runtimeUi("{n|Prendre un moment avec|Former un groupe de besoin avec} {names}.", {
        n: weak.length,
        names: listed(weak),
      }),
    questions.length > 0 && runtimeUi("Questions les plus ratées : {questions}.", { questions: listed(questions) }),
  ];
  // Removes the rules that did not apply, and empty texts, which would be printed as bare bullets.
  return advice.filter((text) => typeof text === "string" && text !== "") as string[];
}
