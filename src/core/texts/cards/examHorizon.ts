/** The user's rough answer to when the exam is: "خلال أسبوعين". */
export function examHorizon(horizon: string): string {
  if (horizon === "soon") return "خلال أسبوعين";
  return horizon === "weeks" ? "بعد أسبوعين إلى شهرين" : "بعد أكثر من شهرين";
}
