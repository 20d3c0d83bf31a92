// Loads the later scripts of the page. Runs in the page, at the beginning of the script `main`.

export interface PageScript {
  /** The address relative to the page. */
  file: string;
  /** The module that is loaded with `import("…")`. */
  module: string;
  /** The scripts that contain modules which this one imports. */
  needs: readonly string[];
}

declare global {
  /** The modules that scripts provide to each other. */
  var tallyfoxModules: Record<string, () => object>;
  /** Replaces `import("…")`. */
  var tallyfoxImport: (script: string) => Promise<object>;
}

/** Inserted by the build. */
declare const PAGE_SCRIPTS: Readonly<Record<string, PageScript>>;

const asked = new Map<string, Promise<void>>();

function bring(name: string): Promise<void> {
  const known = asked.get(name);
  if (known) return known;
  const { file, module } = PAGE_SCRIPTS[name]!;
  const script = document.createElement("script");
  const coming = new Promise<void>((resolve, reject) => {
    // The script was loaded but did not run, because the server has a newer version of the page by now.
    const outdated = () => new Error(`${file} belongs to another page`, { cause: "outdated" });
    script.onload = () => (module in tallyfoxModules ? resolve() : reject(outdated()));
    script.onerror = () => reject(new Error(`${file} did not come`));
  });
  // The scripts are loaded at the same time and run in this order.
  script.async = false;
  script.src = file;
  document.head.append(script);
  asked.set(name, coming);
  coming.catch(() => {
    // Removed, so that the next request loads it again.
    asked.delete(name);
    script.remove();
  });
  return coming;
}

globalThis.tallyfoxImport = async (name) => {
  const { module, needs } = PAGE_SCRIPTS[name]!;
  // If one script is missing, those that need it fail too. The error of the first one shows the real cause. It is thrown when
  // all have ended, because an immediate new attempt would otherwise get the failed ones.
  const scripts = [...needs, name].map(bring);
  await Promise.allSettled(scripts);
  for (const script of scripts) await script;
  return tallyfoxModules[module]!();
};
