// Page tests share one browser profile, so each file starts by deleting the player of the one before.
import { vi } from "vitest";

localStorage.clear();
sessionStorage.clear();

// Page tests compare texts as they are written in the code; `typeset.test.ts` checks the spaces before punctuation. The mocked
// path starts at the root, because a relative path is not found in a folder with a name such as "Mes Élèves".
vi.mock("/app/core/language/typeset.ts", () => ({ typeset: (markup: string) => markup }));
