// Only for browsers that cannot make a colour from others: `first-paint.ts` brings it. Their style sheet mixes colours by
// their channels and has those of its own. This tells it the channels of the colours that stand in the markup.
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
      // Each change of an element is heard again.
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
