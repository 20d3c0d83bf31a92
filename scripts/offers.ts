// What the areas ask of those above them, through the table `page`, is offered by somebody.
import type { SourceFile } from "./layers.ts";
import { offeredNames } from "./offered-names.ts";

const LIST = /declare module "[^"]*page\.ts" \{\n {2}interface Page \{\n([\s\S]*?)\n {2}\}/g;

export function checkOffers(sources: readonly SourceFile[]): string[] {
  const texts = sources.filter(({ path }) => path.startsWith("app/") && !path.includes("fixture"));
  const offered = new Set(texts.flatMap(({ text }) => offeredNames(text)));
  return texts.flatMap(({ path, text }) =>
    [...text.matchAll(LIST)]
      .flatMap(([, list]) => [...list!.matchAll(/^ {4}(\w+)\??[:(]/gm)])
      .filter(([, name]) => !offered.has(name!))
      .map(([, name]) => `${path} asks for ${name}, and nobody offers it.`),
  );
}
