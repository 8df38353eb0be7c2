/*
 * Words a count of new cards and a distance in days, with special forms for the smallest numbers
 * and countOf for the rest.
 */
import { countOf, type GrammaticalCase } from "@/core/texts/counts";

/** "بطاقة جديدة واحدة", "بطاقتان جديدتان", "5 بطاقات جديدة". */
export function newCards(count: number, grammaticalCase: GrammaticalCase = "nominative"): string {
  if (count === 1) return "بطاقة جديدة واحدة";
  if (count === 2) return grammaticalCase === "nominative" ? "بطاقتان جديدتان" : "بطاقتين جديدتين";
  // The case matters only for the dual above, so it is not passed on.
  return `${countOf(count, "card")} جديدة`;
}

/** "اليوم", "غدًا", "بعد يومين". */
export function inDays(days: number): string {
  // Days already past also read as today.
  if (days <= 0) return "اليوم";
  return days === 1 ? "غدًا" : `بعد ${countOf(days, "day", "genitive")}`;
}
