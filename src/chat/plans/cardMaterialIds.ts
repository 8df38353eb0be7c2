const MAX_ROWS = 8;

/** The rows of the conversation that a comma list names; null unless they are one to eight different ones. */
export function cardMaterialIds(text: string | null | undefined): string[] | null {
  if (text == null) return null;
  const ids = text.split(",").map((id) => id.trim());
  return ids.length <= MAX_ROWS && !ids.includes("") && new Set(ids).size === ids.length ? ids : null;
}
