// Page tests share one browser profile: without this, a file would meet the player whom the one before it left.
import { vi } from "vitest";

localStorage.clear();
sessionStorage.clear();

// They compare words, as they stand in the code. Which blank stands before a sign is tried in `typeset.test.ts`.
// A page test names what it replaces from the root: a relative path finds nothing in a folder called "Mes Élèves".
vi.mock("/app/core/language/typeset.ts", () => ({ typeset: (markup: string) => markup }));
