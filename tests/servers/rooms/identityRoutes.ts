/*
 * Serves a person's own account: creating it, reading, changing and deleting it, and switching a
 * preview on or off. Only creation and the invite metric are open; the other routes receive the
 * person already recognised. The state lives on that person in the world, so a change shows in the
 * next answer.
 */
import { parseProfile } from "@/rooms/contract/profile";
import { deny, OK, readText, type Routes } from "./routes";
import { DAY, type World } from "./world";

export const PREVIEW_KEY = "nf-lakepreview2026";

export function addIdentityRoutes({ open, known }: Routes, world: World): void {
  const always = { always: true };

  open("POST /identity", () => {
    const { token, profile } = world.addPerson();
    return { token, profile };
  });

  known("GET /me", ({ profile }) => profile);
  known("PATCH /me", (person, { json }) => {
    // The sent fields are laid over the present profile and the whole is checked, so a request may
    // send just one field. A refused one leaves the old profile in place.
    const changed = { ...person.profile, ...json };
    try {
      person.profile = parseProfile({ ...changed, customName: readText(changed.customName, 80) });
    } catch {
      deny(400, "invalid");
    }
    return person.profile;
  });
  known(
    "DELETE /me",
    (person) => {
      world.removePerson(person);
      return OK;
    },
    always,
  );

  known(
    "POST /preview",
    (person, { json }) => {
      if (json.key !== PREVIEW_KEY) deny(403, "invalid");
      person.previewUntil = world.now() + DAY;
      return { until: person.previewUntil };
    },
    always,
  );
  known(
    "DELETE /preview",
    (person) => {
      // Zero lies before any present time, so the preview is over at once.
      person.previewUntil = 0;
      return OK;
    },
    always,
  );

  open("POST /metrics/invite", ({ json }) =>
    ["landed", "first_session"].includes(json.step) ? OK : deny(400, "invalid"),
  );
}
