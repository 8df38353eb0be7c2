/*
 * Checks the encryption of backups against the tests' own `lockFile` and `unlockFile`, so that a
 * mistake made alike in both directions would still show. Further cases damage a good file and
 * expect the matching error code, or feed the UTF-8 decoder directly.
 */
import { fullBackup } from "@tests/account/fullBackup";
import { lockFile, unlockFile } from "@tests/account/lockedFile";
import { decryptBackupPayload, encryptBackupPayload } from "./backupEncryption";
import { decodeUtf8 } from "./decodeInSlices";
import { parseBackupPayloadValue } from "./parseBackupPayload";

const PASSWORD = "كلمة سر آمنة";
const payload = parseBackupPayloadValue(fullBackup())!;
const text = JSON.stringify(payload);

test("a file opens with its password, however the keyboard composes its letters", async () => {
  const fractions: number[] = [];
  // NFD splits آ into a letter and its mark; the file must still open with the password as written
  // above.
  const file = await encryptBackupPayload(payload, PASSWORD.normalize("NFD"));
  expect(unlockFile(file, PASSWORD)).toBe(text);
  // Throws at every step, yet decryption must finish and report all seven fractions.
  const follow = (fraction: number) => {
    fractions.push(fraction);
    throw new Error("a fault of the view");
  };
  expect(await decryptBackupPayload(file, PASSWORD, follow)).toEqual(payload);
  expect(fractions).toEqual([0, 0.1, 0.16, 0.7, 0.76, 0.92, 1]);
  expect(JSON.parse(await encryptBackupPayload(payload, PASSWORD)).kdf.salt).not.toBe(
    JSON.parse(file).kdf.salt,
  );
});

const good = lockFile(text, PASSWORD);
test.each([
  ["another password", lockFile(text, "another one"), "wrong-password-or-corrupt"],
  ["a changed version", good.replace('"version":15', '"version":14'), "wrong-password-or-corrupt"],
  [
    "a block shorter than nonce and tag",
    good.replace(/"combined":"[^"]*"/, '"combined":"AAAA"'),
    "wrong-password-or-corrupt",
  ],
  ["a newer payload inside", lockFile(JSON.stringify({ ...payload, version: 16 }), PASSWORD), "invalid-data"],
  ["bytes that are no text", lockFile(Buffer.from([0xc0, 0x80]), PASSWORD), "invalid-data"],
])("%s", async (_name, file, code) => {
  await expect(decryptBackupPayload(file, PASSWORD)).rejects.toMatchObject({ code });
});

test("characters that lie across the decoder's slices stay whole", async () => {
  // The characters take 2, 3 and 4 bytes, so with the leading letter the text has 1 + 9 × 30,000 =
  // 270,001 bytes.
  const long = `a${"ع€🌱".repeat(30_000)}`;
  // Compared beforehand, so a failure prints a boolean and not two huge texts.
  expect((await decodeUtf8(Buffer.from(long))) === long).toBe(true);
});

test.each(["f5808080", "eda080", "e08080", "f4908080", "f0808080", "d8", "d841"])(
  "the bytes %s are no text",
  async (hex) => {
    await expect(decodeUtf8(Buffer.from(hex, "hex"))).rejects.toThrow("UTF-8");
  },
);
