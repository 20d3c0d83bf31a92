// What the teacher may do tomorrow.

import { listed, quoted } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { shownName } from "../../core/language/shown-name.ts";
import { MASTERED } from "../../rules/mastery.ts";
import { askedText } from "./report-tables.ts";
import type { TeacherReport } from "./session-report.ts";

export function recommendationsFor(report: TeacherReport): string[] {
  const { averageAccuracy, completionRate, scoreSpread, idleOrLeftParticipants: lost } = report;
  const operation = report.operationLabel.toLowerCase();
  const questions = report.commonErrors.map(({ question, count }) =>
    runtimeUi("{question} ({count} {count|erreur|erreurs})", { question: quoted(askedText(question)), count }),
  );
  const weak = report.studentsNeedingHelp.map(({ studentName }) => shownName(studentName));
  const advice = [
    averageAccuracy < 65 &&
      runtimeUi("Revoir la notion ciblée ({operation}) en petit groupe avant une nouvelle manche.", {
        operation: report.operationLabel,
      }),
    averageAccuracy >= 65 &&
      averageAccuracy < MASTERED &&
      runtimeUi("Prévoir une séance d'entraînement guidée sur {operation} pour consolider les automatismes.", {
        operation,
      }),
    averageAccuracy >= MASTERED &&
      runtimeUi("La classe semble à l'aise sur {operation} : proposer une manche plus rapide ou le niveau supérieur.", {
        operation,
      }),
    // Who was still there had no time, or did nothing.
    completionRate < 80 &&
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
  return advice.filter((text) => typeof text === "string" && text !== "") as string[];
}
