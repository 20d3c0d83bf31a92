import { createStoredTable, section } from "../state/stored-table.ts";

export interface BetaSignup {
  email: string;
  name: string;
  role: string;
  date: string;
  ipHash: string;
  consent: true;
  consentDate: string;
}

/** Adults who have signed up. The keys are their e-mail addresses. */
export const betaSignups = section("betaSignups", () =>
  createStoredTable<BetaSignup>({ forget: "nobody", keyOf: ({ email }) => email }),
);
