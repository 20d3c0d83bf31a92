// Brings the page its later scripts. Runs in the page, at the head of its script `main`.

export interface PageScript {
  /** Its address beside the page. */
  file: string;
  /** The module that `import("…")` asked for. */
  module: string;
  /** The scripts that hold what this one imports. */
  needs: readonly string[];
}

declare global {
  /** What scripts hold for each other, by module. */
  var tallyfoxModules: Record<string, () => object>;
  /** What became of `import("…")`. */
  var tallyfoxImport: (script: string) => Promise<object>;
}

/** Written by the build. */
declare const PAGE_SCRIPTS: Readonly<Record<string, PageScript>>;

const asked = new Map<string, Promise<void>>();

function bring(name: string): Promise<void> {
  const known = asked.get(name);
  if (known) return known;
  const { file, module } = PAGE_SCRIPTS[name]!;
  const script = document.createElement("script");
  const coming = new Promise<void>((resolve, reject) => {
    // It came and found nothing that it fits: the server has a newer page by now.
    const outdated = () => new Error(`${file} belongs to another page`, { cause: "outdated" });
    script.onload = () => (module in tallyfoxModules ? resolve() : reject(outdated()));
    script.onerror = () => reject(new Error(`${file} did not come`));
  });
  // All travel at once and run in this order.
  script.async = false;
  script.src = file;
  document.head.append(script);
  asked.set(name, coming);
  coming.catch(() => {
    // The next one who needs it asks again.
    asked.delete(name);
    script.remove();
  });
  return coming;
}

globalThis.tallyfoxImport = async (name) => {
  const { module, needs } = PAGE_SCRIPTS[name]!;
  // Where one did not come, those that need it find nothing to fit: the first in the row says what is really wrong. It
  // says so when all of them are through, or who asks again at once would get those that found nothing.
  const scripts = [...needs, name].map(bring);
  await Promise.allSettled(scripts);
  for (const script of scripts) await script;
  return tallyfoxModules[module]!();
};
