/*
 * Checks what each role may do: hosts of equal or higher rank are out of a moderator's reach, an
 * owner cannot hand over to a plain member, and nobody gets actions against themselves.
 */
import { memberActions } from "./memberActions";

test("a moderator cannot act against another host, and a member against nobody", () => {
  const harmless = ["hide", "report"];
  for (const role of ["owner", "moderator"] as const)
    expect(memberActions("moderator", { role, self: false })).toEqual(harmless);
  expect(memberActions("member", { role: null, self: false })).toEqual(harmless);
  expect(memberActions("owner", { role: null, self: false })).not.toContain("transfer");
  expect(memberActions("owner", { role: "owner", self: true })).toEqual([]);
});
