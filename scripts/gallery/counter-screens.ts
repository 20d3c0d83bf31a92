// The school's counter at each of its levels, and another member's room, without the rest of the school's tab.

import { counterScene } from "../../app/academy/counter/counter-scene.ts";
import { closeCounterView, keepCounterView } from "../../app/academy/counter/counter-scene-host.ts";
import { closeVisitedRoom, keepVisitedRoom, visitedRoomMarkup } from "../../app/academy/counter/visited-room.ts";
import { type SampleSchool, sampleReply } from "../../app/academy/school/school.fixture.ts";
import type { SchoolEvent } from "../../app/academy/school/school-state.ts";
import { addAcademyTab } from "../../app/academy/session/tabs.ts";
import { page } from "../../app/core/page.ts";
import { loadData } from "../../app/core/record/storage.ts";
import { AcademyRules } from "../../app/rules/academy/room/academy-rules.ts";
import type { SchoolView } from "../../app/rules/academy/school/school-view.ts";
import type { Owner } from "./owner.ts";

const settle = () => new Promise((resolve) => setTimeout(resolve, 30));

interface Counter extends SampleSchool {
  market?: Partial<SchoolView["market"]>;
  identity?: SchoolView["management"]["identity"];
  /** Of each grand quest: what was chosen. */
  monuments?: readonly [exhibition: string, observatory: string];
}

function sampleSchool({ market, identity, monuments, ...sample }: Counter): SchoolView {
  const room = AcademyRules.create(loadData().profile.playerId);
  const school = sampleReply(room, sample).school!;
  Object.assign(school.market, market);
  if (identity) school.management.identity = identity;
  if (monuments)
    school.grandQuests = {
      ...school.grandQuests,
      quests: school.grandQuests.quests.map((quest, i) => ({
        ...quest,
        complete: true,
        selectedChoice: { id: monuments[i]!, title: "" },
      })),
      monuments: school.grandQuests.quests.map(({ id }, i) => {
        const choice = monuments[i]!;
        return { id: `${id}-${choice}`, name: "", model: id, palette: choice, questId: id, choice };
      }),
    };
  return school;
}

const shown = () => document.querySelector<HTMLElement>(".academy-viewport")?.dataset["look"];
async function standing(look: string): Promise<void> {
  for (let i = 0; i < 300 && shown() !== look; i++) await settle();
}

const without3D = async (open: () => Promise<void>): Promise<void> => {
  const { getContext } = HTMLCanvasElement.prototype;
  HTMLCanvasElement.prototype.getContext = () => null;
  await open();
  HTMLCanvasElement.prototype.getContext = getContext;
};

async function openCounter(counter: Counter, look = "ready", event: SchoolEvent | null = null): Promise<void> {
  const school = sampleSchool(counter);
  addAcademyTab("school", {
    icon: "school",
    label: () => "École",
    content: (view) => counterScene(view, school),
    drawn: (element, view) => keepCounterView(element, view, school, event),
    left: closeCounterView,
  });
  page.menuAcademieSavoirs!();
  document.querySelector<HTMLElement>("[data-academy-dock=school]")!.click();
  await standing(look);
}

async function openVisit(): Promise<void> {
  const school = sampleSchool({});
  const member = school.members[1]!;
  addAcademyTab("school", {
    icon: "school",
    label: () => "École",
    content: (view) => visitedRoomMarkup(view, member),
    drawn: (element, view) => keepVisitedRoom(element, view, member),
    left: closeVisitedRoom,
  });
  page.menuAcademieSavoirs!();
  document.querySelector<HTMLElement>("[data-academy-dock=school]")!.click();
  await standing("ready");
}

const empty: Counter = { sales: 0, upgrades: 0, questPhase: 0, members: 1, market: { stock: {}, level: 0 } };
const young: Counter = {
  market: { level: 1, monumentLevel: 1, stock: { compass: 1, clock: 7 } },
  identity: { emblem: "book", color: "coral" },
};
const grown: Counter = {
  market: { level: 3, monumentLevel: 2, stock: { compass: 4, prism: 2, bridge: 12, clock: 1 } },
  identity: { emblem: "tree", color: "emerald" },
  monuments: ["garden", "precision"],
};
const starry: Counter = {
  market: { level: 2, monumentLevel: 2, stock: { compass: 2, prism: 9, bridge: 0, clock: 3 } },
  identity: { emblem: "moon", color: "violet" },
  monuments: ["stars", "wonder"],
};

export const counterScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "counter-empty": ["week", () => openCounter(empty)],
  "counter-young": ["week", () => openCounter(young)],
  "counter-starry": ["week", () => openCounter(starry)],
  "counter-grown": ["week", () => openCounter(grown)],
  "counter-picture-empty": ["week", () => without3D(() => openCounter(empty, "fallback"))],
  "counter-picture-young": ["week", () => without3D(() => openCounter(young, "fallback"))],
  "counter-picture-starry": ["week", () => without3D(() => openCounter(starry, "fallback"))],
  "counter-picture": ["week", () => without3D(() => openCounter(grown, "fallback"))],
  "visited-room": ["week", openVisit],
};
