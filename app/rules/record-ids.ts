export const isOwnerId = (value: unknown): value is string =>
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is refused
  typeof value === "string" && value.length >= 1 && value.length <= 160 && !/[\u0000-\u001f]/.test(value);

/** The id of one change, so that it counts once even when it is sent several times. */
export const isReceiptId = (value: unknown): value is string =>
  typeof value === "string" && /^[\w:-]{1,200}$/.test(value);
