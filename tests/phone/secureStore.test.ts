/*
 * Writes a secret with and without a chosen access and checks its value and the device-only
 * protection that the store was given for it.
 */
import { readSecret, writeSecret } from "@/platform/secureStore";
import { secretAccess } from "./device/secureStore";

test.each([
  [undefined, "AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY"],
  ["whileUnlocked", "WHEN_UNLOCKED_THIS_DEVICE_ONLY"],
] as const)("a secret written with %s stays on this device as %s", async (access, protection) => {
  await writeSecret("identity", "token", access);
  expect([await readSecret("identity"), secretAccess.get("identity")]).toEqual(["token", protection]);
});
