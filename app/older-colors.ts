// For browsers without relative colours; `first-paint.ts` loads it. Their style sheet calculates colours from channels such as
// `--accent_r`. This script adds the channels of colours that are set in the markup.
const CHANNELS = ["r", "g", "b", "a"] as const;

function channelsOf(color: string): readonly (string | number)[] | undefined {
  const [, name] = /^var\((--[\w-]+)\)$/.exec(color) ?? [];
  if (name) return CHANNELS.map((channel) => `var(${name}_${channel})`);
  const [, ...pairs] = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(color) ?? [];
  return pairs.length ? [...pairs.map((pair) => Number.parseInt(pair, 16)), 1] : undefined;
}

function tellChannels({ style }: HTMLElement): void {
  for (const name of Array.from(style).filter((property) => /^--[^_]+$/.test(property))) {
    const channels = channelsOf(style.getPropertyValue(name).trim());
    channels?.forEach((value, i) => {
      const channel = `${name}_${CHANNELS[i]}`;
      // Setting an unchanged value would trigger the observer again, endlessly.
      if (style.getPropertyValue(channel) !== String(value)) style.setProperty(channel, String(value));
    });
  }
}

const COLORED = "[style*='--']";

new MutationObserver((changes) => {
  for (const { type, target, addedNodes } of changes) {
    if (type === "attributes") tellChannels(target as HTMLElement);
    for (const node of addedNodes) {
      if (!(node instanceof HTMLElement)) continue;
      if (node.matches(COLORED)) tellChannels(node);
      for (const element of node.querySelectorAll<HTMLElement>(COLORED)) tellChannels(element);
    }
  }
}).observe(document, { subtree: true, childList: true, attributes: true, attributeFilter: ["style"] });
