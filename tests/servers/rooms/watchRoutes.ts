/*
 * Keeps one push token per person and lets members join or leave a room's set of watchers. A new
 * token replaces the old one.
 */
import { deny, MEMBERS, OK, type Routes } from "./routes";

/** Alerts for those who follow a room. None is ever sent. */
export function addWatchRoutes({ known, onRoom }: Routes): void {
  known("PUT /me/push", (person, { json: { token } }) => {
    if (typeof token !== "string" || !token) deny(400, "invalid");
    person.pushToken = token;
    return OK;
  });
  known("DELETE /me/push", (person) => {
    person.pushToken = null;
    return OK;
  });
  onRoom("POST /rooms/:code/watch", MEMBERS, ({ watchers }, person, { json: { watching } }) => {
    // Anything but true stops the watching; repeats change nothing.
    if (watching === true) watchers.add(person);
    else watchers.delete(person);
    return { watching: watchers.has(person) };
  });
}
