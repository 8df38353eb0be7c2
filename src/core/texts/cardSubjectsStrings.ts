const mistakes = "أخطائي";

/** The subjects that study cards belong to. */
export const cardSubjectsStrings = {
  mistakes,
  mistakesDeckTitle: (title: string) => `${mistakes} — ${title}`,
};
