/*
 * Puts the date together from its local parts, so its form does not depend on the device's locale.
 */
import { leftToRightIsolate } from "@/core/texts/direction";

/** "02/03/2026, 14:05:09" in local time, ready to stand within Arabic text. */
export function formatBackupDate(at: number): string {
  const moment = new Date(at);
  const two = (part: number) => String(part).padStart(2, "0");
  // Months count from 0, so March is 2 and becomes "03".
  const day = [moment.getDate(), moment.getMonth() + 1, moment.getFullYear()].map(two).join("/");
  const time = [moment.getHours(), moment.getMinutes(), moment.getSeconds()].map(two).join(":");
  return leftToRightIsolate(`${day}, ${time}`);
}
