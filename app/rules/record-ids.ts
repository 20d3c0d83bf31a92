export const isOwnerId = (value: unknown): value is string =>
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is refused
  typeof value === "string" && value.length >= 1 && value.length <= 160 && !/[\u0000-\u001f]/.test(value);

/** Names one change, so that it counts once however often it is sent. */
export const isReceiptId = (value: unknown): value is string =>
  typeof value === "string" && /^[\w:-]{1,200}$/.test(value);
